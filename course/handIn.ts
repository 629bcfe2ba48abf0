/** A question that is answered with a slider, a field or a list, and the button that hands it in. */
import type { ActionRecord, AnswerStatement, InteractionRecord } from '../src/course-data/index.ts';
import { disable, hide, show } from '../tools/course/actions.ts';
import type { StageObject } from '../tools/course/stageObject.ts';
import { type } from './look.ts';
import { button, margin, text } from './parts.ts';

interface HandedIn extends Pick<InteractionRecord, 'type' | 'choices' | 'statements'> {
  name: string;
  question: string;
  /** Reads the answer off the slide. */
  collect: ActionRecord[];
  right: AnswerStatement[];
  /** The answer is to stay as it is. */
  onRight: ActionRecord[];
  y: number;
  button: string;
  /** Told beside the button. */
  praise: string;
  advice: string;
}

/** The learner may try until it is right. */
export function handIn(asked: HandedIn): {
  question: InteractionRecord;
  objects: StageObject[];
} {
  const { name, question, type: kind, choices, statements, collect, right, onRight, y } = asked;
  const verdict = (id: string, words: string) =>
    text({
      name: id,
      x: margin + 248,
      y: y + 10,
      width: 560,
      text: words,
      style: type.lead,
      extras: { appears: 'later', resume: true },
    });
  return {
    question: {
      id: 'question',
      lmsId: name,
      lmstext: question,
      type: kind,
      choices,
      statements,
      responseDefinition: { actions: collect },
      answers: [
        {
          status: 'correct',
          evaluate: { statements: right },
          actions: [hide('advice'), show('praise'), ...disable('handIn'), ...onRight],
        },
        {
          status: 'incorrect',
          evaluate: { statements: [{ kind: 'other' }] },
          actions: [show('advice')],
        },
      ],
    },
    objects: [
      button({
        name: 'handIn',
        x: margin,
        y,
        width: 224,
        text: asked.button,
        extras: { resume: true },
        onRelease: [{ kind: 'eval_interaction', interactionId: '@question' }],
      }),
      verdict('praise', asked.praise),
      verdict('advice', asked.advice),
    ],
  };
}
