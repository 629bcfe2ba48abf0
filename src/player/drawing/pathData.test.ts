/*
 * Feeds path texts to `readPath` and compares the segments that come back. Whole and damaged paths
 * go through `written`, which turns the segments into text again, so that one string checks kinds,
 * order and coordinates together. Quarters of a circle are checked by the ends of their curves
 * instead.
 */
import { expect, it } from 'vitest';
import { fix } from '../base/utils.ts';
import { readPath } from './pathData.ts';

/** Writes the outline back, in absolute coordinates. */
const written = (text: string) =>
  readPath(text)
    .segments.map(({ type, ...points }) =>
      [type, ...Object.values(points).map((value) => fix(value, 4) + 0)].join(' '),
    )
    .join(' ');

// A smooth curve mirrors the last control point at the pen: after Q 5 10 10 0 the next one is (2 *
// 10 - 5, 2 * 0 - 10), so (15, -10). A Z is written with the point to which it returns.
it.each([
  [
    'lines in every form',
    'M10 20L30 40h5V0H1v-2z',
    'M 10 20 L 30 40 L 35 40 L 35 0 L 1 0 L 1 -2 Z 10 20',
  ],
  ['further points after a move', 'm1,2 3,4-1-1', 'M 1 2 L 4 6 L 3 5'],
  ['a new start after a close', 'M1 1h4zm1 1', 'M 1 1 L 5 1 Z 1 1 M 2 2'],
  ['numbers without blanks', 'M.5.5-1e1+2', 'M 0.5 0.5 L -10 2'],
  [
    'smooth cubic curves',
    'M0 0c0 5 5 10 10 10s10 5 10 10',
    'M 0 0 C 0 5 5 10 10 10 C 15 10 20 15 20 20',
  ],
  [
    'smooth quadratic curves',
    'M0 0Q5 10 10 0t10 0 10 0',
    'M 0 0 Q 5 10 10 0 Q 15 -10 20 0 Q 25 10 30 0',
  ],
  ['a smooth curve after a line', 'M0 0L5 5T10 0', 'M 0 0 L 5 5 Q 5 5 10 0'],
  ['an arc without radius', 'M0 0A0 5 0 0 1 10 0', 'M 0 0 L 10 0'],
  ['an arc to where it begins', 'M0 0a5 5 0 1 1 0 0l1 1', 'M 0 0 L 1 1'],
])('reads %s', (_, text, expected) => {
  expect(readPath(text).isWhole).toBe(true);
  expect(written(text)).toBe(expected);
});

// No curve spans more than 45 degrees, so 90 degrees take two and 270 take six.
it.each([
  // Around (1, 0), through the point at 45 degrees.
  ['a quarter', '0 0 0', 2, [0.29, 0.71]],
  ['three quarters', '0 1 1', 6, [1, -1]],
  ['the other quarter', '0 0 1', 2, [0.71, 0.29]],
])('turns %s of a circle into curves', (_, flags, count, passed) => {
  const { segments } = readPath(`M0 0A1 1 ${flags} 1 1`);
  // The move is left out. Adding 0 turns -0 into 0, which `toEqual` would tell apart.
  const ends = segments.slice(1).map(({ x, y }) => [fix(x, 2) + 0, fix(y, 2) + 0]);
  expect(ends).toHaveLength(count);
  expect(ends).toContainEqual(passed);
  expect(ends.at(-1)).toEqual([1, 1]);
});

it('lets an arc grow until it reaches its end, and reads flags that stand close together', () => {
  // Half of 20 is the least radius that reaches, so 1 grows to 10. The half circle becomes four
  // curves, and the second ends at its top.
  expect(written('M0 0a1 1 0 0120 0')).toContain('Q 5.8579 -10 10 -10');
  expect(readPath('M0 0a1 1 0 0120 0').segments).toHaveLength(5);
});

// A command that lacks numbers is dropped as a whole, and nothing after an unknown letter is read,
// even if it is well formed.
it.each([
  ['M0 0L10 0L10', 'M 0 0 L 10 0'],
  ['M0 0L10 0C1 2 3', 'M 0 0 L 10 0'],
  ['M0 0L10 0X5 5L1 1', 'M 0 0 L 10 0'],
  ['M0 0L10 0 #', 'M 0 0 L 10 0'],
  ['10 10', ''],
])('reads the damaged path %s up to its fault', (text, expected) => {
  expect(written(text)).toBe(expected);
  expect(readPath(text).isWhole).toBe(false);
});
