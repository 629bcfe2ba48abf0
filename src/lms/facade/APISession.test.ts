// @vitest-environment happy-dom
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { launch, offerLMS, type TestLMS } from '../testing/launch.ts';

/**
 * Each test ends or alters its session, so each gets a new one. The timers are faked before the
 * launch because the session clock must start on the faked time.
 */
let lms: TestLMS;
beforeEach(() => {
  vi.useFakeTimers();
  lms = offerLMS('SCORM');
  launch();
  lms.calls.splice(0);
});
afterEach(() => vi.unstubAllGlobals());

/**
 * The times written to the LMS, in order. Calls that write something else yield an empty list,
 * which flatMap drops.
 */
const sessionTimes = () =>
  lms.calls.flatMap((call) => /session_time, (.*)\)/.exec(call)?.[1] ?? []);

// One minute counts, then two hours pass in a pause, with a commit in the middle that must report
// just the minute. The second ResumeTimeTracking must not restart the running clock, or the second
// before it would be lost: 60 + 1 + 1 = 62 seconds.
it('reports the time of this session, without the pauses', () => {
  vi.advanceTimersByTime(60_000);
  PauseTimeTracking();
  vi.advanceTimersByTime(3_600_000);
  CommitData();
  vi.advanceTimersByTime(3_600_000);
  ResumeTimeTracking();
  vi.advanceTimersByTime(1_000);
  ResumeTimeTracking();
  vi.advanceTimersByTime(1_000);
  // Asking twice gives the same answer, because AccumulateTime moves the start on by what it has
  // counted.
  expect([GetSessionAccumulatedTime(), GetSessionAccumulatedTime()]).toEqual([62_000, 62_000]);
  Suspend();
  expect(sessionTimes()).toEqual(['0000:01:00.00', '0000:01:02.00']);
});

// After SetSessionTime neither the commit nor the end may write the measured minute over the five
// seconds.
it('leaves the time to a course that keeps it itself', () => {
  expect(SetSessionTime('5000')).toBe(true);
  vi.advanceTimersByTime(60_000);
  CommitData();
  Suspend();
  expect(sessionTimes()).toEqual(['0000:00:05.00']);
  lms.refused.push('LMSSetValue');
  expect(SetSessionTime(6000)).toBe(false);
});

// The clock reads performance.now, so moving the date back an hour in between still leaves 60 + 60
// seconds.
it('counts on when the computer’s clock is set back', () => {
  vi.advanceTimersByTime(60_000);
  vi.setSystemTime(Date.now() - 3_600_000);
  vi.advanceTimersByTime(60_000);
  Suspend();
  expect(sessionTimes()).toEqual(['0000:02:00.00']);
});

// Each row lists the operations of the course and the writes they must lead to. A reached end
// turns leaving into finishing, and ResetStatus withdraws it, so the course that is started over
// is suspended.
it.each([
  ['is left', ['Unload'], ['exit, suspend']],
  ['is completed', ['SetReachedEnd', 'Unload'], ['lesson_status, completed', 'exit, ']],
  ['is passed', ['SetPassed', 'SetReachedEnd', 'Suspend'], ['lesson_status, passed', 'exit, ']],
  [
    'is started over',
    ['SetPassed', 'ResetStatus', 'SetReachedEnd', 'Suspend'],
    ['lesson_status, passed', 'lesson_status, incomplete', 'lesson_status, completed', 'exit, '],
  ],
  ['is completed and started over', ['SetReachedEnd', 'ResetStatus', 'Unload'], ['exit, suspend']],
  ['runs out of time', ['TimeOut'], ['exit, time-out']],
])('ends a course that %s, once', (_, operations, written) => {
  // The added Finish and Unload come too late to do anything, yet must answer true.
  for (const name of [...operations, 'Finish', 'Unload']) expect(globalThis[name]()).toBe(true);
  const writes = lms.calls.filter((call) => /lesson_status|exit/.test(call));
  for (const write of written) expect(writes).toContain(`LMSSetValue(cmi.core.${write})`);
  expect(lms.calls.slice(-2)).toEqual(['LMSCommit()', 'LMSFinish()']);
  expect(lms.calls.filter((call) => call === 'LMSFinish()')).toHaveLength(1);
  // Operations after the end meet a closed session.
  expect([SetBookmark('x'), GetLastError()]).toEqual([false, ERROR_NOT_LOADED]);
});

// Both the exit write and the commit fail here, and LMSFinish must still be called, or the session
// would stay open at the LMS.
it('takes the remaining steps when the LMS breaks down over one', () => {
  lms.broken.push('cmi.core.exit', 'LMSCommit');
  expect(Suspend()).toBe(false);
  expect(lms.calls.slice(-3)).toEqual([
    'LMSSetValue(cmi.core.exit, suspend)',
    'LMSCommit()',
    'LMSFinish()',
  ]);
});
