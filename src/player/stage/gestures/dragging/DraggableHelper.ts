import { events } from '../../../base/events.ts';
import { Observable } from '../../../base/Observable.ts';
import { pubSub } from '../../../base/pubSub.ts';
import type { Point } from '../../../base/utils.ts';
import type { SlideObject } from '../../../course/objects/SlideObject.ts';
import { windowManager } from '../../../course/windows/windowManager.ts';
import type { BaseView } from '../../../view/BaseView.ts';
import { collisionHelper } from '../../geometry/collisionHelper.ts';
import type { Rectangle } from '../../geometry/rectangles.ts';
import { type SlideMetrics, transformHelper } from '../../geometry/transformHelper.ts';
import type { SlideObjectView } from '../../objects/SlideObjectView.tsx';
import { followPresses } from '../followPresses.ts';
import { type DroppableHelper, getRegisteredDroppables } from './DroppableHelper.ts';
import { getDropTargetByOverlap } from './dropTargets.ts';

/** What the target is looked for: to show where an item would fall, or to let it fall. */
export type DragPhase = 'drag' | 'drop';

type WithTarget = (target: DroppableHelper) => void;

/** What a drag does to its owner. A press that does not move does nothing. */
export interface DragParams {
  /** A part of the object to move, in place of the whole. It is to lie on the slide by then. */
  el?: HTMLElement;
  /** At every grab. */
  setTargets?(): void;
  /** At the release, in slide pixels. */
  setPosition?(x: number, y: number): void;
  /** Without it the boxes on the screen decide. */
  getDropTarget?(
    droppables: readonly DroppableHelper[],
    phase: DragPhase,
  ): DroppableHelper | undefined;
  ondragstart?(): void;
  ondrag?(): void;
  ondropleave?: WithTarget;
  ondropenter?: WithTarget;
  /** Every move over a target. */
  ondropdrag?: WithTarget;
  ondrop?: WithTarget;
  ondragend?(target?: DroppableHelper): void;
  /** Last of all, when the item lies on a target. */
  ondragconnect?: WithTarget;
  /** The view goes in the middle of a drag. Nothing else is called any more. */
  onabandon?(): void;
  /** What the element is to stay in when it is dropped on nothing. */
  containment?: Element | null;
}

/**
 * Drags an element by mouse or finger, and finds what it is dropped on. While it moves it is drawn
 * directly, as the child of the slide; what the course knows of its place changes at the release.
 */
export class DraggableHelper {
  isEnabled = true;
  /** Slide pixels. */
  x = 0;
  y = 0;
  /** As of the last move or release, until the next move. */
  dropTarget?: DroppableHelper;
  private readonly el: HTMLElement;
  private readonly stopFollowing: () => void;
  private readonly listener = new Observable();
  private grabbed?: Grab;
  /** Where it was last. */
  private pointer: Point = { x: 0, y: 0 };
  private hasMoved = false;
  private isAbandoned = false;

  constructor(
    private readonly view: SlideObjectView,
    private readonly params: DragParams,
  ) {
    this.el = params.el ?? (view.el as HTMLElement);
    this.stopFollowing = followPresses(this.el, {
      onGrab: (pointer) => this.isEnabled && this.grab(pointer),
      onMove: (pointer) => this.move(pointer),
      onRelease: (isCancelled) => this.release(isCancelled),
    });
  }

  destroy(): void {
    this.isAbandoned = true;
    this.stopFollowing();
  }

  /** Where the element is on the screen. It is worked out: the page need not be laid out for it. */
  getBounds(): Rectangle {
    const { box, metrics } = this.grabbed as Grab;
    const left = metrics.left - scrollX + (this.x + box.x) * metrics.scaleX;
    const top = metrics.top - scrollY + (this.y + box.y) * metrics.scaleY;
    const { width, height } = box;
    return {
      left,
      top,
      right: left + width * metrics.scaleX,
      bottom: top + height * metrics.scaleY,
    };
  }

  /** An animation has moved the object under the pointer. Slide pixels. */
  shift(dx: number, dy: number): void {
    if (!this.grabbed) return;
    this.grabbed.offset.x += dx;
    this.grabbed.offset.y += dy;
  }

  /** What lies below the element has moved. */
  refresh(): void {
    if (this.hasMoved) this.move(this.pointer);
  }

  private grab(pointer: Point): void {
    const { view, params, el } = this;
    const metrics = transformHelper.getSlideMetrics(view);
    const at = transformHelper.globalPtToLayer(view, pointer.x, pointer.y, metrics);
    params.setTargets?.();
    const { left, top, width, height } = el.getBoundingClientRect();
    const corner = transformHelper.globalPtToLayer(view, left + scrollX, top + scrollY, metrics);
    const { RawXPos, RawYPos } = view.state;
    const { x, y } = params.el ? corner : transformHelper.parentPtToSlide(view, RawXPos, RawYPos);
    const offset = { x: x - at.x, y: y - at.y };
    const { scaleX, scaleY } = metrics;
    const size = { width: width / scaleX, height: height / scaleY };
    this.grabbed = { offset, metrics, box: { x: corner.x - x, y: corner.y - y, ...size } };
    Object.assign(this, { x, y, hasMoved: false });
    this.followSlide();
  }

  /** The window may get another size under the pointer, and a second finger may zoom. */
  private followSlide(): void {
    const { view, grabbed, listener } = this;
    const measure = () => {
      (grabbed as Grab).metrics = transformHelper.getSlideMetrics(view);
      this.refresh();
    };
    listener.listenTo(pubSub, events.slideContainer.POSITIONED, measure);
    const slide = windowManager.getCurrentWindowSlide()?.currView as BaseView | undefined;
    if (slide) listener.listenTo(slide, 'pinchzoom', measure);
  }

  private move(pointer: Point): void {
    const { view, params, dropTarget: previous } = this;
    const { metrics, offset } = this.grabbed as Grab;
    const at = transformHelper.globalPtToLayer(view, pointer.x, pointer.y, metrics);
    this.pointer = pointer;
    this.x = at.x + offset.x;
    this.y = at.y + offset.y;
    const isFirst = !this.hasMoved;
    if (isFirst) this.start();
    // A trigger may have led to another slide.
    if (!this.hasMoved) return;
    if (!params.el) collisionHelper.transformUpdated(view);
    // All that reads the page comes before what changes it: it is laid out once a frame.
    const target = this.getDropTarget('drag');
    this.dropTarget = target;
    this.draw();
    params.ondrag?.();
    if (previous && previous !== target) params.ondropleave?.(previous);
    if (!target) return;
    if (isFirst || previous !== target) params.ondropenter?.(target);
    params.ondropdrag?.(target);
  }

  private start(): void {
    const { model } = this.view.props;
    this.hasMoved = true;
    if (!this.params.el) model.reparentChild(model.getSlide());
    this.params.ondragstart?.();
  }

  private draw(): void {
    const { view, x, y, el } = this;
    const place = this.params.el ? { x, y } : transformHelper.slidePtToParent(view, x, y);
    const { winScale } = view.props;
    const shift = `translate(${place.x * winScale}px, ${place.y * winScale}px)`;
    const { Rotation, ScaleX, ScaleY } = view.state;
    const turn = `rotate(${Rotation}deg) scale(${ScaleX / 100}, ${ScaleY / 100})`;
    el.style.transform = this.params.el ? shift : `${shift} ${turn}`;
  }

  private release(isCancelled: boolean): void {
    const { params, dropTarget: hovered } = this;
    this.listener.stopListening();
    if (!this.hasMoved) return;
    this.hasMoved = false;
    if (this.isAbandoned) {
      params.onabandon?.();
      return;
    }
    if (!hovered) this.contain();
    params.setPosition?.(this.x, this.y);
    const target = isCancelled ? undefined : this.getDropTarget('drop');
    this.dropTarget = target;
    if (isCancelled && hovered) params.ondropleave?.(hovered);
    if (target) params.ondrop?.(target);
    params.ondragend?.(target);
    if (target) {
      this.view.props.model.executePlayerEvent('ondragconnect');
      params.ondragconnect?.(target);
    }
    // It may have come back to where the course has it anyway.
    if (!params.el) this.view.applyStylesDirectly();
    collisionHelper.transformUpdated(this.view, true);
  }

  /** Nothing is dropped under an open layer that holds the learner. */
  private getDropTarget(phase: DragPhase): DroppableHelper | undefined {
    if (isCovered(this.view.props.model)) return undefined;
    const droppables = getRegisteredDroppables();
    if (this.params.getDropTarget) return this.params.getDropTarget(droppables, phase);
    return getDropTargetByOverlap(this.getBounds(), droppables);
  }

  private contain(): void {
    const { containment } = this.params;
    if (!containment) return;
    const { model } = this.view.props;
    const scale = model.getSlide().calculateTotalScale();
    const border = model.getCurrentStateMetrics().strokewidth / 2;
    const [inner, outer] = [this.el.getBoundingClientRect(), containment.getBoundingClientRect()];
    // In a room that is too small the near edge wins.
    const within = (place: number, room: number) =>
      Math.max(border, Math.min(place, room * scale - border));
    this.x = within(this.x, outer.width - inner.width);
    this.y = within(this.y, outer.height - inner.height);
  }
}

interface Grab {
  /** From the pointer to the object, in slide pixels. */
  offset: Point;
  /** Taken anew only when the slide has another place or size. */
  metrics: SlideMetrics;
  /** What the element covers, from the object's place, in slide pixels. */
  box: Point & { width: number; height: number };
}

function isCovered(model: SlideObject): boolean {
  const layer = model.getLayer();
  return Boolean(layer && model.getSlide().slideLayers().hasModalLayerAbove(layer));
}
