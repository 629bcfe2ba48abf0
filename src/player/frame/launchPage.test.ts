// @vitest-environment happy-dom
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { whenShown } from './launchPage.ts';

beforeEach(() => void vi.useFakeTimers());
afterEach(() => {
  vi.restoreAllMocks();
  vi.useRealTimers();
});

// Runs once per side while the other keeps its size, so a single zero must be enough to hold
// `start` back.
it.each(['clientWidth', 'clientHeight'] as const)('waits for a frame without a %s', (side) => {
  const page = document.documentElement;
  // Without this property `whenShown` would throw once both sides have a size.
  page.style.setProperty('--slide-margin', '24px');
  vi.spyOn(page, 'clientWidth', 'get').mockReturnValue(800);
  vi.spyOn(page, 'clientHeight', 'get').mockReturnValue(600);
  const size = vi.spyOn(page, side, 'get').mockReturnValue(0);
  const start = vi.fn();
  whenShown().done(start);
  vi.advanceTimersByTime(1000);
  expect(start).not.toHaveBeenCalled();
  size.mockReturnValue(600);
  // One pause between looks: the last look came at 1000 ms, the next comes at 1100.
  vi.advanceTimersByTime(100);
  expect(start).toHaveBeenCalledOnce();
});
