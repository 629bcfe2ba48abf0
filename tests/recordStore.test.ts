/*
 * Launches the course over xAPI and reads in the LMS's log what the record store was told. The
 * tests leave or close the page and then check the statements, or launch again to see where the
 * learner comes back to. The launch options set what is wrong with the store: it is slow, down, or
 * fails a request.
 */
import type { Frame, Page } from 'playwright-core';
import { expect, it, vi } from 'vitest';
import { idOf } from '../tools/course/ids.ts';
import type { LaunchOptions } from '../tools/lms/page/launchOptions.ts';
import { launchFromLms, lmsCalls, lmsLog } from './browser.ts';
import { takeExam } from './exam.ts';

/**
 * Repeats a check until it no longer throws. Four statements sent one after another to a store
 * that takes five seconds for each would need 20 of these 30 seconds.
 */
const eventually = (check: () => unknown) => vi.waitFor(check, { timeout: 30_000 });
const launch = (options: Partial<LaunchOptions> = {}) =>
  launchFromLms({ standard: 'xAPI', ...options });

async function press(course: Page | Frame, ...names: (string | RegExp)[]): Promise<void> {
  for (const name of names) await course.getByRole('button', { name }).first().click();
}

/** Those that the store has taken: "attempted(http://courses.example/harbour-tour, …)". */
const statements = async () =>
  (await lmsLog())
    .filter(({ name, error }) => /^[a-z]/.test(name) && !error)
    .map((call) => `${call.name}(${call.arguments.join(', ')})`);
const placesWritten = async () => (await lmsCalls()).filter((call) => call.startsWith('PUT'));

it('tells a record store what the learner does, and brings them back to their result', async () => {
  const { lms, course } = await launch();
  await press(course, 'Start the tour', 'To the exam');
  // One wrong answer still passes, and gives a percentage that a new attempt would not show by
  // chance.
  await takeExam(course, (place) => place !== 2);
  const percent = (await course.getByText(/^[\d.]+%$/).textContent()) ?? '';
  await lms.locator('.record', { hasText: 'passed' }).waitFor();
  expect(await lms.locator('.log .refused').count()).toBe(0);
  // `runBeforeUnload` lets the page's own handlers run, as when a learner closes it, and does not
  // wait until it has gone.
  await lms.close({ runBeforeUnload: true });

  const { course: again } = await launch();
  await press(again, 'Resume');
  await again.getByText(percent).waitFor();
});

it('says everything in its order as the page goes, however slow the store', async () => {
  const { lms, course } = await launch({ trouble: 'takes five seconds' });
  await press(course, 'Start the tour', /^On board/);
  await course.getByRole('button', { name: 'Book it' }).first().waitFor();
  await lms.goto('/package/lms/goodbye.html');
  // These are the slides in the order in which the presses above open them. The comparison is
  // exact, so a statement that is missing, doubled or out of turn fails.
  const slides = ['welcome', 'chart', 'states'].map((name) => idOf(name));
  await eventually(async () =>
    expect(await statements()).toEqual([
      expect.stringContaining('attempted'),
      ...slides.map((id) => `experienced(http://courses.example/harbour-tour/${id})`),
    ]),
  );
});

it('starts at once when the store is down', async () => {
  const { course } = await launch({ trouble: 'is down' });
  await press(course, 'Start the tour');
  await course.locator('.slide').getByText('Where to?').waitFor();
});

it('keeps the place of a learner that the store could not tell for a while', async () => {
  const first = await launch();
  await press(first.course, 'Start the tour');
  // The place has to be written before the page closes, as the rest of the test depends on there
  // being one to lose.
  await eventually(async () => expect(await placesWritten()).toHaveLength(1));
  await first.lms.close({ runBeforeUnload: true });

  const second = await launch({ trouble: 'HTTP 500: GET activities/state: 1' });
  // The course could not read the place, so it offers the start instead of “Resume”, and the
  // learner gets further than the first time.
  await press(second.course, 'Start the tour', /^On board/);
  await second.course.getByRole('button', { name: 'Book it' }).first().waitFor();
  await second.lms.close({ runBeforeUnload: true });

  const third = await launch();
  await press(third.course, 'Resume');
  // The place from the first launch, not the later one from the second: a session that could not
  // read what was stored must not write over it.
  await third.course.locator('.slide').getByText('Where to?').waitFor();
});
