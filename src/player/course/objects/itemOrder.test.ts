/*
 * Checks that an order is read only when it names every item once, and where a moved item lands.
 */
import { expect, it } from 'vitest';
import { moved, parseOrder } from './itemOrder.ts';

it.each([
  ['2031', 4, [2, 0, 3, 1]],
  ['', 4, undefined],
  ['2011', 4, undefined],
  ['2041', 4, undefined],
  // Longer lists than one digit can tell apart.
  ['012345678910', 11, undefined],
])('reads %o for %i items', (order, count, expected) => {
  expect(parseOrder(order, count)).toEqual(expected);
});

// Places count before the item is taken out: [0, 2] puts a before c.
it.each([
  [2, 0, 'cabd'],
  [0, 2, 'bacd'],
  [0, 4, 'bcda'],
  [1, 1, 'abcd'],
  [1, 2, 'abcd'],
])('moves item %i to before place %i', (from, before, expected) => {
  expect(moved([...'abcd'], from, before).join('')).toBe(expected);
});
