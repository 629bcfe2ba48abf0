import { clamp, type Point } from '../../base/utils.ts';
import type { TransMatrix } from '../geometry/TransMatrix.ts';

/** Times the slide's size at rest. */
export const MAX_ZOOM = 6;

/** Where two fingers are, and how far apart. */
export interface Fingers {
  center: Point;
  distance: number;
}

interface Box {
  left: number;
  top: number;
  width: number;
  height: number;
}

/**
 * The slide follows two fingers: what was between them when they came down stays there. `matrix`
 * is the slide's at that moment.
 */
export function pinched(matrix: TransMatrix, start: Fingers, now: Fingers): TransMatrix {
  const zoom = matrix.getScale().x;
  const target = clamp(1, MAX_ZOOM, (zoom * now.distance) / start.distance);
  const from = matrix.unTransformPoint(start.center.x, start.center.y);
  const to = matrix.unTransformPoint(now.center.x, now.center.y);
  const moved = matrix.copy().translate(to.x, to.y);
  // Exactly 1 when the slide is whole again: only then may it be swiped.
  moved.a = target;
  moved.d = target;
  return moved.translate(-from.x, -from.y);
}

export function panned(matrix: TransMatrix, start: Point, now: Point): TransMatrix {
  const moved = matrix.copy();
  moved.tx += now.x - start.x;
  moved.ty += now.y - start.y;
  return moved;
}

/** How far the slide is to go back, so that no gap is left beside it in the area. */
export function wayBack(slide: Box, area: Box): Point {
  const along = (start: number, length: number, areaStart: number, areaLength: number): number => {
    // A slide that is smaller than the area stands in its middle.
    const margin = Math.max((areaLength - length) / 2, 0);
    const [first, last] = [areaStart + margin, areaStart + areaLength - margin];
    if (start > first) return first - start;
    return start + length < last ? last - (start + length) : 0;
  };
  return {
    x: along(slide.left, slide.width, area.left, area.width),
    y: along(slide.top, slide.height, area.top, area.height),
  };
}
