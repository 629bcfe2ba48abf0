import { GROUP_HIT, SLIDE_HIT, SVG_HIT } from '../../course/constants.ts';
import type { SlideObject } from '../../course/objects/SlideObject.ts';
import type { Slide } from '../../course/slide/Slide.ts';
import type { BaseView } from '../../view/BaseView.ts';
import type { SlideObjectView } from '../objects/SlideObjectView.tsx';
import { BoundingBox, type Bounds } from './BoundingBox.ts';
import { type HitImage, hitImages, paintGroup, partsOf } from './hitImages.ts';
import { contextOf, isEmpty, isReadable } from './surface.ts';
import { TransMatrix } from './TransMatrix.ts';
import { transformHelper } from './transformHelper.ts';
import { apply } from './vorlit/FlatPainter.ts';

/** The slide as something that can be hit. */
export type HitSlideView = BaseView & { props: { model: Slide }; trulyVisible: boolean };
export type HitView = SlideObjectView | HitSlideView;

const HIT_COLOUR = '#ff0000';

/** Knows where objects really are: not their boxes, but what their shapes cover. */
export const bitmapHelper = {
  /** On the slide, unless another matrix leads elsewhere. */
  getBounds(view: HitView, matrix: TransMatrix = transformHelper.getMatrix(view)): Bounds {
    if (isSlide(view)) {
      const { model } = view.props;
      return [0, 0, model.get('width') as number, model.get('height') as number];
    }
    const type = view.props.model.getHitType();
    if (type === GROUP_HIT) return groupBounds(view, matrix);
    if (type !== SVG_HIT) return boxOf(view).getBounds(matrix);
    const image = hitImages.get(view);
    // Before it is drawn, an object is its box.
    if (!image) return boxOf(view).getBounds(matrix);
    const [left, top, right, bottom] = image.bb.getBounds(matrix);
    const stroke = image.sw / 2;
    return [left - stroke, top - stroke, right + stroke, bottom + stroke];
  },

  /** In the object's own space, turned about its own pivot. */
  getLocalRotatedBounds(view: SlideObjectView, degrees: number): Bounds {
    const { rotateXPos, rotateYPos } = view.state;
    return bitmapHelper.getBounds(view, new TransMatrix().rotate(degrees, rotateXPos, rotateYPos));
  },

  /** It covers all of its box: pictures, texts, places that only wait for the pointer. */
  isBox: (view: SlideObjectView): boolean =>
    view.props.model.getHitType() !== GROUP_HIT && !bitmapHelper.getCanvas(view),

  /** The object in red. None where the object is its box, or has not been drawn yet. */
  getCanvas(view: SlideObjectView): HitImage | undefined {
    const type = view.props.model.getHitType();
    if (type === SVG_HIT) {
      const image = hitImages.get(view);
      return image?.isPainted ? image : undefined;
    }
    if (type !== GROUP_HIT) return undefined;
    return paintGroup(bitmapHelper.getBounds(view, new TransMatrix()), (context, matrix) => {
      for (const part of partsOf(view)) {
        if (!part.trulyVisible) continue;
        const inGroup = transformHelper.getRelativeMatrix(part, view, matrix);
        bitmapHelper.drawToTarget(part, context, inGroup);
      }
    });
  },

  /** Whether the point, in the object's own space, lies on it. Groups are asked part by part. */
  isHit(view: SlideObjectView, x: number, y: number): boolean {
    const image = bitmapHelper.getCanvas(view);
    if (image && isReadable()) {
      const pixel = bitmapHelper.getImageData(image.getCanvas(), x - image.x, y - image.y, 1, 1);
      // Not by its red: some browsers change all colours a little, also where nothing is drawn.
      return pixel[3] !== 0;
    }
    // The pointer comes in by a shape's outline, which may lie outside the object's own box.
    const [left, top, right, bottom] = image
      ? bitmapHelper.getBounds(view, new TransMatrix())
      : boxOf(view).getBounds();
    return left <= x && x <= right && top <= y && y <= bottom;
  },

  /** Paints the object in red: where it is on the slide, unless another matrix leads elsewhere. */
  drawToTarget(
    view: HitView,
    target: CanvasRenderingContext2D,
    matrix = isSlide(view) ? new TransMatrix() : transformHelper.getMatrix(view),
  ): void {
    const image = isSlide(view) ? undefined : bitmapHelper.getCanvas(view);
    target.save();
    apply(target, matrix);
    if (!image) {
      const [left, top, right, bottom] = bitmapHelper.getBounds(view, new TransMatrix());
      target.fillStyle = HIT_COLOUR;
      target.fillRect(left, top, right - left, bottom - top);
    } else if (!isEmpty(image.getCanvas())) {
      target.drawImage(image.getCanvas(), image.x, image.y);
    }
    target.restore();
  },

  /** Red, green, blue and alpha of each pixel. A place that is none is one clear pixel. */
  getImageData(
    canvas: HTMLCanvasElement,
    ...place: [x: number, y: number, width: number, height: number]
  ): ArrayLike<number> {
    if (isEmpty(canvas) || !place.every(Number.isFinite)) return [0, 0, 0, 0];
    return contextOf(canvas).getImageData(...place).data;
  },

  clearSlideCache: hitImages.clear,
};

export const isSlide = (view: HitView): view is HitSlideView =>
  view.props.model.getHitType() === SLIDE_HIT;

function boxOf({ props }: SlideObjectView): BoundingBox {
  const { xPos, yPos, width, height } = (props.model as SlideObject).getCurrentStateMetrics();
  const box = new BoundingBox();
  for (const x of [xPos, xPos + width]) {
    for (const y of [yPos, yPos + height]) box.addPoint(x, y);
  }
  return box;
}

/** Without parts, a group reaches from infinity to minus infinity: it overlaps nothing. */
function groupBounds(group: SlideObjectView, matrix: TransMatrix): Bounds {
  const bounds: Bounds = [Infinity, Infinity, -Infinity, -Infinity];
  for (const part of partsOf(group)) {
    const inGroup = transformHelper.getRelativeMatrix(part, group, matrix);
    const [left, top, right, bottom] = bitmapHelper.getBounds(part, inGroup);
    if (Number.isNaN(left + top + right + bottom)) continue;
    bounds[0] = Math.min(bounds[0], left);
    bounds[1] = Math.min(bounds[1], top);
    bounds[2] = Math.max(bounds[2], right);
    bounds[3] = Math.max(bounds[3], bottom);
  }
  return bounds;
}
