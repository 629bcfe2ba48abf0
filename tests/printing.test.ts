/*
 * Takes the exam with only the first answer right, prints the result into its own window and keeps
 * that report open while a second, perfect attempt is printed. The first report has to show its
 * own result still, even after a reload.
 */
import type { Page } from 'playwright-core';
import { expect, it } from 'vitest';
import { openCourse } from './browser.ts';
import { takeExam } from './exam.ts';

async function print(page: Page): Promise<Page> {
  // Waiting starts before the click, because a window that opened during it would otherwise be
  // missed.
  const opened = page.waitForEvent('popup');
  await page.getByRole('button', { name: 'Print' }).click();
  const report = await opened;
  await report.getByRole('heading', { name: 'Licence for small ferries' }).waitFor();
  return report;
}

it('prints each result as it was, with the learner’s name as they wrote it', async () => {
  const page = await openCourse({ slide: 'signal' });
  // Shown as text, this comes back from `textContent` unchanged; parsed as HTML, the tag would be
  // gone from it.
  const name = '<img src=x onerror=alert(1)> Åsa';
  await takeExam(page, (place) => place === 0);
  await page.getByPlaceholder('Your name').fill(name);
  const first = await print(page);
  expect(await first.locator('.name').textContent()).toBe(name);
  expect(await first.getByText('Right', { exact: true }).count()).toBe(1);
  const questions = await first.getByRole('listitem').count();
  expect(await first.getByText('Your answer: ').count()).toBe(questions);

  // Behind another window its frames hardly come.
  await page.bringToFront();
  await page.getByRole('button', { name: 'Try again' }).click();
  await takeExam(page);
  const second = await print(page);
  await second.getByText('100%').waitFor();
  await first.reload();
  await first.getByText('Not passed').waitFor();
});
