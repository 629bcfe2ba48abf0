/** Cards to pick an answer from, for the questions of this course. */
import type { ActionRecord, ConditionStatement } from '../src/course-data/index.ts';
import {
  disable,
  enable,
  enableControl,
  setState,
  show,
  variableIs,
  when,
} from '../tools/course/actions.ts';
import { path } from '../tools/course/drawing.ts';
import { shape } from '../tools/course/shape.ts';
import type { StageObject } from '../tools/course/stageObject.ts';
import { colours, type } from './look.ts';
import { margin } from './parts.ts';

const HEIGHT = 68;
/**
 * One card and its gap take 84 pixels, so the third card (index 2) starts at 232 + 2 * 84 = 400.
 * `rightMark` works out its place with the same sum, which keeps each mark on its card.
 */
const GAP = 16;
export const CHOICES_TOP = 232;

/** Its id in the question, too. */
export const cardName = (index: number): string => `choice${index + 1}`;
/**
 * The state's name has to be spelt the same here, in the `states` of the card and in the
 * `setState` calls. Picking, collecting and the check for an answer all rest on this one
 * condition, so there is no separate record of what was chosen.
 */
const isPicked = (card: string) => variableIs(`@${card}._state`, 'eq', 'Picked');

/** With `several`, a card can be picked beside others, and put back. */
export function choiceCards(choices: readonly string[], several = false): StageObject[] {
  return choices.map((choice, index) => {
    const name = cardName(index);
    // Needed for a single choice only: picking `choice2` of three first sets `choice1` and
    // `choice3` back to `_default`, which keeps at most one card picked. With `several`, the other
    // cards are left alone.
    const others = choices.map((_, place) => cardName(place)).filter((other) => other !== name);
    // Picking also turns on the frame's submit control. Putting a card back does not run this
    // list, so the control stays as it was; `isAnswered` looks at the cards themselves.
    const pick = [...setState(name, 'Picked'), enableControl('submit', true)];
    // The mark, the tick and the dot all take this height, 34 for a card of 68, so they stay on
    // one line if HEIGHT changes.
    const middle = HEIGHT / 2;
    return shape({
      name,
      x: margin,
      y: CHOICES_TOP + index * (HEIGHT + GAP),
      width: 704,
      height: HEIGHT,
      radius: 16,
      fill: colours.white,
      stroke: colours.line,
      strokeWidth: 2,
      text: choice,
      textStyle: { ...type.lead, colour: colours.ink },
      textBox: { padding: [76, 0], valign: 'center' },
      details: [mark(middle, several, { fill: colours.white, stroke: colours.slate })],
      extras: { accType: several ? 'checkbox' : 'radio', resume: true },
      states: {
        _default_Hover: { fill: colours.mist, stroke: colours.sea },
        Picked: {
          fill: colours.mist,
          stroke: colours.sea,
          details: [
            mark(middle, several, { fill: colours.sea, stroke: colours.sea }),
            several ? ticked(middle) : dotted(middle),
          ],
          checked: true,
        },
      },
      onRelease: several
        ? [when(isPicked(name), setState(name, '_default'), pick)]
        : [...others.flatMap((other) => setState(other, '_default')), ...pick],
    });
  });
}

/**
 * Shared by the mark and the action that shows it. It counts from one as `cardName` does, so index
 * 0 gives `right1` beside `choice1`.
 */
const markName = (index: number): string => `right${index + 1}`;

/** On the card of a right answer. It waits until the learner looks back on theirs. */
export const rightMark = (index: number, choice = ''): StageObject =>
  shape({
    name: markName(index),
    x: margin + 704 - 24 - 108,
    y: CHOICES_TOP + index * (HEIGHT + GAP) + (HEIGHT - 36) / 2,
    width: 108,
    height: 36,
    radius: 18,
    fill: colours.sea,
    text: 'Right',
    textStyle: { ...type.label, colour: colours.white },
    textBox: { padding: [44, 0], valign: 'center' },
    details: [path('M 17,19 l 6,7 l 11,-14', { stroke: colours.white, strokeWidth: 3 })],
    label: `Right: ${choice}`,
    extras: { appears: 'later' },
  });

/**
 * Needs the `rightMark` of the same index among the slide's objects, where it waits with `appears:
 * 'later'`.
 */
export const showRight = (index: number): ActionRecord => show(markName(index));

/** The learner's answer is what looks picked. */
export const collectPicked = (choices: readonly string[]): ActionRecord[] =>
  choices.map((_, index) =>
    when(isPicked(cardName(index)), [
      {
        kind: 'addchoiceresponse',
        interactionId: '@question',
        type: 'string',
        value: `choices.${cardName(index)}`,
      },
    ]),
  );

/** There is an answer, and it is not in yet. */
export const isAnswered = (choices: readonly string[]): ConditionStatement => ({
  kind: 'and',
  statements: [
    variableIs(`@${cardName(0)}._disabled`, 'eq', false),
    { kind: 'or', statements: choices.map((_, index) => isPicked(cardName(index))) },
  ],
});

/** The answer is in, and stays as it is. */
export const lockChoices = (choices: readonly string[]): ActionRecord[] => [
  ...choices.flatMap((_, index) => disable(cardName(index))),
  enableControl('submit', false),
];

/**
 * Takes back what `lockChoices` did to the cards and clears the picks as well, so `isAnswered` no
 * longer holds afterwards. The submit control is not touched here: the next pick turns it on
 * again.
 */
export const freeChoices = (choices: readonly string[]): ActionRecord[] =>
  choices.flatMap((_, index) => [
    ...enable(cardName(index)),
    ...setState(cardName(index), '_default'),
  ]);

/**
 * Both outlines fill the same 28 by 28 pixels, from 24 to 52 across and, on a card of 68, from 20
 * to 48 down. The centre is therefore 38,34, and `ticked` and `dotted` have their own numbers set
 * to suit it: move one and the others must follow.
 */
function mark(middle: number, isSquare: boolean, paint: { fill: string; stroke: string }) {
  const [x, y] = [24, middle - 14];
  // Along each side of the square a corner of 6, a straight of 16 and another corner of 6 make up
  // the 28. The circle takes two half arcs, because an SVG arc that ends where it starts draws
  // nothing.
  const outline = isSquare
    ? `M ${x + 6},${y} h 16 q 6,0 6,6 v 16 q 0,6 -6,6 h -16 q -6,0 -6,-6 v -16 q 0,-6 6,-6 z`
    : `M ${x},${middle} a 14,14 0 1,0 28,0 a 14,14 0 1,0 -28,0 z`;
  return path(outline, { ...paint, strokeWidth: 2 });
}

/**
 * On a card of 68 it runs from 31,35 down to 36,41 and up to 46,29, inside the square. It is
 * white, so it needs the filled mark listed before it in `details`.
 */
const ticked = (middle: number) =>
  path(`M 31,${middle + 1} l 5,6 l 10,-12`, { stroke: colours.white, strokeWidth: 3 });

/**
 * A circle of radius 6 from 32 to 44 across, which puts its centre at 38, the same as that of the
 * ring around it.
 */
const dotted = (middle: number) =>
  path(`M 32,${middle} a 6,6 0 1,0 12,0 a 6,6 0 1,0 -12,0 z`, { fill: colours.white });
