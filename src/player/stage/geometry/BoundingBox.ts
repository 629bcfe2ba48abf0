import type { Segment } from '../../drawing/pathData.ts';
import { TransMatrix } from './TransMatrix.ts';

/** Left, top, right and bottom. No numbers at all mean that there is nothing to bound. */
export type Bounds = [left: number, top: number, right: number, bottom: number];

/** Start, two control points, end: x and y of each. */
type Curve = [number, number, number, number, number, number, number, number];

export const NO_BOUNDS: Readonly<Bounds> = [Number.NaN, Number.NaN, Number.NaN, Number.NaN];

/**
 * The points and curves of a shape, and how far they reach under any matrix. A moving shape asks in
 * every frame: as long as it only moves, its last bounds move along.
 */
export class BoundingBox {
  private readonly points: number[] = [];
  private readonly beziers: Curve[] = [];
  private dirty = true;
  private lastMatrix = new TransMatrix();
  private bounds: Bounds = [...NO_BOUNDS];

  addPoint(x: number, y: number): void {
    this.points.push(x, y);
    this.dirty = true;
  }

  addBezierCurve(...curve: Curve): void {
    this.beziers.push(curve);
    this.dirty = true;
  }

  addQuadraticCurve(x0: number, y0: number, x1: number, y1: number, x2: number, y2: number): void {
    const towards = (end: number, control: number) => end + (2 / 3) * (control - end);
    const [first, second] = [towards(x0, x1), towards(x2, x1)];
    this.addBezierCurve(x0, y0, first, towards(y0, y1), second, towards(y2, y1), x2, y2);
  }

  addOutline(segments: readonly Segment[]): void {
    let [x, y] = [0, 0];
    for (const segment of segments) {
      if (segment.type === 'C') {
        const { x1, y1, x2, y2 } = segment;
        this.addBezierCurve(x, y, x1, y1, x2, y2, segment.x, segment.y);
      } else if (segment.type === 'Q') {
        this.addQuadraticCurve(x, y, segment.x1, segment.y1, segment.x, segment.y);
      } else if (segment.type !== 'Z') this.addPoint(segment.x, segment.y);
      ({ x, y } = segment);
    }
  }

  getBounds(matrix = new TransMatrix()): Bounds {
    const { lastMatrix } = this;
    const isKnown = !this.dirty && matrix.isOnlyTranslated(lastMatrix);
    this.bounds = isKnown
      ? moved(this.bounds, matrix.tx - lastMatrix.tx, matrix.ty - lastMatrix.ty)
      : this.measure(matrix);
    this.dirty = false;
    this.lastMatrix = matrix.copy();
    return [...this.bounds];
  }

  get left(): number {
    return this.getBounds()[0];
  }

  get top(): number {
    return this.getBounds()[1];
  }

  get width(): number {
    const [left, , right] = this.getBounds();
    return right - left;
  }

  get height(): number {
    const [, top, , bottom] = this.getBounds();
    return bottom - top;
  }

  private measure(matrix: TransMatrix): Bounds {
    const bounds: Bounds = [...NO_BOUNDS];
    const { points } = this;
    for (let i = 0; i < points.length; i += 2) {
      const { x, y } = matrix.transformPoint(points[i] as number, points[i + 1] as number);
      widen(bounds, 0, x);
      widen(bounds, 1, y);
    }
    for (const [x0, y0, x1, y1, x2, y2, x3, y3] of this.beziers) {
      // Its mapped points make the mapped curve, so that the bounds are exact under any matrix.
      const [start, first] = [matrix.transformPoint(x0, y0), matrix.transformPoint(x1, y1)];
      const [second, end] = [matrix.transformPoint(x2, y2), matrix.transformPoint(x3, y3)];
      widen(bounds, 0, ...reachOf(start.x, first.x, second.x, end.x));
      widen(bounds, 1, ...reachOf(start.y, first.y, second.y, end.y));
    }
    return bounds;
  }
}

/** What two boxes share. Where they lie apart, it ends before it begins. */
export const sharedBounds = (one: Bounds, other: Bounds): Bounds => [
  Math.max(one[0], other[0]),
  Math.max(one[1], other[1]),
  Math.min(one[2], other[2]),
  Math.min(one[3], other[3]),
];

export const areaOf = ([left, top, right, bottom]: Bounds): number =>
  Math.max(0, right - left) * Math.max(0, bottom - top);

const moved = ([left, top, right, bottom]: Bounds, x: number, y: number): Bounds => [
  left + x,
  top + y,
  right + x,
  bottom + y,
];

/** Along x (0) or y (1). What is no number changes nothing. */
function widen(bounds: Bounds, axis: 0 | 1, ...values: number[]): void {
  const end = axis === 0 ? 2 : 3;
  for (const value of values) {
    if (Number.isNaN(value)) continue;
    if (!(bounds[axis] <= value)) bounds[axis] = value;
    if (!(bounds[end] >= value)) bounds[end] = value;
  }
}

/** The ends of a curve along one axis, and the places between them where it turns back. */
function reachOf(p0: number, p1: number, p2: number, p3: number): number[] {
  const a = 3 * (-p0 + 3 * p1 - 3 * p2 + p3);
  const b = 6 * (p0 - 2 * p1 + p2);
  const c = 3 * (p1 - p0);
  // Not the school's formula: that one loses its digits when `a` is nearly 0.
  const q = -(b + (b < 0 ? -1 : 1) * Math.sqrt(b * b - 4 * a * c)) / 2;
  const turns = [q / a, c / q].filter((t) => t > 0 && t < 1);
  return [p0, p3, ...turns.map((t) => valueAt(t, p0, p1, p2, p3))];
}

function valueAt(t: number, p0: number, p1: number, p2: number, p3: number): number {
  const rest = 1 - t;
  return rest ** 3 * p0 + 3 * rest * t * (rest * p1 + t * p2) + t ** 3 * p3;
}
