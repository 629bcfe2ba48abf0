// @vitest-environment happy-dom
import { expect, it } from 'vitest';
import { cookieStorage } from './cookieStorage.ts';

/**
 * The Deferred of getItem is resolved before done is called, and this helper relies on the
 * callback running at once: a later one would leave the result undefined.
 */
function stored(): string | undefined {
  let found: string | undefined;
  cookieStorage.getItem('id').done((text) => {
    found = text;
  });
  return found;
}
const pieces = () => document.cookie.split('; ').filter(Boolean);

it('cuts long texts into pieces, and leaves none of them when the next text is short', () => {
  const long = Array.from({ length: 50_000 }, (_, place) => place % 10).join('');
  cookieStorage.setItem('id', long);
  // Digits need no encoding, so 50,000 characters make 12 full pieces and a last one of 1424.
  expect(pieces().map((piece) => piece.length - piece.indexOf('=') - 1)).toEqual([
    ...Array(12).fill(4048),
    50_000 - 12 * 4048,
  ]);
  // Piece 10 comes after piece 9, and not after piece 1.
  expect(stored()).toBe(long);
  cookieStorage.setItem('id', 'short');
  expect([stored(), pieces()]).toEqual(['short', ['id_0=short']]);
});

// The empty text has no pieces at all: setItem only expires the old ones.
it.each(['a;b=c; d', '100 % “sure”', '\n\t', '🚲', '', '~201$_^0'])('keeps %j', (text) => {
  cookieStorage.setItem('id', text);
  expect(stored()).toBe(text);
});
