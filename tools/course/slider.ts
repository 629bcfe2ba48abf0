/*
 * Builds two controls that the learner moves: a thumb dragged along a track, and a knob that turns
 * about its centre. Both take a place, a label and colours, and return a stage object. The drag
 * settings go into the extras of the part that moves, and the slider also reads them to place its
 * dots.
 */
import type { DragPath, DragRotation } from '../../src/course-data/index.ts';
import { ellipse, type Paint, path } from './drawing.ts';
import { group } from './groups.ts';
import { shape } from './shape.ts';
import type { Extras, Place, StageObject } from './stageObject.ts';

interface Knob extends Place {
  /** What a screen reader says. */
  label: string;
  /** Of the part that moves, and of what it moves on. */
  colours: { knob: string; hovered: string; mark: string; track: string };
  extras?: Extras;
}

/** A thumb on a track, as long as the object is wide. */
export function slider({ dragpath, ...options }: Knob & { dragpath: DragPath }): StageObject {
  const { name, width, height, label, colours, extras } = options;
  const { startvalue, endvalue, increment, snap } = dragpath;
  // Zero means no dots, which also keeps dot from dividing by zero.
  const steps = snap ? Math.abs(endvalue - startvalue) / increment : 0;
  // The thumb is as wide as the object is high, so at 300 by 40 its centre runs 260 pixels, from
  // 20 to 280.
  const travel = width - height;
  const dot = (step: number) => {
    // The path starts at the left edge of a dot of radius 3. With that travel and 5 steps, step 1
    // has its centre at 72 and x at 69.
    const x = height / 2 + (travel * step) / steps - 3;
    return path(`M ${x},${height / 2} a 3,3 0 1,1 6,0 a 3,3 0 1,1 -6,0 z`, { fill: colours.mark });
  };
  // The label moves to the thumb, which has the slider role; the caller's extras stay with the
  // group.
  return group({
    ...options,
    label: '',
    extras,
    children: [
      shape({
        name: `${name}_track`,
        x: 0,
        y: 0,
        width,
        height,
        details: [
          path(`M ${height / 2},${height / 2} h ${travel}`, {
            stroke: colours.track,
            strokeWidth: 16,
          }),
          ...(steps ? Array.from({ length: steps + 1 }, (_, step) => dot(step)) : []),
        ],
      }),
      shape({
        name: `${name}_thumb`,
        x: 0,
        y: 0,
        width: height,
        height,
        outline: ellipse(height, height),
        fill: colours.knob,
        details: [grip(height, colours.mark)],
        label,
        states: { _default_Hover: { fill: colours.hovered } },
        extras: { accType: 'slider', dragpath },
      }),
    ],
  });
}

type Turning = Omit<DragRotation, 'rotateXPos' | 'rotateYPos'>;

/** A round knob with a mark, which stands straight up at 0 degrees. */
export function dial({ dragrotation, ...options }: Knob & { dragrotation: Turning }): StageObject {
  const { width, height, colours, extras } = options;
  const mark: Paint = { stroke: colours.mark, strokeWidth: 6 };
  // Extras are spread last, so a caller's accType or dragrotation replaces the one set here.
  return shape({
    ...options,
    outline: ellipse(width, height),
    fill: colours.knob,
    details: [path(`M ${width / 2},16 v ${height / 6}`, mark)],
    states: { _default_Hover: { fill: colours.hovered } },
    extras: {
      accType: 'dial',
      dragrotation: { ...dragrotation, rotateXPos: width / 2, rotateYPos: height / 2 },
      ...extras,
    },
  });
}

/**
 * Two upright lines, 10 pixels apart about the middle: for size 50 at x 20 and 30, from y 18 to
 * 32.
 */
const grip = (size: number, colour: string) =>
  path(`M ${size / 2 - 5},${size * 0.36} v ${size * 0.28} m 10,0 v ${-size * 0.28}`, {
    stroke: colour,
    strokeWidth: 3,
  });
