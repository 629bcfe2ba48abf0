import type { Point } from '../../base/utils.ts';
import { type Curve, curveHelper } from './curveHelper.ts';

interface Stretch {
  curve: Curve;
  samples: ReturnType<typeof curveHelper.getSamplePoints>;
  /** The length of all that comes before. */
  start: number;
}

/** Lines and curves, end to end, walked at one speed. Ratios count by length. */
export class TweenPath {
  readonly totalDistance: number;
  private readonly stretches: Stretch[] = [];

  constructor(curves: readonly Curve[]) {
    let start = 0;
    for (const curve of curves) {
      const samples = curveHelper.getSamplePoints(curve, curve.length === 2 ? 1 : undefined);
      this.stretches.push({ curve, samples, start });
      start += curveHelper.getDistance(samples);
    }
    this.totalDistance = start;
  }

  /** It ends where it begins. */
  get isClosed(): boolean {
    const [from, to] = [this.stretches[0]?.curve[0], this.stretches.at(-1)?.curve.at(-1)];
    return from?.x === to?.x && from?.y === to?.y;
  }

  getPointAtTime(ratio: number): Point {
    const { curve, time } = this.locate(ratio);
    return curveHelper.getPointAtTime(time, curve);
  }

  /** The direction of travel, in degrees. */
  getAngleAtTime(ratio: number): number {
    const { curve, time } = this.locate(ratio);
    return curveHelper.getAngleAtTime(time, curve);
  }

  /** Which of the curves it has come to, and how far along that one. */
  getPlaceAtTime(ratio: number): { index: number; ratio: number } {
    const target = ratio * this.totalDistance;
    const index = this.stretches.findLastIndex(({ start }) => start <= target);
    const stretch = this.stretches[index];
    const length = stretch ? curveHelper.getDistance(stretch.samples) : 0;
    // A path without any length is still on its way: what does not move may turn or stretch.
    if (!stretch || length === 0) return { index, ratio };
    return { index, ratio: Math.min(1, (target - stretch.start) / length) };
  }

  private locate(ratio: number): { curve: Curve; time: number } {
    const place = this.getPlaceAtTime(ratio);
    const { curve, samples } = this.stretches[place.index] ?? { curve: [], samples: [] };
    return { curve, time: curveHelper.getNormalizedTime(place.ratio, samples) };
  }
}
