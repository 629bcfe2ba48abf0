import type { Frame, Page } from 'playwright-core';
import { describe, expect, it, vi } from 'vitest';
import type { LaunchOptions } from '../tools/lms/page/launchOptions.ts';
import { launchFromLms, lmsCalls } from './browser.ts';

async function startCourse(options: Partial<LaunchOptions> = {}) {
  const launch = await launchFromLms(options);
  await launch.course.waitForFunction('window.IsLoaded?.()');
  return launch;
}

const isPage = (course: Page | Frame): course is Page => 'isClosed' in course;
const eventually = (check: () => unknown) => vi.waitFor(check, { timeout: 10_000 });

/** What the course reported, without its questions. */
const reports = async () => (await lmsCalls()).filter((call) => !/Get[A-Z]/.test(call));

describe.each(['frame', 'nested', 'window'] as const)('a course in a %s', (place) => {
  it('keeps the learner’s place when the tab closes without warning', async () => {
    const { lms, course } = await startCourse({ place });
    await course.evaluate(`SetBookmark('here')`);
    await (isPage(course) ? course : lms).close({ runBeforeUnload: true });
    await eventually(async () =>
      expect((await reports()).slice(-5)).toEqual([
        'LMSSetValue(cmi.core.lesson_location, here)',
        expect.stringContaining('LMSSetValue(cmi.core.session_time, 0000:0'),
        'LMSSetValue(cmi.core.exit, suspend)',
        'LMSCommit()',
        'LMSFinish()',
      ]),
    );
    const next = await startCourse({ place });
    expect(await next.course.evaluate('[GetBookmark(), GetEntryMode()]')).toEqual(['here', 3]);
  });

  it('ends once when the learner leaves it', async () => {
    const { course } = await startCourse({ place });
    await course.evaluate('setTimeout(ConcedeControl)');
    if (isPage(course)) await eventually(() => expect(course.isClosed()).toBe(true));
    else await course.getByText('The content has ended. You may close this window.').waitFor();
    const ends = (await reports()).filter((call) => call === 'LMSFinish()');
    expect(ends).toHaveLength(1);
  });

  it('goes on after a reload', async () => {
    const { course } = await startCourse({ place });
    await course.evaluate(`SetBookmark('here')`);
    await course.evaluate('setTimeout(() => location.reload())');
    await eventually(async () =>
      expect((await reports()).filter((call) => call === 'LMSInitialize()')).toHaveLength(2),
    );
    expect(await course.evaluate('GetBookmark()')).toBe('here');
  });
});

it('finds SCORM 2004 by itself', async () => {
  const changes = { lms: { strLMSStandard: 'AUTO' } };
  const { course } = await startCourse({ standard: 'SCORM 2004', place: 'window', changes });
  await course.evaluate('SetScore(80, 100, 0)');
  await course.evaluate('SetPassed()');
  await course.evaluate('setTimeout(ConcedeControl)');
  await eventually(async () => expect((await reports()).at(-1)).toBe('Terminate()'));
  expect(await reports()).toContain('SetValue(cmi.success_status, passed)');
  const next = await startCourse({ standard: 'SCORM 2004', changes });
  expect(await next.course.evaluate('GetScaledScore()')).toBe('0.8');
});

it('leaves the LMS alone when it is to play without one', async () => {
  const { course } = await startCourse({ query: 'StandAlone=true' });
  expect(await course.evaluate('IsLmsPresent()')).toBe(false);
  expect(await lmsCalls()).toEqual([]);
});

it('shows its log in one window, and goes on writing there', async () => {
  const { lms, course } = await startCourse({ query: 'ShowDebug=true' });
  await course.evaluate('ShowDebugWindow()');
  await course.evaluate(`WriteToDebug('<b>new</b>')`);
  // While the window's own page loads, the log is away for a moment.
  await eventually(async () => {
    const [, log, ...others] = lms.context().pages();
    const lines = (await log?.locator('body').innerText())?.trim().split('\n') ?? [];
    expect(lines.map((line) => Number.parseInt(line, 10))).toEqual(lines.map((_, index) => index));
    expect(lines.join()).toContain('LMSInitialize() answered "true"');
    expect(lines.join()).toContain(' - <b>new</b>');
    expect(others).toEqual([]);
  });
});
