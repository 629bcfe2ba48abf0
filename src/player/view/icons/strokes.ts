// A course colours icons by their fill, so lines are drawn as filled outlines with round ends.
// All of them run clockwise: where two overlap, no hole is left.

type Point = readonly [x: number, y: number];

/** The outline of a line through the points. */
export function line(points: readonly Point[], width = 2): string {
  return points
    .slice(1)
    .map((end, index) => piece(points[index] as Point, end, width / 2))
    .join('');
}

function piece([x1, y1]: Point, [x2, y2]: Point, half: number): string {
  const length = Math.hypot(x2 - x1, y2 - y1);
  const nx = (-(y2 - y1) / length) * half;
  const ny = ((x2 - x1) / length) * half;
  const cap = `A${half} ${half} 0 0 1`;
  const [a, b, c, d] = [
    [x1 - nx, y1 - ny],
    [x2 - nx, y2 - ny],
    [x2 + nx, y2 + ny],
    [x1 + nx, y1 + ny],
  ].map(write);
  return `M${a}L${b}${cap}${c}L${d}${cap}${a}Z`;
}

/** The outline of a part of a circle, clockwise between two angles in degrees; 0 points right. */
export function arc([x, y]: Point, radius: number, from: number, to: number, width = 2): string {
  const half = width / 2;
  const at = (distance: number, degrees: number) => {
    const angle = (degrees * Math.PI) / 180;
    return write([x + distance * Math.cos(angle), y + distance * Math.sin(angle)]);
  };
  const [outer, inner] = [radius + half, radius - half];
  const isLong = to - from > 180 ? 1 : 0;
  const cap = `A${half} ${half} 0 0 1`;
  return (
    `M${at(outer, from)}A${outer} ${outer} 0 ${isLong} 1 ${at(outer, to)}${cap}${at(inner, to)}` +
    `A${inner} ${inner} 0 ${isLong} 0 ${at(inner, from)}${cap}${at(outer, from)}Z`
  );
}

/** The outline of a whole circle. */
export const ring = (middle: Point, radius: number, width = 2): string =>
  arc(middle, radius, 0, 180, width) + arc(middle, radius, 180, 360, width);

const write = ([x = 0, y = 0]: readonly number[]): string => `${+x.toFixed(2)} ${+y.toFixed(2)}`;
