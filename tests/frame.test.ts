/*
 * Checks the look of the frame around the slide through computed styles: its accent colour, its
 * parts in forced colours and the size of its texts. One test only plays a touch device's course
 * on a desktop and clicks into it. Each opens a course of its own, changed by a query or altered
 * files where needed.
 */
import { expect, it } from 'vitest';
import { openCourse, takeErrors } from './browser.ts';
import { changedFrame } from './changedFiles.ts';
import { otherCourse } from './otherCourse.ts';

it('keeps its own accent when the sheet of the course gives no brand colour', async () => {
  const page = await openCourse({ files: otherCourse, query: 'svgfilename=drawings' });
  await page.getByText('hologram').waitFor();
  const accent = page.locator('.cs-brandhighlight-bg');
  expect(await accent.evaluate((probe) => getComputedStyle(probe).backgroundColor)).toBe(
    'rgb(37, 99, 201)',
  );
  takeErrors();
});

it('asks nobody to turn a desktop that plays a touch device', async () => {
  const page = await openCourse({ slide: 'keyboard', query: 'forcemobile=1' });
  await page.getByRole('button', { name: 'Silence' }).click();
});

it('shows focus, place and progress in high-contrast modes as in any other', async () => {
  const page = await openCourse({ slide: 'keyboard' });
  await page.emulateMedia({ forcedColors: 'active' });
  await page.getByRole('button', { name: 'Silence' }).waitFor();
  await page.keyboard.press('Tab');
  const frame = page.locator('.tab-focus-box');
  const look = await frame.evaluate((box) => [
    getComputedStyle(box).borderColor,
    getComputedStyle(box).boxShadow,
  ]);
  expect(look).toEqual(['rgb(255, 255, 0)', 'rgb(29, 29, 31) 0px 0px 0px 2px']);
  // Gathers the parts whose background equals that of the presentation and so cannot be told from
  // it. An empty list means that each of the five stands out.
  const invisible = await page.evaluate(() => {
    const colourOf = (part: string) =>
      getComputedStyle(document.querySelector(part) as Element).backgroundColor;
    return [
      '.progress-bar-seek',
      '.progress-bar-fill',
      '.volume-track',
      '.tab-selected-slider',
      '.menu-item-selected',
    ].filter((part) => colourOf(part) === colourOf('#presentation'));
  });
  expect(invisible).toEqual([]);
});

it('lets every text of the frame grow as the author wants it', async () => {
  const sizes = async (fontscale: number) => {
    const files = changedFrame((frame) => Object.assign(frame, { fontscale }));
    const page = await openCourse({ slide: 'captain', files });
    await page.locator('.play-icon').click();
    await page.getByText('More information').waitFor();
    // In one step, since the links of the top bar move while it finds room for them.
    return page.evaluate(() =>
      [...document.querySelectorAll('#presentation :not(#main-window *, svg *, :has(*))')]
        .filter((element) => element.textContent.trim())
        .map((element) => Number.parseFloat(getComputedStyle(element).fontSize)),
    );
  };
  // The selector takes only elements without children, outside the slide and drawings, so nested
  // text counts once. An empty list would equal its own double, hence the check of its length. A
  // text of 14 pixels must have 28 at a scale of 200.
  const usual = await sizes(100);
  expect(usual.length).toBeGreaterThan(20);
  expect(await sizes(200)).toEqual(usual.map((size) => size * 2));
});
