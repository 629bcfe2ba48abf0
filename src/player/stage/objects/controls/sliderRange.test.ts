/*
 * Checks the arithmetic that ties a drag path to a slider's range, a place on the track to a
 * value, and that value to the variable's. The tests build their range from one common drag path,
 * changed in a few fields.
 */
import { expect, it } from 'vitest';
import type { DragPath } from '../../../../course-data/index.ts';
import { fractionOf, mirrored, sliderRange, valueAt } from './sliderRange.ts';

const path = (changes: Partial<DragPath>): DragPath => ({
  bindto: 'speed',
  startvalue: 0,
  endvalue: 10,
  increment: 2,
  snap: true,
  ...changes,
});

it('gives every step an equal share of the track', () => {
  const range = sliderRange(path({}));
  // Sampling the middle of 60 equal parts keeps clear of the borders between steps: six values, 0
  // to 10, get ten samples each.
  const shares = Array.from({ length: 60 }, (_, place) => valueAt(range, (place + 0.5) / 60));
  for (const value of [0, 2, 4, 6, 8, 10]) {
    expect(shares.filter((each) => each === value)).toHaveLength(10);
  }
  // At the very end the way is 12, or six steps; the limit of five holds it at 10.
  expect(valueAt(range, 1)).toBe(10);
});

it.each([
  ['below zero', { startvalue: -10, increment: 1 }, 0.37, -3],
  ['in tenths', { endvalue: 1, increment: 0.1 }, 0.3 / 1.1, 0.3],
  ['without steps', { endvalue: 100, snap: false }, 0.425, 42.5],
  ['with a step of 0', { endvalue: 100, increment: 0 }, 0.425, 42.5],
  ['between equal ends', { endvalue: 0 }, 0.5, 0],
])('finds the value under the thumb %s', (_, changes, fraction, value) => {
  expect(valueAt(sliderRange(path(changes)), fraction)).toBeCloseTo(value);
});

it('has the first value on the left, also where values fall', () => {
  const range = sliderRange(path({ startvalue: 10, endvalue: 0 }));
  // The variable's first value, 10, mirrors to 10 + 0 - 10 = 0, the left end.
  expect(fractionOf(range, mirrored(range, 10))).toBe(0);
  expect(mirrored(range, valueAt(range, 1))).toBe(0);
});

it('has a place for the thumb of a slider that goes nowhere', () => {
  expect(fractionOf(sliderRange(path({ endvalue: 0 })), 5)).toBe(0);
});
