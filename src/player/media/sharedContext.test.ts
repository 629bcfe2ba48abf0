// @vitest-environment happy-dom
import { expect, it, vi } from 'vitest';
import { sharedContext } from './sharedContext.ts';

it('is woken by the next tap when a call has interrupted it', () => {
  const context = { state: 'running', resume: vi.fn(async () => {}) };
  // An ordinary function, since an arrow can't be called with `new`. The object it returns takes
  // the place of the new instance, so the test can change its state.
  vi.stubGlobal('AudioContext', function AudioContext() {
    return context;
  });
  sharedContext.get();
  document.body.click();
  expect(context.resume).not.toHaveBeenCalled();
  context.state = 'interrupted';
  document.body.click();
  expect(context.resume).toHaveBeenCalled();
});
