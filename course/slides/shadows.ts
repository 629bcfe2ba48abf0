/*
 * Shows one boat in three settings, each with its own kind of shadow or reflection. Every entry of
 * kinds becomes a column with a heading and two copies of the boat, one upright and one turned by
 * 35 degrees. Both copies get the very same adornments, and only their rotation differs.
 */
import type { PathNode } from '../../src/course-data/index.ts';
import { dropShadow, floorShadow, reflection } from '../../tools/course/adornments.ts';
import { polygon } from '../../tools/course/drawing.ts';
import { shape } from '../../tools/course/shape.ts';
import type { Slide } from '../../tools/course/slide.ts';
import type { StageObject } from '../../tools/course/stageObject.ts';
import { colours, type } from '../look.ts';
import { stop, text } from '../parts.ts';

/**
 * The outline below is drawn to fill exactly this box, so the two must change together.
 */
const size = { width: 120, height: 160 };
/**
 * Two sails and a hull, joined into one path. The sails end at 104 and the hull begins at 114,
 * which leaves a gap of 10. The record serves twice: to compute the adornments, and spread into
 * each shape as its size and outline.
 */
const boat = {
  ...size,
  outline: [
    polygon([
      [56, 0],
      [112, 104],
      [56, 104],
    ]),
    polygon([
      [48, 24],
      [48, 104],
      [8, 104],
    ]),
    polygon([
      [0, 114],
      [120, 114],
      [98, 160],
      [20, 160],
    ]),
  ].join(' '),
};

const kinds: { name: string; title: string; colour: string; adornments: PathNode[] }[] = [
  {
    name: 'wall',
    title: 'On the wall',
    colour: colours.sun,
    adornments: dropShadow(boat, 18, 45),
  },
  {
    name: 'floor',
    title: 'On the sand',
    colour: colours.sea,
    adornments: floorShadow(boat, -25),
  },
  {
    name: 'water',
    title: 'In the water',
    colour: colours.deepSea,
    adornments: reflection(boat, colours.deepSea),
  },
];

/** The same boat twice: as it was drawn, and turned. */
const boats = ({ name, title, colour, adornments }: (typeof kinds)[number], column: number) => {
  // Columns start at 80, 472 and 864. With titles 336 wide, the last one ends at 1200.
  const x = 80 + column * 392;
  // A rotation of 0 counts as false, so the label then says "upright".
  const placed = (suffix: string, dx: number, rotation: number): StageObject =>
    shape({
      name: `${name}${suffix}`,
      x: x + dx,
      y: 272,
      ...boat,
      fill: colour,
      adornments,
      label: `${title}, ${rotation ? 'turned' : 'upright'}`,
      extras: { accType: 'image', rotation },
    });
  return [
    placed('Upright', 16, 0),
    placed('Turned', 196, 35),
    text({ name: `${name}Title`, x, y: 200, width: 336, text: title, style: type.heading }),
  ];
};

/** Turned shapes keep their shadows and reflections where the light and the water are. */
export const shadows: Slide = {
  name: 'shadows',
  title: 'Evening light',
  background: colours.paper,
  objects: [
    ...stop(
      'Evening light',
      'A boat may lean. Its shadow and its reflection still fall downwards.',
    ),
    ...kinds.flatMap(boats),
  ],
};
