import type { DragDrop } from '../../../../course-data/index.ts';
import { Observable } from '../../../base/Observable.ts';
import { shuffled } from '../../../base/shuffled.ts';
import {
  type DropLayout,
  type DropSpace,
  dropLayouts,
  type ItemBox,
  type Quadrant,
} from '../../../course/objects/dropLayouts.ts';
import type { SlideObject } from '../../../course/objects/SlideObject.ts';
import type { Container } from '../../../course/objects/slideObjectContainer.ts';
import { transformHelper } from '../../geometry/transformHelper.ts';
import type { Decorator } from '../../objects/decorators.ts';
import type { SlideObjectView } from '../../objects/SlideObjectView.tsx';
import type { Draggable } from './Draggable.ts';
import { DroppableHelper } from './DroppableHelper.ts';

const QUADRANTS: readonly Quadrant[] = [
  [-1, -1],
  [1, -1],
  [-1, 1],
  [1, 1],
];

/** Takes what the learner drops on an object, and lays it out as the author says. */
export class Droppable implements Decorator {
  /** In their order. */
  private dropChildren: readonly Draggable[] = [];
  /** Where they lay before they made room for the item that is held over them. */
  private positionSnapshot?: readonly ItemBox[];
  private quadrants: Quadrant[] = [];
  private droppableHelper?: DroppableHelper;
  private readonly listener = new Observable();
  readonly dragdropData: DragDrop;
  private readonly layout: DropLayout;

  constructor(readonly view: SlideObjectView) {
    this.dragdropData = view.props.model.dragdrop() ?? {};
    // What a later tool may ask for lies where it is dropped.
    this.layout = dropLayouts[this.dragdropData.droptype ?? 'free'] ?? dropLayouts.free;
  }

  onDidMount(): void {
    const { view } = this;
    this.droppableHelper = new DroppableHelper(view.el as HTMLElement, { data: this, view });
    this.listener.listenTo(view.props.model, 'resume:reset', () => {
      this.dropChildren = [];
    });
  }

  onWillUnmount(): void {
    this.droppableHelper?.unregister();
    this.listener.stopListening();
  }

  isDroppable(): boolean {
    return this.dragdropData.dropenabled === true;
  }

  isHoverable(): boolean {
    return this.dragdropData.dragoverenabled === true;
  }

  canDropHere(item: Draggable): boolean {
    return shareAnId(this.dragdropData.dragdropids, item.dragdropData.dragdropids);
  }

  onDragEnter(): void {
    this.positionSnapshot = this.boxes();
  }

  onDragLeave(): void {
    this.positionSnapshot = undefined;
    this.reflow();
  }

  /** The others make room. */
  onDragOver(item: Draggable): void {
    if (this.canDropHere(item)) this.place(this.withAdded(item).items, undefined, item);
  }

  onDropped(item: Draggable): void {
    if (!this.canDropHere(item)) return;
    if (!this.dragdropData.multidrop) {
      // Each one leaves the list as it goes.
      for (const child of [...this.dropChildren]) {
        child.setToInitPosition();
        child.unParent();
      }
    }
    const { items, index } = this.withAdded(item);
    this.positionSnapshot = undefined;
    this.dropChildren = items;
    this.place(items, index);
    // The latest one has come above all others, whatever its place in the pile.
    const depths = items.map((child) => child.depth).sort((a, b) => a - b);
    for (const [place, child] of items.entries()) child.setDepth(depths[place] as number);
  }

  removeDropChild(item: Draggable): void {
    this.forget(item);
    this.reflow();
    const { depth } = landingOf(this.view.props.model);
    this.dropChildren.forEach((child, index) => {
      child.setIndex(index);
      child.setDepth(depth + index + 1);
    });
  }

  /** The item goes, and the others stay as they are. */
  forget(item: Draggable): void {
    this.dropChildren = this.dropChildren.filter((child) => child !== item);
  }

  /** It lay here when the learner left. Items of a free layout have no order. */
  registerRelationship(item: Draggable): void {
    this.dropChildren = [...this.dropChildren, item].sort((a, b) => a.index - b.index);
  }

  reflow(): void {
    this.place(this.dropChildren);
  }

  private withAdded(item: Draggable) {
    const { layout, dropChildren } = this;
    // A target that answers only the drop has made no room.
    const others = this.positionSnapshot ?? this.boxes();
    const wanted = layout.getPlacementIndex(this.space, item.getBounds(true), others);
    const index = Math.min(wanted, dropChildren.length);
    const items = [...dropChildren.slice(0, index), item, ...dropChildren.slice(index)];
    return { items, index };
  }

  private boxes(): ItemBox[] {
    return this.dropChildren.map((child) => child.getBounds());
  }

  /** An item that is still held stays in the learner's hand. */
  private place(items: readonly Draggable[], added?: number, held?: Draggable): void {
    const boxes = items.map((item) => item.getDroppedItem());
    for (const { item, x, y, index } of this.layout.reflow(this.space, boxes, added)) {
      const child = items[item];
      if (child !== held) child?.placeInOrder(x, y, index);
    }
  }

  private get space(): DropSpace {
    const { view, dragdropData } = this;
    const { model } = view.props;
    return {
      ...transformHelper.parentPtToSlide(view, model.prop('RawXPos'), model.prop('RawYPos')),
      width: model.prop('width'),
      data: dragdropData,
      takeQuadrant: () => {
        if (this.quadrants.length === 0) this.quadrants = shuffled(QUADRANTS);
        return this.quadrants.pop() as Quadrant;
      },
    };
  }
}

interface Landing {
  container: Container;
  /** What comes to lie there has to be above this. */
  depth: number;
}

/** Where the view of what is dropped on the object goes. A plain group takes nothing in. */
export function landingOf(object: SlideObject): Landing {
  const container = object.getParentContainer();
  if (container.detachedChildren) return { container, depth: object.prop('depth') };
  return landingOf(container as SlideObject);
}

/** What a pair of an item and a target has in common. */
export const shareAnId = (ids: readonly string[] = [], others: readonly string[] = []): boolean =>
  ids.some((id) => others.includes(id));
