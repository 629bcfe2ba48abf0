/*
 * Turns the four corners of a box about a point and takes their outermost coordinates as the new
 * upright box.
 */
import { type Point, rotatePoint } from '../../base/utils.ts';
import type { ShapeBounds } from '../../course/objects/drawable.ts';

export interface Bounds {
  left: number;
  top: number;
  right: number;
  bottom: number;
}

/** The upright box around an object that is turned about a point. */
export function localRotatedBounds(
  { fullX, fullY, fullWidth, fullHeight }: ShapeBounds,
  centre: Point,
  degrees: number,
): Bounds {
  // A box of 10 by 20 at (0, 0), turned by 90 degrees about (5, 10), reaches from -5 to 15 across
  // and from 5 to 15 down.
  const corners = [fullX, fullX + fullWidth].flatMap((x) =>
    [fullY, fullY + fullHeight].map((y) => rotatePoint(x, y, centre.x, centre.y, degrees)),
  );
  const [across, down] = [corners.map(({ x }) => x), corners.map(({ y }) => y)];
  return {
    left: Math.min(...across),
    top: Math.min(...down),
    right: Math.max(...across),
    bottom: Math.max(...down),
  };
}
