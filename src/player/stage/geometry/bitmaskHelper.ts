/*
 * Turns an encoded hit mask into a canvas and a `BoundingBox` around its points. `buildImage`
 * decodes the mask at the size of the canvas, and `convexHull` thins the points out before the box
 * stores them.
 */
import { type DrawingBox, decodeHitMask } from '../../../course-data/index.ts';
import type { Point } from '../../base/utils.ts';
import { BoundingBox } from './BoundingBox.ts';
import { createSurface, isEmpty } from './surface.ts';

/** The hit image that an author's tool has made itself, and what bounds its pixels. */
export function buildImage(
  mask: string,
  box: Omit<DrawingBox, 'strokewidth'>,
): { canvas: HTMLCanvasElement; bb: BoundingBox } {
  const { canvas, context } = createSurface(box.width, box.height);
  const bb = new BoundingBox();
  // The box then has no points, and its bounds are NaN.
  if (isEmpty(canvas)) return { canvas, bb };
  // The canvas size overrides that of the box, because `ImageData` throws when the pixels don't
  // match its width and height.
  const { pixels, points } = decodeHitMask(mask, { ...box, ...sizeOf(canvas) });
  context.putImageData(new ImageData(pixels, canvas.width, canvas.height), 0, 0);
  for (const { x, y } of convexHull(points)) bb.addPoint(x, y);
  return { canvas, bb };
}

const sizeOf = ({ width, height }: HTMLCanvasElement) => ({ width, height });

/** The corners that bound all points, whichever way they are turned. */
export function convexHull(points: readonly Point[]): Point[] {
  const sorted = [...points].sort((a, b) => a.x - b.x || a.y - b.y);
  const chain = (ordered: Point[]): Point[] => {
    const corners: Point[] = [];
    for (const point of ordered) {
      // A point on a straight line is no left turn either, so (2, 0) between (0, 0) and (5, 0)
      // goes.
      while (corners.length > 1 && !turnsLeft(corners.slice(-2) as [Point, Point], point)) {
        corners.pop();
      }
      corners.push(point);
    }
    return corners;
  };
  const [lower, upper] = [chain(sorted), chain([...sorted].reverse())];
  // Each chain ends where the other begins, so both drop their last point; a single point would be
  // lost that way.
  return sorted.length < 2 ? sorted : [...lower.slice(0, -1), ...upper.slice(0, -1)];
}

const turnsLeft = ([a, b]: [Point, Point], c: Point): boolean =>
  (b.x - a.x) * (c.y - a.y) > (b.y - a.y) * (c.x - a.x);
