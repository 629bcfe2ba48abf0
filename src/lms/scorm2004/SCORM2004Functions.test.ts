// @vitest-environment happy-dom
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { launch, offerLMS, type TestLMS } from '../testing/launch.ts';

/**
 * The strict comparisons below rest on this one setting, which is handed to each launch so that
 * the SCORM 2004 set serves the operations.
 */
const settings = { strLMSStandard: 'SCORM2004' };
// The operations are called as bare globals, so what was stubbed for one test must be gone before
// the next one launches.
afterEach(() => vi.unstubAllGlobals());

/**
 * Success is read before completion, as SCORM2004_ReadStatus does it. The order matters, because
 * the call lists are compared element by element.
 */
const status = ['GetValue(cmi.success_status)', 'GetValue(cmi.completion_status)'];
const suspends = 'SetValue(cmi.exit, suspend)';

// With nothing stored the status counts as not attempted, so "incomplete" is written. With
// "passed" stored just the exit is written, in case the course never ends properly. A review and a
// preview skip the greeting altogether, so no status is read and nothing is written.
it.each([
  ['a first time', {}, [...status, 'SetValue(cmi.completion_status, incomplete)', suspends]],
  ['a second time', { 'cmi.success_status': 'passed' }, [...status, suspends]],
  ['a review', { 'cmi.mode': 'review' }, []],
  ['a preview', { 'cmi.mode': 'browse' }, []],
])('starts %s', (_, elements, calls) => {
  const lms = offerLMS('SCORM2004', { elements });
  launch({ settings });
  // The full list is compared, so one extra read or write at the start makes this fail.
  expect(lms.calls).toEqual(['Initialize()', 'GetValue(cmi.mode)', ...calls]);
  expect(IsLoaded()).toBe(true);
});

it('leaves a preview without a result', () => {
  const lms = offerLMS('SCORM2004', { elements: { 'cmi.mode': 'browse' } });
  launch({ settings });
  const score = () => SetScore(100, 100, 0);
  // All five must answer true although they write no result: the course should not see a failure
  // because the learner is previewing.
  for (const set of [score, ResetStatus, SetPassed, SetReachedEnd, Finish]) {
    expect(set()).toBe(true);
  }
  // Reads would match as well as writes. The list stays empty because a preview also skips the
  // greeting, which is what reads the status at the start.
  expect(lms.calls.filter((call) => /_status|score/.test(call))).toEqual([]);
});

describe('in a session', () => {
  let lms: TestLMS;
  beforeEach(() => {
    // The clock stands at 5 March 2031, 07:08:09 (months count from 0), so that written timestamps
    // can be predicted.
    vi.useFakeTimers({ now: new Date(2031, 2, 5, 7, 8, 9) });
    lms = offerLMS('SCORM2004');
    launch({ settings });
    // Empties the array in place, so the tests see just the calls made after the launch.
    lms.calls.splice(0);
  });

  it.each([
    ['leaves', ['Suspend'], {}, ['exit, suspend']],
    ['completes', ['Finish'], {}, ['completion_status, completed', 'exit, normal']],
    [
      'passes',
      ['SetPassed', 'Finish'],
      {},
      ['success_status, passed', 'completion_status, completed', 'exit, normal'],
    ],
  ])('says how the learner %s', (_, operations, _settings, written) => {
    // The session time is given first and its calls are dropped, so the list below holds only what
    // the operations themselves write.
    SetSessionTime(0);
    lms.calls.splice(0);
    for (const name of operations) expect(globalThis[name]()).toBe(true);
    const writes = written.map((write) => `SetValue(cmi.${write})`);
    // Finish alone writes "completed". After SetPassed it leaves the completion out, since a
    // status was set already, so "completed" appears once in that row and comes from SetPassed.
    expect(lms.calls).toEqual([...writes, 'Commit()', 'Terminate()']);
  });

  it('asks the LMS to suspend everything, when the settings say so', () => {
    USE_2004_SUSPENDALL_NAVREQ = true;
    expect(Suspend()).toBe(true);
    // The navigation request has to come before the exit, and both before the commit and the end
    // of the session. That is the order of the keys in SCORM2004_Finish.
    expect(lms.calls.slice(-4)).toEqual([
      'SetValue(adl.nav.request, suspendAll)',
      'SetValue(cmi.exit, suspend)',
      'Commit()',
      'Terminate()',
    ]);
  });

  // Each row maps the text in the LMS to the expected answer, and null stands for a refused text.
  // An empty time limit falls back to P20Y: 20 × 365.25 days are 631,152,000,000 ms. PT1H30M is 90
  // minutes, or 5,400,000 ms.
  it.each([
    [
      'GetAudioPlayPreference',
      'cmi.learner_preference.audio_level',
      { '': -1, 0: -1, 1: 1, loud: null },
    ],
    [
      'GetAudioVolumePreference',
      'cmi.learner_preference.audio_level',
      { '': 100, 0: 100, 150: null },
    ],
    [
      'GetSpeedPreference',
      'cmi.learner_preference.delivery_speed',
      { '': 100, 75: 75, '-1': null },
    ],
    [
      'GetMaxTimeAllowed',
      'cmi.max_time_allowed',
      { '': 631_152_000_000, PT1H30M: 5_400_000, '1:00:00': null },
    ],
    ['GetPassingScore', 'cmi.scaled_passing_score', { '': 0, '0.8': 80 }],
    ['GetStatus', 'cmi.completion_status', { completed: 2, incomplete: 4, unknown: 6, '': null }],
  ])('%s reads %s', (operation, element, answers) => {
    // Keys that look like whole numbers come first here, whatever their place in the row. That
    // does no harm, as each round sets the element anew.
    for (const [text, answer] of Object.entries(answers)) {
      lms.elements[element] = text;
      expect(globalThis[operation](), text).toBe(answer);
      // A null must come with an LMS error, and a good answer must clear the error that an earlier
      // round left.
      expect(GetLastError(), text).toBe(answer === null ? ERROR_LMS : NO_ERROR);
    }
  });

  // SetScore divides by 100 and cuts after four decimals. SetPointBasedScore divides by the
  // maximum and rounds to seven: 2 of 3 gives 0.6666667. A score of 1 below the minimum 2 counts
  // as 2, so 2 / 10 gives 0.2, and a maximum of 0 gives 0.
  it.each([
    ['SetScore', [33.33333, 100, 0], '33.33333', '0.3333'],
    ['SetScore', [66.666, 100, 0], '66.666', '0.6666'],
    ['SetScore', [0.29, 100, 0], '0.29', '0.0029'],
    ['SetScore', [100, 100, 0], '100', '1'],
    ['SetPointBasedScore', [2, 3, 0], '2', '0.6666667'],
    ['SetPointBasedScore', [1, 10, 2], '1', '0.2'],
    ['SetPointBasedScore', [0, 0, 0], '0', '0'],
  ])('%s%o gives %s and scaled %s', (operation, scores, raw, scaled) => {
    expect(globalThis[operation](...scores)).toBe(true);
    expect([GetScore(), GetScaledScore()]).toEqual([raw, scaled]);
  });

  it('keeps success and completion apart', () => {
    // The order matters. ResetStatus puts success back to "unknown", so SetReachedEnd can then
    // show as completed (2); a "passed" still in place would win over it.
    const statuses = ['SetFailed', 'SetPassed', 'ResetStatus', 'SetReachedEnd'].map((name) => {
      expect(globalThis[name]()).toBe(true);
      return GetStatus();
    });
    expect(statuses).toEqual([3, 1, 4, 2]);
  });

  it('keeps objectives', () => {
    expect(SetObjectiveScore('a', 50, 100, 0)).toBe(true);
    expect(SetObjectiveStatus('b', LESSON_STATUS_PASSED)).toBe(true);
    expect(SetObjectiveDescription('a', 'first')).toBe(true);
    expect(SetObjectiveProgressMeasure('a', 0.5)).toBe(true);
    expect([
      GetObjectiveScore('a'),
      GetObjectiveDescription('a'),
      GetObjectiveProgressMeasure('a'),
    ]).toEqual(['50', 'first', '0.5']);
    // Objective "a" has a score but no status, and "c" was never written. Both read as not
    // attempted (6) instead of as an error.
    expect(['a', 'b', 'c'].map(GetObjectiveStatus)).toEqual([6, 1, 6]);
  });

  it('keeps each comment with its time', () => {
    WriteComment('a|b');
    WriteComment('c');
    // A bar inside a comment is doubled when it is written, and each comment gets a record of its
    // own.
    expect(lms.calls).toContain('SetValue(cmi.comments_from_learner.0.comment, a||b)');
    expect(lms.calls).toContain('SetValue(cmi.comments_from_learner.1.comment, c)');
    expect(lms.calls.at(-1)).toBe(
      'SetValue(cmi.comments_from_learner.1.timestamp, 2031-03-05T07:08:09)',
    );
  });
});
