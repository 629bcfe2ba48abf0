/*
 * Checks for each listed mask shape and direction that an object is uncovered steadily, or covered
 * steadily as it leaves. The test builds the path strings itself for five points of progress and
 * hands them as plain data to a browser page, which tells for a grid of points which of them lie
 * inside each path. Judging happens back in the test, where every faulty effect adds one line of
 * text, so that a failure names all of them at once.
 */
import { expect, it } from 'vitest';
import { maskBox } from '../src/player/stage/motion/masks/MaskBox.ts';
import { maskShapes } from '../src/player/stage/motion/masks/maskShapes.ts';
import { openCourse } from './browser.ts';

type Kind = keyof typeof maskShapes;

const WIDTH = 300;
const HEIGHT = 200;
const HERE = { x: 0, y: 0 };
const STEPS = [0, 0.25, 0.5, 0.75, 1];

/**
 * The keys must be kinds of `maskShapes`, but `Partial` lets one be absent: a shape without an
 * entry here is not tested, and the compiler does not complain.
 */
const directions: Partial<Record<Kind, string[]>> = {
  checkerboard: ['across', 'down'],
  circle: ['out', 'in'],
  box: ['out', 'in'],
  diamond: ['out', 'in'],
  plus: ['out', 'in'],
  blinds: ['horizontal', 'vertical'],
  randombars: ['horizontal', 'vertical'],
  split: ['verticalout', 'verticalin', 'horizontalout', 'horizontalin'],
  wheel: ['clockwise', 'counterclockwise'],
  wipe: ['frombottom', 'fromleft', 'fromright', 'fromtop', 'fromnowhere'],
  strips: ['leftdown', 'rightdown', 'rightup', 'leftup'],
  dissolve: [''],
  wedge: [''],
};

const pathsOf = (kind: string, direction: string, isExit: boolean): string[] => {
  const shape = maskShapes[kind as Kind](maskBox(WIDTH, HEIGHT, { direction, isExit, spokes: 3 }));
  return STEPS.map((progress) => shape(progress, HERE, HERE));
};

it('shows a little more of an object with each step, or a little less as it leaves', async () => {
  const effects = Object.entries(directions).flatMap(([kind, names]) =>
    names.flatMap((direction) =>
      [false, true].map((isExit) => ({
        name: `${kind} ${direction} ${isExit ? 'exit' : 'entrance'}`,
        paths: pathsOf(kind, direction, isExit),
      })),
    ),
  );
  const page = await openCourse();
  // For each effect and step, which points of a grid show.
  const grids = await page.evaluate(
    ({ effects, width, height }) => {
      const canvas = document.createElement('canvas').getContext('2d') as CanvasRenderingContext2D;
      const grid: [number, number][] = [];
      // 42 columns by 27 rows, 1134 points. The uneven starts and steps seldom put a point on a
      // round coordinate, where it could lie exactly on an edge.
      for (let x = 4.3; x < width; x += 7.1)
        for (let y = 4.7; y < height; y += 7.3) grid.push([x, y]);
      return effects.map(({ paths }) =>
        paths
          .map((text) => new Path2D(text))
          .map((path) => grid.map(([x, y]) => canvas.isPointInPath(path, x, y, 'evenodd'))),
      );
    },
    { effects, width: WIDTH, height: HEIGHT },
  );
  const faults = effects.flatMap(({ name }, effect) => {
    const steps = grids[effect] ?? [];
    const shares = steps.map((points) => points.filter(Boolean).length / points.length);
    const isExit = name.endsWith('exit');
    // An exit is read backwards, so that the same check for growth serves both ways.
    const grown = isExit ? [...steps].reverse() : steps;
    // A point that shows at one step must show at the next as well. The last step has no next one
    // and is compared with itself, which holds by nature.
    const isSteady = grown.every((points, step) =>
      points.every((isShown, index) => !isShown || (grown[step + 1] ?? points)[index]),
    );
    // The shares at progress 0, 0.5 and 1. An entrance must go from exactly 0 to exactly 1, an
    // exit the other way, and halfway more than a tenth and less than nine tenths must show.
    const [from, , middle = 0, , to] = shares;
    const isWhole = from === (isExit ? 1 : 0) && to === (isExit ? 0 : 1);
    const isFine = isSteady && isWhole && middle > 0.1 && middle < 0.9;
    return isFine
      ? []
      : [`${name}: ${shares.map((share) => share.toFixed(2)).join(' ')} ${isSteady}`];
  });
  expect(faults).toEqual([]);
});
