/*
 * The path table is frozen: `Reflect.set` reports the refusal as false, where assignment in a
 * module would throw.
 */
import { expect, it } from 'vitest';
import { refs } from './constants.ts';

it('keeps its tables as they are', () => {
  expect(Reflect.set(refs, 'PLAYER', 'other')).toBe(false);
});
