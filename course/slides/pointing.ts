import { hide, show } from '../../tools/course/actions.ts';
import { annotation } from '../../tools/course/annotation.ts';
import { shape } from '../../tools/course/shape.ts';
import type { Slide } from '../../tools/course/slide.ts';
import { colours } from '../look.ts';
import { media } from '../media.ts';
import { button, margin, stop } from '../parts.ts';

type Pointer = Parameters<typeof annotation>[0];

const look = { fill: colours.sun, border: colours.white };
const arrow = { style: 'arrow', ...look } as const;

/** From the first to the last, half a second apart. */
const pointers: Pointer[] = [
  {
    ...arrow,
    name: 'toLighthouse',
    x: 812,
    y: 350,
    arrowstyle: 'arrowsquare',
    animationtype: 'bounce',
    loopcount: -1,
  },
  {
    ...arrow,
    name: 'toBoat',
    x: 560,
    y: 430,
    arrowstyle: 'arrowround',
    animationtype: 'fade',
    loopcount: 3,
    extras: { rotation: 90 },
  },
  {
    ...arrow,
    name: 'toRocks',
    x: 980,
    y: 520,
    arrowstyle: 'arrowtriangle',
    animationtype: 'stretch',
    loopcount: 2,
    extras: { rotation: 270 },
  },
  {
    ...arrow,
    name: 'toSea',
    x: 200,
    y: 480,
    arrowstyle: 'arrowv',
    animationtype: 'fade',
    loopcount: 1,
    extras: { rotation: 135 },
  },
  {
    ...arrow,
    name: 'good',
    x: 300,
    y: 290,
    arrowstyle: 'check',
    animationtype: 'draw',
    loopcount: 1,
    fill: colours.sea,
  },
  {
    ...arrow,
    name: 'bad',
    x: 1120,
    y: 400,
    arrowstyle: 'cross',
    animationtype: 'draw',
    loopcount: 1,
  },
  {
    name: 'gulls',
    style: 'rectangle',
    x: 500,
    y: 290,
    width: 220,
    height: 64,
    border: colours.sun,
    borderwidth: 4,
    boxradius: 12,
    animationtype: 'stretch',
    loopcount: 1,
  },
];

/** Arrows, marks, a frame and a spotlight show where to look. */
export const pointing: Slide = {
  name: 'pointing',
  title: 'Look over there',
  background: colours.paper,
  duration: 6000,
  objects: [
    ...stop('Look over there', 'Marks that come with the timeline, and a light that you turn on.'),
    shape({
      name: 'harbour',
      x: margin,
      y: 200,
      width: 1120,
      height: 400,
      picture: media.asset('harbour.jpg'),
      label: 'The harbour in the evening',
      extras: { accType: 'image' },
    }),
    ...pointers.map((pointer, index) =>
      annotation({ ...pointer, extras: { ...pointer.extras, appears: 500 + index * 500 } }),
    ),
    button({ name: 'light', x: margin, y: 624, text: 'Light on', onRelease: [show('spotlight')] }),
    annotation({
      name: 'spotlight',
      style: 'spotlight',
      x: 280,
      y: 400,
      width: 380,
      height: 180,
      fill: colours.ink,
      fillAlpha: 70,
      border: colours.sun,
      borderwidth: 4,
      boxradius: 24,
      animationtype: 'draw',
      loopcount: 1,
      extras: { appears: 'later' },
    }),
    button({
      name: 'dark',
      x: margin + 224,
      y: 624,
      text: 'Light off',
      quiet: true,
      onRelease: [hide('spotlight')],
    }),
  ],
};
