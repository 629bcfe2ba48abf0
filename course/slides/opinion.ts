/*
 * Asks a survey question and hands in the whole quiz with it. The only answer rule accepts
 * whatever was picked and gives it a neutral status. On submitting, this question is evaluated
 * first, then those left unanswered, then the quiz is set complete, and only then does the result
 * slide open.
 */
import type { ActionRecord } from '../../src/course-data/index.ts';
import { goTo } from '../../tools/course/actions.ts';
import type { Slide } from '../../tools/course/slide.ts';
import { cardName, choiceCards, collectPicked } from '../choices.ts';
import { colours } from '../look.ts';
import { openWater } from '../parts.ts';
import { questionTitle } from '../questions.ts';

/**
 * The position counts: `cardName(index)` gives each choice its id, and the cards and the
 * collecting action are built from this same list, so all three stay in step.
 */
const choices = ['I could have sailed on for hours', 'It was just right', 'I was a little seasick'];

/**
 * For the two actions that address the quiz as a whole. Evaluating a single question needs an
 * `interactionId` instead and is written out below.
 */
const quizAction = (kind: 'eval_all_unanswered' | 'setquizcomplete'): ActionRecord => ({
  kind,
  quizRef: { type: 'string', value: '@_player.licence' },
});

/** Everything is handed in with this one, also what was left blank. */
const handIn: ActionRecord[] = [
  { kind: 'eval_interaction', interactionId: '@question' },
  quizAction('eval_all_unanswered'),
  quizAction('setquizcomplete'),
  goTo('result'),
];

/** A question without a wrong answer, which counts for nothing. */
export const opinion: Slide = {
  name: 'opinion',
  title: 'How was it?',
  background: colours.paper,
  resume: true,
  interactions: [
    {
      id: 'question',
      lmsId: 'opinion',
      lmstext: 'How was your tour?',
      type: 'multiplechoice',
      issurvey: true,
      istracked: false,
      choices: choices.map((lmstext, index) => ({ id: cardName(index), lmstext })),
      responseDefinition: { actions: collectPicked(choices) },
      answers: [{ status: 'neutral', evaluate: { statements: [{ kind: 'other' }] } }],
    },
  ],
  layout: 'lastQuestion',
  next: '',
  events: [{ kind: 'onsubmitallslide', actions: handIn }],
  objects: [
    ...questionTitle(
      'That was the exam.\nAnd how was your tour?',
      'There is no wrong answer here. When you hand it in, your exam goes with it.',
    ),
    ...choiceCards(choices),
    openWater(),
  ],
};
