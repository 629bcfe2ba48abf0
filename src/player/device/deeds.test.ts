// @vitest-environment happy-dom
import { expect, it, vi } from 'vitest';
import { onDeed } from './deeds.ts';

it.each([
  ['presses a key', 'keydown', { key: 'a' }, 1],
  ['uses a shortcut of the course', 'keydown', { key: 'p', ctrlKey: true, altKey: true }, 1],
  ['goes to another tab', 'keydown', { key: 'Control', ctrlKey: true }, 0],
  ['reloads the page', 'keydown', { keyCode: 116 }, 0],
  ['comes from a tab that a key has closed', 'keyup', { key: 'w' }, 0],
])('knows whether a learner who %s has done something', (_, type, init, deeds) => {
  const callback = vi.fn();
  onDeed(callback);
  dispatchEvent(new KeyboardEvent(type, init));
  expect(callback).toHaveBeenCalledTimes(deeds);
});
