import { expect, it } from 'vitest';
import type { QuestionType } from '../../course-data/index.ts';
import { events } from '../base/events.ts';
import { pubSub } from '../base/pubSub.ts';
import type { ResponseItem } from '../course/questions/responses.ts';
import { openQuiz, questionSlide } from '../testing/quizCourse.ts';
import { recordInteraction } from './lmsInteractionMethods.ts';
import type { LmsLayer } from './lmsLayer.ts';

/** Answers with what it was told, in place of an LMS. */
function openLayer() {
  const told: unknown[][] = [];
  const layer = new Proxy({} as LmsLayer, {
    get(_, name: string) {
      if (name.startsWith('INTERACTION_RESULT_')) return name.slice('INTERACTION_RESULT_'.length);
      if (name === 'CreateResponseIdentifier') return (...forms: string[]) => forms.join('/');
      if (name === 'MatchingResponse') {
        return function pair(source: string, target: string) {
          return { [source]: target };
        };
      }
      return (...args: unknown[]) => told.push([name, ...args]);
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
  ['wordbank', [], ['choices.0'], ['MultipleChoice', ['T/True'], 'WRONG', []]],
  ['hotspot', [choice(0)], [], ['MultipleChoice', [], 'WRONG', ['T/True']]],
  [
    'sequence',
    [pair(0, 1)],
    [paired(0, 1)],
    ['Sequencing', ['T/True', 'F/FALSE'], 'CORRECT', ['T/True', 'F/FALSE']],
  ],
  [
    'matching',
    [pair(0, 1), pair(1, 2)],
    [paired(0, 2), paired(1, 1)],
    [
      'Matching',
      [{ '0/True': 'B/Blue sky' }, { '1/FALSE': 'F/FALSE' }],
      'WRONG',
      [{ '0/True': 'F/FALSE' }, { '1/FALSE': 'B/Blue sky' }],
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
    ['Likert', 'T/True|#|FALSE|#|FALSE|#|Blue sky', 'WRONG', ''],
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
  recordInteraction(layer, quizzes[0] as never, question, 5);
  expect(told[0]?.slice(0, 5)).toEqual([...[`Record${recorder}Interaction`, '0_0', ...expected]]);
});

it('tells options apart whose letters the identifiers of an LMS do not know', () => {
  const nameOf = (...texts: string[]) => {
    const record = {
      choices: texts.map((lmstext, place) => ({ id: `${place}`, lmstext })),
      answers: [{ status: 'correct', evaluate: { statements: texts.map((_, i) => choice(i)) } }],
    };
    const question = openQuiz({ slides: [questionSlide('a', 1, record as never)] }).question('a');
    const { layer, told } = openLayer();
    recordInteraction(layer, question.getSlide().quizzes[0] as never, question, 5);
    return told[0]?.[4];
  };
  expect(nameOf('Äpfel', 'Birnen')).toEqual(['Ä/Äpfel', 'B/Birnen']);
  expect(nameOf('Мост', 'Порт')).toEqual(['1/1', '2/2']);
  expect(nameOf('Plan β', 'Plan γ')).toEqual(['1/1 Plan', '2/2 Plan']);
});

it('knows true from false in any language', () => {
  const choices = ['Richtig', 'Falsch'].map((lmstext, place) => ({ id: `${place}`, lmstext }));
  const answers = [{ status: 'correct', evaluate: { statements: [choice(0)] } }];
  const record = { type: 'truefalse', choices, answers } as never;
  const question = openQuiz({ slides: [questionSlide('a', 1, record)] }).question('a');
  const { layer, told } = openLayer();
  for (const given of [['choices.0'], ['choices.1'], []]) {
    question.responses = given;
    recordInteraction(layer, question.getSlide().quizzes[0] as never, question, 5);
  }
  expect(told.map(([, , response, , correct]) => [response, correct])).toEqual([
    [true, true],
    [false, true],
    [false, true],
  ]);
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
  pubSub.on(events.interaction.EVALUATED, (quiz, question) =>
    recordInteraction(layer, quiz, question, 5),
  );
  for (const answer of ['wrong', 'wrong', 'right'] as const) course.answer('a', answer);
  course.do('resetquiz');
  course.answer('a', 'right');
  const start = 'Scene1_Slide3_Q1_';
  expect(told.map(([, id]) => id)).toEqual(['0_0', '0_1', '0_2', '1_0'].map((end) => start + end));
  expect(told[0]?.slice(5)).toEqual(['What?', 1, 5, 'Final test']);
});
