/*
 * Checks which points `convexHull` keeps, including none, one and a straight row.
 */
import { expect, it } from 'vitest';
import { convexHull } from './bitmaskHelper.ts';

const points = (...numbers: [x: number, y: number][]) => numbers.map(([x, y]) => ({ x, y }));

it.each([
  ['nothing', points(), points()],
  ['a single pixel', points([3, 4]), points([3, 4])],
  ['a row', points([0, 0], [5, 0], [2, 0]), points([0, 0], [5, 0])],
  [
    'a diamond with pixels inside',
    points([2, 0], [0, 2], [4, 2], [2, 2], [1, 2], [2, 4], [3, 1]),
    points([0, 2], [2, 0], [4, 2], [2, 4]),
  ],
])('keeps the corners of %s', (_, all, corners) => {
  // The order counts as well: the corners start at the leftmost point and go round from there.
  expect(convexHull(all)).toEqual(corners);
});
