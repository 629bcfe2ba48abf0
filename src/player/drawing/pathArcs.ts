import { degToRad, type Point } from '../base/utils.ts';
import type { Segment } from './pathData.ts';

export interface Arc {
  rx: number;
  ry: number;
  /** Degrees by which the ellipse is turned. */
  turn: number;
  isLarge: boolean;
  isClockwise: boolean;
}

const LONGEST_PIECE = Math.PI / 4;

/** An arc between two points as quadratic curves, none of them longer than 45 degrees. */
export function arcCurves(from: Point, to: Point, arc: Arc): Segment[] {
  const { rx, ry, turn } = arc;
  if (from.x === to.x && from.y === to.y) return [];
  if (!rx || !ry) return [{ type: 'L', ...to }];
  const [cos, sin] = [Math.cos(degToRad(turn)), Math.sin(degToRad(turn))];
  const ellipse = ellipseThrough(from, to, { ...arc, rx: Math.abs(rx), ry: Math.abs(ry) });
  const at = (angle: number, stretch = 1): Point => {
    const x = ellipse.rx * Math.cos(angle) * stretch;
    const y = ellipse.ry * Math.sin(angle) * stretch;
    return { x: ellipse.cx + cos * x - sin * y, y: ellipse.cy + sin * x + cos * y };
  };
  const count = Math.ceil(Math.abs(ellipse.sweep) / LONGEST_PIECE - 1e-9);
  const step = ellipse.sweep / count;
  return Array.from({ length: count }, (_, index): Segment => {
    const end = ellipse.start + step * (index + 1);
    const control = at(end - step / 2, 1 / Math.cos(step / 2));
    const point = index === count - 1 ? to : at(end);
    return { type: 'Q', x1: control.x, y1: control.y, ...point };
  });
}

/** The ellipse that an arc is a part of. Radii that don't reach from point to point grow. */
function ellipseThrough(from: Point, to: Point, { rx, ry, turn, isLarge, isClockwise }: Arc) {
  const [cos, sin] = [Math.cos(degToRad(turn)), Math.sin(degToRad(turn))];
  const [halfX, halfY] = [(from.x - to.x) / 2, (from.y - to.y) / 2];
  // In the unit circle's space, where half the way between the points is (x, y).
  const x = (cos * halfX + sin * halfY) / rx;
  const y = (cos * halfY - sin * halfX) / ry;
  const squared = x * x + y * y;
  const growth = Math.max(1, Math.sqrt(squared));
  const distance = Math.sqrt(Math.max(0, 1 / squared - 1)) * (isLarge === isClockwise ? -1 : 1);
  const centre = { x: distance * y, y: -distance * x };
  const start = Math.atan2(y - centre.y, x - centre.x);
  const end = Math.atan2(-y - centre.y, -x - centre.x);
  let sweep = end - start;
  if (isClockwise && sweep < 0) sweep += 2 * Math.PI;
  if (!isClockwise && sweep > 0) sweep -= 2 * Math.PI;
  const [cx, cy] = [centre.x * rx, centre.y * ry];
  return {
    rx: rx * growth,
    ry: ry * growth,
    cx: cos * cx - sin * cy + (from.x + to.x) / 2,
    cy: sin * cx + cos * cy + (from.y + to.y) / 2,
    start,
    sweep,
  };
}
