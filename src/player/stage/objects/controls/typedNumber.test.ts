import { expect, it } from 'vitest';
import { isNumberBegun } from './typedNumber.ts';

it.each(['', '-', '-.', '.5', '-1.5e', '-1.5e-3', ' 12 ', '0x1F'])('takes "%s"', (text) => {
  expect(isNumberBegun(text)).toBe(true);
});

it.each(['5a', 'e', '1,5', '1-', '--1', '12 knots'])('refuses "%s"', (text) => {
  expect(isNumberBegun(text)).toBe(false);
});
