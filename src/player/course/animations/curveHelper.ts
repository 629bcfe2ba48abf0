import { dist, type Point, radToDeg } from '../../base/utils.ts';

/** The ends of a line, with one or two control points between them for a curve. */
export type Curve = readonly Point[];

/** How far along a curve the point at `time` (0 to 1) lies. */
interface Sample {
  time: number;
  distance: number;
}

const SAMPLES = 10;
/** Near enough for the direction, far enough for a number. */
const STEP = 0.01;

/** Walks along lines and Bézier curves at an even speed. */
export const curveHelper = {
  getPointAtTime(t: number, curve: Curve): Point {
    let points = curve;
    while (points.length > 1) points = points.slice(1).map((to, i) => between(points[i], to, t));
    return points[0] ?? { x: 0, y: 0 };
  },

  getSamplePoints(curve: Curve, count = SAMPLES): Sample[] {
    let distance = 0;
    let last = curveHelper.getPointAtTime(0, curve);
    return Array.from({ length: count + 1 }, (_, index) => {
      const time = index / count;
      const point = curveHelper.getPointAtTime(time, curve);
      distance += dist(last.x, last.y, point.x, point.y);
      last = point;
      return { time, distance };
    });
  },

  getDistance: (samples: readonly Sample[]): number => samples.at(-1)?.distance ?? 0,

  /** The curve's own parameter where this share of its length lies behind. */
  getNormalizedTime(ratio: number, samples: readonly Sample[]): number {
    const target = ratio * curveHelper.getDistance(samples);
    const index = samples.findLastIndex(({ distance }) => distance <= target);
    const [from, to] = [samples[index], samples[index + 1]];
    if (!from || !to) return 1;
    const share = (target - from.distance) / (to.distance - from.distance);
    return from.time + share * (to.time - from.time);
  },

  /** Degrees, clockwise from the right. */
  getAngleAtTime(t: number, curve: Curve): number {
    const isAtEnd = t + STEP > 1;
    const from = curveHelper.getPointAtTime(isAtEnd ? t - STEP : t, curve);
    const to = curveHelper.getPointAtTime(isAtEnd ? t : t + STEP, curve);
    return radToDeg(Math.atan2(to.y - from.y, to.x - from.x));
  },
};

const between = (from: Point | undefined, to: Point, t: number): Point => ({
  x: (from?.x ?? 0) + t * (to.x - (from?.x ?? 0)),
  y: (from?.y ?? 0) + t * (to.y - (from?.y ?? 0)),
});
