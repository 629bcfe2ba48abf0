import { expect, it } from 'vitest';
import { openCourse, takeErrors } from './browser.ts';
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

it('shows the focus in high-contrast modes as in any other', async () => {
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
});
