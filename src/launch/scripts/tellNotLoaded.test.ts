// @vitest-environment happy-dom
import { afterEach, beforeEach, expect, it, vi } from 'vitest';

beforeEach(async () => {
  vi.useFakeTimers();
  document.body.innerHTML = '<div id="preso"></div><div class="not-loaded"></div>';
  // At a width of 0 the script takes its frame for hidden and never says that loading is slow.
  vi.spyOn(document.documentElement, 'clientWidth', 'get').mockReturnValue(800);
  // Without this, later tests would get the cached module, and its timer and listener would not be
  // set up again.
  vi.resetModules();
  await import('./tellNotLoaded.ts');
});
afterEach(() => {
  vi.useRealTimers();
  vi.restoreAllMocks();
});

const said = () => document.querySelector('.not-loaded')?.textContent;

it('tells that it takes long only where the course has not come in 25 seconds', () => {
  vi.advanceTimersByTime(24_000);
  expect(said()).toBe('');
  // Makes 26 seconds in all, past the script's tick at 25.
  vi.advanceTimersByTime(2000);
  expect(said()).toContain('taking a long time');
});

it('tells at once that the file of the player is missing', () => {
  const script = document.createElement('script');
  vi.spyOn(script, 'src', 'get').mockReturnValue('html5/lib/scripts/app.min.js');
  document.body.append(script);
  // This event doesn't bubble; the script hears it by listening in the capture phase.
  script.dispatchEvent(new Event('error'));
  expect(said()).toContain('could not be loaded');
});
