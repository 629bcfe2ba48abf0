/*
 * Drives the player in a browser to check pages embedded in a slide: when they show and go away,
 * how the keyboard gets in and out of them, and how a course inside the course talks to the outer
 * one and keeps its place. Each test opens the slide "office" or "tow" afresh and looks at the
 * embedded page through its frame. A frame held in a variable ends with its iframe, so it has to
 * be looked up again after the slide is left or the page reloaded.
 */
import type { Frame, Page } from 'playwright-core';
import { expect, it } from 'vitest';
import { openCourse } from './browser.ts';

/**
 * Playwright refuses to click when several elements match, hence `first()`; `exact` keeps out
 * buttons whose names merely contain the words.
 */
const press = (place: Page | Frame, name: string) =>
  place.getByRole('button', { name, exact: true }).first().click();

/** The menu and the notes have these words, too. */
const onSlide = (place: Page | Frame, words: string) => place.locator('.slide').getByText(words);

/** Without an LMS the course keeps the learner's progress in the browser. */
const openTow = () => openCourse({ slide: 'tow', globals: { lmsPresent: false } });

async function boatIn(page: Page): Promise<Frame> {
  // Waits until the iframe is attached and visible. The selector matches nothing but iframes, so
  // `contentFrame` has a frame to give and the cast holds.
  const frame = await page.waitForSelector('iframe[title="The rowing boat"][src*=rowingBoat]');
  return (await frame.contentFrame()) as Frame;
}

it('loads a page as long as it shows, and one only when the learner asks', async () => {
  const page = await openCourse({ slide: 'office' });
  const tides = page.frameLocator('iframe[title="Tides today"]');
  await tides.getByText('High water').first().waitFor();
  const log = page.frameLocator('iframe[title="The keeper’s log"]');
  // `isVisible` answers at once and is false for a hidden button as well as for a missing one.
  expect(await log.getByRole('button').isVisible()).toBe(false);
  await page.locator('.webobject .thumbnail').click();
  await log.getByRole('button', { name: 'Give a signal' }).click();
  await log.getByText('Signals given tonight: 1').waitFor();

  await press(page, 'All stops');
  await onSlide(page, 'Where to?').waitFor();
  // The main frame counts as well, so 1 means that both embedded pages are gone.
  await expect.poll(() => page.frames().length).toBe(1);
});

it('takes the keyboard into a page that a key opens', async () => {
  const page = await openCourse({ slide: 'office' });
  const log = page.frameLocator('iframe[title="The keeper’s log"]');
  // The button is in the document, though hidden, before the page is opened. `getByRole` passes
  // over hidden elements unless told otherwise.
  await log.getByRole('button', { includeHidden: true }).waitFor({ state: 'attached' });
  await page.locator('.slide-object-webobject').last().focus();
  // An arrow would lead to another slide, Tab into the page and Enter press its button.
  for (const key of ['Enter', 'ArrowRight', 'Tab', 'Enter']) await page.keyboard.press(key);
  await log.getByText('Signals given tonight: 1').waitFor();
});

it('lets a course inside the course talk to it, and find its place again', async () => {
  const page = await openTow();
  const boat = await boatIn(page);
  await onSlide(boat, 'At the jetty').waitFor();
  await press(page, 'Blow the whistle');
  await boat.getByText('Whistles heard from the ferry: 1').waitFor();
  await press(boat, 'Wave to the ferry');
  await onSlide(page, 'Someone waves').waitFor();
  await press(boat, 'Row across');
  await onSlide(boat, 'On the island').waitFor();

  const isBack = async () => onSlide(await boatIn(page), 'On the island').waitFor();
  // With this entry gone, the place on the island has to come from what is kept elsewhere.
  const forgetOwnStorage = () => page.evaluate(() => localStorage.removeItem('6NkRowBoat1'));
  await press(page, 'All stops');
  await forgetOwnStorage();
  await page.getByRole('treeitem', { name: /^A boat in tow/ }).click();
  await isBack();

  await page.reload();
  // The inner course has been open again since the last removal.
  await forgetOwnStorage();
  await press(page, 'Resume');
  await isBack();
});

it.each([
  ['through the pages, and on', ['A boat in tow', expect.any(String), 'All stops']],
  ['out of a page that was clicked', []],
])('leads the keyboard %s', async (_, before) => {
  const page = await openTow();
  await onSlide(await boatIn(page), 'At the jetty').waitFor();
  if (before.length === 0) {
    await page.getByTitle('The rowing boat').click();
    // The course hears of it a moment later, and then lies in wait for Tab around the page.
    await page.locator('.webobject > span').first().waitFor({ state: 'attached' });
  }
  const passed: (string | null)[] = [];
  // The limit ends the loop if focus never reaches the whistle; the comparison below then shows
  // the way it took.
  for (let count = 0; count < 40 && passed.at(-1) !== 'Blow the whistle'; count += 1) {
    await page.keyboard.press('Tab');
    const label = await page.evaluate(() => {
      const { activeElement } = document;
      return activeElement && (activeElement.ariaLabel ?? activeElement.getAttribute('title'));
    });
    // While focus is inside a frame, the outer document names the iframe as its active element.
    // Several stops in the boat thus give one label again and again, which counts once.
    if (label !== passed.at(-1)) passed.push(label);
  }
  expect(passed).toEqual([...before, 'The rowing boat', 'Blow the whistle']);
});

it('lets nobody else speak in the name of the course inside', async () => {
  const page = await openTow();
  const boat = await boatIn(page);
  await onSlide(boat, 'At the jetty').waitFor();
  await page.evaluate(() => {
    // The connection id is the real one, so the message differs from one of the boat's by the
    // window that sends it.
    const forged = (method: string) =>
      JSON.stringify({
        type: 'request',
        connectionId: document
          .querySelector('.slide-object-webobject')
          ?.getAttribute('data-model-id'),
        method,
        params: 'wave',
        id: 1,
      });
    for (const method of ['connect', 'triggerHostEvent']) postMessage(forged(method), '*');
  });
  // The real connection must still work afterwards.
  await press(boat, 'Row across');
  await onSlide(boat, 'On the island').waitFor();
  expect(await onSlide(page, 'Someone waves').isVisible()).toBe(false);
});
