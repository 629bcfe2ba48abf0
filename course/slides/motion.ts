/*
 * Lets six tiles come in one after the other, each with a different kind of change, while a boat
 * follows a drawn curve and a flag stretches into place. The tiles are made from a table of words
 * and changes, and their position in it sets place, colour and starting time. The last tile is
 * done at 2900 + 900 = 3800, the flag at 4100 and the boat at 5600, all within the 7000 of the
 * slide.
 */
import { animation, comeFrom, fromTo, grow, lean, mask } from '../../tools/course/animations.ts';
import { path } from '../../tools/course/drawing.ts';
import { shape } from '../../tools/course/shape.ts';
import type { Slide } from '../../tools/course/slide.ts';
import type { StageObject } from '../../tools/course/stageObject.ts';
import { boat } from '../boat.ts';
import { colours, type } from '../look.ts';
import { margin, stage, stop } from '../parts.ts';

/** Milliseconds. */
const ENTRANCE = 900;

/** One entrance for each way in which an object can change. */
const entrances: [word: string, changes: Parameters<typeof animation>[2]][] = [
  ['Fades', { alpha: fromTo(0, 100) }],
  ['Travels', { position: comeFrom(0, -340) }],
  ['Turns', { rotation: fromTo(-180, 0), alpha: fromTo(0, 100) }],
  ['Grows', { scale: grow(0, 100) }],
  ['Leans', { skew: lean(-50, 0, 'bottomleft'), alpha: fromTo(0, 100) }],
  ['Unfolds', { mask: mask('wipe', 'fromleft') }],
];

/**
 * The word in lower case is also the object's name, so it must differ from the other names on the
 * slide. The sixth tile starts at 5 * 192 = 960 from the margin and ends at 1120.
 */
const passenger = ([word, changes]: (typeof entrances)[number], index: number): StageObject =>
  shape({
    name: word.toLowerCase(),
    x: margin + index * 192,
    y: 216,
    width: 160,
    height: 112,
    radius: 16,
    fill: index % 2 === 0 ? colours.sea : colours.sun,
    text: word,
    textStyle: { ...type.heading, colour: index % 2 === 0 ? colours.white : colours.ink },
    textBox: { align: 'center', valign: 'center' },
    extras: {
      appears: 400 + index * 500,
      animations: [animation('Entrance', ENTRANCE, changes)],
    },
  });

/**
 * A starting point, then groups of three: two control points and an end. Another bend therefore
 * takes three more points. The boat and the line of its wake both use this list, so they cannot
 * drift apart. The wake's shape lies at 0,0 with the size of the stage, which makes these slide
 * coordinates. Around 504,640 the control points lie 180 to either side at the same height, so the
 * two curves join without a kink.
 */
const way: [number, number][] = [
  [124, 480],
  [284, 480],
  [324, 640],
  [504, 640],
  [684, 640],
  [724, 460],
  [904, 460],
];

/** Everything that can move, moves: drag the timeline back and forth. */
export const motion: Slide = {
  name: 'motion',
  title: 'All in motion',
  background: colours.paper,
  duration: 7000,
  objects: [
    ...stop('All in motion', 'Six ways to come aboard. Play them again as often as you like.'),
    ...entrances.map(passenger),
    shape({
      name: 'wake',
      x: 0,
      y: 0,
      ...stage,
      outline: 'M 0,0',
      details: [
        path(`M ${way[0]} C ${way.slice(1).join(' ')}`, { stroke: colours.line, strokeWidth: 4 }),
      ],
    }),
    boat({ way, appears: 600, duration: 5000 }),
    shape({
      name: 'flag',
      x: 1010,
      y: 500,
      width: 150,
      height: 90,
      fill: colours.sea,
      text: 'Stretches',
      textStyle: { ...type.label, colour: colours.white },
      textBox: { align: 'center', valign: 'center' },
      extras: {
        rotation: 30,
        appears: 2500,
        animations: [
          animation('Entrance', 1600, {
            scale: { path: [{ startx: 100, starty: 20, endx: 100, endy: 100 }], easing: 'bounce' },
          }),
        ],
      },
    }),
  ],
};
