import { Deferred, type Vow } from '../base/vow.ts';

/**
 * Resolves once the scripts of the launch page have run: the LMS layer, and what the course's
 * authors have written.
 */
export function pageScriptsRun(): Vow {
  const run = new Deferred();
  const [page] = performance.getEntriesByType('navigation') as PerformanceNavigationTiming[];
  // Browsers tell of it right after them, and once only.
  if (page && page.domContentLoadedEventStart > 0) run.resolve();
  else addEventListener('DOMContentLoaded', () => run.resolve(), { once: true });
  return run.promise();
}
