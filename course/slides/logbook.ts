/*
 * Shows what the learner types into three fields again as a log page beside them. Each field is
 * tied to a variable through `bindto`, and the live text on the right names the same three
 * variables between percent signs. The variables are the link between the two halves, so one that
 * is renamed in a field has to be renamed in that text as well.
 */
import { liveText } from '../../tools/course/liveText.ts';
import type { Slide } from '../../tools/course/slide.ts';
import type { StageObject } from '../../tools/course/stageObject.ts';
import { textField } from '../../tools/course/textField.ts';
import { colours, type } from '../look.ts';
import { margin, panel, paper, stop, text } from '../parts.ts';

/**
 * Spread first into each field, so that a later key wins: the remarks take a height of 160 instead
 * of 48 and end at 448 + 160 = 608, level with the panel at 208 + 400.
 */
const field = {
  x: margin,
  width: 480,
  height: 48,
  style: { ...type.body, colour: colours.ink },
  look: paper,
};

/**
 * Sets a question 32 above its field, as with 208 and 240. The field gets the same words as its
 * `label`, so new wording has to go into both.
 */
const label = (name: string, y: number, words: string): StageObject =>
  text({
    name,
    x: margin,
    y,
    width: 480,
    text: words,
    style: type.label,
    // The field says it itself.
    extras: { tabEnabled: false },
  });

/** Fields for words, for a number, and for several lines. What they take stands in the log. */
export const logbook: Slide = {
  name: 'logbook',
  title: 'The logbook',
  background: colours.paper,
  objects: [
    ...stop('The logbook', 'What you write on the left is entered on the right.'),
    label('skipperLabel', 208, 'Who had the wheel?'),
    textField({
      ...field,
      name: 'skipperField',
      y: 240,
      label: 'Who had the wheel?',
      placeholder: 'Your name',
      bindto: '@skipper',
    }),
    label('gullsLabel', 312, 'How many gulls?'),
    textField({
      ...field,
      name: 'gullsField',
      y: 344,
      label: 'How many gulls?',
      placeholder: 'A number',
      takes: 'number',
      bindto: '@gulls',
    }),
    label('remarksLabel', 416, 'What happened?'),
    textField({
      ...field,
      name: 'remarksField',
      y: 448,
      height: 160,
      label: 'What happened?',
      placeholder: 'Anything worth a line',
      takes: 'lines',
      bindto: '@remarks',
    }),
    panel({ name: 'page', x: 640, y: 208, width: 560, height: 400 }),
    text({
      name: 'pageTitle',
      x: 680,
      y: 240,
      width: 480,
      text: 'Today’s page',
      style: type.title,
    }),
    liveText({
      name: 'entry',
      x: 680,
      y: 312,
      width: 480,
      height: 264,
      text: 'At the wheel: %@skipper%\nGulls: %@gulls%\n%@remarks%',
      style: type.lead,
    }),
  ],
};
