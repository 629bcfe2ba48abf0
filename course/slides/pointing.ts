/*
 * Places marks over a picture of a harbour, one after the other on the timeline, and adds a
 * spotlight that two buttons turn on and off. The marks are listed without a time; the slide works
 * it out from their order when it turns them into annotations. The spotlight stands outside that
 * list because it waits for its button. The marks are placed in slide coordinates, so moving the
 * picture means moving them too.
 */
import { hide, show } from '../../tools/course/actions.ts';
import { annotation } from '../../tools/course/annotation.ts';
import { shape } from '../../tools/course/shape.ts';
import type { Slide } from '../../tools/course/slide.ts';
import { colours } from '../look.ts';
import { media } from '../media.ts';
import { button, margin, stop } from '../parts.ts';

/**
 * Taken from what `annotation` accepts, so the list is checked against it. `appears` is set last
 * on the slide: the second mark comes at 500 + 1 * 500 = 1000 and keeps its rotation of 45, while
 * an `appears` written into the list would be overwritten.
 */
type Pointer = Parameters<typeof annotation>[0];

/**
 * The colours of the arrows and marks. A mark can replace one by naming it after the spread, as
 * 'good' does with its fill; the frame around the gulls does not use them and sets its own border.
 */
const look = { fill: colours.sun, border: colours.white };
/**
 * Without `as const` the style would widen to `string`, and the spread would no longer fit a type
 * that expects particular words.
 */
const arrow = { style: 'arrow', ...look } as const;

/** From the first to the last, half a second apart. What they point at is in the picture. */
const pointers: Pointer[] = [
  {
    ...arrow,
    name: 'toLighthouse',
    x: 936,
    y: 230,
    arrowstyle: 'arrowsquare',
    animationtype: 'bounce',
    loopcount: -1,
  },
  {
    ...arrow,
    name: 'toBoat',
    x: 504,
    y: 500,
    arrowstyle: 'arrowround',
    animationtype: 'fade',
    loopcount: 3,
    extras: { rotation: 45 },
  },
  {
    ...arrow,
    name: 'toRocks',
    x: 1050,
    y: 502,
    arrowstyle: 'arrowtriangle',
    animationtype: 'stretch',
    loopcount: 2,
    extras: { rotation: 270 },
  },
  {
    ...arrow,
    name: 'toSun',
    x: 390,
    y: 326,
    arrowstyle: 'arrowv',
    animationtype: 'fade',
    loopcount: 1,
    extras: { rotation: 135 },
  },
  {
    ...arrow,
    name: 'good',
    x: 716,
    y: 468,
    arrowstyle: 'check',
    animationtype: 'draw',
    loopcount: 1,
    fill: colours.sea,
  },
  {
    ...arrow,
    name: 'bad',
    x: 860,
    y: 482,
    arrowstyle: 'cross',
    animationtype: 'draw',
    loopcount: 1,
  },
  {
    name: 'gulls',
    style: 'rectangle',
    x: 580,
    y: 232,
    width: 188,
    height: 80,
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
      y: 176,
      width: 1120,
      height: 440,
      picture: media.asset('harbourWide.jpg'),
      label: 'The harbour in the evening',
      extras: { accType: 'image' },
    }),
    ...pointers.map((pointer, index) =>
      annotation({ ...pointer, extras: { ...pointer.extras, appears: 500 + index * 500 } }),
    ),
    button({ name: 'light', x: margin, y: 644, text: 'Light on', onRelease: [show('spotlight')] }),
    annotation({
      name: 'spotlight',
      style: 'spotlight',
      x: 408,
      y: 360,
      width: 380,
      height: 208,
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
      y: 644,
      text: 'Light off',
      quiet: true,
      onRelease: [hide('spotlight')],
    }),
  ],
};
