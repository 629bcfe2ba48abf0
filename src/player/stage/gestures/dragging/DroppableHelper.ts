import type { BaseView } from '../../../view/BaseView.ts';

export interface DropParams {
  /** Answers for the target: a decorator of free drag and drop, or the view of a drop area. */
  data: unknown;
  view?: BaseView;
}

const registered = new Set<DroppableHelper>();

/** Every place on the page that something can be dropped on. */
export const getRegisteredDroppables = (): readonly DroppableHelper[] => [...registered];

/** An element that something can be dropped on, until it is unregistered. */
export class DroppableHelper {
  constructor(
    readonly el: HTMLElement | SVGElement,
    readonly params: DropParams,
  ) {
    registered.add(this);
  }

  /** On the screen. */
  getBounds(): DOMRect {
    return this.el.getBoundingClientRect();
  }

  /** Nothing for an element that has none of its own. */
  getZIndex(): number | undefined {
    const depth = Number.parseInt(this.el.style.zIndex, 10);
    return Number.isNaN(depth) ? undefined : depth;
  }

  unregister(): void {
    registered.delete(this);
  }
}
