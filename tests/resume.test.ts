/*
 * Runs the course without an LMS and checks what a reload or another tab brings back from the
 * browser. Two helpers change a slide and leave it, which is what stores it; the tests then
 * reload, choose between resuming and starting over, and look at the slide again. The rest do the
 * same on phones, in the classic theme and where the course does not ask, or check how a phone
 * begins.
 */
import { readFileSync } from 'node:fs';
import type { Page } from 'playwright-core';
import { expect, it } from 'vitest';
import { openCourse } from './browser.ts';

/** Without an LMS the course keeps the learner's progress in the browser. */
const alone = { globals: { lmsPresent: false } };

const press = (page: Page, name: string) => page.getByRole('button', { name, exact: true }).click();
/**
 * A locator looks the box up anew at each use, so it also works after a reload.
 */
const shell = (page: Page) => page.getByRole('checkbox', { name: 'A shell' });

async function changeTheBay(page: Page): Promise<void> {
  await press(page, 'Sail on');
  await shell(page).click();
  await press(page, 'Open the log');
  // Ends on the other bay, with the changed one stored behind it. A reload right after “Open the
  // log” would find less.
  await crossFrom(page, 'The bay that remembers');
}

/** A slide is stored as it leaves, once the next one is there. */
async function crossFrom(page: Page, bay: string): Promise<void> {
  // `bay` names the slide that is left, not the one that is reached; when its text is gone, the
  // crossing is complete.
  await press(page, 'To the other bay');
  await page.locator('.slide').getByText(bay).waitFor({ state: 'detached' });
}

it('brings back the slide, and what was moved, picked, opened and written', async () => {
  const page = await openCourse({ ...alone, slide: 'kept' });
  const boat = page.getByRole('img', { name: 'A boat' });
  // Measured before “Sail on”, to be compared with where the boat lies after the reload.
  const start = await boat.boundingBox();
  await changeTheBay(page);
  await page.reload();

  // The first Tab marks "Resume".
  await page.getByText('Start over').waitFor();
  await page.keyboard.press('Tab');
  await page.keyboard.press('Enter');
  // The course comes back on the second bay, where the learner was. What was changed lies on the
  // first, so the test crosses back to look at it.
  await page.locator('.slide').getByText('The bay after the tide').waitFor();
  await press(page, 'To the other bay');
  await page.getByText('The log', { exact: true }).waitFor();
  await page.getByText('Shells in your pocket: 1.').waitFor();
  expect(await shell(page).isChecked()).toBe(true);
  // More than 50 pixels to the right of the start counts as moved. Without a box the value is
  // undefined and the check fails.
  expect((await boat.boundingBox())?.x).toBeGreaterThan((start?.x ?? 0) + 50);
});

it('goes on where the learner has worked last, though a forgotten tab closes later', async () => {
  const showsBay = (page: Page, name: string) => page.locator('.slide').getByText(name).waitFor();
  const tab = await openCourse({ ...alone, slide: 'kept' });
  await changeTheBay(tab);
  // No slide is given here, so this tab opens as for a learner who returns, and finds what the
  // first tab has stored.
  const forgotten = await openCourse(alone);
  await press(forgotten, 'Resume');
  await showsBay(forgotten, 'The bay after the tide');
  // Now the two tabs differ: this one has gone on to the first bay, while the forgotten one still
  // shows the second.
  await crossFrom(tab, 'The bay after the tide');
  // Its handlers run as it closes, so it could store its older place over the newer one.
  await forgotten.close({ runBeforeUnload: true });

  const next = await openCourse(alone);
  await press(next, 'Resume');
  await showsBay(next, 'The bay that remembers');
});

it('starts over, by mouse and by keyboard', async () => {
  const page = await openCourse({ ...alone, slide: 'kept' });
  // The second round starts from what “Start over” has left, so it also shows that the course can
  // be changed and stored again after that.
  for (const isByKeyboard of [false, true]) {
    await changeTheBay(page);
    await page.reload();
    await page.getByText('Start over').waitFor();
    // The first Tab marks “Resume”, so the second reaches “Start over”.
    if (isByKeyboard) for (const key of ['Tab', 'Tab', 'Enter']) await page.keyboard.press(key);
    else await press(page, 'Start over');
    await page.getByText('Shells in your pocket: 0.').waitFor();
    expect(await shell(page).isChecked()).toBe(false);
  }
});

it('asks on a slide of the course in the classic theme', async () => {
  // `globals` is written out whole, because spreading `alone` beside it would not merge the two;
  // `lmsPresent` must stay false for the progress to be kept in the browser.
  const page = await openCourse({
    globals: { lmsPresent: false, themeName: 'classic' },
    slide: 'kept',
  });
  await changeTheBay(page);
  await page.reload();
  await page.getByRole('heading', { name: 'Welcome back' }).waitFor();
  await press(page, 'Resume');
  await page.locator('.slide').getByText('The bay after the tide').waitFor();
});

it('waits for the first tap on a phone', async () => {
  const page = await openCourse({ ...alone, query: 'deviceType=phone' });
  await press(page, 'Play');
  await page.getByRole('button', { name: 'Start the tour' }).waitFor();
});

it('asks the learner to turn a phone that the course does not want to be held so', async () => {
  const frame = 'html5/data/js/frame.js';
  // Only this string is exchanged in the built file. Were it not found, `replace` would return the
  // text unchanged and the notice below would not come.
  const upright = readFileSync(`dist/${frame}`, 'utf8').replace(
    '"phone":["portrait","landscape"]',
    '"phone":["portrait"]',
  );
  const page = await openCourse({
    ...alone,
    query: 'deviceType=phone',
    viewport: { width: 800, height: 400 },
    files: { [frame]: upright },
  });
  const notice = page.getByText('Please rotate your device');
  await press(page, 'Play');
  await notice.waitFor();
  // From 800 by 400 to 400 by 800: the width is now less than the height, which counts as upright.
  await page.setViewportSize({ width: 400, height: 800 });
  await notice.waitFor({ state: 'hidden' });
});

it('asks on a phone in the classic theme, with answers in reach', async () => {
  const page = await openCourse({
    globals: { lmsPresent: false, themeName: 'classic' },
    query: 'deviceType=phone',
    viewport: { width: 390, height: 844 },
  });
  await press(page, 'Start the tour');
  await page.locator('.slide').getByText('Where to?').waitFor();
  await page.reload();
  // A click waits until nothing covers the button, so an answer that is out of reach fails here.
  await press(page, 'Resume');
  await page.locator('.slide').getByText('Where to?').waitFor();
});

it.each(['unified', 'classic'])(
  'goes on without a question where the author wants it so: %s',
  async (themeName) => {
    const data = 'html5/data/js/data.js';
    // Switches off the question in the course's data; everything else stays as it was built.
    const unasked = readFileSync(`dist/${data}`, 'utf8').replace('"prompt":true', '"prompt":false');
    const page = await openCourse({
      globals: { lmsPresent: false, themeName },
      files: { [data]: unasked },
    });
    await press(page, 'Start the tour');
    await page.locator('.slide').getByText('Where to?').waitFor();
    await page.reload();
    // There is no “Resume” to press. This button belongs to the slide “Where to?”, so finding it
    // straight after the reload shows that the course went on there by itself.
    await page.getByRole('button', { name: /^On board/ }).click();
    await page.getByRole('button', { name: 'Book it' }).waitFor();
  },
);
