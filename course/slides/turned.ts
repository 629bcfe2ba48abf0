/*
 * Lets the learner find four flags and three buoys that are turned and scaled in different ways.
 * The harbour is drawn once as a backdrop, with a mast computed for each flag from the same record
 * that turns the flag itself, so the two stay together when a record changes. Flags and buoys
 * share find, which adds to the count only if the object is not yet in the state Found, and sets
 * that state afterwards; the other order would never count anything. The total of 7 in the text is
 * written out and must follow the number of objects.
 */
import type { ActionRecord, PathNode } from '../../src/course-data/index.ts';
import { add, setState, variableIs, when } from '../../tools/course/actions.ts';
import { path, polygon } from '../../tools/course/drawing.ts';
import { group } from '../../tools/course/groups.ts';
import { liveText } from '../../tools/course/liveText.ts';
import { shape } from '../../tools/course/shape.ts';
import type { Slide } from '../../tools/course/slide.ts';
import type { Extras, StageObject } from '../../tools/course/stageObject.ts';
import { colours, type } from '../look.ts';
import { margin, stage, stop } from '../parts.ts';

/** Each flag is the same shape, 160 by 96, turned and scaled in its own way. */
const flags: { name: string; x: number; y: number; text: string; turn: Extras }[] = [
  { name: 'upright', x: 112, y: 300, text: 'Upright', turn: {} },
  { name: 'tilted', x: 360, y: 300, text: 'Tilted', turn: { rotation: 30 } },
  { name: 'tall', x: 608, y: 300, text: 'Tall', turn: { scaleX: 75, scaleY: 160 } },
  { name: 'both', x: 856, y: 300, text: 'Both', turn: { rotation: 315, scaleX: 130, scaleY: 80 } },
];

/**
 * The top of the jetty. The masts end here and its planks are drawn from here, so both move with
 * this number.
 */
const JETTY = 456;

/** It leans with its flag: from the jetty up, and a little further than the flag. */
function mast({ x, y, turn }: (typeof flags)[number]): PathNode {
  // Scales are percentages. The upright flag has an empty record and gets the defaults: no turn,
  // full size.
  const { rotation = 0, scaleX = 100, scaleY = 100 } = turn;
  const angle = (rotation * Math.PI) / 180;
  const [sin, cos] = [Math.sin(angle), Math.cos(angle)];
  // Half of 160 by 96 from the corner: the point around which the flag is turned and scaled.
  const middle = { x: x + 80, y: y + 48 };
  /** On the line of the flag's straight edge, from its middle downwards. */
  const at = (way: number) => [
    middle.x + (scaleX / 100) * (-80 * cos - way * sin),
    middle.y + (scaleY / 100) * (-80 * sin + way * cos),
  ];
  // Solves the second line of at for the way that ends at the jetty. The upright flag has its
  // middle at 348 and needs 108; the tall one needs 108 / 1.6 = 67.5; the tilted one (108 + 40) /
  // 0.866, about 171. A quarter turn has no answer, as the cosine is then practically zero.
  const foot = ((JETTY - middle.y) / (scaleY / 100) + 80 * sin) / cos;
  // Starts 64 above the middle, 16 beyond the flag's edge at 48. Each point is an array, which the
  // template joins with a comma, as a path wants it.
  return path(`M ${at(-64)} L ${at(foot)}`, { stroke: colours.ink, strokeWidth: 8 });
}

/**
 * One curve and 15 repeats, each 70 wide, make 1120 and reach from 80 to 1200, the full width of
 * the backdrop. Each repeat mirrors the one before, so crests and troughs alternate. The shape
 * then closes along 616, the backdrop's lower edge.
 */
const wave = (y: number, fill: string) =>
  path(`M 80,${y} q 35,-14 70,0 ${'t 70,0 '.repeat(15)} V 616 H 80 z`, { fill });

/** Where the flags stand, and the buoys swim. */
const harbour = shape({
  name: 'harbour',
  x: 0,
  y: 0,
  ...stage,
  outline: 'M 0,0',
  details: [
    path('M 80,208 h 1120 v 408 h -1120 z', { fill: colours.mist }),
    wave(520, colours.foam),
    wave(564, colours.sea),
    ...flags.map(mast),
    path(`M 80,${JETTY} H 1016 v 20 H 80 z`, { fill: colours.rope }),
    path('M 140,480 v 96 M 400,480 v 96 M 660,480 v 96 M 904,480 v 96', {
      stroke: colours.rope,
      strokeWidth: 16,
    }),
  ],
});

/** Counts each thing once. */
const find = (name: string): ActionRecord[] => [
  when(variableIs(`@${name}._state`, 'noteq', 'Found'), [add('@found', 1)]),
  ...setState(name, 'Found'),
];

/**
 * The straight left side of the outline is the one that the mast runs along; the notch is on the
 * right.
 */
const flag = ({ name, x, y, text, turn }: (typeof flags)[number]): StageObject =>
  shape({
    name,
    x,
    y,
    width: 160,
    height: 96,
    outline: polygon([
      [0, 0],
      [160, 0],
      [128, 48],
      [160, 96],
      [0, 96],
    ]),
    fill: colours.sea,
    text,
    textStyle: { ...type.label, colour: colours.white },
    textBox: { padding: [20, 0], valign: 'center' },
    states: {
      _default_Hover: { fill: colours.deepSea },
      Found: { fill: colours.sun, textStyle: { ...type.label, colour: colours.ink } },
    },
    onRelease: find(name),
    extras: turn,
  });

/** A turned group: what is inside turns and scales with it. */
const buoys = group({
  name: 'buoys',
  x: 920,
  y: 472,
  width: 280,
  height: 120,
  label: 'Three buoys on a line',
  extras: { rotation: 350, scaleX: 90, scaleY: 90 },
  children: [0, 1, 2].map((index) =>
    shape({
      name: `buoy${index + 1}`,
      x: index * 100,
      y: 20,
      width: 80,
      height: 80,
      radius: 40,
      fill: colours.white,
      stroke: colours.sun,
      strokeWidth: 12,
      label: `Buoy ${index + 1}`,
      states: { _default_Hover: { fill: colours.mist }, Found: { fill: colours.sun } },
      onRelease: find(`buoy${index + 1}`),
    }),
  ),
});

/** Turned and scaled objects answer exactly where they are drawn. */
export const turned: Slide = {
  name: 'turned',
  title: 'Flags in the wind',
  background: colours.paper,
  variables: [{ kind: 'variable', name: 'found', type: 'number', value: 0, resume: false }],
  objects: [
    ...stop(
      'Flags in the wind',
      'Press every flag and every buoy. They answer where you see them.',
    ),
    harbour,
    ...flags.map(flag),
    buoys,
    liveText({
      name: 'count',
      x: margin,
      y: 632,
      width: 480,
      height: 56,
      text: '%@found% of 7 found',
      style: type.heading,
      valign: 'center',
    }),
  ],
};
