/** An SVG transform that has yet to become text. */
export interface TransformConfig {
  type: string;
  /**
   * Written out in this order, so it must be the order that the SVG function expects.
   */
  args: number[];
}

/**
 * Text lets a unit through: CSS needs "2px", where an SVG attribute takes the bare number.
 */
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
export const transformRotate = (...args: Argument[]): string => buildTransformFn('rotate', ...args);
export const transformScale = (...args: Argument[]): string => buildTransformFn('scale', ...args);

/**
 * Stays a record so that a list can still be searched by type; `transformText` makes the text at
 * the end.
 */
export const buildTransformConfig = (type: string, ...args: number[]): TransformConfig => ({
  type,
  args,
});
export const buildTranslateConfig = (...args: number[]): TransformConfig =>
  buildTransformConfig('translate', ...args);
/**
 * Degrees, then optionally the x and y of the centre; without them SVG turns about the zero point.
 */
export const buildRotateConfig = (...args: number[]): TransformConfig =>
  buildTransformConfig('rotate', ...args);
/**
 * Gives the list's own record, not a copy, so a change to it changes the list. Later ones of the
 * same type are passed over.
 */
const getFirstTransformOfType = (
  type: string,
  list: TransformConfig[],
): TransformConfig | undefined => list.find((transform) => transform.type === type);
export const getFirstScale = (list: TransformConfig[]): TransformConfig | undefined =>
  getFirstTransformOfType('scale', list);
