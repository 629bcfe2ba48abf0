/*
 * Checks hasRoomForBoth against a table in which a row gives the wanted controls, the page's size,
 * whether a host app holds it and the expected answer.
 */
import { expect, it } from 'vitest';
import { hasRoomForBoth } from './navigationRoom.ts';

const all = { previous: true, next: true, submit: true, seekbar: true };
const { submit: _, ...noSubmit } = all;

it.each([
  ['a large window', all, 1280, 720, false, true],
  ['a low window of a desktop', all, 568, 313, false, true],
  ['a phone held sideways', all, 568, 313, false, false],
  ['the same without a button to submit', noSubmit, 568, 313, false, true],
  ['a phone in a host app, held upright', all, 380, 700, true, false],
  ['the same without a button to submit', noSubmit, 380, 700, true, true],
  ['a phone in a host app, held sideways', all, 700, 374, true, false],
])('in %s', (place, wanted, innerWidth, innerHeight, isOxby, hasRoom) => {
  const orientation = innerHeight > innerWidth ? 'portrait' : 'landscape';
  // The row's name matters here: with all four controls, 568 by 313 expects true as a desktop and
  // false otherwise.
  const isDesktop = place.startsWith('a low window');
  const page = { innerWidth, innerHeight, isDesktop, isOxby, orientation } as const;
  expect(hasRoomForBoth(wanted, page)).toBe(hasRoom);
});
