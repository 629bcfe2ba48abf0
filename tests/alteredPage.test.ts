/*
 * Opens slides in a real browser, alters them as a browser may for its reader, and checks that the
 * course stays readable and keeps working. Darkening is judged by a pixel of a screenshot,
 * translation by leading an altered and an untouched page through the same steps and comparing
 * their text, and new words in a drawing by where their letters stand.
 */
import type { Page } from 'playwright-core';
import { expect, it } from 'vitest';
import { darkenPages, openCourse } from './browser.ts';

// What browsers do to pages for their reader.

darkenPages();

it.each([
  ['its colours', 'logbook', (page: Page) => page.getByLabel('The logbook').last()],
  [
    'those of a page on a slide',
    'office',
    (page: Page) => page.frameLocator('[title="Tides today"]').getByRole('heading'),
  ],
])('keeps %s where the browser darkens pages', async (_, slide, headingOn) => {
  const page = await openCourse({ slide });
  await page.emulateMedia({ colorScheme: 'dark' });
  const heading = await headingOn(page).screenshot();
  // The page decodes the PNG itself, by way of a data URL and a canvas.
  const darkest = await page.evaluate(async (png) => {
    const picture = new Image();
    picture.src = `data:image/png;base64,${png}`;
    await picture.decode();
    const canvas = document.createElement('canvas').getContext('2d');
    canvas?.drawImage(picture, 0, 0);
    // One pixel is read, the top left one, as red, green, blue and alpha. An opaque screenshot has
    // 255 for alpha, so the least value is that of a colour: 240, 244, 250, 255 gives 240 and
    // passes, while 30, 30, 30, 255 gives 30 and fails.
    return Math.min(...(canvas?.getImageData(0, 0, 1, 1).data ?? []));
  }, heading.toString('base64'));
  expect(darkest).toBeGreaterThan(200);
});

/** Puts an element of the browser's own in the place of each text. */
function translate(): void {
  const walk = document.createTreeWalker(document.body, NodeFilter.SHOW_TEXT);
  const texts: Text[] = [];
  // All texts are collected before the first is replaced. Replacing one during the walk would take
  // the walker's current node out of the tree, and the walk would end there.
  while (walk.nextNode()) texts.push(walk.currentNode as Text);
  for (const text of texts) {
    if (text.parentElement?.closest('svg, style, script, [translate=no]')) continue;
    const font = document.createElement('font');
    font.textContent = text.data;
    // The words stay the same and only the node is new, so whoever still holds the old text node
    // now writes to something that is no longer shown.
    text.replaceWith(font);
  }
}

/** From a slide with another presenter, with notes of its own and after a search for something else. */
async function lookAround(page: Page): Promise<string> {
  const search = async (words: string) => {
    await page.getByRole('searchbox').fill(words);
    await page.getByRole('searchbox').press('Enter');
  };
  await page.getByRole('button', { name: 'Pause' }).click();
  await search('light');
  await search('welcome');
  await page.getByRole('treeitem', { name: 'Welcome aboard, 1 of 1' }).click();
  await page.locator('.presenter-name', { hasText: 'Leila Mansour' }).waitFor();
  await page.getByRole('button', { name: 'Pause' }).waitFor();
  const text = await page.locator('#presentation').textContent();
  // The two pages are not at the same moment, so clock times are evened out: "00:07 / 01:30"
  // becomes "time / time".
  return text?.replace(/\d\d:\d\d/g, 'time') ?? '';
}

it('goes on in a page that the browser has translated', async () => {
  const firstScript = () => {
    // The exam draws the same questions for both.
    Math.random = () => 0.5;
  };
  const original = await openCourse({ slide: 'keyboard', firstScript });
  const translated = await openCourse({ slide: 'keyboard', firstScript });
  await translated.evaluate(translate);
  const time = translated.locator('.elapsed-and-total-time');
  const before = await time.textContent();
  // The time has to move on after the translation, which shows that the player still reaches the
  // text on the page.
  await expect.poll(() => time.textContent()).not.toBe(before);
  expect(await lookAround(translated)).toBe(await lookAround(original));
});

it('sets the letters anew where the browser writes other words into a slide', async () => {
  const page = await openCourse({ slide: 'logbook' });
  const line = page.getByLabel('The logbook').last().locator('tspan');
  const [edges, room] = await line.evaluate(async (tspan: SVGTSpanElement) => {
    (tspan.firstChild as Text).data = 'Im Tagebuch des Wachoffiziers blättern';
    // Leaves the course a frame to respond to the new words before the letters are measured.
    await new Promise(requestAnimationFrame);
    const letters = Array.from({ length: tspan.getNumberOfChars() }, (_, place) =>
      tspan.getExtentOfChar(place),
    );
    // The left and right edge of each letter, in reading order: letters at 10 and 18 with widths 8
    // and 6 give 10, 18, 18, 24.
    const edges = letters.flatMap(({ x, width }) => [x, x + width]);
    return [edges, tspan.ownerSVGElement?.viewBox.baseVal.width ?? 0] as const;
  });
  // Edges that are already in order mean that no letter runs into the next. Rounding forgives
  // fractions: an end at 18.2 and a start at 17.9 both count as 18.
  expect(edges.map(Math.round)).toEqual(edges.map(Math.round).sort((a, b) => a - b));
  expect(edges.at(-1)).toBeLessThan(room + 1);
});
