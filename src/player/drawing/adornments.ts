import { backtick, throwError, warn } from '../base/errorManager.ts';
import type { Point } from '../base/utils.ts';
import {
  liesOnFloor,
  lowestRotatedPoint,
  moveBy,
  shadowOffset,
  turnAdornment,
} from './adornmentTransforms.ts';
import { readPath } from './pathData.ts';
import { type TransformConfig, transformText } from './transforms.ts';

/** How a drawn shape is turned. Degrees. */
export interface Rotations {
  /** As its author has placed it. */
  rotation: number;
  /** Of the objects that it lies in, from the inside out. */
  outer: readonly number[];
}

const report = throwError('Adornable')('applyRotation');

/** Units along a curve between the points that are looked at. */
const STEP = 5;

/**
 * Turns the shadows and reflections of a drawing against the rotation of its shape: they fall
 * downwards however the shape stands. It begins with what the author has set every time, so that it
 * can be done again after each change of the drawing.
 */
export function adornSvg(drawn: Element, rotations: Rotations): void {
  const nodes = drawn.querySelectorAll<SVGElement>('[data-adornment-type]');
  if (nodes.length === 0) return;
  for (const node of nodes) setAsAdornable(node, rotations);
  const gradient = drawn.querySelector('[data-rotation-offset]');
  if (gradient) turnGradient(gradient, rotations.rotation);
}

function setAsAdornable(node: SVGElement, { rotation, outer }: Rotations): void {
  const kind = node.dataset.adornmentType ?? '';
  const list: TransformConfig[] = JSON.parse(node.dataset.transform || '[]');
  const write = (transforms: TransformConfig[]) =>
    node.setAttribute('transform', transformText(transforms));
  if (liesOnFloor(kind)) {
    const pivot = lowestPointOf(node, rotation);
    write(pivot ? turnAdornment(kind, list, { rotation, pivot }) : list);
  } else if (kind === 'drop-shadow') {
    write([...list, moveBy(offsetOf(node, rotation, outer))]);
  } else {
    write(list);
    if (kind === 'inner-shadow') moveInside(node, offsetOf(node, rotation, outer));
    else report('adornment of', backtick(kind), 'not supported');
  }
}

function offsetOf({ dataset }: SVGElement, rotation: number, outer: readonly number[]): Point {
  const { distance = 0, angle = 0, scale = 1 } = dataset;
  const authored = { distance: Number(distance), angle: Number(angle), scale: Number(scale) || 1 };
  return shadowOffset(authored, rotation, outer);
}

/** An inner shadow is made by a filter, which knows its offset. */
function moveInside(node: SVGElement, { x, y }: Point): void {
  const offset = referred(node, node.getAttribute('filter'))?.querySelector('feOffset');
  offset?.setAttribute('dx', String(x));
  offset?.setAttribute('dy', String(y));
}

/** What `#name` or `url(#name)` stands for in the node's own drawing. */
function referred(node: SVGElement, reference: string | null): Element | undefined {
  const id = /#([^)"']+)/.exec(reference ?? '')?.[1];
  return (id && node.ownerSVGElement?.querySelector(`[id="${CSS.escape(id)}"]`)) || undefined;
}

function lowestPointOf(node: SVGElement, rotation: number): Point | undefined {
  const target = node.localName === 'use' ? referred(node, node.getAttribute('href')) : node;
  const paths =
    target?.localName === 'path' ? [target] : [...(target?.querySelectorAll('path') ?? [])];
  if (paths.length === 0) {
    warn('Adornable', 'calculateLowestRotatedPoint', 'no `path` nodes found for calculation');
  }
  return lowestRotatedPoint(
    paths.map((path) => pointsOf(path as SVGPathElement)),
    rotation,
  );
}

function pointsOf(path: SVGPathElement): Point[] {
  const text = path.getAttribute('d') ?? '';
  if (!/[csqta]/i.test(text)) return readPath(text).segments.filter(({ type }) => type !== 'Z');
  const length = path.getTotalLength();
  const count = Math.ceil(length / STEP) + 1;
  return Array.from({ length: count }, (_, index) => path.getPointAtLength(index * STEP));
}

/** A reflection fades out downwards. */
function turnGradient(gradient: Element, rotation: number): void {
  const authored = gradient.getAttribute('data-rotation-offset') ?? '';
  const [angle = 0, ...centre] = authored.match(/-?[\d.]+(e-?\d+)?/gi)?.map(Number) ?? [];
  gradient.setAttribute('gradientTransform', `rotate(${[angle - rotation, ...centre].join(',')})`);
}
