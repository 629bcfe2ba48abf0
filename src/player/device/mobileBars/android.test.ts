// @vitest-environment happy-dom
import { expect, it, vi } from 'vitest';
import { setUpAndroid } from './android.ts';

it('asks for the full screen, and takes a no', async () => {
  // Comes before the set-up, so that its interval of 100 ms runs on the faked clock.
  vi.useFakeTimers();
  // If the set-up left this rejection unhandled, Vitest would fail the run.
  const refuse = vi.fn(() => Promise.reject(new Error('no gesture')));
  Object.assign(document.documentElement, { requestFullscreen: refuse });
  document.body.innerHTML = '<span class="relative-nav"></span>';
  setUpAndroid();
  await vi.advanceTimersByTimeAsync(100);
  expect(refuse).toHaveBeenCalledOnce();
  const navigation = document.querySelector<HTMLElement>('.relative-nav');
  expect(navigation?.style.bottom).toMatch(/^0/);
  // Exactly `MOBILE_WIDTH_MIN`: the limit itself still counts as low, so the inline `bottom` is
  // cleared.
  vi.stubGlobal('innerHeight', 320);
  await vi.advanceTimersByTimeAsync(100);
  expect(navigation?.style.bottom).toBe('');
});

it('leaves a turned phone no more page than it shows, and the slide its size while one types', () => {
  const page = document.documentElement;
  const resize = (clientWidth: number, clientHeight: number) => {
    for (const [name, value] of Object.entries({ clientWidth, clientHeight })) {
      // Nothing is laid out here, so the sizes are set by hand; `configurable` lets the second
      // call define them again.
      Object.defineProperty(page, name, { configurable: true, value });
    }
    dispatchEvent(new Event('resize'));
  };
  document.body.innerHTML = '<input>';
  setUpAndroid();
  resize(740, 340);
  expect(document.body.style.minHeight).toBe('340px');
  document.querySelector('input')?.focus();
  // The smaller side is now 120, but the focused input makes `keepHeight` return before it
  // measures.
  resize(740, 120);
  expect(document.body.style.minHeight).toBe('340px');
});
