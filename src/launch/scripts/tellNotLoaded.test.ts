// @vitest-environment happy-dom
import { afterEach, expect, it, vi } from 'vitest';

afterEach(() => void vi.useRealTimers());

it('tells that it takes long only where the course has not come in 25 seconds', async () => {
  vi.useFakeTimers();
  document.body.innerHTML = '<div id="preso"></div><div class="not-loaded"></div>';
  vi.spyOn(document.documentElement, 'clientWidth', 'get').mockReturnValue(800);
  await import('./tellNotLoaded.ts');
  const said = () => document.querySelector('.not-loaded')?.textContent;
  vi.advanceTimersByTime(24_000);
  expect(said()).toBe('');
  vi.advanceTimersByTime(2000);
  expect(said()).toContain('taking a long time');
});
