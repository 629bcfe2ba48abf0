import { mixin } from '../../base/mixer.ts';
import type { Container } from '../../course/objects/slideObjectContainer.ts';
import type { BaseView } from '../../view/BaseView.ts';
import { transformHelper } from '../geometry/transformHelper.ts';

/** Takes in the views of objects that the model has moved here from another container. */
export interface SlideObjectContainer {
  attachView(child: BaseView): void;
}

interface Self extends BaseView, SlideObjectContainer {
  props: BaseView['props'] & { model: Container; parent?: Partial<SlideObjectContainer> };
}

export const slideObjectContainer = mixin<Self>({
  willMount() {
    const { isInnard, parent } = this.props;
    // Objects are moved to the wrapper, which knows nothing of what is inside.
    if (isInnard && parent) parent.attachView = (child) => this.attachView(child);
  },

  /** Redrawing finds every element where it has placed it. */
  willUpdate() {
    for (const { currView } of movedAway(this)) if (currView) this.attachView(currView);
  },

  didUpdate() {
    for (const { currView, newParent } of movedAway(this)) {
      if (currView) (newParent.currView as Partial<Self> | null)?.attachView?.(currView);
    }
  },

  attachView(child: BaseView) {
    const { contentArea, bg, allAudio } = this.refs as {
      contentArea?: HTMLElement;
      bg?: BaseView | null;
      allAudio?: HTMLElement | null;
    };
    const area = contentArea ?? this.el;
    const isHere = (element?: HTMLElement | null) => element?.parentElement === area;
    const next = [bg?.el, allAudio].find(isHere);
    if (child.el) area?.insertBefore(child.el, next ?? null);
    (child as { reparentedContainer?: BaseView }).reparentedContainer = this;
    transformHelper.setMatrixDirty(child);
  },
});

function movedAway({ props: { model } }: Self) {
  return [...(model.detachedChildren?.values() ?? [])].map(({ child, newParent }) => ({
    currView: child.currView as BaseView | null | undefined,
    newParent,
  }));
}
