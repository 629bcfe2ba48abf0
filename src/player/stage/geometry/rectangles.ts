/** The edges of a box on the page. */
export interface Rectangle {
  left: number;
  top: number;
  right: number;
  bottom: number;
}

/** The area that two boxes share. */
export function unionArea(a: Rectangle, b: Rectangle): number {
  const width = Math.min(a.right, b.right) - Math.max(a.left, b.left);
  const height = Math.min(a.bottom, b.bottom) - Math.max(a.top, b.top);
  return Math.max(0, width) * Math.max(0, height);
}
