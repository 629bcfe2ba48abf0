/*
 * Plays a learner who launches the course from an LMS page, closes it and launches it again. What
 * the service was told is read from two sides, the page that the LMS shows and the list of its
 * calls, and the next launch proves which place was kept. Windows close with runBeforeUnload, so
 * the course can still do what it does on leaving.
 */
import type { Frame, Page } from 'playwright-core';
import { expect, it, vi } from 'vitest';
import { launchFromLms, lmsCalls } from './browser.ts';
import { takeExam } from './exam.ts';

const eventually = (check: () => unknown) => vi.waitFor(check, { timeout: 20_000 });
const service = { standard: 'Hosted service' };

async function press(course: Page | Frame, ...names: (string | RegExp)[]): Promise<void> {
  for (const name of names) await course.getByRole('button', { name }).first().click();
}

it('tells the hosted service how the learner did, and brings them back', async () => {
  const { lms, course } = await launchFromLms(service);
  await press(course, 'Start the tour', 'To the exam');
  // False for place 2 alone, which makes the one wrong answer counted below.
  await takeExam(course, (place) => place !== 2);
  const percent = (await course.getByText(/^[\d.]+%$/).textContent()) ?? '';
  const record = lms.locator('.record', { hasText: 'pass' });
  await record.getByText(percent.replace('%', ''), { exact: true }).waitFor();
  expect(await lms.locator('.log .refused').count()).toBe(0);
  expect(await lms.locator('.answers .wrong').count()).toBe(1);
  // Their place goes last.
  await eventually(async () => expect((await lmsCalls()).at(-1)).toMatch(/^SaveResume/));
  // Counted only once SaveResume is the last call, so the slice holds nothing but what closing
  // adds.
  const before = (await lmsCalls()).length;
  await lms.close({ runBeforeUnload: true });

  await eventually(async () => expect((await lmsCalls()).slice(before)).toHaveLength(1));

  const { course: again } = await launchFromLms(service);
  await press(again, 'Resume');
  await again.getByText(percent).waitFor();
});

it('keeps the place of a learner that the service cannot tell', async () => {
  const first = await launchFromLms(service);
  await press(first.course, 'Start the tour');
  await first.course.locator('.slide').getByText('Where to?').waitFor();
  await first.lms.close({ runBeforeUnload: true });

  // Without its resume data the course offers the start again. The learner moves on to another
  // slide, yet the third launch must resume at the place of the first.
  const second = await launchFromLms({ ...service, trouble: 'HTTP 500: GetResumeInfo' });
  await press(second.course, 'Start the tour', /^On board/);
  await second.course.getByRole('button', { name: 'Book it' }).first().waitFor();
  await second.lms.close({ runBeforeUnload: true });

  const third = await launchFromLms(service);
  await press(third.course, 'Resume');
  await third.course.locator('.slide').getByText('Where to?').waitFor();
});
