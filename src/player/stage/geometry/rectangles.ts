/** The edges of a box, on the page or on the slide. */
export interface Rectangle {
  left: number;
  top: number;
  right: number;
  bottom: number;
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
