/*
 * Checks that angle and value convert into each other, each case changing a few fields of one dial
 * that runs from 0 to 100 over 270 degrees in steps of 10.
 */
import { expect, it } from 'vitest';
import type { DragRotation } from '../../../../course-data/index.ts';
import { angleOf, dialRange, turnBetween, valueAtAngle } from './dialRange.ts';

const dial = (changes: Partial<DragRotation>) =>
  dialRange({
    bindto: 'channel',
    startvalue: 0,
    endvalue: 100,
    startrotation: 0,
    endrotation: 270,
    increment: 10,
    snap: true,
    rotateXPos: 0,
    rotateYPos: 0,
    ...changes,
  });

// With steps of 3 up to 10 the length is 9, so the dial ends at 9/10 of 300 degrees, which is 270.
it.each([
  ['in steps', {}, 30, 81],
  ['up to its last whole step', { endvalue: 10, increment: 3, endrotation: 300 }, 9, 270],
  ['with falling values', { startvalue: 100, endvalue: 0 }, 30, 189],
  ['to the left', { startrotation: 90, endrotation: -90 }, 50, 0],
])('turns %s, and says the same value there', (_, changes, value, angle) => {
  const range = dial(changes);
  expect(angleOf(range, value)).toBe(angle);
  expect(valueAtAngle(range, angle)).toBe(value);
});

it.each([
  ['the nearest step', {}, 90, 30],
  ['the lower one of two', {}, 40.5, 10],
  [
    'the end, where the next step lies beyond',
    { endvalue: 10, increment: 0.6, snap: false },
    270,
    10,
  ],
  ['any value without steps', { increment: 0 }, 135, 50],
  ['the only value', { endvalue: 0 }, 135, 0],
])('says %s', (_, changes, angle, value) => {
  // At 40.5 degrees the value is 15, and ceil(1.5 - 0.5) gives step 1, so 10.
  expect(valueAtAngle(dial(changes), angle)).toBe(value);
});

it('goes on when the pointer passes the top', () => {
  // The plain difference is -340, and adding 360 makes it 20.
  expect(turnBetween(170, -170)).toBe(20);
  expect(turnBetween(-170, 170)).toBe(-20);
});
