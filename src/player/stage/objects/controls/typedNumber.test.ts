// @vitest-environment happy-dom
import { expect, it } from 'vitest';
import { isNumberBegun, withPlainDigits } from './typedNumber.ts';

it.each(['', '-', '-.', '.5', '-1.5e', '-1.5e-3', ' 12 ', '0x1F'])('takes "%s"', (text) => {
  expect(isNumberBegun(text)).toBe(true);
});

// "1,5" is refused because a comma has to become a point in `withPlainDigits` first.
it.each(['5a', 'e', '1,5', '1-', '--1', '12 knots'])('refuses "%s"', (text) => {
  expect(isNumberBegun(text)).toBe(false);
});

it.each([
  ['١٢', '12'],
  ['−२.५', '-2.5'],
  ['－１．９', '-1.9'],
  ['٠٫٥', '0.5'],
  ['𝟗𝟑', '93'],
  ['–3', '-3'],
  [(-1.5).toLocaleString('ar-EG'), '-1.5'],
])('knows %s as %s', (text, plain) => {
  expect(withPlainDigits(text)).toBe(plain);
});

it.each([
  ['de', '1,5'],
  // Not how a page names its language.
  ['de_DE', '1.5'],
])('takes one and a half as a page in "%s" writes it', (language, text) => {
  // Each case sets the language itself, as it stays on the document. "de_DE" makes
  // `toLocaleString` throw, which counts as a page without a comma, so "1.5" passes through
  // unchanged.
  document.documentElement.lang = language;
  expect(withPlainDigits(text)).toBe('1.5');
});
