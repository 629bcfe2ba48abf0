import { expect, it } from 'vitest';
import { openCourse } from './browser.ts';
import { takeExam } from './exam.ts';

it('gives another try where there is one, by keyboard too', async () => {
  const page = await openCourse({ slide: 'signal' });
  await page.getByRole('radio', { name: /port/ }).click();
  await page.getByRole('button', { name: 'That is my answer' }).click();
  await page.getByText('You have another try.').waitFor();
  await page.getByRole('button', { name: 'Try again' }).click();

  await page.getByRole('radio', { name: /starboard/ }).focus();
  await page.keyboard.press('Space');
  for (const _ of ['port', 'backwards', 'answer']) await page.keyboard.press('Tab');
  await page.keyboard.press('Enter');
  await page.getByText('That is right').waitFor();
});

it('shows the learner what was wrong, and then lets them begin anew', async () => {
  const page = await openCourse({ slide: 'signal', viewport: { width: 700, height: 900 } });
  const press = (name: string) => page.getByRole('button', { name }).click();
  const slides = () => page.locator('.slide').allTextContents();
  await takeExam(page, (place) => place !== 1 && place !== 3);
  await press('See what was wrong');
  for (const _ of ['first', 'second']) {
    await page.getByText('Not this time').waitFor();
    expect(await page.locator('[aria-checked=true]').count()).toBeGreaterThan(0);
    const [before = ''] = await slides();
    await press('Go on');
    // The slide before stays until the next one has its pictures.
    await expect.poll(slides).toEqual([expect.not.stringContaining(before)]);
  }
  await press('Try again');
  await page.getByRole('radio', { name: /starboard/ }).waitFor();
  expect(await page.locator('[aria-checked=true]').count()).toBe(0);
  await takeExam(page);
  await page.getByText('100%').waitFor();
});
