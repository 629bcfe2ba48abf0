// @vitest-environment happy-dom
import { beforeEach, expect, it, vi } from 'vitest';

/** As a tab that the learner opens now. */
async function openTab() {
  // The module reads the stored deed once, when it loads, so only a fresh import has a state of
  // its own, as another tab would.
  vi.resetModules();
  const tab = await import('./latestTab.ts');
  tab.watchForDeeds();
  return tab;
}

const NAME = `last-deed:${location.pathname}`;

beforeEach(() => localStorage.clear());

// Stored values are compared for equality and not read as times, so neither a future time nor a
// word stops the saving.
it.each([
  ['before the clock was set back', String(Date.now() + 1e9)],
  ['in a way that nobody can read', 'yes'],
])('saves for a learner who only looks on, where one has worked %s', async (_, stored) => {
  localStorage.setItem(NAME, stored);
  expect((await openTab()).isLatestTab()).toBe(true);
});

it('saves in the tab of the last deed, or in any once nothing is stored', async () => {
  const tab = await openTab();
  dispatchEvent(new Event('click'));
  expect(tab.isLatestTab()).toBe(true);
  // The other tab's.
  localStorage.setItem(NAME, String(Date.now() + 1));
  // The added millisecond makes the value differ even if both deeds fall into the same one.
  expect(tab.isLatestTab()).toBe(false);
  localStorage.clear();
  expect(tab.isLatestTab()).toBe(true);
});
