/*
 * Carries a drag through from grab to landing: DraggableHelper follows the pointer and calls back
 * here, and these callbacks keep the model, the droppable and the player events in step. The
 * candidates are gathered once per grab, and each move and the release then choose among them by
 * overlap. A drop is handled before the end of the drag, which looks at dropParent to see whether
 * the object has landed. The model's DragConnected keeps the same link, and from it dropParent is
 * restored when the slide resumes or the layer is shown.
 */
import type { DragDrop } from '../../../../course-data/index.ts';
import { events } from '../../../base/events.ts';
import { Observable } from '../../../base/Observable.ts';
import type { Point } from '../../../base/utils.ts';
import { takeDragDepth } from '../../../course/objects/depths.ts';
import type { DroppedItem, ItemBox } from '../../../course/objects/dropLayouts.ts';
import type { SlideObject } from '../../../course/objects/SlideObject.ts';
import type { Container } from '../../../course/objects/slideObjectContainer.ts';
import type { Bounds } from '../../geometry/BoundingBox.ts';
import { bitmapHelper } from '../../geometry/bitmapHelper.ts';
import { collisionHelper, commonBox } from '../../geometry/collisionHelper.ts';
import { transformHelper } from '../../geometry/transformHelper.ts';
import type { Decorator } from '../../objects/decorators.ts';
import type { SlideObjectView } from '../../objects/SlideObjectView.tsx';
import { DraggableHelper, type DragPhase } from './DraggableHelper.ts';
import { Droppable, landingOf, shareAnId } from './Droppable.ts';
import { type DroppableHelper, getRegisteredDroppables } from './DroppableHelper.ts';
import { bestOf, sortByZIndexReverse } from './dropTargets.ts';

/** Lets the learner drag an object and drop it on others. The author says on which. */
export class Draggable implements Decorator {
  readonly dragdropData: DragDrop;
  /** The target that it lies on. */
  private dropParent?: Droppable;
  /** What the object answers to while it is held, and where it may be let go. */
  private targets: Record<DragPhase, readonly DroppableHelper[]> = { drag: [], drop: [] };
  private draggableHelper?: DraggableHelper;
  private readonly model: SlideObject;
  private readonly listener = new Observable();

  constructor(private readonly view: SlideObjectView) {
    this.model = view.props.model;
    this.dragdropData = this.model.dragdrop() ?? {};
  }

  onWillMount(): void {
    const { model, listener } = this;
    listener.listenTo(model.getSlide(), events.resume.APPLIED, () => this.returnToTarget());
    // One that was closed when the learner came back is drawn only as it opens.
    listener.listenTo(model.getLayer(), 'shown', () => this.returnToTarget());
    listener.listenTo(model, {
      addanimationdata: (collect: (reached: object | null) => void) => {
        if (this.view.dragging) collect(this.home);
      },
      // Goes home without unParent, so neither the target's removeDropChild nor the model's
      // leaveTarget is called.
      unparentForSeek: () => {
        this.forgetTarget();
        this.setToInitPosition();
      },
      'resume:reset': () => this.forgetTarget(),
    });
  }

  onDidMount(): void {
    const { view } = this;
    // Built at mount and not in the constructor, because the helper needs the element of the view.
    this.draggableHelper = new DraggableHelper(view, {
      containment: view.el?.closest('.slide'),
      setTargets: () => this.findTargets(),
      // The helper offers every registered droppable. They are ignored, since findTargets has
      // already narrowed them down at the grab.
      getDropTarget: (_droppables, phase) => this.chooseTarget(phase),
      ondragstart: () => this.onDragStart(),
      ondropenter: (target) => this.onEnter(droppableOf(target)),
      ondropdrag: (target) => droppableOf(target).onDragOver(this),
      ondropleave: (target) => this.onLeave(droppableOf(target)),
      ondrop: (target) => this.onDrop(droppableOf(target)),
      ondragend: () => this.onDragEnd(),
      ondragconnect: (target) =>
        droppableOf(target).view.props.model.executePlayerEvent('ondragconnect'),
      // Comes in place of the drop and the end of the drag, so the move onto the slide that began
      // the drag is undone here.
      onabandon: () => {
        view.dragging = false;
        this.model.reattachChild();
      },
    });
    // The helper starts out enabled, so the state at mount has to be copied once; later changes
    // come through onDidUpdate.
    this.draggableHelper.isEnabled = view.state.Enabled;
  }

  onDidUpdate(): void {
    // The helper reads this only at a grab: a drag under way goes on when the object gets
    // disabled.
    if (this.draggableHelper) this.draggableHelper.isEnabled = this.view.state.Enabled;
  }

  onWillUnmount(): void {
    this.draggableHelper?.destroy();
    this.listener.stopListening();
  }

  updateAfterTween(x?: number, y?: number): void {
    const { RawXPos, RawYPos } = this.view.state;
    // A coordinate that is left out counts as unmoved. With RawXPos 100 in the state, x = 130 and
    // no y, the shift is (30, 0), and the object keeps that extra distance from the pointer. A
    // state that already holds the new place would give no shift.
    this.draggableHelper?.shift((x ?? RawXPos) - RawXPos, (y ?? RawYPos) - RawYPos);
  }

  /** In the space that the object's own position is given in. */
  getDraggingPosition(): Point {
    const { x = 0, y = 0 } = this.draggableHelper ?? {};
    return transformHelper.slidePtToParent(this.view, x, y);
  }

  /** On the slide. */
  getBounds(isHeld = false): ItemBox {
    const { model, view, draggableHelper } = this;
    // During a drag the model still has the old place, so a held object is measured where the
    // helper has it. The size comes from the model in both cases.
    const { x, y } =
      isHeld && draggableHelper
        ? draggableHelper
        : transformHelper.parentPtToSlide(view, model.prop('RawXPos'), model.prop('RawYPos'));
    return { left: x, top: y, width: model.prop('width'), height: model.prop('height') };
  }

  getDroppedItem(): DroppedItem {
    const { snapx = 0, snapy = 0 } = this.dragdropData;
    return { width: this.model.prop('width'), height: this.model.prop('height'), snapx, snapy };
  }

  /** Its place among those on the same target. */
  get index(): number {
    return this.model.prop('DropIndex') ?? 0;
  }

  /** The target gives it a place, in slide pixels. */
  placeInOrder(slideX: number, slideY: number, index: number): void {
    this.placeOnSlide(slideX, slideY);
    this.setIndex(index);
  }

  get depth(): number {
    return this.model.prop('depth');
  }

  setIndex(index: number): void {
    this.model.prop('DropIndex', index);
  }

  setDepth(depth: number): void {
    this.model.prop('depth', depth);
    this.raiseShuffleGroup(depth);
  }

  setToInitPosition(): void {
    const { model } = this;
    // Goes back to its own parent before the position is written, as RawXPos and RawYPos count
    // from the parent.
    model.reattachChild();
    model.prop(this.home);
    this.setDepth(model.prop('InitDepth'));
  }

  private get home() {
    const { model } = this;
    return { RawXPos: model.prop('ShuffleXPos'), RawYPos: model.prop('ShuffleYPos') };
  }

  unParent(): void {
    const { dropParent } = this;
    // Cleared before the target is told, so whatever the removal sets off finds the object already
    // without a target.
    this.dropParent = undefined;
    dropParent?.removeDropChild(this);
    this.model.leaveTarget();
  }

  /** The course takes it away: nobody has dragged it. */
  private forgetTarget(): void {
    this.dropParent?.forget(this);
    this.dropParent = undefined;
  }

  private returnToTarget(): void {
    // A target that is not drawn has no view. Then dropParent becomes undefined, and a later call
    // can find the droppable again.
    const target = this.model.prop('DragConnected');
    const view = target ? (target.currView as SlideObjectView | null) : undefined;
    const droppable = view?.decorators.droppable as Droppable | undefined;
    // Both resuming and showing the layer lead here, and this keeps the object from being
    // registered twice with the same droppable.
    if (droppable === this.dropParent) return;
    this.dropParent = droppable;
    droppable?.registerRelationship(this);
  }

  private onDragStart(): void {
    this.unParent();
    this.setDepth(takeDragDepth());
    this.view.dragging = true;
    // Last, so that triggers find the object off its old target, at its new depth and marked as
    // dragged.
    this.model.executePlayerEvent('ondragstart');
  }

  private onEnter(target: Droppable): void {
    const other = target.view.props.model;
    // Both ids are set before either event, so triggers on both sides can tell what has met.
    this.model.prop('DragOverId', other.id ?? null);
    other.prop('DragOverId', this.model.id ?? null);
    target.onDragEnter();
    this.model.executePlayerEvent('ondragover');
    other.executePlayerEvent('ondragover');
  }

  private onLeave(target: Droppable): void {
    // When the object passes straight from one target to another, the helper reports the leave
    // first, so this does not wipe out the id of the new one.
    this.model.prop('DragOverId', null);
    target.onDragLeave();
    this.model.executePlayerEvent('ondragout');
    target.view.props.model.executePlayerEvent('ondragout');
  }

  private onDrop(target: Droppable): void {
    const { model } = this;
    const other = target.view.props.model;
    // The object is moved into the target's container and given its place first, so onDropped can
    // arrange it from there.
    this.land(landingOf(other).container);
    target.onDropped(this);
    this.dropParent = target;
    model.prop({ DropTargetId: other.id, DragConnected: other });
  }

  private onDragEnd(): void {
    this.view.dragging = false;
    this.model.executePlayerEvent('ondragend');
    // The helper calls this after onDrop, and onDragStart has cleared the old link, so a
    // dropParent means a landing. A cancelled drag has none and also returns home or stays on its
    // layer.
    if (this.dropParent) return;
    if (this.dragdropData.dragreturn) this.setToInitPosition();
    else this.land(this.model.getLayer());
  }

  /** Stays where it was let go. */
  private land(container: Container): void {
    const { x, y } = this.draggableHelper as DraggableHelper;
    // The parent changes first, because placeOnSlide converts the slide pixels into the space of
    // the parent.
    this.model.reparentChild(container);
    this.placeOnSlide(x, y);
  }

  private placeOnSlide(slideX: number, slideY: number): void {
    const { x, y } = transformHelper.slidePtToParent(this.view, slideX, slideY);
    this.model.prop({ RawXPos: x, RawYPos: y });
  }

  /** What lies in a shuffle group can't rise above what the group itself lies below. */
  private raiseShuffleGroup(depth: number): void {
    const group = this.view.el?.closest<HTMLElement>('.slide-object-shufflegroup');
    const size = group?.querySelector('.group')?.childNodes.length ?? 0;
    // At depth 50 with 12 nodes in the group, the z-index becomes 62. Outside a shuffle group
    // nothing happens.
    if (group) group.style.zIndex = String(depth + size);
  }

  private findTargets(): void {
    const { dragoverids } = this.dragdropData;
    // A window or a slide frame may show other slides on the page.
    const slide = this.model.getSlide();
    const others = getRegisteredDroppables().filter(({ params: { data } }) => {
      const view = data instanceof Droppable && data.view;
      return view && view !== this.view && view.props.model.getSlide() === slide;
    });
    const answers = (test: (target: Droppable) => boolean) =>
      others.filter((target) => test(droppableOf(target)));
    // Hovering and dropping have separate conditions, so a target may answer to one and not the
    // other. Both lists stay fixed until the next grab, even if a target changes its answer
    // meanwhile.
    this.targets = {
      drag: answers(
        (target) => target.isHoverable() && shareAnId(target.dragdropData.dragoverids, dragoverids),
      ),
      drop: answers((target) => target.isDroppable() && target.canDropHere(this)),
    };
  }

  /** Like the choice by boxes, but by the shapes that are drawn. */
  private chooseTarget(phase: DragPhase): DroppableHelper | undefined {
    const { view } = this;
    const held = bitmapHelper.getBounds(view);
    // The boxes sort out cheaply what is hidden or out of reach, before shapes are compared.
    const reached = this.targets[phase]
      .map((target) => ({ target, shape: droppableOf(target).view }))
      .filter(({ shape }) => shape.trulyVisible)
      .map((each) => ({ ...each, most: sharedPixels(held, bitmapHelper.getBounds(each.shape)) }))
      .filter(({ most }) => most > 0);
    const ranking = sortByZIndexReverse(
      reached,
      ({ target }) => target,
      ({ most }) => most,
    );
    const shapes = ranking.map(({ shape }) => shape);
    // Each shape is measured along with those ranked before it: the third one gets the first two
    // through slice(0, 2).
    return bestOf(
      ranking,
      ({ shape }, place) => collisionHelper.getOverlapArea(view, shape, shapes.slice(0, place)),
      ({ most }) => most,
    )?.target;
  }
}

/** Whole ones, of two boxes. Their shapes can't share more. */
function sharedPixels(a: Bounds, b: Bounds): number {
  const common = commonBox(a, b);
  if (!common) return 0;
  const [left, top, right, bottom] = common;
  // Rounded outwards, so parts of pixels count in full. From 10.4 to 20.2 across and 5 to 8.5 down
  // gives 11 * 4 = 44, where the exact area is 34.3.
  return (Math.ceil(right) - Math.floor(left)) * (Math.ceil(bottom) - Math.floor(top));
}

/**
 * The cast holds because findTargets lets through only helpers whose data is a Droppable.
 */
const droppableOf = ({ params }: DroppableHelper): Droppable => params.data as Droppable;
