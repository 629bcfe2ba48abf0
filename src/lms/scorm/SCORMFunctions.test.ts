// @vitest-environment happy-dom
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { launch, messages, offerLMS, type TestLMS } from '../testing/launch.ts';

// Without this, a stubbed global of one test would still be there for the next.
afterEach(() => vi.unstubAllGlobals());

/**
 * What a launch asks before it writes anything. The last call is left out in review mode, where
 * the status makes no difference.
 */
const start = [
  'LMSInitialize()',
  'LMSGetValue(cmi.core.lesson_mode)',
  'LMSGetValue(cmi.core.lesson_mode)',
  'LMSGetValue(cmi.core.lesson_status)',
];
const status = (word: string) => `LMSSetValue(cmi.core.lesson_status, ${word})`;
const suspends = 'LMSSetValue(cmi.core.exit, suspend)';

// Each row gives what the LMS holds at launch and the full list of calls that follows. A new
// learner or one who only previewed becomes "incomplete"; "passed" and an unknown word stay as
// they are. Browsing over a completed course writes nothing at all, not even the exit.
it.each([
  ['for the first time', {}, [...start, status('incomplete'), suspends]],
  [
    'after a preview',
    { 'cmi.core.lesson_status': 'browsed' },
    [...start, status('incomplete'), suspends],
  ],
  ['once more', { 'cmi.core.lesson_status': 'passed' }, [...start, suspends]],
  ['with a strange status', { 'cmi.core.lesson_status': '?' }, [...start, suspends]],
  ['to browse', { 'cmi.core.lesson_mode': 'browse' }, [...start, status('browsed'), suspends]],
  [
    'to browse what they have completed',
    { 'cmi.core.lesson_mode': 'browse', 'cmi.core.lesson_status': 'completed' },
    start,
  ],
  ['to review', { 'cmi.core.lesson_mode': 'review' }, start.slice(0, 2)],
])('greets a learner who comes %s', (_, elements, calls) => {
  const lms = offerLMS('SCORM', { elements });
  launch();
  expect(lms.calls).toEqual(calls);
  expect(IsLoaded()).toBe(true);
});

// The setters answer true although nothing is written, so a course in review does not report
// errors to the learner. The session is still committed and closed, but neither time nor exit is
// sent.
it('changes nothing for a learner who reviews', () => {
  const lms = offerLMS('SCORM', { elements: { 'cmi.core.lesson_mode': 'review' } });
  launch();
  lms.calls.splice(0);
  expect([SetDataChunk('x'), SetPassed(), Finish()]).toEqual([true, true, true]);
  expect(lms.calls).toEqual(['LMSCommit()', 'LMSFinish()']);
});

// The pass comes from an earlier launch, so blnStatusWasSet is false and the facade does ask for
// completion. The SCORM set itself must hold the write back.
it('keeps "passed" when a later launch completes the course', () => {
  const lms = offerLMS('SCORM', { elements: { 'cmi.core.lesson_status': 'passed' } });
  launch();
  for (const say of [SetReachedEnd, Suspend]) expect(say()).toBe(true);
  expect(lms.calls).not.toContain(status('completed'));
});

// A preview accepts all operations but leaves no result behind: the score is swallowed, and each
// status turns into "browsed".
it('takes a preview neither for an attempt nor for a completion', () => {
  const preview = { 'cmi.core.lesson_mode': 'browse' };
  const lms = offerLMS('SCORM', { elements: preview });
  launch();
  lms.calls.splice(0);
  expect(SetScore(100, 100, 0)).toBe(true);
  // The order matters: ResetStatus clears blnStatusWasSet, so SetReachedEnd does reach
  // SetCompleted. Five operations then give five writes of the status, the last one at the end of
  // the session.
  for (const set of [SetPassed, SetFailed, ResetStatus, SetReachedEnd, Suspend]) set();
  expect(lms.calls.join()).not.toContain('score');
  expect(lms.calls.filter((call) => call.includes('SetValue(cmi.core.lesson_status'))).toEqual(
    Array(5).fill(status('browsed')),
  );

  // Where an attempt is already under way, "browsed" would damage its status, so a preview then
  // writes nothing, though the setters still answer true.
  const later = offerLMS('SCORM', {
    elements: { ...preview, 'cmi.core.lesson_status': 'incomplete' },
  });
  launch();
  for (const set of [() => SetDataChunk('x'), SetPassed, Finish]) expect(set()).toBe(true);
  expect(later.calls.filter((call) => call.includes('SetValue'))).toEqual([]);
});

// The exit is written during launch. Its refusal must not keep the learner out, so it shows up in
// the log alone, with the LMS error 301.
it('plays although the LMS refuses the first write, and says so in the log', () => {
  offerLMS('SCORM', { refused: ['cmi.core.exit'] });
  launch();
  expect([IsLoaded(), messages()]).toEqual([true, []]);
  expect(aryDebug.join()).toMatch(/cmi.core.exit, suspend\) answered "false".*ERROR - 301/);
});

// The LMS has been initialized before the course looks for it. The launch must carry on with that
// session instead of showing an error, and writing must work.
it('goes on in a session that the LMS has opened itself', () => {
  offerLMS('SCORM');
  globalThis.API.LMSInitialize('');
  launch();
  expect([IsLoaded(), messages(), SetBookmark('x')]).toEqual([true, [], true]);
});

// Only the connection of the standard in use finds an LMS object; that of SCORM 2004 stays null,
// although its constants are there.
it('offers scripts of the page the names of the standard, and the LMS itself', () => {
  offerLMS('SCORM');
  launch();
  expect([SCORM_TRUE, SCORM_RESULT_WRONG, SCORM_INTERACTION_FILL_IN]).toEqual([
    'true',
    'wrong',
    'fill-in',
  ]);
  expect(SCORM_objAPI).toBe(globalThis.API);
  expect([SCORM2004_RESULT_WRONG, SCORM2004_objAPI]).toEqual(['incorrect', null]);
  SCORM_SetErrorInfoManually('-2', 'text', 'more');
  // Read after the call, the globals show the new error, so they follow the connection and are not
  // copies from load time.
  expect([intSCORMError, strSCORMErrorString]).toEqual([SCORM_ERROR_INVALID_STATUS, 'text']);
});

// A refusal and a thrown exception look the same to the learner: one message, and no session.
it.each([
  [
    'refuses the session',
    { refused: ['LMSInitialize'] },
    'Error initializing communications with LMS',
  ],
  [
    'breaks down at once',
    { broken: ['LMSInitialize'] },
    'Error initializing communications with LMS',
  ],
])('tells the learner when the LMS %s', (_, mood, message) => {
  offerLMS('SCORM', mood);
  launch();
  expect(messages()).toEqual([expect.stringContaining(message)]);
  expect(IsLoaded()).toBe(false);
});

describe('in a session', () => {
  let lms: TestLMS;
  beforeEach(() => {
    lms = offerLMS('SCORM');
    launch();
    lms.calls.splice(0);
  });

  // Each row gives an operation, the element it reads, and the answer for each text the LMS may
  // hold; null stands for text that makes no sense and must also set ERROR_LMS. Speed runs from
  // -100 to 100 at the LMS and from 0 to 100 here: 0 becomes 50, and -1 becomes 49, as 49.5 is
  // rounded down. The time "0001:30:00.5" is 5,400,000 + 500 milliseconds. "constructor" makes
  // sure that a lookup does not find what every object inherits.
  it.each([
    [
      'GetAudioPlayPreference',
      'cmi.student_preference.audio',
      { '': 0, '-1': -1, 150: 1, loud: null },
    ],
    [
      'GetAudioVolumePreference',
      'cmi.student_preference.audio',
      { '': 100, '-1': 100, 80: 80, 150: null },
    ],
    [
      'GetSpeedPreference',
      'cmi.student_preference.speed',
      { '': 100, 0: 50, '-100': 0, '-1': 49, 101: null, fast: null },
    ],
    ['GetTextPreference', 'cmi.student_preference.text', { '': 0, 1: 1, '-1': -1, x: null }],
    [
      'GetPreviouslyAccumulatedTime',
      'cmi.core.total_time',
      { '0001:30:00.5': 5_400_500, '': null },
    ],
    [
      'GetMaxTimeAllowed',
      'cmi.student_data.max_time_allowed',
      { '': 36_002_439_990, '1:00:00': 3_600_000 },
    ],
    [
      'ExitOnTimeout',
      'cmi.student_data.time_limit_action',
      { '': false, 'exit,no message': true, exit: null },
    ],
    [
      'DisplayMessageOnTimeout',
      'cmi.student_data.time_limit_action',
      { 'exit,no message': false, 'continue,message': true },
    ],
    ['GetPassingScore', 'cmi.student_data.mastery_score', { '': 0, '80.5': 80.5, much: null }],
    ['GetEntryMode', 'cmi.core.entry', { '': 1, 'ab-initio': 2, resume: 3, constructor: null }],
    ['GetTakingForCredit', 'cmi.core.credit', { credit: true, 'no-credit': false, '': null }],
    ['GetStatus', 'cmi.core.lesson_status', { passed: 1, 'Not Attempted': 6, '': null }],
  ])('%s reads %s', (operation, element, answers) => {
    // Number-like keys come first in an object whatever order they are written in. That does no
    // harm, as each text is set and read on its own.
    for (const [text, answer] of Object.entries(answers)) {
      lms.elements[element] = text;
      expect(globalThis[operation](), text).toBe(answer);
      // A good answer after a bad one must find the error cleared again.
      expect(GetLastError(), text).toBe(answer === null ? ERROR_LMS : NO_ERROR);
    }
  });

  // SCORM 1.2 has one audio element for both settings, so turning the sound off writes -1 and the
  // volume of 80 is not sent. Speed is converted the other way round from reading: 75 * 2 - 100 =
  // 50.
  it.each([
    ['SetAudioPreference', [-1, 80], { 'student_preference.audio': -1 }],
    ['SetAudioPreference', [1, 80], { 'student_preference.audio': 80 }],
    ['SetSpeedPreference', [75], { 'student_preference.speed': 50 }],
    [
      'SetScore',
      ['85.5', 100, 0],
      { 'core.score.raw': 85.5, 'core.score.max': 100, 'core.score.min': 0 },
    ],
    ['ResetStatus', [], { 'core.lesson_status': 'incomplete' }],
  ])('%s%o writes %o', (operation, args, elements) => {
    expect(globalThis[operation](...args)).toBe(true);
    const writes = Object.entries(elements).map(
      ([name, value]) => `LMSSetValue(cmi.${name}, ${value})`,
    );
    // An exact comparison: these writes, in this order, and no others.
    expect(lms.calls).toEqual(writes);
  });

  // "a" takes index 0 and "b" index 1. A later write for "a" must find index 0 again and not add a
  // third entry.
  it('keeps one place for each objective', () => {
    SetObjectiveScore('a', 50, 100, 0);
    SetObjectiveStatus('b', '2');
    lms.calls.splice(0);
    SetObjectiveStatus('a', LESSON_STATUS_PASSED);
    expect(lms.calls.slice(-2)).toEqual([
      'LMSSetValue(cmi.objectives.0.id, a)',
      'LMSSetValue(cmi.objectives.0.status, passed)',
    ]);
    // The unknown "c" reads as not attempted, 6. The status given as the text "2" comes back as a
    // number. map also passes index and array, which PassOn hands on; the answer must not depend
    // on them.
    expect(['a', 'b', 'c'].map(GetObjectiveStatus)).toEqual([1, 2, 6]);
    expect(GetObjectiveScore('a')).toBe('50');
  });

  // These calls go straight to the connection, past the checks of the facade, yet share its error:
  // the refused commit shows in GetLastLMSErrorCode until it is cleared.
  it('lets other scripts of the page speak to the LMS', () => {
    expect(SCORM_CallLMSSetValue('cmi.core.lesson_location', 5)).toBe(true);
    expect(SCORM_CallLMSGetValue('cmi.core.lesson_location')).toBe('5');
    lms.refused.push('LMSCommit');
    expect([SCORM_CallLMSCommit(), GetLastLMSErrorCode()]).toEqual([false, '301']);
    SCORM_ClearErrorInfo();
    expect(GetLastError()).toBe(NO_ERROR);
  });

  // A refusal carries the code of the LMS, 301; an exception is reported as 101.
  it.each([
    ['refuses', 'refused', '301'],
    ['breaks down over', 'broken', '101'],
  ] as const)('reports nothing as saved that the LMS %s', (_, mood, code) => {
    lms[mood].push('cmi.suspend_data', 'cmi.core.score.raw');
    expect([SetDataChunk('x'), GetLastLMSErrorCode()]).toEqual([false, code]);
    // The element fails for reading too, so the answer is empty text with the error set. One
    // write, this read and the three writes of SetScore make the five calls counted below.
    expect([GetDataChunk(), GetLastLMSErrorCode()]).toEqual(['', code]);
    // The other writes of an operation follow.
    expect([SetScore(1, 2, 0), lms.calls.length]).toEqual([false, 5]);
    // A failed operation must not spoil the next one on an element that works.
    expect(SetBookmark('x')).toBe(true);
  });
});
