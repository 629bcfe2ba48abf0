/*
 * Builds two slides from one function, alike but for their texts and for whether they are found as
 * they were left. On each, the learner can move a boat, pick up a shell and open a log, and a live
 * text reports the two variables that change along the way. One `resume` flag reaches the slide,
 * its variables, the boat, the shell and the log layer, so they are kept or reset together. Each
 * slide has a button that leads to the other.
 */
import type { ActionRecord } from '../../src/course-data/index.ts';
import {
  add,
  compare,
  goTo,
  hideLayer,
  literal,
  setState,
  setVariable,
  showLayer,
  variableIs,
  when,
} from '../../tools/course/actions.ts';
import { path } from '../../tools/course/drawing.ts';
import { liveText } from '../../tools/course/liveText.ts';
import { shape } from '../../tools/course/shape.ts';
import type { Slide } from '../../tools/course/slide.ts';
import { colours, type } from '../look.ts';
import { button, margin, panel, stop, text } from '../parts.ts';

/**
 * `name` and `opposite` have to mirror each other in the two calls below, since `opposite` is the
 * slide that the button goes to.
 */
interface Beach {
  name: string;
  /** The other one, to go there and come back. */
  opposite: string;
  title: string;
  lead: string;
  /** Whether the slide is found as it was left. */
  resume: boolean;
}

/** Where the boat starts, and from where it sails back: seven stretches lie between. */
const NEAR_SHORE = margin + 48;
/**
 * The distance has to be a multiple of the step of 120 used by the sail button. Seven presses
 * bring the boat exactly here, the test for less than this fails, and the eighth takes it back by
 * 840. With steps of 100 it would turn only at 900 and come to rest 60 beyond its start.
 */
const FAR_SHORE = NEAR_SHORE + 7 * 120;

/**
 * Moves the boat relative to where it is: the target is its own current position, and the offsets
 * are added to that. A negative number sails it back, and the vertical offset of 0 keeps its
 * height.
 */
const sailBy = (pixels: number): ActionRecord => ({
  kind: 'moveto',
  objRef: { type: 'string', value: '@boat' },
  xPos: { type: 'property', value: '@boat.$RawXPos' },
  yPos: { type: 'property', value: '@boat.$RawYPos' },
  xOffset: { type: 'number', value: pixels },
  yOffset: { type: 'number', value: 0 },
  addoffsetx: true,
  addoffsety: true,
});

const SHELL = 'M 20,48 L 4,24 Q 4,12 13,13 Q 17,3 26,7 Q 35,3 39,13 Q 48,12 48,24 L 32,48 z';
/**
 * Kept apart from the outline because the ribs are drawn in two colours: the picked shell is
 * filled with the colour that the ribs have at first, so they turn white there to stay visible.
 */
const RIBS = 'M 23,44 L 14,18 M 26,44 L 26,14 M 29,44 L 38,18';

/**
 * One curve of 140 and seven more make 8 * 140 = 1120, the width of the bay. Each `t` mirrors the
 * curve before it, so crests and troughs alternate. The sides go down to 136 + 24 + 16 = 176, the
 * height of the bay, with corners of 16 to match its radius.
 */
const waves = path(
  `M 0,136 q 70,-28 140,0 ${'t 140,0 '.repeat(7)} v 24 q 0,16 -16,16 H 16 q -16,0 -16,-16 z`,
  { fill: colours.deepSea },
);

/**
 * Sails and hull, in coordinates of the boat's box of 112 by 112. The hull ends at 104, which on
 * the slide is 240 + 104 = 344, the same height as the line of the waves at 208 + 136.
 */
const boat = [
  path('M 56,8 L 56,72 L 12,72 z M 64,20 L 64,72 L 96,72 z', { fill: colours.white }),
  path('M 4,80 L 108,80 L 92,104 L 20,104 z', { fill: colours.sun }),
];

/** Everything that a slide can remember: a moved object, a picked one, a layer, variables. */
function beach({ name, opposite, title, lead, resume }: Beach): Slide {
  // The shell's state and the count in `shells` change together on each press, and so they must
  // also be remembered together. If a picked shell came back with a count of 0, the next press
  // would put it down and leave -1.
  return {
    name,
    title,
    background: colours.paper,
    resume,
    variables: [
      { kind: 'variable', name: 'shells', type: 'number', value: 0, resume },
      { kind: 'variable', name: 'weather', type: 'string', value: 'not written yet', resume },
    ],
    objects: [
      ...stop(title, lead),
      shape({
        name: 'bay',
        x: margin,
        y: 208,
        width: 1120,
        height: 176,
        radius: 16,
        fill: colours.sea,
        details: [waves],
        label: 'A bay',
        extras: { accType: 'image' },
      }),
      shape({
        name: 'boat',
        x: NEAR_SHORE,
        y: 240,
        width: 112,
        height: 112,
        details: boat,
        label: 'A boat',
        extras: { accType: 'image', resume },
      }),
      button({
        name: 'sail',
        x: margin,
        y: 424,
        text: 'Sail on',
        onRelease: [
          when(
            compare({ type: 'property', value: '@boat.$RawXPos' }, 'lt', literal(FAR_SHORE)),
            [sailBy(120)],
            [sailBy(NEAR_SHORE - FAR_SHORE)],
          ),
        ],
      }),
      shape({
        name: 'shell',
        x: margin + 240,
        y: 424,
        width: 52,
        height: 52,
        outline: SHELL,
        fill: colours.white,
        stroke: colours.sun,
        strokeWidth: 3,
        details: [path(RIBS, { stroke: colours.sun, strokeWidth: 3 })],
        label: 'A shell',
        extras: { accType: 'checkbox', resume },
        states: {
          _default_Hover: { fill: colours.sand },
          Picked: {
            fill: colours.sun,
            details: [path(RIBS, { stroke: colours.white, strokeWidth: 3 })],
            checked: true,
          },
        },
        onRelease: [
          when(
            variableIs('@shell._state', 'eq', 'Picked'),
            [...setState('shell', '_default'), add('@shells', -1)],
            [...setState('shell', 'Picked'), add('@shells', 1)],
          ),
        ],
      }),
      button({
        name: 'write',
        x: margin + 332,
        y: 424,
        text: 'Open the log',
        quiet: true,
        onRelease: [setVariable('@weather', 'fair, with a light breeze'), showLayer('log')],
      }),
      button({
        name: 'cross',
        x: 800,
        y: 56,
        width: 216,
        text: 'To the other bay',
        quiet: true,
        onRelease: [goTo(opposite)],
      }),
      liveText({
        name: 'memory',
        x: margin,
        y: 524,
        width: 536,
        height: 96,
        text: 'Shells in your pocket: %@shells%.\nWeather: %@weather%.',
        style: type.lead,
      }),
    ],
    layers: [
      {
        name: 'log',
        resume,
        objects: [
          panel({ name: 'page', x: 736, y: 424, width: 464, height: 208 }),
          text({
            name: 'entry',
            x: 768,
            y: 448,
            width: 400,
            text: [
              { text: 'The log\n', style: type.heading },
              'This page stays open until you close it.',
            ],
          }),
          button({
            name: 'closeLog',
            x: 768,
            y: 552,
            width: 128,
            text: 'Close',
            quiet: true,
            onRelease: [hideLayer('log')],
          }),
        ],
      },
    ],
  };
}

export const kept = beach({
  name: 'kept',
  opposite: 'fresh',
  title: 'The bay that remembers',
  lead: 'Sail, take the shell, open the log. Go elsewhere and come back: all is as you left it.',
  resume: true,
});

/**
 * With `resume` off, a return starts from the values written in `beach`: no shells, the boat at
 * the near shore, the log closed.
 */
export const fresh = beach({
  name: 'fresh',
  opposite: 'kept',
  title: 'The bay after the tide',
  lead: 'The same bay, washed clean whenever you return.',
  resume: false,
});
