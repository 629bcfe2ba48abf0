/*
 * Checks that course time follows the browser's steady clock, which a change of the date leaves
 * alone.
 */
import { afterEach, expect, it, vi } from 'vitest';
import { courseTime } from './courseTime.ts';

afterEach(() => void vi.useRealTimers());

it('counts on when the computer’s clock is set back', () => {
  vi.useFakeTimers();
  courseTime.start();
  vi.advanceTimersByTime(1500);
  vi.setSystemTime(Date.now() - 60_000);
  expect(courseTime.now()).toBe(1500);
});
