/*
 * Writes the path data of simple shapes from their position and size, as strings of SVG commands.
 * The shapes list commands and numbers, and `path` joins them with blanks.
 */
import { degToRad, fix } from '../base/utils.ts';

const path = (...items: (string | number)[]): string => items.join(' ');

export const rectPath = (x: number, y: number, width: number, height: number): string =>
  path('M', x, y, 'L', x + width, y, x + width, y + height, x, y + height);

/**
 * Begins at the left end and returns there in two halves, since a single arc back to its own start
 * would not be drawn. With `rx` 5 the halves go 10 to the right and 10 back.
 */
export const ellipsePath = (cx: number, cy: number, rx: number, ry: number): string =>
  path('M', cx, cy, 'm', -rx, 0, ...halfEllipse(rx, ry, 2 * rx), ...halfEllipse(rx, ry, -2 * rx));

const halfEllipse = (rx: number, ry: number, width: number): (string | number)[] => [
  'a',
  rx,
  ry,
  0,
  1,
  0,
  width,
  0,
];

/** Its corners are the middles of the rectangle's edges. */
export const diamondPath = (x: number, y: number, width: number, height: number): string => {
  const [cx, cy] = [x + width / 2, y + height / 2];
  return path('M', cx, y, 'L', x + width, cy, cx, y + height, x, cy);
};

export const rightRoundedRectPath = (
  x: number,
  y: number,
  width: number,
  height: number,
  r: number,
): string => {
  // What the straight edges keep beside the corners. `r` may be at most the width and half the
  // height, or an edge would run backwards.
  const [across, down] = [width - r, height - 2 * r];
  const corner = ['a', r, r, 0, 0, 1];
  return path(
    'M',
    x,
    y,
    'h',
    across,
    ...corner,
    r,
    r,
    'v',
    down,
    ...corner,
    -r,
    r,
    'h',
    -across,
    'z',
  );
};

const FULL_TURN = 2 * Math.PI;

/** A slice of a pie, clockwise between two angles in degrees; 0 points to the right. */
export function wheelPath(cx: number, cy: number, r: number, start: number, end?: number): string {
  // An `end` of 0 counts as no slice, like a missing one.
  if (!end || end === start) return '';
  const from = degToRad(start);
  // An arc that ends where it begins is not drawn at all.
  const to = degToRad(end) === FULL_TURN ? FULL_TURN - 0.00001 : degToRad(end);
  // Counted from the centre, because the small `l` is relative, while `last` is a point for the
  // absolute `A`.
  const first = [r * Math.cos(from), r * Math.sin(from)].map(rounded);
  const last = [cx + r * Math.cos(to), cy + r * Math.sin(to)].map(rounded);
  const isLarge = to - from > Math.PI ? 1 : 0;
  return path('M', cx, cy, 'l', ...first, 'A', r, r, 0, isLarge, 1, ...last, 'z');
}

const rounded = (value: number): number => fix(value, 4);
