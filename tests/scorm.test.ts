/*
 * Runs the course inside a test LMS and checks the session between the two: what is kept over
 * reloads, breaks and history, and when a session begins or ends. A test launches the course,
 * drives it through its own global functions or its buttons, and then compares what the LMS has
 * recorded or what the next launch shows. Functions such as SetBookmark are called after IsLoaded
 * has answered, since the course's scripts load after the page opens.
 */
import { join } from 'node:path';
import type { Page } from 'playwright-core';
import { expect, it, vi } from 'vitest';
import { startServer } from '../tools/lms/server.ts';
import { ROOT } from '../tools/package/files.ts';
import { launchFromLms, lmsCalls, openPage } from './browser.ts';
import { recordInPage } from './recordInPage.ts';

/**
 * Calls the check again until it no longer throws, for at most 20 seconds. An `expect` inside it
 * is therefore a condition to wait for, not a failure at the first try.
 */
const eventually = (check: () => unknown) => vi.waitFor(check, { timeout: 20_000 });
const countOf = async (call: string) => (await lmsCalls()).filter((made) => made === call).length;

it.each(['frame', 'nested', 'window'] as const)(
  'goes on after a reload, and ends once when the learner leaves: in a %s',
  async (place) => {
    const { course } = await launchFromLms({ place });
    await course.waitForFunction('window.IsLoaded?.()');
    await course.evaluate(`SetBookmark('here')`);
    // The timer lets evaluate return before the page goes away. A direct reload could destroy the
    // context that the answer has to come from.
    await course.evaluate('setTimeout(() => location.reload())');
    await eventually(async () => expect(await countOf('LMSInitialize()')).toBe(2));
    expect(await course.evaluate('GetBookmark()')).toBe('here');

    await course.evaluate('setTimeout(ConcedeControl)');
    // A window of its own is a Page, which has isClosed, and it can close itself. A Frame lacks
    // that method and stays, so there the closing words are awaited instead.
    if ('isClosed' in course) await eventually(() => expect(course.isClosed()).toBe(true));
    else await course.getByText('The content has ended. You may close this window.').waitFor();
    // One finish belongs to the reload and one to the leaving, which matches the two calls of
    // LMSInitialize.
    expect(await countOf('LMSFinish()')).toBe(2);
  },
);

it.each<[string, (lms: Page) => Promise<void>]>([
  ['the mouse', (lms) => lms.getByRole('heading', { name: 'Test LMS' }).hover()],
  ['F5', (lms) => lms.keyboard.press('F5')],
  ['Ctrl and R', (lms) => lms.keyboard.press('Control+r')],
  ['Cmd and R', (lms) => lms.keyboard.press('Meta+r')],
])('keeps the place when %s reloads an LMS that saves by blocking requests', async (_, reach) => {
  const { lms, course } = await launchFromLms({ trouble: 'saves by blocking requests' });
  await course.getByRole('button', { name: 'Start the tour' }).first().click();
  await course.locator('.slide').getByText('Pick a stop').waitFor();
  // This has to come before the reload: it gives the LMS page a sign of the learner, by mouse or
  // key, while the course still runs.
  await reach(lms);
  await lms.reload();
  await lms.frameLocator('iframe').getByRole('button', { name: 'Resume' }).waitFor();
});

it('tells a learner at work that the LMS has ended the session, and begins the next one', async () => {
  const { lms, course } = await launchFromLms({ standard: 'SCORM 2004' });
  const goOn = () => course.getByRole('button', { name: 'Next' }).first().click();
  await course.getByRole('button', { name: 'Start the tour' }).first().click();
  await course.locator('.slide').getByText('Pick a stop').waitFor();
  await lms.getByRole('heading', { name: 'Test LMS' }).hover();
  // Ends the session from the LMS's side, without a word to the course. The course can find out
  // only when it next turns to the LMS, which is why a press on Next follows.
  await lms.evaluate(`API_1484_11.Terminate('')`);
  await goOn();
  await course.getByText('Your learning platform has ended this session').waitFor();
  await goOn();
  await course.getByRole('button', { name: 'Try again' }).click();
  await lms.frameLocator('iframe').getByRole('button', { name: 'Resume' }).waitFor();
});

it('goes on where the learner was when Back and Forward bring an old page of the LMS', async () => {
  // Port 0 lets the system pick a free port, so the address is read from `server.url`.
  const server = await startServer(join(ROOT, 'dist'), 0, [recordInPage('/lms')]);
  const page = await openPage(`${server.url}/lms`);
  const course = page.frameLocator('iframe');
  await course.getByRole('button', { name: 'Start the tour' }).first().click();
  await course.locator('.slide').getByText('Pick a stop').waitFor();
  await page.goto('about:blank');
  await page.goBack();
  await course.getByRole('button', { name: 'Resume' }).waitFor();
  server.close();
});

it.each([
  ['in a frame', `document.body.appendChild(document.createElement('iframe')).contentWindow`],
  ['in a window', `open('', '', 'popup')`],
])('keeps its session while it shows another course %s', async (_, place) => {
  const { course } = await launchFromLms();
  await course.waitForFunction('window.IsLoaded?.()');
  const before = await lmsCalls();
  // `place` is source text that makes a window when it runs in the page. It is kept in the global
  // `other`, so that the later calls can reach the second course by that name.
  await course.evaluate(`window.other = ${place}; other.location.href = location.href`);
  await course.waitForFunction('other.IsLoaded?.()');
  await course.evaluate('other.SetReachedEnd(), other.Unload()');
  expect(await lmsCalls()).toEqual(before);
});

it('shows its log in one window, and goes on writing there', async () => {
  const { lms, course } = await launchFromLms({ query: 'ShowDebug=true' });
  await course.waitForFunction('window.IsLoaded?.()');
  await course.evaluate('ShowDebugWindow()');
  await course.evaluate(`WriteToDebug('<b>new</b>')`);
  // While the window's own page loads, the log is away for a moment.
  await eventually(async () => {
    const [, log, ...others] = lms.context().pages();
    const lines = (await log?.locator('body').innerText())?.trim().split('\n') ?? [];
    // Each line has to begin with its own index, so a lost, doubled or swapped line shows. An
    // empty log gives one line that parses to NaN, which does not equal 0.
    expect(lines.map((line) => Number.parseInt(line, 10))).toEqual(lines.map((_, index) => index));
    expect(lines.join()).toContain('LMSInitialize() answered "true"');
    // innerText shows the tags only if they were written as text; as markup they would vanish from
    // it.
    expect(lines.join()).toContain(' - <b>new</b>');
    expect(others).toEqual([]);
  });
});

it('meets a blank attempt after one that ended over SCORM 2004, and its own after a break', async () => {
  const launch = async () => {
    const { course } = await launchFromLms({ standard: 'SCORM 2004' });
    await course.waitForFunction('window.IsLoaded?.()');
    return course;
  };
  const first = await launch();
  await first.evaluate(`SetBookmark('here')`);
  await first.evaluate('Suspend()');
  const second = await launch();
  expect(await second.evaluate('GetBookmark()')).toBe('here');
  // The second launch still finds the bookmark, since Suspend alone does not end the attempt.
  // After SetReachedEnd the same Suspend does, and the third launch starts with none.
  await second.evaluate('SetReachedEnd()');
  await second.evaluate('Suspend()');
  expect(await (await launch()).evaluate('GetBookmark()')).toBe('');
});
