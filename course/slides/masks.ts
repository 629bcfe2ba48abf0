/*
 * Turns a table of mask shapes into a grid of panes, each with an entrance and an exit in its own
 * shape. The mask kind doubles as the name of the pane, and the two buttons use these names to
 * hide or show all panes at once. They pick the animation by its name, so 'Entrance' and 'Exit'
 * must read the same in the panes and in the buttons.
 */
import type { MaskType } from '../../src/course-data/index.ts';
import { hide, show } from '../../tools/course/actions.ts';
import {
  animated,
  animation,
  comeFrom,
  evenly,
  goAway,
  mask,
} from '../../tools/course/animations.ts';
import { shape } from '../../tools/course/shape.ts';
import type { Slide } from '../../tools/course/slide.ts';
import type { StageObject } from '../../tools/course/stageObject.ts';
import { colours, type } from '../look.ts';
import { button, margin, stop } from '../parts.ts';

/**
 * A kind may stand here only once, because it becomes an object name. Two rows of seven are full:
 * a fifteenth entry would start at 208 + 2 * 180 = 568 and run into the buttons at 592.
 */
const windows: [title: string, mask: MaskType, direction?: string][] = [
  ['Circle', 'circle', 'out'],
  ['Box', 'box', 'in'],
  ['Diamond', 'diamond', 'out'],
  ['Plus', 'plus', 'out'],
  ['Split', 'split', 'verticalout'],
  ['Wipe', 'wipe', 'frombottom'],
  ['Lift', 'full'],
  ['Wheel', 'wheel', 'clockwise'],
  ['Wedge', 'wedge'],
  ['Blinds', 'blinds', 'horizontal'],
  ['Chequers', 'checkerboard', 'across'],
  ['Bars', 'randombars', 'vertical'],
  ['Strips', 'strips', 'rightdown'],
  ['Dissolve', 'dissolve'],
];

/**
 * Being odd, it makes the alternating colours a chequerboard: pane 0 is dark, and pane 7 below it
 * is light. With an even number each column would have one colour.
 */
const COLUMNS = 7;
/** Milliseconds. */
const OPENING = 1600;

const pane = ([title, kind, direction]: (typeof windows)[number], index: number): StageObject => {
  const isDark = index % 2 === 0;
  // Builds both directions from one description, so that a pane leaves the way it came. For 'full'
  // it adds a move of 160, a little more than the pane's height of 152; for the other kinds the
  // spread of `false` adds nothing.
  const effect = (isExit: boolean) => ({
    mask: { ...mask(kind, direction, isExit), ...evenly },
    // This one stays where it is, and the object moves behind it.
    ...(kind === 'full' && { position: isExit ? goAway(0, 160) : comeFrom(0, 160) }),
  });
  return shape({
    name: kind,
    x: margin + (index % COLUMNS) * 164,
    y: 208 + Math.floor(index / COLUMNS) * 180,
    width: 136,
    height: 152,
    radius: 12,
    fill: isDark ? colours.sea : colours.sun,
    text: title,
    textStyle: { ...type.label, colour: isDark ? colours.white : colours.ink },
    textBox: { align: 'center', valign: 'center' },
    extras: {
      appears: 300,
      animations: [
        animation('Entrance', OPENING, effect(false)),
        animation('Exit', OPENING, effect(true)),
      ],
    },
  });
};

const kinds = windows.map(([, kind]) => kind);

/** The fourteen shapes in which an object can come and go. */
export const masks: Slide = {
  name: 'masks',
  title: 'Fourteen windows',
  background: colours.paper,
  objects: [
    ...stop('Fourteen windows', 'Each opens and closes in a shape of its own.'),
    ...windows.map(pane),
    button({
      name: 'close',
      x: margin,
      y: 592,
      text: 'Close them',
      onRelease: kinds.map((kind) => animated(hide(kind), 'Exit')),
    }),
    button({
      name: 'open',
      x: margin + 224,
      y: 592,
      text: 'Open them',
      quiet: true,
      onRelease: kinds.map((kind) => animated(show(kind), 'Entrance')),
    }),
  ],
};
