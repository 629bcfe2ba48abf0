import type { Point } from '../../base/utils.ts';

/** The edges of a box, on the page or on the slide. */
export interface Rectangle {
  left: number;
  top: number;
  right: number;
  bottom: number;
}

/** The upright box around some points. */
export function boxAround(points: readonly Point[]): Rectangle {
  const xs = points.map(({ x }) => x);
  const ys = points.map(({ y }) => y);
  return {
    left: Math.min(...xs),
    top: Math.min(...ys),
    right: Math.max(...xs),
    bottom: Math.max(...ys),
  };
}

/** What merely touches does not overlap. */
export const areOverlapping = (a: Rectangle, b: Rectangle): boolean =>
  a.left < b.right && a.right > b.left && a.top < b.bottom && a.bottom > b.top;

export const areaOf = ({ left, top, right, bottom }: Rectangle): number =>
  (right - left) * (bottom - top);

export const common = (a: Rectangle, b: Rectangle): Rectangle => ({
  left: Math.max(a.left, b.left),
  top: Math.max(a.top, b.top),
  right: Math.min(a.right, b.right),
  bottom: Math.min(a.bottom, b.bottom),
});

/** The area that two boxes share. */
export const unionArea = (a: Rectangle, b: Rectangle): number =>
  areOverlapping(a, b) ? areaOf(common(a, b)) : 0;

/** The area of the box that none of the others covers. */
export function uncoveredArea(box: Rectangle, [cover, ...others]: readonly Rectangle[]): number {
  if (!cover) return areaOf(box);
  if (!areOverlapping(box, cover)) return uncoveredArea(box, others);
  const hole = common(box, cover);
  // Above, below, left and right of the hole.
  const rest = [
    { ...box, bottom: hole.top },
    { ...box, top: hole.bottom },
    { ...hole, left: box.left, right: hole.left },
    { ...hole, left: hole.right, right: box.right },
  ];
  return rest.reduce((sum, part) => sum + (areaOf(part) > 0 ? uncoveredArea(part, others) : 0), 0);
}
