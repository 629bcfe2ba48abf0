import type { BaseModel } from '../../base/BaseModel.ts';
import { mixin } from '../../base/mixer.ts';
import type { SlideObject } from './SlideObject.ts';

/** The view of a container, which takes in the views of objects. */
export interface ContainerView {
  attachView?(view: object): void;
}

/** Anything that holds objects. A plain group keeps no record of moves: its objects stay. */
export type Container = BaseModel &
  Partial<SlideObjectContainer> & {
    currView?: ContainerView | null;
  };

/**
 * Lets the views of its objects live elsewhere: a dragged item floats above the slide and comes to
 * lie in its drop target. The objects themselves stay where they are in the course, with their
 * paths and their triggers. They ask for the moves themselves.
 */
export interface SlideObjectContainer {
  /** By absolute id: the objects whose views have moved away. Container views read it. */
  detachedChildren: Map<string, { child: SlideObject; newParent: Container }>;
  /** Where the view of the object is now. */
  getChildParent(child: SlideObject): Container;
}

export const slideObjectContainer = mixin<BaseModel & SlideObjectContainer>({
  init() {
    this.detachedChildren = new Map();
  },

  getChildParent(child: SlideObject) {
    return this.detachedChildren.get(child.absoluteId ?? '')?.newParent ?? this;
  },
});

/** Without views the move is only written down, and the container's view makes it later. */
export function reparentChild(container: Container, child: SlideObject, newParent: Container) {
  if (newParent === container) reattachChild(container, child);
  else if (container.detachedChildren) {
    container.detachedChildren.set(child.absoluteId ?? '', { child, newParent });
    attach(child, newParent);
  }
}

/** Back to where the author has placed it. */
export function reattachChild(container: Container, child: SlideObject): void {
  if (container.detachedChildren?.delete(child.absoluteId ?? '')) attach(child, container);
}

function attach(child: SlideObject, container: Container): void {
  if (child.currView) container.currView?.attachView?.(child.currView);
}
