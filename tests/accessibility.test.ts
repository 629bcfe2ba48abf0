import axe from 'axe-core';
import type { Page } from 'playwright-core';
import { expect, it } from 'vitest';
import { course } from '../course/index.ts';
import { allowSound, openCourse } from './browser.ts';

// Slides with sounds show at once then, too.
allowSound();

/** What the audit finds fault with, and why that stays. */
const ACCEPTED = {
  // The launch page says so: screen readers then leave all keys to the player.
  // A tab of the frame is an entry of a list and a button, around the button that is pressed.
  'aria-allowed-role': 'body, .tab',
  'nested-interactive': '.tab',
  // A panel is named by its tab and has no role. The heading of the notes has a name to be heard.
  'presentation-role-conflict': '.cs-panel, .panel-heading',
  // Within the application that the page is, the frame's parts are no landmarks of a document.
  'landmark-banner-is-top-level': 'header',
  'landmark-no-duplicate-banner': 'header',
  'landmark-unique': 'header',
  'landmark-one-main': 'html',
  // Mobile devices show the course without its title.
  'page-has-heading-one': 'html:has(> .is-mobile)',
  // The player zooms by itself.
  'meta-viewport': 'meta',
  // Texts have no role of their own. The focus stops at them, and with the focus every screen
  // reader says the name. A panel may still be empty.
  'aria-prohibited-attr': '.slide-object:not([role]), .cs-panel',
  // To the audit the lines of a text are one word: "rest,and". The kind of a file is a picture.
  'label-content-name-mismatch': '.slide-object, .resource .list-item',
  // The list around it has the focus, and its arrow keys scroll.
  'scrollable-region-focusable': '.drop-list-drop-down-inner',
};

/** Each fault with the elements that have it. */
async function audit(page: Page): Promise<string[]> {
  await page.evaluate(axe.source);
  return page.evaluate(async (accepted: Record<string, string>) => {
    // What fades in is faint at first.
    await Promise.allSettled(document.getAnimations().map(({ finished }) => finished));
    const { violations } = await (globalThis as unknown as { axe: typeof axe }).axe.run();
    return violations.flatMap(({ id, nodes }) =>
      nodes
        .map(({ target }) => String(target[0]))
        .filter((target) => !document.querySelector(target)?.matches(accepted[id] ?? 'never'))
        .map((target) => `${id}: ${target}`),
    );
  }, ACCEPTED);
}

const slides = course.scenes.flatMap((scene) => scene.slides);

it.each(slides.map(({ name }) => name))('%s can be heard and reached', async (slide) => {
  const page = await openCourse({ slide });
  await page.locator('.slide-object.shown[aria-label]').first().waitFor();
  expect(await audit(page)).toEqual([]);
});

it.each([
  ['layers', 'Safety drill', 'Got it'],
  ['windows', 'Open: An album', 'Back to the tour'],
  ['windows', 'Open: A message', 'It is'],
])('what opens over the slide %s by "%s" can be heard, too', async (slide, opener, inside) => {
  const page = await openCourse({ slide });
  await page.getByRole('button', { name: opener }).click();
  await page.getByRole('button', { name: inside }).waitFor();
  expect(await audit(page)).toEqual([]);
});

it('an open list can be heard, too', async () => {
  const page = await openCourse({ slide: 'flagSignals' });
  await page.getByRole('listbox').first().click();
  await page.getByRole('option').first().waitFor();
  expect(await audit(page)).toEqual([]);
});

it.each(['by night', 'right to left'] as const)('the frame can be read %s', async (frame) => {
  const page = await openCourse({ frame });
  await page.locator('.slide-object.shown[aria-label]').first().waitFor();
  expect(await audit(page)).toEqual([]);
});

it.each(['glossary', 'transcript', 'resources'])('the panel %s can be heard', async (name) => {
  const page = await openCourse({ slide: 'welcome' });
  await page.locator(`#tab-${name}`).click();
  await page.locator(`#panel-${name}`).waitFor();
  expect(await audit(page)).toEqual([]);
});

it('what a narrow window keeps behind its controls can be heard', async () => {
  const page = await openCourse({ slide: 'welcome', viewport: { width: 360, height: 720 } });
  await page.locator('.top-tabs-drop-icon').click();
  await page.locator('.top-tabs-drop.visible').waitFor();
  expect(await audit(page)).toEqual([]);
  await page.locator('#tab-resources').click();
  await page.locator('#panel-resources').waitFor();
  expect(await audit(page)).toEqual([]);
  await page.locator('.menu-icon-wrapper').click();
  await page.locator('.sidebar-overlayed').waitFor();
  expect(await audit(page)).toEqual([]);
});

it('the menu says each of its entries once', async () => {
  const page = await openCourse({ slide: 'welcome' });
  const heard = await page.getByRole('tree').ariaSnapshot();
  expect(heard.match(/Where to\?, 2 of 2/g)).toHaveLength(1);
});

it.each(['', 'forcemobile=1'])('the tabs of the frame are each said once %s', async (query) => {
  const page = await openCourse({ slide: 'welcome', query });
  if (query) await page.locator('.hamburger-btn').click();
  const tabs = page.locator('ul:has(> .tab)').first();
  // A menu that opens is hidden from screen readers until then.
  await expect.poll(async () => (await tabs.ariaSnapshot()).match(/Glossary/g)?.length).toBe(1);
});

/** In debug mode the page also reports each text that the course has no words for. */
const reportingLostTexts = { presentation: { debugMode: true } };

it('every panel of a mobile device can be heard', async () => {
  const viewport = { width: 390, height: 844 };
  const page = await openCourse({
    ...{ slide: 'welcome', query: 'forcemobile=1', viewport },
    ...reportingLostTexts,
  });
  for (const name of ['outline', 'glossary', 'transcript', 'resources']) {
    await page.locator('.hamburger-btn').click();
    await page.locator(`.content-menu .${name} button`).click();
    await page.locator(`#panel-${name}`).waitFor();
    expect(await audit(page)).toEqual([]);
    await page.locator('.tab-close').click();
  }
  await page.locator('.hamburger-btn').click();
  await page.locator('.menu-active').waitFor();
  expect(await audit(page)).toEqual([]);
  await page.getByText('Presenter Bio').click();
  await page.locator('.popup.show').waitFor();
  expect(await audit(page)).toEqual([]);
});

it('what a search finds and who presents can be heard', async () => {
  const page = await openCourse({ slide: 'welcome', ...reportingLostTexts });
  await page.getByRole('button', { name: 'Search' }).click();
  await page.locator('.search-input-element:focus').waitFor();
  await page.keyboard.type('ferry');
  await page.keyboard.press('Enter');
  await page.getByRole('button', { name: 'Filter' }).click();
  expect(await audit(page)).toEqual([]);
  await page.locator('.presenter-link .cs-link').click();
  await page.locator('.popup.show').waitFor();
  expect(await audit(page)).toEqual([]);
});

/** The spacing that readers of WCAG 1.4.12 may choose. */
function spaceTexts(): void {
  const styles = document.createElement('style');
  styles.textContent = `
    * { line-height: 1.5 !important; letter-spacing: 0.12em !important; }
    p { margin-bottom: 2em !important; }`;
  addEventListener('DOMContentLoaded', () => document.head.append(styles));
}

it('texts with variables keep their letters when a reader spaces them out', async () => {
  const page = await openCourse({ slide: 'kept', firstScript: spaceTexts });
  const letters = page.locator('.textlib font', { hasText: 'Shells in your pocket' });
  expect(await letters.evaluate((text) => getComputedStyle(text).fontSize)).toBe('24px');
});
