import { expect, it } from 'vitest';
import { isNumberBegun, withDecimalPoint } from './typedNumber.ts';

it.each(['', '-', '-.', '.5', '-1.5e', '-1.5e-3', ' 12 ', '0x1F'])('takes "%s"', (text) => {
  expect(isNumberBegun(text)).toBe(true);
});

it.each(['5a', 'e', '1,5', '1-', '--1', '12 knots'])('refuses "%s"', (text) => {
  expect(isNumberBegun(text)).toBe(false);
});

it.each([
  ['de-DE', '1.5'],
  ['en-US', '1,5'],
  ['de-CH', '1,5'],
])('reads "1,5" in %s as "%s"', (language, text) => {
  expect(withDecimalPoint('1,5', language)).toBe(text);
});
