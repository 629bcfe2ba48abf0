/*
 * Shows that collisions follow the drawn outlines. The small star carries the triggers: on
 * touching the ring or the big star it sets that shape's state and a variable, which the live text
 * reads, and on leaving it sets both back. Its three animations join up, each ending where the
 * next begins. The first stops at 432, 308, which puts the star's middle at 480, 356, the middle
 * of the ring; with a radius of 48 it fits in the hole of 80. The second ends where the boxes of
 * both stars overlap but their outlines do not.
 */
import type { TriggerRecord } from '../../src/course-data/index.ts';
import { hide, setState, setVariable, show } from '../../tools/course/actions.ts';
import { along, animation, play } from '../../tools/course/animations.ts';
import { ellipse, polygon } from '../../tools/course/drawing.ts';
import { liveText } from '../../tools/course/liveText.ts';
import { shape } from '../../tools/course/shape.ts';
import type { Slide } from '../../tools/course/slide.ts';
import { colours, type } from '../look.ts';
import { button, margin, stop } from '../parts.ts';

/** Five points in a box of that size. */
const star = (size: number): string =>
  polygon(
    Array.from({ length: 10 }, (_, index) => {
      // Even points are the tips and odd ones the notches between them. For a size of 280 the
      // radii are 140 and 58.8.
      const radius = (size / 2) * (index % 2 ? 0.42 : 1);
      // Ten points, 36 degrees apart. Taking off 90 puts the first tip at the top, since y grows
      // downwards.
      const angle = ((index * 36 - 90) * Math.PI) / 180;
      // Moves the point from around the middle into a box that starts at 0, 0. Rounding to two
      // decimals keeps the path short and removes tiny remainders of the cosine, and Number turns
      // the text from toFixed back into a number.
      const at = (share: number) => Number((size / 2 + radius * share).toFixed(2));
      // For a size of 280, index 0 gives 140, 0 and index 1 gives 174.56, 92.43.
      return [at(Math.cos(angle)), at(Math.sin(angle))];
    }),
  );

/** Run the other way round, the inner circle is a hole. */
const RING = `${ellipse(240, 240)} M 40,120 A 80,80 0 1,0 200,120 A 80,80 0 1,0 40,120 z`;

/** What the swimmer touches lights up, and says so. */
const touches = (target: string): TriggerRecord[] => [
  {
    kind: 'oncollisionstart',
    targets: [`@${target}`],
    actions: [...setState(target, 'Touched'), setVariable(`@${target}Is`, 'touched')],
  },
  {
    kind: 'oncollisionend',
    targets: [`@${target}`],
    actions: [...setState(target, '_default'), setVariable(`@${target}Is`, 'clear')],
  },
];

const word = (name: string) =>
  ({ kind: 'variable', name, type: 'string', value: 'clear', resume: false }) as const;

/** Objects touch where they are drawn: not by their boxes, and not in a hole. */
export const touching: Slide = {
  name: 'touching',
  title: 'Near and touching',
  background: colours.paper,
  variables: [word('ringIs'), word('starIs')],
  objects: [
    ...stop(
      'Near and touching',
      'Drag the small star, or let it swim: through the ring, past the big star, and into it.',
    ),
    shape({
      name: 'ring',
      x: 360,
      y: 236,
      width: 240,
      height: 240,
      outline: RING,
      fill: colours.foam,
      states: { Touched: { fill: colours.sun } },
      label: 'A life ring',
      extras: {
        accType: 'image',
        events: [
          { kind: 'onrollover', actions: [show('hint')] },
          { kind: 'onrollout', actions: [hide('hint')] },
        ],
      },
    }),
    // Lies over the ring that shows it: only the ring's shape tells when the pointer leaves.
    shape({
      name: 'hint',
      x: 360,
      y: 236,
      width: 240,
      height: 240,
      text: 'A life ring',
      textStyle: type.label,
      textBox: { align: 'center', valign: 'center' },
      extras: { appears: 'later' },
    }),
    shape({
      name: 'star',
      x: 840,
      y: 216,
      width: 280,
      height: 280,
      outline: star(280),
      fill: colours.sea,
      states: { Touched: { fill: colours.sun } },
      label: 'A big star',
      extras: { accType: 'image' },
    }),
    shape({
      name: 'swimmer',
      x: 120,
      y: 308,
      width: 96,
      height: 96,
      outline: star(96),
      fill: colours.deepSea,
      label: 'A small star',
      extras: {
        accType: 'image',
        dragdrop: { dragenabled: true },
        events: [...touches('ring'), ...touches('star')],
        animations: [
          animation('IntoTheRing', 1200, {
            position: along([120, 308], [200, 308], [360, 308], [432, 308]),
          }),
          animation('ByTheStar', 1600, {
            position: along([432, 308], [600, 308], [700, 230], [820, 200]),
          }),
          animation('IntoTheStar', 900, {
            position: along([820, 200], [840, 230], [870, 270], [900, 300]),
          }),
        ],
      },
    }),
    liveText({
      name: 'news',
      x: margin,
      y: 520,
      width: 800,
      height: 40,
      text: 'The ring is %@ringIs%, the big star is %@starIs%.',
      style: type.heading,
      valign: 'center',
    }),
    ...[
      ['IntoTheRing', 'Into the ring'],
      ['ByTheStar', 'To the star'],
      ['IntoTheStar', 'Into the star'],
    ].map(([id = '', text = ''], index) =>
      button({
        name: id,
        x: margin + index * 224,
        y: 592,
        text,
        quiet: index > 0,
        onRelease: [play('swimmer', id)],
      }),
    ),
  ],
};
