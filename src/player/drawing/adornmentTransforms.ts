import { degToRad, fix, type Point, rotatePoint } from '../base/utils.ts';
import { buildRotateConfig, buildTranslateConfig, type TransformConfig } from './transforms.ts';

/** How the shape that an adornment belongs to stands. */
export interface Turn {
  /** Degrees by which the author has turned the shape. */
  rotation: number;
  /** The point that the adornment is turned about, in the shape's own space. */
  pivot: Point;
}

export const moveBy = ({ x, y }: Point): TransformConfig => buildTranslateConfig(x, y);

type Step = (list: TransformConfig[], turn: Turn) => TransformConfig[];

const rotateBy = (angle: number, { x, y }: Point): TransformConfig =>
  buildRotateConfig(angle, x, y);

const standUpright: Step = (list, { rotation, pivot }) => [rotateBy(-rotation, pivot), ...list];

const turnWithShape: Step = (list, { rotation, pivot }) => [...list, rotateBy(rotation, pivot)];

/** What lies behind the first mirror turns the other way. */
const turnReflection: Step = (list, turn) => {
  const place = list.findIndex(({ type }) => type === 'translate') + 1;
  const back = place > 0 ? [rotateBy(-turn.rotation, turn.pivot)] : [];
  return standUpright([...list.slice(0, place), ...back, ...list.slice(place)], turn);
};

/**
 * A scale or a skew leaves the pivot in its place when the move beside it makes up for it: `beside`
 * tells where that stands, and `correct` what it has to be.
 */
const correctMove =
  (type: string, beside: 1 | -1, correct: (args: number[], pivot: Point) => Partial<Point>): Step =>
  (list, { pivot }) => {
    const place = list.findIndex((record) => record.type === type);
    const move = list[place + beside];
    if (place < 0 || move?.type !== 'translate') return list;
    const [x = 0, y = 0] = move.args;
    const corrected = moveBy({ x, y, ...correct(list[place]?.args ?? [], pivot) });
    return list.map((record) => (record === move ? corrected : record));
  };

const scaleAboutPivot = correctMove('scale', -1, ([sx = 1, sy = sx], { x, y }) => ({
  x: x * (1 - sx),
  y: y * (1 - sy),
}));
const skewAlongX = correctMove('skewX', 1, ([angle = 0], { y }) => ({
  x: -y * Math.tan(degToRad(angle)),
}));
const skewAlongY = correctMove('skewY', 1, ([angle = 0], { x }) => ({
  y: -x * Math.tan(degToRad(angle)),
}));

/** What lies on the floor below the shape, by its kind. */
const floorSteps: Record<string, readonly Step[]> = {
  'perspective-shadow': [standUpright, turnWithShape, scaleAboutPivot, skewAlongX, skewAlongY],
  reflection: [turnReflection, scaleAboutPivot],
};

export const liesOnFloor = (kind: string): boolean => Object.hasOwn(floorSteps, kind);

/** The transforms of a floor shadow or a reflection, so that it falls downwards from the pivot. */
export const turnAdornment = (
  kind: string,
  list: TransformConfig[],
  turn: Turn,
): TransformConfig[] =>
  (floorSteps[kind] ?? []).reduce((changed, step) => step(changed, turn), list);

/** How far a shadow lies from its shape, in the shape's own space, though the light stays the same. */
export function shadowOffset(
  { distance, angle, scale }: { distance: number; angle: number; scale: number },
  rotation: number,
  outerRotations: readonly number[],
): Point {
  const own = rotatePoint(distance / scale, 0, 0, 0, angle - rotation);
  return outerRotations.reduce(({ x, y }, outer) => rotatePoint(x, y, 0, 0, -outer), own);
}

/**
 * The point of a shape that hangs lowest when it is turned. Where a whole edge does, its middle.
 * Each outline is a list of points of its own.
 */
export function lowestRotatedPoint(
  outlines: readonly (readonly Point[])[],
  rotation: number,
): Point | undefined {
  let lowest: { depth: number; point: Point } | undefined;
  for (const outline of outlines) {
    const turned = outline.map(({ x, y }) => ({ x, y, at: turnedPoint(x, y, rotation) }));
    const depth = Math.max(...turned.map(({ at }) => at.y));
    const bottom = turned.filter(({ at }) => at.y === depth).sort((a, b) => a.at.x - b.at.x);
    const [left, right] = [bottom[0], bottom.find(({ at }) => at.x === bottom.at(-1)?.at.x)];
    if (!left || !right || (lowest && depth <= lowest.depth)) continue;
    lowest = { depth, point: { x: (left.x + right.x) / 2, y: (left.y + right.y) / 2 } };
  }
  return lowest?.point;
}

/** Without the noise of the last digits, which would tell one end of a level edge from the other. */
function turnedPoint(x: number, y: number, rotation: number): Point {
  const point = rotatePoint(x, y, 0, 0, rotation);
  return { x: fix(point.x, 6), y: fix(point.y, 6) };
}
