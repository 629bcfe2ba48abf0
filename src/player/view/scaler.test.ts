// @vitest-environment happy-dom
import { expect, it } from 'vitest';
import { events } from '../base/events.ts';
import { pubSub } from '../base/pubSub.ts';
import { openCourse } from '../testing/openCourse.ts';
import { scaler } from './scaler.ts';

/**
 * Both sizes are set before the event goes out, since the listeners read them from the window
 * while it is dispatched.
 */
function resize(width: number, height: number): void {
  Object.assign(window, { innerWidth: width, innerHeight: height });
  dispatchEvent(new Event('resize'));
}

it('fits the whole slide into the window, once a frame, even after a view has failed', () => {
  globalThis.globals = { DATA_PATH_BASE: '', scale: 'show all' };
  const { frames } = openCourse({ slides: [{ id: 'a' }] });
  const heard: string[] = [];
  for (const name of [events.window.SCALE, events.window.AFTER_SCALE]) {
    pubSub.on(name, () => heard.push(name));
  }
  resize(1920, 1080);
  scaler.initialize();
  expect(scaler.getScale()).toBe(1.5);

  // Heard once only, so the failure spoils a single pass and the burst further down can succeed.
  pubSub.once(events.window.AFTER_SCALE, () => {
    throw new Error('too small');
  });
  resize(400, 300);
  expect(() => frames.next()).toThrow('too small');
  // The start and the failed pass have left names here too.
  heard.length = 0;
  // Eleven resizes share one request, because the first sets the pending mark and the others
  // return at it.
  for (let width = 500; width <= 1000; width += 50) resize(width, 300);
  frames.next();
  // The height decides: 300 / 720 is 0.41667, less than what a width of 1000 allows.
  expect(scaler.getScale()).toBe(0.41667);
  expect(heard).toEqual(['window:scale', 'window:afterScale']);
});
