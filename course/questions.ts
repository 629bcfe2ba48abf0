/** How this course asks: a question, cards to pick from, and then what the learner should know. */
import type { ActionRecord, AnswerRule, InteractionRecord } from '../src/course-data/index.ts';
import {
  add,
  compare,
  enableControl,
  hide,
  hideLayer,
  literal,
  setVariable,
  showLayer,
  variableIs,
  when,
} from '../tools/course/actions.ts';
import { shape } from '../tools/course/shape.ts';
import type { Layer, Slide } from '../tools/course/slide.ts';
import type { StageObject } from '../tools/course/stageObject.ts';
import { heightOf } from '../tools/course/textLayout.ts';
import {
  CHOICES_TOP,
  cardName,
  choiceCards,
  collectPicked,
  freeChoices,
  isAnswered,
  lockChoices,
  rightMark,
  showRight,
} from './choices.ts';
import { colours, type } from './look.ts';
import { button, margin, openWater, panel, text } from './parts.ts';

const POINTS = 10;

export interface Asked {
  name: string;
  /** In the menu. */
  title: string;
  question: string;
  choices: string[];
  /** Places of the right ones, from 0. Where there are several, several can be picked. */
  right: number[];
  /** Told with the result. */
  lesson: string;
  /** Leads on. */
  next: ActionRecord;
  /** How often the learner may answer. */
  tries?: number;
}

/** In the review the slide is as it was left: with what was picked, and what came of it. */
export function questionSlide(asked: Asked): Slide {
  const { name, title, question, choices, right, lesson, next } = asked;
  const isReview = variableIs('@isReviewing', 'eq', true);
  const isNew = variableIs('@isSeen', 'eq', false);
  const goOn = { text: 'Go on', onRelease: [when(isReview, [nextMistake], [next])] };
  return {
    name,
    title,
    background: colours.paper,
    resume: true,
    showMenuResultIcon: true,
    layout: 'question',
    interactions: [interactionOf(asked)],
    variables: [{ kind: 'variable', name: 'isSeen', type: 'boolean', value: false, resume: true }],
    events: [
      // A question that was handed in blank has not told its lesson yet.
      {
        kind: 'onslidestart',
        actions: [
          when(isNew, [setVariable('@isSeen', true), add('@pointsSeen', POINTS)]),
          when(
            isReview,
            [hide('lead'), ...lockChoices(choices), ...right.map(showRight), showLayer('wrong')],
            [when(isAnswered(choices), [], [enableControl('submit', false)])],
          ),
        ],
      },
      {
        kind: 'onsubmitslide',
        actions: [
          when(isAnswered(choices), [{ kind: 'eval_interaction', interactionId: '@question' }]),
        ],
      },
    ],
    objects: [
      ...questionTitle(
        question,
        right.length > 1 ? `Pick ${right.length}, and hand them in.` : 'Pick one, and hand it in.',
      ),
      ...choiceCards(choices, right.length > 1),
      ...right.map((index) => rightMark(index, choices[index])),
      openWater(),
    ],
    // The keyboard goes on there, and not in the frame, where the answer was handed in.
    layers: [
      feedback('right', 'That is right', lesson, goOn),
      feedback('wrong', 'Not this time', lesson, goOn),
      feedback('again', 'Not quite', 'You have another try.', {
        text: 'Try again',
        onRelease: [hideLayer('again'), ...freeChoices(choices)],
      }),
    ].map((layer) => ({ ...layer, modal: true })),
  };
}

export function questionTitle(question: string, lead: string): StageObject[] {
  const title = { x: margin, y: 56, width: 1120, text: question, style: type.title };
  const below = title.y + heightOf(question, type.title, title.width) + 10;
  return [
    text({ name: 'title', ...title }),
    text({ name: 'lead', x: margin, y: below, width: title.width, text: lead, style: type.lead }),
  ];
}

/** Through the wrong answers, one after the other, and back to the result. */
export const nextMistake: ActionRecord = {
  kind: 'nextviewedslide',
  quizRef: { type: 'string', value: '@_player.licence' },
  status_filter: 'incorrect',
  completed_slide_ref: { type: 'string', value: '@_player.result' },
};

function interactionOf({ name, question, choices, right, tries = 1 }: Asked): InteractionRecord {
  const attempts = { type: 'property', value: '@question.$AttemptCount' } as const;
  const answer = (rule: Omit<AnswerRule, 'actions'>, ...actions: ActionRecord[]): AnswerRule => ({
    ...rule,
    actions: [...lockChoices(choices), ...actions],
  });
  return {
    id: 'question',
    lmsId: name,
    lmstext: question.replace('\n', ' '),
    type: right.length > 1 ? 'multipleresponse' : 'multiplechoice',
    istracked: true,
    maxpoints: POINTS,
    choices: choices.map((lmstext, index) => ({ id: cardName(index), lmstext })),
    responseDefinition: { actions: collectPicked(choices) },
    answers: [
      answer(
        {
          status: 'correct',
          points: POINTS,
          evaluate: {
            statements: right.map((index) => ({ choiceid: `choices.${cardName(index)}` })),
          },
        },
        showLayer('right'),
      ),
      answer(
        { status: 'incorrect', points: 0, evaluate: { statements: [{ kind: 'other' }] } },
        when(compare(attempts, 'lt', literal(tries)), [showLayer('again')], [showLayer('wrong')]),
      ),
    ],
  };
}

/** Beside the cards, so that the learner sees both. */
function feedback(
  name: 'right' | 'wrong' | 'again',
  title: string,
  words: string,
  way: { text: string; onRelease: ActionRecord[] },
): Layer {
  const x = 848;
  return {
    name,
    resume: true,
    objects: [
      panel({ name: `${name}Panel`, x, y: CHOICES_TOP, width: 352, height: 320 }),
      shape({
        name: `${name}Mark`,
        x: x + 32,
        y: CHOICES_TOP + 36,
        width: 56,
        height: 6,
        radius: 3,
        fill: name === 'right' ? colours.sea : colours.sun,
      }),
      text({
        name: `${name}Words`,
        x: x + 32,
        y: CHOICES_TOP + 60,
        width: 288,
        text: [{ text: `${title}\n`, style: type.heading }, words],
      }),
      button({ name: `${name}Button`, x: x + 32, y: CHOICES_TOP + 236, width: 160, ...way }),
    ],
  };
}
