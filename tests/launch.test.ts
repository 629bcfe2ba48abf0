/*
 * Checks the way from the entry page to a running player: the query is passed on, the page looks
 * right while it waits, and failures are reported with a way to try again. Most tests open a
 * course once, then intercept a file and reload, because routes and start scripts count only for
 * requests and pages that follow. Errors that a test provokes are taken out with takeErrors.
 */
import { setTimeout } from 'node:timers/promises';
import { expect, it } from 'vitest';
import { launchFromLms, openCourse, takeErrors } from './browser.ts';

it('carries the launch query to the course unchanged', async () => {
  // A query that was parsed and put together again would come out changed, as URLSearchParams
  // makes "a=&b=+" of this one.
  const { course } = await launchFromLms({ query: 'a&&b=%20' });
  expect(course.url()).toMatch(/index_lms_html5\.html\?a&&b=%20$/);
});

it('has a second entry, which tells the course how it was launched', async () => {
  const page = await openCourse();
  const first = page.url();
  await page.goto('/package/vesk.html?a=1');
  await page.waitForURL('**/vesk_html5.html?a=1&lms=1');
  // The entry page leaves no step of its own behind.
  await page.goBack();
  expect(page.url()).toBe(first);
});

it('keeps the title, the language and the colours of the course wherever that reports to', async () => {
  const { course } = await launchFromLms({ standard: 'xAPI' });
  // Runs inside the page, so it can use only what the page has, nothing from this module.
  const look = () => {
    const { title, documentElement, body } = document;
    return { title, language: documentElement.lang, colour: body.style.backgroundColor };
  };
  const changed = await course.evaluate(look);
  const page = await openCourse();
  expect(changed).toEqual(await page.evaluate(look));
});

it.each([
  { query: '', classes: 'cs-HTML is-theme-unified' },
  { query: 'deviceType=phone', classes: 'is-touchable-tablet is-touchable-phone' },
])('marks the body for the device that the query "$query" names', async ({ query, classes }) => {
  const page = await openCourse({ query });
  expect(await page.locator('body').getAttribute('class')).toContain(classes);
});

it.each([
  { themeName: 'unified', dots: 3, turning: 'none' },
  { themeName: 'classic', dots: 0, turning: 'slide-loader-turn' },
])('waits for the player with dots or a ring: $themeName', async ({ themeName, dots, turning }) => {
  // Without its data the player never gets ready.
  const page = await openCourse({ globals: { themeName, DATA_PATH_BASE: '/nowhere' } });
  // Once the page has loaded, only the missing data holds the player up, and the loader stays to
  // be looked at.
  await page.waitForLoadState();
  const loader = page.locator('body > .slide-loader');
  expect(await loader.locator('.mobile-loader-dot').count()).toBe(dots);
  expect(await loader.evaluate((ring) => getComputedStyle(ring).animationName)).toBe(turning);
  await expect.poll(takeErrors).toEqual([expect.stringContaining('Could not load presentation')]);
});

it.each([
  { timing: 'tells pages their timing', isHidden: false },
  { timing: 'hides it from them', isHidden: true },
])('starts when the player comes last, in a browser that $timing', async ({ isHidden }) => {
  const page = await openCourse();
  // Added before the reload, so the function is already replaced when the first script of the page
  // runs.
  if (isHidden) await page.addInitScript('performance.getEntriesByType = () => []');
  await page.route('**/app.min.js', async (route) => {
    // Holds the player back for a second, so the rest of the page is there before it.
    await setTimeout(1000);
    await route.continue();
  });
  await page.reload();
  await page.locator('[data-model-id]').first().waitFor({ state: 'attached' });
});

it('holds the player up until the style sheets are there, in other browsers too', async () => {
  // Chromium waits by itself. Others do so for a script with something in it.
  const page = await openCourse();
  // Looks for a script with text in it, somewhere after a style sheet and directly before an async
  // script. That neighbour must be the player.
  const last = page.locator('link[rel=stylesheet] ~ script:not([src]):not(:empty) + script[async]');
  expect(await last.getAttribute('src')).toContain('app.min.js');
});

it('says that the course takes long when a file is never answered, and starts when it comes', async () => {
  const page = await openCourse();
  // The page's timers now obey the test, so the 30 seconds below pass at once.
  await page.clock.install();
  let send = () => {};
  await page.route('**/app.min.js', (route) => {
    send = () => void route.continue();
  });
  // Does not wait for the load event, which cannot come while the player's file is held back.
  await page.reload({ waitUntil: 'commit' });
  await page.locator('.not-loaded').waitFor({ state: 'attached' });
  await page.clock.runFor(30_000);
  const message = page.getByRole('alert').getByText('taking a long time');
  await message.waitFor();
  // Releases the request that was held, and the message has to make way for the course.
  send();
  await page.getByRole('button', { name: 'Start the tour' }).waitFor();
  expect(await message.isVisible()).toBe(false);
});

it.each([
  { what: 'a sign-in page for its data', file: 'html5/data/js/data.js', body: '<!DOCTYPE html>' },
  { what: 'half of the player', file: 'html5/lib/scripts/app.min.js', body: '(function () {' },
  { what: 'no layer for the LMS', file: 'lms/API.js', body: '' },
  { what: 'no style sheet', file: 'html5/lib/stylesheets/main.min.css', body: '' },
])('says that the course could not be loaded, and tries again: $what', async ({ file, body }) => {
  // The file is answered, only with the wrong content, so no request fails by itself.
  const page = await openCourse({ files: { [file]: body } });
  const tryAgain = page.getByRole('alert').getByRole('button', { name: 'Try again' });
  await tryAgain.waitFor();
  expect(await page.locator('.slide-loader').isVisible()).toBe(false);
  // Ends the replacement, so the second try gets the real files.
  await page.unrouteAll();
  await tryAgain.click();
  await page.getByRole('button', { name: 'Start the tour' }).waitFor();
  // The broken first load may have logged errors, which are expected here.
  takeErrors();
});

it.each(['lib/stylesheets/main.min.css', 'data/css/output.min.css'])(
  'starts with its fonts and colours where %s fails once',
  async (file) => {
    const page = await openCourse();
    const look = async () => {
      await page.getByRole('button', { name: 'Start the tour' }).waitFor();
      return page.evaluate(() => {
        const { backgroundColor } = getComputedStyle(document.querySelector('.cs-base') as Element);
        return [document.fonts.size, backgroundColor];
      });
    };
    const whole = await look();
    // Only the first request fails. A second try has to bring the same number of fonts and the
    // same background as the undisturbed start.
    await page.route(`**/${file}`, (route) => route.fulfill({ status: 503 }), { times: 1 });
    await page.reload();
    expect(await look()).toEqual(whole);
  },
);
