import { beforeEach, describe, expect, it, vi } from 'vitest';
import type {
  ActionRecord,
  AnswerRule,
  ConditionStatement,
  QuestionType,
} from '../../../course-data/index.ts';
import { events } from '../../base/events.ts';
import { openQuiz, questionSlide } from '../../testing/quizCourse.ts';
import { showLayer, type Triggers } from '../../testing/records.ts';

const warn = vi.spyOn(console, 'warn');
beforeEach(() => void warn.mockReset().mockImplementation(() => {}));

/** What the author expects, and what the learner gives: choices, pairs or words. */
type Answers = (string | [statement: string, choice: string])[];

const options = ['a', 'b', 'c'].map((id) => ({ id, lmstext: id === 'c' ? 'It’s C' : id }));
const statements = (expected: Answers, ignorecase: boolean): ConditionStatement[] =>
  expected.map((each) =>
    Array.isArray(each)
      ? { kind: 'pair', statementid: `statements.${each[0]}`, choiceid: `choices.${each[1]}` }
      : ({ choiceid: `choices.${each}`, ignorecase } as never),
  );

function responses(type: QuestionType, given: Answers): ActionRecord[] {
  return given.map((each) =>
    Array.isArray(each)
      ? { kind: 'addpairresponse', valuea: `statements.${each[0]}`, valueb: `choices.${each[1]}` }
      : {
          kind: 'addchoiceresponse',
          type: 'string',
          value: ['fillin', 'numeric', 'essay'].includes(type) ? each : `choices.${each}`,
        },
  );
}

function openQuestion(type: QuestionType, given: Answers, answers: AnswerRule[], more = {}) {
  const actions = responses(type, given).map((action) => ({
    ...action,
    interactionId: 'question',
  }));
  const record = { type, answers, choices: options, statements: options, ...more };
  const slide = questionSlide('a', 1, {
    ...record,
    responseDefinition: { actions: actions as ActionRecord[] },
  });
  return openQuiz({ slides: [{ ...slide, layers: [{ id: 'well done' }] }] });
}

describe('the answer', () => {
  it.each<[type: QuestionType, expected: Answers, given: Answers, isRight: boolean, any?: boolean]>(
    [
      ['multipleresponse', ['a', 'c'], ['c', 'a'], true],
      ['multipleresponse', ['a', 'c'], ['a'], false],
      ['multipleresponse', ['a', 'c'], ['a', 'b', 'c'], false],
      ['multipleresponse', ['a', 'c'], ['a', 'a'], false],
      ['hotspot', ['b'], ['b'], true],
      [
        'matching',
        [
          ['a', 'b'],
          ['b', 'a'],
        ],
        [
          ['a', 'b'],
          ['b', 'a'],
        ],
        true,
      ],
      [
        'matching',
        [
          ['a', 'b'],
          ['b', 'a'],
        ],
        [
          ['b', 'a'],
          ['a', 'b'],
        ],
        false,
      ],
      ['sequence', [['a', 'a']], [['a', 'b']], false],
      ['fillin', ['a', 'b'], ['b'], true],
      ['fillin', ['a'], ['A'], false],
      ['fillin', ['a'], ['A'], true, true],
      ['fillin', ['c'], ["It's C"], true],
      ['fillin', ['lost', 'a'], ['a'], true],
      ['fillin', ['a'], [], false],
      ['essay', ['a'], ['a'], false],
    ],
  )(
    'to %s %j, given as %j, is right: %s',
    (type, expected, given, isRight, ignoresCase = false) => {
      const evaluate = { statements: statements(expected, ignoresCase) };
      const course = openQuestion(type, given, [{ status: 'correct', points: 1, evaluate }]);
      course.answer('a', '');
      expect(course.question('a').isPassing()).toBe(isRight);
    },
  );

  it.each<[given: string, operator: 'eq' | 'lt', isRight: boolean]>([
    ['0', 'eq', true],
    [' 0.0 ', 'eq', true],
    ['', 'eq', false],
    ['none', 'eq', false],
    ['-3', 'lt', true],
    ['', 'lt', false],
  ])('of "%s" is %s 0: %s', (given, operator, isRight) => {
    const statement: ConditionStatement = {
      ...{ kind: 'compare', operator, typea: 'property', valuea: 'question.$Value' },
      ...{ typeb: 'num', valueb: 0 },
    };
    const evaluate = { statements: [{ statement }] };
    const course = openQuestion('numeric', [given], [{ status: 'correct', evaluate }]);
    course.answer('a', '');
    expect(course.question('a').isPassing()).toBe(isRight);
    expect(course.question('a').getCorrectValues()).toEqual([
      `Correct Response ${operator === 'eq' ? 'is equal to' : 'is less than'} 0`,
    ]);
  });
});

it('tells the learner why, once the attempt counts, and only when they ask', () => {
  const actions = [showLayer('well done')];
  const evaluate = { statements: [{ kind: 'other' as const }] };
  const course = openQuestion(
    'essay',
    ['words'],
    [{ status: 'correct', points: 1, actions, evaluate }],
  );
  const question = course.question('a');
  const isOpen = () => course.slide().slideLayers().activeLayers.length > 0;
  const seen: unknown[] = [];
  question.on(events.interaction.JUDGED, () => seen.push([question.attempts.length, isOpen()]));
  course.do('eval_all_unanswered');
  expect(isOpen()).toBe(false);
  course.answer('a', '');
  expect(isOpen()).toBe(true);
  expect(seen).toEqual([
    [1, false],
    [2, false],
  ]);
});

it.each([
  [false, 'incorrect'],
  [true, 'neutral'],
])('without answers to match is finished all the same; as a survey (%s) %s', (issurvey, status) => {
  const course = openQuestion('multiplechoice', ['b'], undefined as never, { issurvey });
  course.answer('a', '');
  course.do('setquizcomplete');
  expect(course.question('a').prop('Status')).toBe(status);
  expect(course.presentation.scoring().prop('Completed')).toBe(true);
  expect(warn).toHaveBeenCalledExactlyOnceWith(
    'interactionHelper::findAnswer - no answer found. `_player.scene.a.question`',
  );
});

it('keeps points and attempts when its slide starts afresh', () => {
  const course = openQuiz({ slides: [questionSlide('a', 5), { id: 'b' }] });
  course.answer('a', 'right');
  course.goTo('b');
  course.goTo('a');
  const question = course.question('a');
  expect(question.getPlayerPropsRaw()).toMatchObject({ Score: 0, LastScore: 5, AttemptCount: 0 });
  expect([question.attempts.length, course.quiz().prop('Score')]).toEqual([1, 5]);
});

it.each(['ontransitionout', 'onbeforeslidein', 'onslidestart'] as const)(
  'is judged by what stood on its slide when the learner left that, %s',
  (moment) => {
    const path = '_player.scene.a.question';
    const on = { [moment]: [{ kind: 'eval_interaction', interactionId: path }] } as Triggers;
    const isOwn = moment === 'ontransitionout';
    const slides = [
      { ...questionSlide('a'), ...(isOwn && { on }) },
      { id: 'b', ...(!isOwn && { on }) },
    ];
    const course = openQuiz({ slides });
    course.choose('a', 'right');
    course.goTo('b');
    expect(course.question('a').isPassing()).toBe(true);
    // They only look at it again: it has started afresh.
    course.goTo('a');
    course.goTo('b');
    expect(course.quiz().prop('Score')).toBe(1);
  },
);

it('does not take an answer for given that the learner has taken back', () => {
  const course = openQuiz({ slides: [questionSlide('a', 5, {}, { resume: true }), { id: 'b' }] });
  course.choose('a', 'right');
  course.goTo('b');
  course.choose('a', '');
  course.do('eval_all_unanswered');
  expect(course.question('a').getPlayerPropsRaw()).toMatchObject({
    ...{ Status: 'incorrect', AnswerIndex: -1, Score: 0 },
  });
});

it.each([
  ['a key, under modal feedback', 'onkeypress', true, 'wrong', 1],
  ['a key, under modal feedback, but answered anew', 'onkeypress', true, 'right', 2],
  ['a key, beside feedback that leaves the slide free', 'onkeypress', false, 'wrong', 2],
  ['a button', 'onrelease', true, 'wrong', 2],
] as const)('handed in again by %s', (_way, trigger, modal, answer, attempts) => {
  const handIn = {
    id: 'handIn',
    on: { [trigger]: [{ kind: 'trigger_submit_slide' }] } as Triggers,
  };
  const on: Triggers = { onsubmitslide: [{ kind: 'eval_interaction', interactionId: 'question' }] };
  const layers = [{ id: 'again', record: { modal } }];
  const course = openQuiz({ slides: [{ ...questionSlide('a'), on, layers, objects: [handIn] }] });
  course.answer('a', 'wrong');
  course.run(showLayer('again'));
  course.choose('a', answer);
  course.object('handIn').executePlayerEvent(trigger);
  expect(course.question('a').prop('AttemptCount')).toBe(attempts);
});
