/*
 * Checks which way a move counts, diagonals included, and how far a held-back slide gives way.
 */
import { expect, it } from 'vitest';
import { directionOf, resisted } from './swipeRules.ts';

it.each([
  [-30, -30, 'left'],
  [-30, 31, 'down'],
  [30, -30, 'up'],
  [31, 30, 'right'],
])('takes a move by (%i, %i) for one to the side only when it is one: %s', (x, y, direction) => {
  expect(directionOf(x, y)).toBe(direction);
});

it('gives way less where there is nowhere to go than where something waits to be done', () => {
  expect(resisted(-200, true, 1000)).toBe(-20);
  // A fifth of the page: 200 * 0.5 * (1 - 0.8 ** 3) = 48.8.
  expect(resisted(-200, false, 1000)).toBeCloseTo(-48.8);
});
