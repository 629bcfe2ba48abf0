import { expect, it } from 'vitest';
import type { QuestionType } from '../../course-data/index.ts';
import { events } from '../base/events.ts';
import { pubSub } from '../base/pubSub.ts';
import type { ResponseItem } from '../course/questions/responses.ts';
import { openQuiz, questionSlide } from '../testing/quizCourse.ts';
import { recordOf } from './lmsInteractionMethods.ts';
import type { LmsLayer, ResponseIdentifier } from './lmsLayer.ts';

/** Of what an identifier may hold, as LMSs want it. */
const createIdentifier = (short: string, long: string): ResponseIdentifier => ({
  Short: /[a-z\d]/i.exec(short)?.[0].toLowerCase() ?? 'z',
  Long: long.replace(/[^\w-]/g, '_'),
});

/** An identifier as "short/long". */
function show(value: unknown): unknown {
  if (Array.isArray(value)) return value.map(show);
  const { Short, Long } = Object(value) as Partial<ResponseIdentifier>;
  return Long === undefined ? value : `${Short}/${Long}`;
}

/** Answers with what it was told, in place of an LMS. */
function openLayer() {
  const told: unknown[][] = [];
  const layer = new Proxy({} as LmsLayer, {
    get(_, name: string) {
      if (name.startsWith('INTERACTION_RESULT_')) return name.slice('INTERACTION_RESULT_'.length);
      if (name === 'CreateResponseIdentifier') return createIdentifier;
      if (name === 'MatchingResponse') {
        return function pair(source: ResponseIdentifier, target: ResponseIdentifier) {
          return { [String(show(source))]: show(target) };
        };
      }
      return (...args: unknown[]) => told.push([name, ...args.map(show)]);
    },
  });
  return { layer, told };
}

const options = ['True', 'FALSE', 'Blue sky'].map((lmstext, place) => ({
  id: `${place}`,
  lmstext,
}));
const choice = (place: number) => ({ choiceid: `choices.${place}` });
const pair = (...[statement, option]: [number, number]) => ({
  kind: 'pair',
  statementid: `statements.${statement}`,
  choiceid: `choices.${option}`,
});
const paired = (...[statement, option]: [number, number]) => ({
  statementResponse: `statements.${statement}`,
  choiceResponse: `choices.${option}`,
});

it.each<[type: QuestionType, right: object[], given: ResponseItem[], call: unknown[]]>([
  ['truefalse', [choice(1)], ['choices.0'], ['TrueFalse', true, 'WRONG', false]],
  ['wordbank', [], ['choices.0'], ['MultipleChoice', ['t/True'], 'WRONG', []]],
  ['hotspot', [choice(0)], [], ['MultipleChoice', [], 'WRONG', ['t/True']]],
  [
    'sequence',
    [pair(0, 1)],
    [paired(0, 1)],
    ['Sequencing', ['t/True', 'f/FALSE'], 'CORRECT', ['t/True', 'f/FALSE']],
  ],
  [
    'matching',
    [pair(0, 1), pair(1, 2)],
    [paired(0, 2), paired(1, 1)],
    [
      'Matching',
      [{ '0/True': 'b/Blue_sky' }, { '1/FALSE': 'f/FALSE' }],
      'WRONG',
      [{ '0/True': 'f/FALSE' }, { '1/FALSE': 'b/Blue_sky' }],
    ],
  ],
  ['fillin', [choice(0), choice(2)], ['True'], ['FillIn', 'True', 'CORRECT', 'True|#|Blue sky']],
  [
    'numeric',
    [
      {
        statement: {
          kind: 'compare',
          operator: 'eq',
          typea: 'num',
          valuea: 1,
          typeb: 'num',
          valueb: 1,
        },
      },
    ],
    [7],
    ['FillIn', '7', 'CORRECT', '1 is equal to 1'],
  ],
  ['essay', [], ['Well, yes'], ['FillIn', 'Well, yes', 'WRONG', '']],
  [
    'likert',
    [],
    [paired(0, 1), paired(1, 2)],
    ['Likert', 't/True___FALSE___FALSE___Blue_sky', 'WRONG', ''],
  ],
])('tells the LMS of a question of type %s', (type, right, given, [recorder, ...expected]) => {
  const answers = right.length > 0 && [{ status: 'correct', evaluate: { statements: right } }];
  const record = { type, choices: options, statements: options, answers: answers || [] };
  const slides = [questionSlide('a', 1, { ...record, responseDefinition: undefined } as never)];
  const question = openQuiz({ slides }).question('a');
  const { layer, told } = openLayer();
  const { quizzes } = question.getSlide();
  question.responses = given;
  question.updateValue().evaluate();
  recordOf(layer, quizzes[0] as never, question, 5)();
  expect(told[0]?.slice(0, 5)).toEqual([...[`Record${recorder}Interaction`, '0_0', ...expected]]);
});

it.each([
  [
    ['Äpfel', 'Birnen'],
    ['z/_pfel', 'b/Birnen'],
  ],
  [
    ['Мост', 'Порт'],
    ['1/1', '2/2'],
  ],
  [
    ['Plan β', 'Plan γ'],
    ['1/1_Plan', '2/2_Plan'],
  ],
  [
    ['x < 5', 'x > 5'],
    ['1/1_x___5', '2/2_x___5'],
  ],
  [
    ['The bow', 'The stern', 'A mast'],
    ['1/The_bow', '2/The_stern', '3/A_mast'],
  ],
  [
    ['', 'A mast'],
    ['1/1', '2/2_A_mast'],
  ],
])('tells %s apart for every LMS', (texts, identifiers) => {
  const record = {
    choices: texts.map((lmstext, place) => ({ id: `${place}`, lmstext })),
    answers: [{ status: 'correct', evaluate: { statements: texts.map((_, i) => choice(i)) } }],
  };
  const question = openQuiz({ slides: [questionSlide('a', 1, record as never)] }).question('a');
  const { layer, told } = openLayer();
  recordOf(layer, question.getSlide().quizzes[0] as never, question, 5)();
  expect(told[0]?.[4]).toEqual(identifiers);
});

it.each([
  [['First', 'Then'], ['Мост', 'Порт'], 'f/First 1/1 t/Then 2/2'],
  [['1', '2'], ['Мост', 'Порт'], '1/1 1/1_1 2/2 2/2_2'],
  [['1', '2'], ['7', '1'], '1/1 7/1_7 2/2 1/2_1'],
])('tells the places %s apart from the steps %s', (places, steps, order) => {
  const options = (texts: string[]) => texts.map((lmstext, place) => ({ id: `${place}`, lmstext }));
  const record = {
    type: 'sequence',
    statements: options(places),
    choices: options(steps),
    answers: [{ status: 'correct', evaluate: { statements: [pair(0, 0), pair(1, 1)] } }],
  };
  const question = openQuiz({ slides: [questionSlide('a', 1, record as never)] }).question('a');
  const { layer, told } = openLayer();
  recordOf(layer, question.getSlide().quizzes[0] as never, question, 5)();
  expect(told[0]?.[4]).toEqual(order.split(' '));
});

it.each([
  [['False', 'True'], 'TrueFalse', [false, true, false], true],
  [['Correct', 'False'], 'TrueFalse', [true, false, false], false],
  [['Falsch', 'Richtig'], 'MultipleChoice', [['f/Falsch'], ['r/Richtig'], []], ['r/Richtig']],
])('takes %s as what it says', (texts, recorder, responses, correct) => {
  const choices = texts.map((lmstext, place) => ({ id: `${place}`, lmstext }));
  const answers = [{ status: 'correct', evaluate: { statements: [choice(1)] } }];
  const record = { type: 'truefalse', choices, answers } as never;
  const question = openQuiz({ slides: [questionSlide('a', 1, record)] }).question('a');
  const { layer, told } = openLayer();
  for (const given of [['choices.0'], ['choices.1'], []]) {
    question.responses = given;
    recordOf(layer, question.getSlide().quizzes[0] as never, question, 5)();
  }
  expect(told.map(([name, , response, , right]) => [name, response, right])).toEqual(
    responses.map((response) => [`Record${recorder}Interaction`, response, correct]),
  );
});

it('gives every answer an id of its own, also after a retry', () => {
  const ofSlide = { lmsId: 'Slide3' } as object;
  const slides = [questionSlide('a', 1, { lmsId: 'Q1', lmstext: 'What?' }, ofSlide)];
  const course = openQuiz({
    slides,
    quizzes: [{ lmstext: 'Final test' }],
    scene: { lmsId: 'Scene1' } as object,
  });
  const { layer, told } = openLayer();
  pubSub.on(events.interaction.EVALUATED, (quiz, question) => recordOf(layer, quiz, question, 5)());
  for (const answer of ['wrong', 'wrong', 'right'] as const) course.answer('a', answer);
  course.do('resetquiz');
  course.answer('a', 'right');
  const start = 'Scene1_Slide3_Q1_';
  expect(told.map(([, id]) => id)).toEqual(['0_0', '0_1', '0_2', '1_0'].map((end) => start + end));
  expect(told[0]?.slice(5)).toEqual(['What?', 1, 5, 'Final test']);
});
