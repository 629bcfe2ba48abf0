import type { Point } from '../../base/utils.ts';
import type { SlideObject } from '../../course/objects/SlideObject.ts';
import type { Slide } from '../../course/slide/Slide.ts';
import type { SlideLayer } from '../../course/slide/SlideLayer.ts';
import type { BaseView, ViewProps } from '../../view/BaseView.ts';
import type { Placement } from '../objects/placement.ts';
import { TransMatrix } from './TransMatrix.ts';

/** Where a slide is on the page, in page pixels, and how many of these make one slide pixel. */
export interface SlideMetrics {
  scaleX: number;
  scaleY: number;
  left: number;
  top: number;
  right: number;
  bottom: number;
  width: number;
  height: number;
}

/** A view, as far as its place goes. */
interface PlacedView extends BaseView<PlacedProps> {
  reparentedContainer?: PlacedView;
}

interface ObjectView {
  state: Placement;
  /** The present frame of an animation. */
  tweenedConfig?: { props: Partial<Placement> };
  dragging?: boolean;
  decorators?: {
    draggable?: { getDraggingPosition(): Point };
    rotatable?: { lastSetRotation?: number; rotateXPos: number; rotateYPos: number };
  };
  getGlobalRotation?(): number;
}

interface PlacedProps extends ViewProps {
  model?: SlideObject | SlideLayer | Slide;
  parent?: PlacedView;
  /** Slide pixels, on a layer. */
  width?: number;
  height?: number;
}

/** A view's matrix, with what it was made from beside the view's own place. */
interface Remembered {
  matrix: TransMatrix;
  outer?: TransMatrix;
  scrolled: number;
}

const memory = new WeakMap<object, Remembered>();

/**
 * Relates three places: the page, where the pointer is; the slide, in authored pixels; and the
 * inside of an object, from its own corner. Points of the page are those of `pageX` and `pageY`.
 */
export const transformHelper = {
  /**
   * From the object's inside to the slide. It is remembered until the object, or one that it lies
   * in, moves: copy it before you change it.
   */
  getMatrix(view: BaseView): TransMatrix {
    const container = containerOf(view);
    if (view.props.isInnard) return container ? transformHelper.getMatrix(container) : IDENTITY;
    const outer = container && transformHelper.getMatrix(container);
    const scrolled = container ? scrollOffset(container) : 0;
    const last = memory.get(view);
    // What lies in an object follows it by itself: the object's matrix is another one then.
    if (last && last.outer === outer && last.scrolled === scrolled) return last.matrix;
    const matrix = (outer?.copy() ?? new TransMatrix()).translate(0, -scrolled);
    memory.set(view, { matrix: place(matrix, view), outer, scrolled });
    return matrix;
  },

  /** The view has moved, turned, grown or been scrolled. */
  setMatrixDirty(view: BaseView): void {
    memory.delete(view);
  },

  /** From the object's inside to that of a view around it, and on through `start`. */
  getRelativeMatrix(view: BaseView, ancestor?: BaseView, start = IDENTITY): TransMatrix {
    const way: BaseView[] = [];
    let next: BaseView | undefined = view;
    while (next && next !== ancestor) {
      if (!next.props.isInnard) way.unshift(next);
      next = containerOf(next);
    }
    const matrix = start.copy();
    for (const each of way) {
      place(matrix, each);
      if (each !== view) matrix.translate(0, -scrollOffset(each));
    }
    return matrix;
  },

  localPtToSlide: (view: BaseView, x: number, y: number): Point =>
    transformHelper.getMatrix(view).transformPoint(x, y),

  slidePtToSlideObject: (view: BaseView, x: number, y: number): Point =>
    transformHelper.getMatrix(view).unTransformPoint(x, y),

  localPtToLocal(from: BaseView, to: BaseView, x: number, y: number): Point {
    const point = transformHelper.localPtToSlide(from, x, y);
    return transformHelper.slidePtToSlideObject(to, point.x, point.y);
  },

  /** From the space that the view's own position is given in. */
  parentPtToSlide(view: BaseView, x: number, y: number): Point {
    const space = spaceOf(view);
    return space ? transformHelper.localPtToSlide(space, x, y - scrollOffset(space)) : { x, y };
  },

  /** To the space that the view's own position is given in. */
  slidePtToParent(view: BaseView, slideX: number, slideY: number): Point {
    const space = spaceOf(view);
    if (!space) return { x: slideX, y: slideY };
    const { x, y } = transformHelper.slidePtToSlideObject(space, slideX, slideY);
    return { x, y: y + scrollOffset(space) };
  },

  /** Reads the page's layout: take them once for many points. */
  getSlideMetrics(view: BaseView): SlideMetrics {
    const layer = layerOf(view);
    const { left, top, right, bottom, width, height } =
      layer?.el?.getBoundingClientRect() ?? new DOMRect();
    return {
      scaleX: width / (layer?.props.width ?? 1),
      scaleY: height / (layer?.props.height ?? 1),
      left: left + scrollX,
      top: top + scrollY,
      right: right + scrollX,
      bottom: bottom + scrollY,
      width,
      height,
    };
  },

  globalPtToLayer(
    view: BaseView,
    x: number,
    y: number,
    metrics: SlideMetrics = transformHelper.getSlideMetrics(view),
  ): Point {
    return { x: (x - metrics.left) / metrics.scaleX, y: (y - metrics.top) / metrics.scaleY };
  },

  globalPtToSlideObject(view: BaseView, x: number, y: number, metrics?: SlideMetrics): Point {
    const point = transformHelper.globalPtToLayer(view, x, y, metrics);
    return transformHelper.slidePtToSlideObject(view, point.x, point.y);
  },

  /** The inside of a layer, or of a slide, is that of the slide. */
  globalPtToLocal(view: BaseView, x: number, y: number, metrics?: SlideMetrics): Point {
    const convert = isSlideObject(view) ? 'globalPtToSlideObject' : 'globalPtToLayer';
    return transformHelper[convert](view, x, y, metrics);
  },

  localPtToGlobal(
    view: BaseView,
    x: number,
    y: number,
    metrics: SlideMetrics = transformHelper.getSlideMetrics(view),
  ): Point {
    const point = isSlideObject(view) ? transformHelper.localPtToSlide(view, x, y) : { x, y };
    return {
      x: metrics.left + point.x * metrics.scaleX,
      y: metrics.top + point.y * metrics.scaleY,
    };
  },
};

const IDENTITY = new TransMatrix();

const isSlideObject = ({ props }: BaseView): boolean =>
  Boolean((props as PlacedProps).model && 'isSlideObject' in (props.model ?? {}));

function layerOf(view: BaseView): PlacedView | undefined {
  const { model } = (view as PlacedView).props;
  if (!model) return undefined;
  if ('isSlideLayer' in model) return view as PlacedView;
  const layer = 'isSlide' in model ? model.getBaseLayer() : model.getLayer();
  return layer?.currView as PlacedView | undefined;
}

/** The view around this one; none for an object that lies on the layer itself. */
function containerOf(view: BaseView): PlacedView | undefined {
  const { reparentedContainer, props } = view as PlacedView;
  const container = reparentedContainer ?? props.parent;
  return container && isSlideObject(container) ? container : undefined;
}

/** A shuffle group is no place of its own. */
function spaceOf(view: BaseView): PlacedView | undefined {
  const container = containerOf(view);
  return container?.props.model?.isKind('shufflegroup') ? spaceOf(container) : container;
}

/** Slide pixels by which a scroll area has moved what is in it upwards. */
function scrollOffset(view: BaseView): number {
  const model = view.props.model as SlideObject | undefined;
  return model?.get('kind') === 'scrollarea' ? (model.prop('Position') ?? 0) : 0;
}

/** Goes on from the view's container into the view, just as the page draws it. */
function place(matrix: TransMatrix, view: BaseView): TransMatrix {
  const { state, tweenedConfig, dragging, decorators, getGlobalRotation } =
    view as unknown as ObjectView;
  const { rotateXPos, rotateYPos } = state;
  const { RawXPos, RawYPos, ScaleX, ScaleY, Rotation } = { ...state, ...tweenedConfig?.props };

  const dragged = dragging ? decorators?.draggable?.getDraggingPosition() : undefined;
  matrix.translate(dragged?.x ?? RawXPos, dragged?.y ?? RawYPos);
  // An uneven scale stretches along the slide's axes, however the object is turned.
  const turn = ScaleX === ScaleY ? Rotation : (getGlobalRotation?.call(view) ?? Rotation);
  if (turn !== Rotation) matrix.rotate(Rotation - turn, rotateXPos, rotateYPos);
  if (ScaleX !== 100 || ScaleY !== 100) {
    matrix.scale(ScaleX / 100, ScaleY / 100, rotateXPos, rotateYPos);
  }
  if (turn) matrix.rotate(turn, rotateXPos, rotateYPos);

  const dial = decorators?.rotatable;
  if (dial?.lastSetRotation) matrix.rotate(dial.lastSetRotation, dial.rotateXPos, dial.rotateYPos);
  return matrix;
}
