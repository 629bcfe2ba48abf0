/*
 * Launches a course that answers its own questions, and checks that a strict LMS has taken in all
 * eleven and shows the score. Committing is repeated until they have arrived.
 */
import { expect, it, vi } from 'vitest';
import { askedCourse } from './askedCourse.ts';
import { launchFromLms, lmsLog } from './browser.ts';

it.each(['SCORM 1.2', 'SCORM 2004', 'AICC'])(
  'tells a strict LMS of every type of question over %s, and nothing that it refuses for good',
  async (standard) => {
    const { lms, course } = await launchFromLms({ standard, isStrict: true }, askedCourse);
    await course.waitForFunction('window.IsLoaded?.()');
    await vi.waitFor(
      async () => {
        await course.evaluate('CommitData()');
        expect(await lms.locator('.answers li').count()).toBe(11);
      },
      { timeout: 20_000, interval: 500 },
    );
    // Keeps the last call for each element, as later entries replace earlier ones: a value refused
    // at first and accepted afterwards counts as accepted.
    const latest = new Map(
      (await lmsLog())
        .filter(({ name }) => name.endsWith('SetValue'))
        .map((call) => [call.arguments[0], call]),
    );
    expect([...latest.values()].filter(({ answer }) => answer !== 'true')).toEqual([]);
    // Wrong answers cost more than the right ones have brought.
    await lms.locator('.record', { hasText: 'Score0' }).waitFor();
  },
);
