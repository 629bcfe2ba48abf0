// @vitest-environment happy-dom
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { launch, offerLMS, type TestLMS } from '../testing/launch.ts';

let lms: TestLMS;
beforeEach(() => {
  // The clock stands still at 07:08:09, the time that the table of operations expects in each
  // record.
  vi.useFakeTimers({ now: new Date(2031, 2, 5, 7, 8, 9) });
  lms = offerLMS('SCORM');
  launch();
  // Drops what the launch has sent, so that the tests see only their own calls.
  lms.calls.splice(0);
});
afterEach(() => vi.unstubAllGlobals());

/**
 * Turns each write to the first record into "field=value", such as "id=q". Calls that do not match
 * give an empty list, which flatMap removes.
 */
const written = () =>
  lms.calls.flatMap((call) => /interactions\.0\.(.*), (.*)\)/.exec(call)?.slice(1).join('=') ?? []);
/**
 * The first argument is the short form, the second the long one. The blank in the long one reaches
 * the LMS as an underscore.
 */
const colours = () => [
  CreateResponseIdentifier('b', 'Blue sky'),
  CreateResponseIdentifier('r', 'Red rose'),
];
const recordColours = () =>
  RecordMultipleChoiceInteraction('q 1', colours(), 'WRONG', 'a', 'Which?', 1, 1500, 'o');

it('sends single characters where the LMS refuses more', () => {
  lms.refused.push('Blue_sky,Red_rose');
  expect(recordColours()).toBe(true);
  // The id and the type come first, so the third and fourth writes are the two attempts at the
  // response.
  expect(written().slice(2, 4)).toEqual([
    'student_response=Blue_sky,Red_rose',
    'student_response=b,r',
  ]);
  // With the short form refused as well, no form is left, and the whole record counts as failed.
  lms.refused.push('b,r');
  expect(recordColours()).toBe(false);
});

it('sends names without blanks, and texts on one line, where the LMS refuses others', () => {
  lms.refused.push('q 1', 'Final test', 'a\nb');
  // Three fields are refused at first, yet the answer is true, since the second form of each is
  // accepted.
  expect(RecordFillInInteraction('q 1', 'a\nb', true, null, '', 0, 0, 'Final test')).toBe(true);
  expect(written()).toEqual(
    expect.arrayContaining(['id=q_1', 'student_response=a b', 'objectives.0.id=Final_test']),
  );
});

// The last column holds the type, then the response, then the correct response. Where the last is
// missing, as with an empty or undefined one, no pattern may be written at all.
it.each([
  ['RecordTrueFalseInteraction', 1, undefined, ['true-false', 't']],
  ['RecordTrueFalseInteraction', '0', true, ['true-false', 'f', 't']],
  ['RecordMultipleChoiceInteraction', 'B c', '', ['choice', 'B_c']],
  ['RecordSequencingInteraction', ['2', '1'], ['1'], ['sequencing', '2,1', '1']],
  [
    'RecordMatchingInteraction',
    [
      ['a', '1'],
      ['b', '2'],
    ],
    [['a', '2']],
    ['matching', 'a.1,b.2', 'a.2'],
  ],
  ['RecordLikertInteraction', '?!', '', ['likert', '_!']],
  ['RecordFillInInteraction', 'x'.repeat(300), 'y', ['fill-in', 'x'.repeat(255), 'y']],
  ['RecordPerformanceInteraction', 'step', null, ['performance', 'step']],
  ['RecordNumericInteraction', -2.5, '5', ['numeric', '-2.5', '5']],
] as const)('%s(%o, correct: %o)', (operation, response, correct, [type, ...texts]) => {
  // No weighting, latency or objective is given, so the list below must not contain them either.
  expect(globalThis[operation]('q', toRecords(response), true, toRecords(correct))).toBe(true);
  const names = ['student_response', 'correct_responses.0.pattern'];
  expect(written()).toEqual([
    'id=q',
    `type=${type}`,
    ...texts.map((text, index) => `${names[index]}=${text}`),
    'result=correct',
    'time=07:08:09',
  ]);
});

/** Lists hold choices, or pairs of them. */
function toRecords(response: unknown): unknown {
  // Plain texts and numbers pass unchanged. A pair becomes a MatchingResponse; a single item
  // becomes a choice whose short and long forms are the same.
  if (!Array.isArray(response)) return response;
  return response.map((item) =>
    Array.isArray(item)
      ? new MatchingResponse(item[0], item[1])
      : CreateResponseIdentifier(item, item),
  );
}

it('adds a record for every answer, and says how well it was', () => {
  const results = [true, 'CORRECT', false, '', 'false', 'NEUTRAL', 'true', 'correct', undefined];
  for (const result of results) RecordFillInInteraction('q', 'x', result);
  const words = lms.calls.flatMap(
    (call) => /(\d+)\.result, (.*)\)/.exec(call)?.slice(1).join() ?? [],
  );
  // Nine answers give only six words: 'true', 'correct' and undefined are not in SCORM_RESULTS, so
  // no result is written for them. The growing index shows that the same question gets a new
  // record each time.
  expect(words).toEqual(['0,correct', '1,correct', '2,wrong', '3,wrong', '4,wrong', '5,neutral']);
});
