import { Deferred, type Vow } from '../base/vow.ts';

/**
 * Resolves once the scripts of the launch page have run: the LMS layer, and what the course's
 * authors have written.
 */
export function pageScriptsRun(): Vow {
  const run = new Deferred();
  const [page] = performance.getEntriesByType('navigation') as PerformanceNavigationTiming[];
  if (document.readyState === 'complete' || (page && page.domContentLoadedEventStart > 0)) {
    return run.resolve().promise();
  }
  // The first event follows right after them. A player that has missed it still hears the second,
  // also in a browser that hides such times from pages.
  for (const event of ['DOMContentLoaded', 'load']) addEventListener(event, () => run.resolve());
  return run.promise();
}
