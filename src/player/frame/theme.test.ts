/*
 * Checks that a constant once set can be read from `theme`.
 */
import { expect, it } from 'vitest';
import { setThemeConstant, theme } from './theme.ts';

it('takes what the theme settles', () => {
  setThemeConstant('COMMON_PADDING', 15);
  expect(theme.COMMON_PADDING).toBe(15);
});
