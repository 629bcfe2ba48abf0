// @vitest-environment happy-dom
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { launch, offerLMS, type TestLMS } from '../testing/launch.ts';

let lms: TestLMS;
beforeEach(() => {
  // A fixed clock lets the tests say which record is the latest and what its timestamp must be.
  vi.useFakeTimers({ now: new Date(2031, 2, 5, 7, 8, 9) });
  lms = offerLMS('SCORM2004');
  launch({ settings: { strLMSStandard: 'SCORM2004' } });
  lms.calls.splice(0);
});
afterEach(() => vi.unstubAllGlobals());

/**
 * Turns "SetValue(cmi.interactions.0.type, choice)" into "type=choice". The name ends at the first
 * comma with a blank, so later commas stay in the value. Calls that do not fit, such as reads and
 * writes to other records, give an empty list, which flatMap drops.
 */
const written = () =>
  lms.calls.flatMap(
    (call) => /interactions\.0\.(.*?), (.*)\)/.exec(call)?.slice(1).join('=') ?? [],
  );
const pair = (source: string, target: string) => new MatchingResponse(source, target);

// The last column holds the type, the response and, where one is written, the pattern. An empty or
// null correct answer leaves the pattern out. One text of 251 characters is enough for the long
// type, and a correct text is cut to 4000 at once.
it.each([
  ['RecordTrueFalseInteraction', 1, false, ['true-false', 'true', 'false']],
  ['RecordMultipleChoiceInteraction', 'B c', '', ['choice', 'B_c']],
  ['RecordSequencingInteraction', 'a', 'b', ['sequencing', 'a', 'b']],
  ['RecordLikertInteraction', 'a', null, ['likert', 'a']],
  ['RecordFillInInteraction', 'x'.repeat(250), 'y', ['fill-in', 'x'.repeat(250), 'y']],
  [
    'RecordFillInInteraction',
    'x'.repeat(251),
    'y'.repeat(4001),
    ['long-fill-in', 'x'.repeat(251), 'y'.repeat(4000)],
  ],
  ['RecordPerformanceInteraction', 'step', 'best', ['performance', '[.]step', '[.]best']],
  ['RecordNumericInteraction', 4, '5', ['numeric', '4', '5[:]5']],
] as const)('%s(%o, correct: %o) is accepted', (operation, response, correct, [type, ...texts]) => {
  expect(globalThis[operation]('q', response, true, correct)).toBe(true);
  const [answer, pattern] = texts;
  // The id comes first and the timestamp last; both are cut off here, and the rest must match in
  // order.
  expect(written().slice(1, -1)).toEqual([
    `type=${type}`,
    `learner_response=${answer}`,
    'result=correct',
    ...(pattern === undefined ? [] : [`correct_responses.0.pattern=${pattern}`]),
  ]);
  expect(GetInteractionType('q')).toBe(type);
});

// A choice loses gaps and repeats. The 2001 emoji are 4002 UTF-16 units long, so the limit of 4000
// leaves 2000 of them, none split in half.
it.each([
  ['RecordSequencingInteraction', ['so-so', 'b'], 'so-so[,]b', 'so_so[,]b'],
  ['RecordMultipleChoiceInteraction', ['a', '', 'b', 'a'], 'a[,][,]b[,]a', 'a[,]b'],
  ['RecordMultipleChoiceInteraction', ['x'.repeat(300)], 'x'.repeat(300), 'x'.repeat(250)],
  ['RecordFillInInteraction', '{a}\r\nb', '{a}\r\nb', ' {a} b'],
  ['RecordFillInInteraction', '😀'.repeat(2001), '😀'.repeat(2001), '😀'.repeat(2000)],
] as const)('%s: where the LMS refuses an answer as it is, it gets a plain one', (...args) => {
  const [operation, response, refused, plain] = args;
  // The LMS turns down exactly this text, which forces the second attempt with the plain form.
  lms.refused.push(refused);
  const choices = (given: readonly string[]) =>
    given.map((text) => CreateResponseIdentifier(text, text));
  const answer = typeof response === 'string' ? response : choices(response);
  // The operation must still answer true: a first refusal that the plain form makes good is no
  // failure.
  expect(globalThis[operation]('q', answer as never, true)).toBe(true);
  expect(written()).toContain(`learner_response=${plain}`);
});

it('leaves no statement and no choice of a long scale out', () => {
  // Four parts share 250 characters: 253 / 4 is 63 when rounded down, less 3 for the separator
  // leaves 60 for each. The short parts stay whole.
  const parts = ['a'.repeat(200), 'I agree', 'b'.repeat(200), 'I do not'].join('|#|');
  expect(RecordLikertInteraction('q', parts, 'NEUTRAL')).toBe(true);
  // Indexes 0 to 2 are the id, the type and the first attempt at the response, so 3 is the
  // shortened second attempt.
  expect(written()[3]).toMatch(/^learner_response=a{60}___I_agree___b{60}___I_do_not$/);
});

it('reads back the latest answer', () => {
  const answer = [pair('a', '1'), pair('b', '2')];
  RecordMatchingInteraction('q', [pair('a', '2')], false);
  // Without this second, both records of "q" would carry the same time, and the search would keep
  // the earlier one.
  vi.advanceTimersByTime(1000);
  RecordMatchingInteraction('q', answer, true, answer[0], 'Pairs?', 2, 1500);
  vi.advanceTimersByTime(1000);
  RecordFillInInteraction('other', 'x', false);

  expect(GetInteractionLearnerResponses('q')).toEqual(answer);
  expect(GetInteractionCorrectResponses('q')).toEqual([answer[0]]);
  expect(GetInteractionCorrectResponses('other')).toEqual([]);
  expect([GetInteractionResult('q'), GetInteractionDescription('q')]).toEqual([
    'correct',
    'Pairs?',
  ]);
  expect([GetInteractionWeighting('q'), GetInteractionLatency('q')]).toEqual(['2', 1500]);
  // One second after the start. The newest record, at 07:08:11, belongs to "other" and must not be
  // taken.
  expect(GetInteractionTimestamp('q')).toEqual(new Date(2031, 2, 5, 7, 8, 10));
  // An unknown id gives null without an error, so the course can ask before it has recorded
  // anything.
  expect([GetInteractionType('?'), GetLastError()]).toEqual([null, NO_ERROR]);
});
