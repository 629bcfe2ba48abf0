/*
 * Asks one spelling question that the learner answers by typing. The call to handIn yields both
 * the question, which the slide lists under its interactions, and objects that are spread in among
 * the slide's own. The two sides meet in the name wordField: the answer is collected from that
 * field's text, and a right answer disables it, so a new name for the field has to be carried into
 * both references.
 */
import { setEnabled } from '../../tools/course/actions.ts';
import type { Slide } from '../../tools/course/slide.ts';
import { textField } from '../../tools/course/textField.ts';
import { handIn } from '../handIn.ts';
import { colours, type } from '../look.ts';
import { margin, openWater, panel, paper, stop, text } from '../parts.ts';

/**
 * The only choice is found by its id, as choices.echo, so the id and the entry under right must
 * change together. With ignorecase set, "echo" and "ECHO" count just as "Echo" does.
 */
const answer = handIn({
  name: 'spelling',
  question: 'Which word stands for the E of FERRY?',
  type: 'fillin',
  choices: [{ id: 'echo', lmstext: 'Echo' }],
  collect: [
    {
      kind: 'addchoiceresponse',
      interactionId: '@question',
      type: 'property',
      value: '@wordField.$Text',
    },
  ],
  right: [{ choiceid: 'choices.echo', ignorecase: true }],
  onRight: [setEnabled('@wordField', false)],
  y: 464,
  button: 'Over',
  praise: 'Roger. Loud and clear.',
  advice: 'Say again? It comes back from a cliff.',
});

/** A question that is answered in writing. */
export const radio: Slide = {
  name: 'radio',
  title: 'On the radio',
  background: colours.paper,
  resume: true,
  interactions: [answer.question],
  objects: [
    ...stop(
      'On the radio',
      'You spell FERRY for everyone to understand. Which word stands for the E?',
    ),
    panel({ name: 'spelled', x: margin, y: 208, width: 1120, height: 208 }),
    text({
      name: 'words',
      x: 120,
      y: 240,
      width: 1040,
      text: 'Foxtrot, …, Romeo, Romeo, Yankee',
      style: type.title,
    }),
    textField({
      name: 'wordField',
      x: 120,
      y: 328,
      width: 400,
      height: 52,
      label: 'The word for E',
      placeholder: 'The word for E',
      style: { ...type.lead, colour: colours.ink },
      look: paper,
      extras: { resume: true },
    }),
    ...answer.objects,
    openWater(),
  ],
};
