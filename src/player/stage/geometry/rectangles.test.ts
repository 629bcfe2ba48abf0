/*
 * Expects of `uncoveredArea` the part of a 10 by 10 box that a table of covers leaves.
 */
import { expect, it } from 'vitest';
import { uncoveredArea } from './rectangles.ts';

const box = (left: number, top: number, width: number, height: number) => ({
  left,
  top,
  right: left + width,
  bottom: top + height,
});

// In the fourth row the covers share 25 pixels, which count once: 100 - 50 leaves 50.
it.each([
  ['nothing', [], 100],
  ['one that only touches it', [box(10, 0, 5, 5)], 100],
  ['one in its middle', [box(4, 4, 2, 2)], 96],
  ['two that cover each other too', [box(-5, -5, 10, 10), box(0, 0, 5, 10)], 50],
  ['a larger one', [box(-1, -1, 12, 12)], 0],
])('measures what of a box is seen beside %s', (_, covers, expected) => {
  expect(uncoveredArea(box(0, 0, 10, 10), covers)).toBe(expected);
});
