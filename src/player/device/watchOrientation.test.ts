// @vitest-environment happy-dom
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { events } from '../base/events.ts';
import { pubSub } from '../base/pubSub.ts';
import { type Detection, detect } from './detect.ts';
import { watchOrientation } from './watchOrientation.ts';

const turned = vi.fn();

// The fake clock has to be in place before watchOrientation starts its timers, and the window
// needs its size first, because outside a frame the first check runs at once.
beforeEach(() => {
  vi.useFakeTimers();
  pubSub.on(events.detection.ORIENTATION_CHANGE, turned);
  Object.assign(window, { innerWidth: 800, innerHeight: 600 });
});
// The bus and the mock outlive each test, so leftover calls would break the counts of the next
// one.
afterEach(() => {
  pubSub.off(events.detection.ORIENTATION_CHANGE, turned);
  turned.mockClear();
  vi.useRealTimers();
});

/**
 * The size is set before the event, since the resize handler reads it synchronously.
 */
function turn(innerWidth: number, innerHeight: number): void {
  Object.assign(window, { innerWidth, innerHeight });
  window.dispatchEvent(new Event('resize'));
}

/**
 * Returns the same object that watchOrientation writes to, so a test can read the new state from
 * it.
 */
const watch = (flags: Partial<Detection>): Detection => {
  const detection = Object.assign(detect({}), flags);
  watchOrientation(detection);
  return detection;
};

it('tells at the start and whenever the device turns', () => {
  const detection = watch({ isTouchableTheme: true });
  expect(turned).toHaveBeenLastCalledWith({ orientation: 'landscape' });
  turn(600, 800);
  expect(turned).toHaveBeenLastCalledWith({ orientation: 'portrait' });
  expect(detection).toMatchObject({ orientation: 'portrait', innerWidth: 600, innerHeight: 800 });
  expect(document.body.className).toBe('is-portrait');
  // A square window counts as landscape.
  turn(800, 800);
  expect(document.body.className).toBe('is-landscape');
});

it('hears of a size that the device tells late', () => {
  watch({});
  // The size is unchanged here, so nothing is published and a recheck is set for 100 ms later,
  // which finds 600 by 800 without another event.
  turn(800, 600);
  Object.assign(window, { innerWidth: 600, innerHeight: 800 });
  vi.advanceTimersByTime(100);
  expect(turned).toHaveBeenLastCalledWith({ orientation: 'portrait' });
});

it('looks by itself every 300 ms inside a frame', () => {
  watch({ isInIframe: true });
  expect(turned).not.toHaveBeenCalled();
  vi.advanceTimersByTime(300);
  expect(turned).toHaveBeenCalledTimes(1);
  // Ten more ticks find the same orientation and stay silent.
  vi.advanceTimersByTime(3000);
  expect(turned).toHaveBeenCalledTimes(1);
});
