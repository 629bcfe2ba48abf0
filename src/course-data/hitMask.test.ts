/*
 * Decodes short masks and compares the hits and the ends of their runs with values worked out by
 * hand.
 */
import { expect, it } from 'vitest';
import { decodeHitMask } from './hitMask.ts';

// In `3O2X`, pixels 0 to 3 are clear and 4 to 6 are hits; at width 4 the ends are (0, 1) and (2,
// 1).
it.each([
  [
    'a single hit',
    '0X',
    1,
    1,
    'X',
    [
      [0, 0],
      [0, 0],
    ],
  ],
  [
    'hits after clear pixels, the rest clear',
    '3O2X',
    4,
    2,
    'OOOOXXXO',
    [
      [0, 1],
      [2, 1],
    ],
  ],
  [
    'hits between clear pixels',
    '0o1x0O',
    2,
    2,
    'OXXO',
    [
      [1, 0],
      [0, 1],
    ],
  ],
  ['a run that is longer than the drawing', 'FFO', 2, 2, 'OOOO', []],
])('reads %s', (_, mask, width, height, expected, points) => {
  // With an offset other than zero, points left relative to the drawing would fail.
  const decoded = decodeHitMask(mask, { xPos: 10, yPos: 20, width, height });
  const hits = Array.from({ length: width * height }, (_, pixel) =>
    decoded.pixels[pixel * 4 + 3] ? 'X' : 'O',
  );

  expect(hits.join('')).toBe(expected);
  expect(decoded.points).toEqual(points.map(([x = 0, y = 0]) => ({ x: x + 10, y: y + 20 })));
});
