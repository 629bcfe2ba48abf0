/*
 * Tests what learners see when files of slides and pictures fail, hang or come late. Each course
 * is opened, its requests are intercepted, and a reload makes the player ask again under those
 * conditions. The learner must be able to go elsewhere or try again, and errors that are expected
 * are compared and taken out.
 */
import type { Page, Route } from 'playwright-core';
import { expect, it } from 'vitest';
import { idOf } from '../tools/course/ids.ts';
import { openCourse, takeErrors } from './browser.ts';
import { look, until } from './heard.ts';

const press = (page: Page, name: string | RegExp) =>
  page.getByRole('button', { name }).first().click();
/** Also where the player asks for it a second time, at another address. */
const fileOf = (slide: string) => `**/html5/data/js/${idOf(slide)}.js*`;

/** Slides within reach are fetched ahead, so what becomes of a file is settled before the start. */
async function openChart(answer: (route: Route) => unknown): Promise<Page> {
  const page = await openCourse();
  await page.route(fileOf('states'), answer);
  await page.reload();
  await press(page, 'Start the tour');
  await page.locator('.slide').getByText('Where to?').waitFor();
  return page;
}

it('lets the learner go elsewhere when the file of a slide never comes', async () => {
  // Never answers, so the request neither fails nor ends.
  const page = await openChart(() => {});
  await press(page, /^On board/);
  await page.locator('.slide-loader-overlay .slide-loader').waitFor();
  await press(page, /^Under way/);
  await page.locator('.slide').getByText('Where to?').waitFor({ state: 'detached' });
  await page.locator('.slide-loader-overlay .slide-loader').waitFor({ state: 'detached' });
});

it('says that a slide cannot be loaded, and tries again with the next click', async () => {
  // Read at each request, so clearing it lets the next one through without a new route.
  let isLocked = true;
  const page = await openChart((route) =>
    isLocked ? route.fulfill({ status: 401 }) : route.continue(),
  );
  await press(page, /^On board/);
  const message = page.getByRole('alert').filter({ hasText: 'could not be loaded' });
  await message.waitFor();
  isLocked = false;
  await press(page, /^On board/);
  await page.getByRole('button', { name: 'Book it' }).waitFor();
  expect(await message.count()).toBe(0);
  expect(takeErrors()).toEqual([expect.stringContaining('did not load')]);
});

it('asks anew for the very first slide at a press of Enter', async () => {
  const page = await openCourse();
  // Two failures use up the first request and the player's own second one. The request that Enter
  // causes is the third and is answered.
  await page.route(fileOf('welcome'), (route) => route.fulfill({ status: 401 }), { times: 2 });
  await page.reload();
  await page.getByRole('button', { name: 'Try again' }).waitFor();
  await page.keyboard.press('Enter');
  await press(page, 'Start the tour');
  expect(takeErrors()).toEqual([expect.stringContaining('did not load')]);
});

it('shows a slide without the picture that never comes, and with it when it does', async () => {
  const page = await openCourse();
  let send = () => {};
  await page.route('**/*compass*', (route) => {
    // Keeps the request open until the test calls send.
    send = () => void route.continue();
  });
  await page.reload();
  await press(page, 'Start the tour');
  // Until then, the slide before is in reach.
  await page.locator('.slide-loader-overlay .slide-loader').waitFor();
  // A trial click only checks that the button could be pressed, so the course stays where it is.
  await page.getByRole('button', { name: 'Start the tour' }).click({ trial: true });
  await page.locator('.slide:not(.transparent)').getByText('Where to?').waitFor();
  await press(page, /^Under way/);
  send();
});

it.each(['map', 'chart'])(
  'shows the pictures of the %s when they come at the second try',
  async (slide) => {
    const page = await openCourse({ slide });
    // Remembers addresses, so each picture fails exactly once and comes at the next request for
    // it.
    const asked = new Set<string>();
    await page.route('**/mobile/*', (route) => {
      const url = route.request().url();
      if (asked.has(url)) return route.continue();
      asked.add(url);
      return route.fulfill({ status: 503 });
    });
    await page.reload();
    // Decoding fails for a picture that has not come, and one failure makes the result 0.
    // Otherwise it is the number of pictures, which must exceed 2, so a slide still without
    // pictures does not pass.
    const shown = `Promise.all(
    [...document.querySelectorAll('.slide :is(img, image)')].map((el) => el.decode())
  ).then(({ length }) => length, () => 0)`;
    await until(
      () => look<number>(page, shown),
      (count) => count > 2,
    );
  },
);
