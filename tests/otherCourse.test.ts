/*
 * Plays the course of otherCourse in a browser, once with the mouse and once with the keyboard.
 * After each test, any reported error but the expected one about the kite's unknown kind fails it.
 */
import { afterEach, expect, it } from 'vitest';
import { openCourse, takeErrors } from './browser.ts';
import { otherCourse } from './otherCourse.ts';

afterEach(() => {
  const reports = takeErrors().filter(
    (report) => !report.includes('no view for the kind `hologram`'),
  );
  expect(reports).toEqual([]);
});

it('plays a course that another tool has published', async () => {
  const page = await openCourse({ files: otherCourse, query: 'svgfilename=drawings' });
  const button = (name: string) => page.getByRole('button', { name });
  const requested: string[] = [];
  page.on('request', (request) => requested.push(request.url()));

  await page.getByText('hologram').waitFor();
  await button('It says: \'Don’t\', "שלום"').click();
  await button('Tear it off').waitFor();
  // The note layer hides the boat for as long as it shows.
  expect(await button('To the island').isVisible()).toBe(false);

  await button('Tear it off').click();
  for (const _ of ['there', 'and there again']) {
    await button('To the island').click();
    await button('Back').click();
  }
  await button('To the island').click();
  await button('Read the notice').click();
  await button('All right').click();
  await page.getByRole('alertdialog').waitFor({ state: 'detached' });
  // Two round trips and the last visit make three, so each visit has to request the slide's file
  // again.
  expect(requested.filter((url) => url.endsWith('/island.js'))).toHaveLength(3);
});

it('leads the keyboard through the objects of each layer, which count anew', async () => {
  const page = await openCourse({ files: otherCourse, query: 'svgfilename=drawings' });
  const heard = () => page.evaluate(() => document.activeElement?.getAttribute('aria-label'));
  // The kite comes a moment after the slide, and not at all once the layer is open.
  await page.locator('.placeholder-object').waitFor();
  await page.getByRole('button', { name: 'It says' }).click();
  await page.getByRole('button', { name: 'Tear it off' }).waitFor();
  // Focus starts on the sign. The boat is hidden and the rail takes no focus, so the kite is next.
  // Its tabIndex of 800 comes before the 400 of "Tear it off", because that one belongs to the
  // layer above.
  await page.keyboard.press('Tab');
  expect(await heard(), 'the kite, on the base layer').toBe('');
  await page.keyboard.press('Tab');
  expect(await heard()).toBe('Tear it off');
});
