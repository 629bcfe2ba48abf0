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
  when,
} from '../../tools/course/actions.ts';
import { ellipse, path } from '../../tools/course/drawing.ts';
import { liveText } from '../../tools/course/liveText.ts';
import { shape } from '../../tools/course/shape.ts';
import type { Slide } from '../../tools/course/slide.ts';
import { colours, type } from '../look.ts';
import { button, margin, panel, stop, text, tick } from '../parts.ts';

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
const FAR_SHORE = NEAR_SHORE + 7 * 120;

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

const boat = [
  path('M 56,8 L 56,72 L 12,72 z M 64,20 L 64,72 L 96,72 z', { fill: colours.white }),
  path('M 4,80 L 108,80 L 92,104 L 20,104 z', { fill: colours.sun }),
];

/** Everything that a slide can remember: a moved object, a picked one, a layer, variables. */
function beach({ name, opposite, title, lead, resume }: Beach): Slide {
  return {
    name,
    title,
    background: colours.paper,
    resume,
    variables: [
      { kind: 'variable', name: 'shells', type: 'number', value: 0, resume },
      { kind: 'variable', name: 'weather', type: 'string', value: 'not written yet', resume },
      { kind: 'variable', name: 'isPicked', type: 'boolean', value: false, resume },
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
        outline: ellipse(52, 52),
        fill: colours.white,
        stroke: colours.sun,
        strokeWidth: 4,
        label: 'A shell',
        extras: { accType: 'checkbox', resume },
        states: {
          _default_Hover: { fill: colours.sand },
          Picked: { fill: colours.sun, details: [tick(52, colours.white)], checked: true },
        },
        onRelease: [
          ...setState('shell', 'Picked'),
          add('@shells', 1),
          setVariable('@isPicked', true),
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
        text: 'Shells: %@shells%. Picked: %@isPicked%.\nWeather: %@weather%.',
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
  lead: 'Change something, go elsewhere, and come back. All is as you left it.',
  resume: true,
});

export const fresh: Slide = {
  ...beach({
    name: 'fresh',
    opposite: 'kept',
    title: 'The bay after the tide',
    lead: 'The same bay, washed clean whenever you return.',
    resume: false,
  }),
  layout: 'last',
};
