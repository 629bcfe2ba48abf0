/** The small boat that sails across some slides. */
import { along, animation, evenly } from '../tools/course/animations.ts';
import { path, polygon } from '../tools/course/drawing.ts';
import { shape } from '../tools/course/shape.ts';
import type { StageObject } from '../tools/course/stageObject.ts';
import { colours } from './look.ts';

type Point = [x: number, y: number];

const size = { width: 88, height: 56 };

const hull: Point[] = [
  [0, 30],
  [88, 30],
  [68, 56],
  [14, 56],
];
const mainsail: Point[] = [
  [40, 0],
  [70, 26],
  [40, 26],
];
const jib: Point[] = [
  [36, 6],
  [36, 26],
  [16, 26],
];

interface Voyage {
  /** Where its middle goes: a start, and then two control points and an end for each curve. */
  way: Point[];
  /** Milliseconds. */
  appears: number;
  duration: number;
}

/** It turns with its way, and is level where that is as at its start. */
export function boat({ way, appears, duration }: Voyage): StageObject {
  const corners = way.map(([x, y]): Point => [x - size.width / 2, y - size.height / 2]);
  const [x = 0, y = 0] = corners.at(-1) ?? [];
  return shape({
    name: 'boat',
    x,
    y,
    ...size,
    outline: 'M 0,0',
    details: [
      path(polygon(hull), { fill: colours.sun }),
      path(polygon(mainsail), { fill: colours.white, stroke: colours.slate, strokeWidth: 2 }),
      path(polygon(jib), { fill: colours.white, stroke: colours.slate, strokeWidth: 2 }),
    ],
    label: 'A small boat',
    extras: {
      accType: 'image',
      appears,
      animations: [
        animation('Entrance', duration, {
          position: { ...along(...corners), ...evenly, relativerotation: true },
        }),
      ],
    },
  });
}
