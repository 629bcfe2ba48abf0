/** How the deck hands are asked: by things to move, with marks on them as soon as they are done. */
import type { ActionRecord, AnswerRule, InteractionRecord } from '../src/course-data/index.ts';
import { disable, setEnabled, showLayer } from '../tools/course/actions.ts';
import type { Slide } from '../tools/course/slide.ts';
import type { StageObject } from '../tools/course/stageObject.ts';
import { colours } from './look.ts';
import { button, margin, stop } from './parts.ts';
import { feedback } from './questions.ts';

interface Duty
  extends Pick<InteractionRecord, 'type' | 'choices' | 'statements'>,
    Pick<Slide, 'name' | 'title'> {
  question: string;
  lead: string;
  /** What is moved, in the left part of the slide between 232 and 604. */
  objects: StageObject[];
  /** Takes the answer from the objects. */
  collect: ActionRecord[];
  right: AnswerRule['evaluate']['statements'];
  /** The objects that show what was right, in this order. */
  reviewed: string[];
  lesson: string;
  next: ActionRecord;
}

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
      ...objects,
      button({
        name: 'submit',
        x: margin,
        y: 628,
        width: 224,
        text: 'That is my answer',
        extras: { resume: true },
        onRelease: [{ kind: 'eval_interaction', interactionId: '@question' }],
      }),
    ],
    layers: [
      feedback('right', 'That is right', lesson, { text: 'Go on', onRelease: [next] }),
      feedback('wrong', 'Not this time', lesson, { text: 'Go on', onRelease: [next] }),
    ],
  };
}
