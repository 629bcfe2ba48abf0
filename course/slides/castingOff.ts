/*
 * Builds a question slide on which the learner drags seven steps into order. One array feeds all
 * of it: the numbered places, the choices, the items of the list, the pairs collected from the
 * list and the pairs that count as right. Ids count from one, while the list's positions count
 * from zero.
 */
import { goTo } from '../../tools/course/actions.ts';
import { sequence } from '../../tools/course/questionControls.ts';
import { board, dutySlide } from '../duties.ts';
import { colours, type } from '../look.ts';

/**
 * The order here is the right answer, so moving a line changes what counts as right. "Raise the
 * ramp", at index 1, becomes `step2`, belongs to `place2` and is compared with what lies at
 * `$_pos1`.
 */
const steps = [
  'Count the passengers',
  'Raise the ramp',
  'Start the engine',
  'Sound the horn',
  'Let go of the ropes',
  'Steer for the harbour mouth',
  'Wave to the lighthouse',
];

/** Steps to bring into order. There are more of them than the list shows at once. */
export const castingOff = dutySlide({
  name: 'castingOff',
  title: 'Casting off',
  type: 'sequence',
  question: 'In which order does she leave?',
  lead: 'Drag the steps into their order. The list goes on below.',
  statements: steps.map((_, index) => ({ id: `place${index + 1}`, lmstext: String(index + 1) })),
  choices: steps.map((lmstext, index) => ({ id: `step${index + 1}`, lmstext })),
  objects: [
    sequence({
      name: 'steps',
      x: board.x + 24,
      y: board.y + 20,
      width: board.width - 48,
      height: board.height - 40,
      label: 'The steps, in your order',
      textStyle: type.label,
      hover: colours.mist,
      items: steps.map((text, index) => ({ itemdata: `choices.step${index + 1}`, text })),
    }),
  ],
  collect: steps.map((_, index) => ({
    kind: 'addpairresponse',
    interactionId: '@question',
    valuea: `statements.place${index + 1}`,
    valueb: `@steps.$_pos${index}`,
  })),
  right: steps.map((_, index) => ({
    kind: 'pair',
    statementid: `statements.place${index + 1}`,
    choiceid: `choices.step${index + 1}`,
  })),
  reviewed: ['steps'],
  lesson: 'First the people, then the ramp. The ropes go once the engine runs.',
  next: goTo('motion'),
});
