/** How the deck hands are asked: by things to move, with marks on them as soon as they are done. */
import type { ActionRecord, AnswerRule, InteractionRecord } from '../src/course-data/index.ts';
import { disable, setEnabled, showLayer } from '../tools/course/actions.ts';
import type { Layer, Slide } from '../tools/course/slide.ts';
import type { StageObject } from '../tools/course/stageObject.ts';
import { colours, type } from './look.ts';
import { button, margin, panel, stage, stop, text } from './parts.ts';

interface Duty
  extends Pick<InteractionRecord, 'type' | 'choices' | 'statements'>,
    Pick<Slide, 'name' | 'title'> {
  question: string;
  lead: string;
  /** What is moved, on the white board. */
  objects: StageObject[];
  /** Takes the answer from the objects. */
  collect: ActionRecord[];
  right: AnswerRule['evaluate']['statements'];
  /** The objects that show what was right, in this order. */
  reviewed: string[];
  lesson: string;
  next: ActionRecord;
}

/** Where everything that is moved lies, and may go. */
export const board = { x: margin, y: 208, width: stage.width - 2 * margin, height: 384 };

const ANSWER_TOP = 628;

/** Below the board, so that the learner can look through what they have done. */
const verdict = (name: string, title: string, lesson: string, next: ActionRecord): Layer => ({
  name,
  resume: true,
  objects: [
    text({
      name: `${name}Words`,
      x: margin + 256,
      y: ANSWER_TOP - 6,
      width: 680,
      text: [{ text: `${title}\n`, style: type.heading }, lesson],
    }),
    button({
      name: `${name}Button`,
      x: board.x + board.width - 160,
      y: ANSWER_TOP,
      width: 160,
      text: 'Go on',
      onRelease: [next],
    }),
  ],
});

/** It shows what was right, and stays as it is. */
const review = (name: string): ActionRecord[] => [
  {
    kind: 'set_review',
    objRef: { type: 'string', value: `@${name}` },
    enabled: { type: 'boolean', value: true },
  },
  setEnabled(`@${name}`, false),
];

export function dutySlide(duty: Duty): Slide {
  const { name, title, question, lead, objects, reviewed, lesson, next } = duty;
  const { type, choices, statements, collect, right } = duty;
  const answer = (status: 'correct' | 'incorrect', evaluate: Duty['right']): AnswerRule => ({
    status,
    points: status === 'correct' ? 10 : 0,
    evaluate: { statements: evaluate },
    actions: [
      ...disable('submit'),
      ...reviewed.flatMap(review),
      showLayer(status === 'correct' ? 'right' : 'wrong'),
    ],
  });
  return {
    name,
    title,
    background: colours.paper,
    resume: true,
    interactions: [
      {
        id: 'question',
        lmsId: name,
        lmstext: question,
        maxpoints: 10,
        istracked: false,
        type,
        choices,
        statements,
        responseDefinition: { actions: collect },
        answers: [answer('correct', right), answer('incorrect', [{ kind: 'other' }])],
      },
    ],
    objects: [
      ...stop(question, lead),
      panel({ name: 'board', ...board }),
      ...objects,
      button({
        name: 'submit',
        x: margin,
        y: ANSWER_TOP,
        width: 224,
        text: 'That is my answer',
        extras: { resume: true },
        onRelease: [{ kind: 'eval_interaction', interactionId: '@question' }],
      }),
    ],
    layers: [
      verdict('right', 'That is right', lesson, next),
      verdict('wrong', 'Not this time', lesson, next),
    ],
  };
}
