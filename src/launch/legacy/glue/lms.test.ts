// @vitest-environment happy-dom
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { launch, offerLMS, type TestLMS } from '../../../lms/testing/launch.ts';
import { command, openHostPage, placePlugIn } from '../testing/openHostPage.ts';

/**
 * `open` sets it anew. Tests that skip `open` must not read its calls.
 */
let lms: TestLMS;

// Installed before a page opens, so that its delays run on the clock that the tests advance.
beforeEach(() => vi.useFakeTimers());
// A write still waiting would otherwise run in the next test. Unstubbing restores only what
// `vi.stubGlobal` replaced, such as `parent`, not what `Object.assign` set.
afterEach(() => {
  vi.clearAllTimers();
  vi.unstubAllGlobals();
});

/** The page is its own parent here, as when the layer stands beside the wrapper. */
function open(settings = {}): void {
  lms = offerLMS('SCORM');
  launch();
  openHostPage({ settings: { g_bLMS: true, ...settings } });
  // Emptied last, so that the traffic of the launch doesn't count as a result of the test's
  // commands.
  lms.calls.length = 0;
}

const sent = (pattern: RegExp) => lms.calls.filter((call) => pattern.test(call));
/**
 * Takes what stands between the first comma and the last bracket, so brackets inside the text
 * survive.
 */
const texts = () => sent(/SetValue\(cmi.suspend_data/).map((call) => /, (.*)\)/.exec(call)?.[1]);
const commits = () => sent(/Commit/).length;

describe('the resume text', () => {
  it('is written after a burst, at the latest with its tenth change', () => {
    open();
    // The tenth change writes at once. Changes 11 and 12 wait for 500 ms, and only the last of
    // them is sent. Neither write is followed by a commit.
    for (let change = 1; change <= 12; change++) command('SetResumeData', `${change}|~|x`);
    expect(texts()).toEqual(['10|~|x']);
    vi.advanceTimersByTime(499);
    expect(texts()).toHaveLength(1);
    vi.advanceTimersByTime(1);
    expect([texts(), commits()]).toEqual([['10|~|x', '12|~|x'], 0]);
  });

  it.each(['unload', 'command'])('is not lost when the course ends at once: by %s', (way) => {
    open({ EXIT_BEHAVIOR: 'NOTHING' });
    command('SetResumeData', 'the end');
    // No timer is advanced here, so the text can only come from the closing itself, which must
    // also finish the session exactly once.
    if (way === 'unload') DoOnClose();
    else command('ClosePlayer');
    expect(texts()[0]).toBe('the end');
    expect(sent(/Finish/)).toHaveLength(1);
  });

  it('comes back with the next launch', () => {
    open();
    // Holds characters with a meaning in a query string or an attribute. Unencoded, "&" would cut
    // the text short and "+" would come back as a space.
    const resumeText = 'slide 3: salt & vinegar, 2+2=4, 100%, "Zoë"';
    SetDataChunk(resumeText);
    const player = placePlugIn();
    const start = player.querySelector('[name=flashvars]')?.getAttribute('value') ?? '';
    const parameters = new URLSearchParams(start);
    expect(parameters.get('vLMSPresent')).toBe('true');
    expect(parameters.get('vResumeData')).toBe(resumeText);
  });
});

describe('the status', () => {
  it('is told when it changes', () => {
    open();
    command('InitResume', 'true');
    command('UpdateViewStatus', 'Incomplete', 'view');
    expect(lms.calls).toEqual([]);
    command('UpdateStatus', 'Passed', '90', '0', '100', '80', 'quiz');
    // The same update again: the score is written twice, but the unchanged status once, with a
    // single commit for both.
    command('UpdateStatus', 'Passed', '90', '0', '100', '80', 'quiz');
    expect(sent(/score.raw|lesson_status/)).toEqual([
      'LMSSetValue(cmi.core.score.raw, 90)',
      'LMSSetValue(cmi.core.lesson_status, passed)',
      'LMSSetValue(cmi.core.score.raw, 90)',
    ]);
    expect(commits()).toBe(1);
  });

  it('asks the learner until the LMS saves, or they have had enough', () => {
    open({ g_bWarnOnCommitFail: true });
    // Two times yes, then no: three questions, and the refusal ends the retries although the
    // commit still fails.
    vi.mocked(confirm).mockReturnValueOnce(true).mockReturnValueOnce(true).mockReturnValue(false);
    lms.refused.push('LMSCommit');
    command('InitResume', 'false');
    expect(confirm).toHaveBeenCalledTimes(3);
  });
});

describe('an answer', () => {
  const answer = (
    type: string,
    correct: string,
    given: string,
    result = 'correct',
    tracked = 'true',
  ) => {
    // These follow the six fields before them, so "5000" is field 6, the result field 7 and
    // `tracked` field 14, as `RecordInteraction` counts them.
    const rest = ['5000', result, '10', '9:00', '2', '1', 'What?', 'my aim', tracked];
    command('StoreQuestionResult', 'quiz', 'q1', 'lms', type, correct, given, ...rest);
  };
  const response = (id: string) => ({ Short: id.charAt(0), Long: id });

  // Columns: type, right answer, given answer, recorder, then both answers as recorded. "yes" and
  // "no" go out as choices, and an empty answer gives an empty list.
  it.each([
    ['truefalse', 'True', 'false', 'RecordTrueFalseInteraction', false, true],
    [
      'truefalse',
      'yes',
      'no',
      'RecordMultipleChoiceInteraction',
      [response('no')],
      [response('yes')],
    ],
    [
      'hotspot',
      'a b&c',
      'x|#|y',
      'RecordMultipleChoiceInteraction',
      [response('x'), response('y')],
      [response('a_b_c')],
    ],
    ['wordbank', 'x', '', 'RecordMultipleChoiceInteraction', [], [response('x')]],
    ['essay', 'a|#|b', 'x y', 'RecordFillInInteraction', 'x y', 'a|#|b'],
    [
      'sequence',
      'b|#|a',
      'a|#|b',
      'RecordSequencingInteraction',
      [response('a'), response('b')],
      [response('b'), response('a')],
    ],
    ['likert', 'x', 'often', 'RecordLikertInteraction', response('often'), 'x'],
  ])(
    'reaches the LMS in the form of its type: %s',
    (type, correct, given, recorder, read, right) => {
      open();
      const record = vi.fn();
      // Replaced after `open`. The recorder is looked up by name at each answer, so the mock gets
      // the call.
      Object.assign(globalThis, { [recorder]: record });
      answer(type, correct, given);
      // Untracked, so it must add no second call.
      answer(type, correct, given, 'correct', 'false');
      const details = ['What?', 2, 5000, 'my_aim'];
      expect(record.mock.calls).toEqual([['q1', read, 'CORRECT', right, ...details]]);
    },
  );

  it('numbers the pairs of a matching question from 1, and leaves half a pair out', () => {
    open();
    const RecordMatchingInteraction = vi.fn();
    Object.assign(globalThis, { RecordMatchingInteraction });
    // Five items make two pairs, and "star" is dropped. "neutral" marks a survey, so the list of
    // right answers is empty although one is given.
    answer('matching', 'sun|#|day', 'sun|#|night|#|moon|#|day|#|star', 'neutral');
    const pair = (Short: string, Long: string, target: string) => ({
      Source: { Short, Long },
      Target: response(target),
    });
    const pairs = [pair('1', 'sun', 'night'), pair('2', 'moon', 'day')];
    expect(RecordMatchingInteraction.mock.calls[0]?.slice(0, 4)).toEqual([
      'q1',
      pairs,
      'NEUTRAL',
      [],
    ]);
  });

  it('is in the record of the LMS', () => {
    open();
    // No recorder is replaced here: the answer passes through the real layer, where "incorrect"
    // ends up as "wrong".
    answer('hotspot', 'north', 'south', 'incorrect');
    expect(sent(/student_response|result/)).toEqual([
      'LMSSetValue(cmi.interactions.0.student_response, south)',
      'LMSSetValue(cmi.interactions.0.result, wrong)',
    ]);
  });
});

it('plays on without an LMS layer', () => {
  Object.assign(globalThis, { IsLmsPresent: undefined });
  openHostPage({ settings: { g_bLMS: true } });
  const warn = vi.spyOn(console, 'warn');
  placePlugIn();
  command('SetResumeData', 'x');
  command('UpdateStatus', 'passed');
  // Ten minutes, so that delayed and repeated work gets its chance to warn.
  vi.advanceTimersByTime(600_000);
  DoOnClose();
  expect(warn).not.toHaveBeenCalled();
});

it('plays on beside an LMS of another site', () => {
  // Throws on every property read, much as a browser does for a window of another origin. The
  // search for the LMS has to survive that and report none.
  const elsewhere = new Proxy(
    {},
    {
      get: () => {
        throw new Error('SecurityError');
      },
    },
  );
  vi.stubGlobal('parent', elsewhere);
  openHostPage({ settings: { g_bLMS: true } });
  expect(g_bLMSPresent).toBe(false);
});
