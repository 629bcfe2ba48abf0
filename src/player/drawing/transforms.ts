import type { NodeConfig } from './nodeConfig.ts';

/** An SVG transform that has yet to become text. */
export interface TransformConfig {
  type: string;
  args: number[];
}

type Argument = number | string;

/** `buildTransformFn('rotate', 45, 10, 20)` is "rotate(45, 10, 20)". */
export const buildTransformFn = (type: string, ...args: Argument[]): string =>
  `${type}(${args.join(', ')})`;

export const buildTransformFromConfigFn = ({ type, args }: TransformConfig): string =>
  buildTransformFn(type, ...args);

/** A list of transforms, or a text that is one already. */
export const transformText = (list: readonly TransformConfig[] | string = ''): string =>
  typeof list === 'string' ? list : list.map(buildTransformFromConfigFn).join(' ');

export const transformTranslate = (...args: Argument[]): string =>
  buildTransformFn('translate', ...args);
export const transformTranslateX = (...args: Argument[]): string =>
  buildTransformFn('translateX', ...args);
export const transformRotate = (...args: Argument[]): string => buildTransformFn('rotate', ...args);
export const transformScale = (...args: Argument[]): string => buildTransformFn('scale', ...args);

/** Scales a unit box about its centre. */
export const scaleFromCenter = (sx: number, sy = sx): string =>
  [transformTranslate(0.5, 0.5), transformScale(sx, sy), transformTranslate(-0.5, -0.5)].join(' ');

export const buildTransformConfig = (type: string, ...args: number[]): TransformConfig => ({
  type,
  args,
});
export const buildTranslateConfig = (...args: number[]): TransformConfig =>
  buildTransformConfig('translate', ...args);
export const buildRotateConfig = (...args: number[]): TransformConfig =>
  buildTransformConfig('rotate', ...args);
export const buildScaleConfig = (...args: number[]): TransformConfig =>
  buildTransformConfig('scale', ...args);

/** The node's own list, to be added to. */
export function getTransformOf(node: NodeConfig): TransformConfig[] {
  node.transform ??= [];
  return node.transform as TransformConfig[];
}

/** Puts the one transform in place of all that the node has. */
export function applyTransformTo(node: NodeConfig, transform: TransformConfig): NodeConfig {
  node.transform = [transform];
  return node;
}

export const getFirstTransformOfType = (
  type: string,
  list: TransformConfig[],
): TransformConfig | undefined => list.find((transform) => transform.type === type);
export const getFirstTranslate = (list: TransformConfig[]): TransformConfig | undefined =>
  getFirstTransformOfType('translate', list);
export const getFirstRotate = (list: TransformConfig[]): TransformConfig | undefined =>
  getFirstTransformOfType('rotate', list);
export const getFirstScale = (list: TransformConfig[]): TransformConfig | undefined =>
  getFirstTransformOfType('scale', list);
