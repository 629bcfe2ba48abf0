import type { SlideObject } from '../../course/objects/SlideObject.ts';
import { areaOf, type Bounds, sharedBounds } from './BoundingBox.ts';
import { bitmapHelper, type HitView, isSlide } from './bitmapHelper.ts';
import { contextOf, isReadable } from './surface.ts';
import { transformHelper } from './transformHelper.ts';
import { apply } from './vorlit/FlatPainter.ts';

interface CountOptions {
  /** What lies over the other view. */
  occluders?: readonly HitView[];
  isCountingAll?: boolean;
}

/** Half-transparent where one of two shapes is. Only both together are more opaque than this. */
const HALF = 128;

/** Counts the pixels that two views share within a box. Without `isCountingAll`, the first will do. */
export function countOverlap(
  view: HitView,
  other: HitView,
  common: Bounds,
  { occluders = [], isCountingAll = false }: CountOptions = {},
): number {
  const [left, top] = [Math.floor(common[0]), Math.floor(common[1])];
  const [width, height] = [Math.ceil(common[2]) - left, Math.ceil(common[3]) - top];
  if (occluders.length === 0 && areRectangles(view, other, common)) return width * height;
  if (!isReadable()) return areaInBoxes(view, other, common, occluders);

  const canvas = hitCanvas(width, height);
  const context = contextOf(canvas);
  context.save();
  context.clearRect(0, 0, width, height);
  context.translate(-left, -top);
  context.globalAlpha = 0.5;
  draw(other, context);
  context.globalAlpha = 1;
  context.globalCompositeOperation = 'destination-out';
  for (const occluder of occluders) bitmapHelper.drawToTarget(occluder, context);
  context.globalAlpha = 0.5;
  context.globalCompositeOperation = 'source-over';
  draw(view, context);
  context.restore();
  return countOpaque(bitmapHelper.getImageData(canvas, 0, 0, width, height), isCountingAll);
}

function countOpaque(pixels: ArrayLike<number>, isCountingAll: boolean): number {
  let count = 0;
  for (let alpha = 3; alpha < pixels.length; alpha += 4) {
    if ((pixels[alpha] as number) <= HALF) continue;
    count += 1;
    if (!isCountingAll) break;
  }
  return count;
}

/** Where pixels can't be read, all objects are taken for their boxes. */
function areaInBoxes(
  view: HitView,
  other: HitView,
  common: Bounds,
  occluders: readonly HitView[],
): number {
  const boundsOf = (each: HitView) => bitmapHelper.getBounds(each);
  const areas = [view, other].flatMap((each) => scrollAreaOf(each) ?? []);
  const seen = areas.map(boundsOf).reduce(sharedBounds, common);
  const hidden = occluders.map((each) => areaOf(sharedBounds(seen, boundsOf(each))));
  return hidden.reduce((rest, area) => rest - area, areaOf(seen));
}

/** Two boxes, or a box around the other view: their overlap needs no drawing. */
function areRectangles(view: HitView, other: HitView, common: Bounds): boolean {
  const holds = (each: HitView) =>
    bitmapHelper.getBounds(each).every((side, index) => side === common[index]);
  const [isBox, isOtherBox] = [isUprightBox(view), isUprightBox(other)];
  if (isBox && isOtherBox) return true;
  return (
    (isOtherBox && !scrollAreaOf(view) && holds(view)) ||
    (isBox && !scrollAreaOf(other) && holds(other))
  );
}

function isUprightBox(view: HitView): boolean {
  if (isSlide(view)) return true;
  if (!bitmapHelper.isBox(view) || scrollAreaOf(view)) return false;
  const { b, c } = transformHelper.getMatrix(view);
  return b === 0 && c === 0;
}

/** What is scrolled out of sight touches nothing. A dragged object has left its scroll area. */
function scrollAreaOf(view: HitView): HitView | undefined {
  if (isSlide(view) || view.dragging) return undefined;
  const area = view.props.model.getClosestAncestorByKind('scrollarea') as SlideObject | undefined;
  return area?.currView as HitView | undefined;
}

function draw(view: HitView, context: CanvasRenderingContext2D): void {
  const area = scrollAreaOf(view);
  context.save();
  if (area) {
    const { width, height } = (area.props.model as SlideObject).getCurrentStateMetrics();
    const matrix = transformHelper.getMatrix(area);
    const frame = new Path2D();
    frame.rect(0, 0, width, height);
    apply(context, matrix);
    context.clip(frame);
    apply(context, matrix.copy().invert());
  }
  bitmapHelper.drawToTarget(view, context);
  context.restore();
}

/** The page's canvas for this, as large as it has ever been needed. */
function hitCanvas(width: number, height: number): HTMLCanvasElement {
  canvas ??=
    document.querySelector<HTMLCanvasElement>('#collision-library canvas') ??
    document.createElement('canvas');
  if (canvas.width < width) canvas.width = width;
  if (canvas.height < height) canvas.height = height;
  return canvas;
}
let canvas: HTMLCanvasElement | undefined;
