/*
 * Equips a slide object's view with decorators as it mounts, one for each way to move that its
 * model allows, and passes the later steps of the view's life on to them. They are chosen once,
 * before the mount, so a model that changes its answer later gets no other decorators until its
 * view is made anew.
 */
import { mixin } from '../../base/mixer.ts';
import type { SlideObject } from '../../course/objects/SlideObject.ts';
import type { BaseView } from '../../view/BaseView.ts';
import {
  type Decorator,
  type DecoratorName,
  decoratorClasses,
  decoratorNames,
} from './decorators.ts';
import type { SlideObjectView } from './SlideObjectView.tsx';

/** Gives a slide object's view the ways to move that its model asks for. */
export interface Decorateable {
  decorators: Partial<Record<DecoratorName, Decorator>>;
  /** Tells each decorator that has a member of that name. */
  callLifeCycleEvent(name: keyof Decorator, ...args: unknown[]): void;
}

export const decorateable = mixin<SlideObjectView>({
  willMount() {
    this.decorators = {};
    for (const name of decoratorNames) {
      // A name without a class is passed over.
      const Class = decoratorClasses[name];
      if (Class && applies[name](this)) this.decorators[name] = new Class(this);
    }
    this.callLifeCycleEvent('onWillMount');
  },

  didMount() {
    this.callLifeCycleEvent('onDidMount');
  },

  didUpdate(...previous: unknown[]) {
    this.callLifeCycleEvent('onDidUpdate', ...previous);
  },

  willUnmount() {
    this.callLifeCycleEvent('onWillUnmount');
  },

  callLifeCycleEvent(name: keyof Decorator, ...args: unknown[]) {
    // Follows the order of `decoratorNames`, since they were added in that order.
    for (const decorator of Object.values(this.decorators)) {
      (decorator[name] as ((...args: unknown[]) => void) | undefined)?.apply(decorator, args);
    }
  },
});

const applies: Record<DecoratorName, (view: SlideObjectView) => boolean> = {
  // Inside a draggable group only the outermost draggable gets a decorator; otherwise one press
  // would drag both.
  draggable: ({ props }) => props.model.isDraggable() && !liesInDraggable(props.parent),
  droppable: ({ props }) => props.model.isDroppable(),
  tweenable: ({ props }) => props.model.isTweenable(),
  slideable: ({ props }) => props.model.isSlideable(),
  rotatable: ({ props }) => props.model.isRotatable(),
};

/** What lies in a draggable group is dragged with it. */
function liesInDraggable(container: BaseView | undefined): boolean {
  // Starts at the parent, so the object's own answer does not count.
  let view = container;
  while (view) {
    const model = view.props.model as SlideObject | undefined;
    // A view further up may have no model, or one that lacks this method.
    if (model?.isDraggable?.()) return true;
    view = view.props.parent as BaseView | undefined;
  }
  return false;
}
