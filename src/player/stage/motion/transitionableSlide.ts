import { mixin } from '../../base/mixer.ts';
import type { BaseView } from '../../view/BaseView.ts';

/** Brings a slide in. Animations are not played yet: every slide is there at once. */
export interface TransitionableSlide {
  transitionIn(onComplete: () => void): void;
  /** Ends a running transition at once. */
  forceTransition(): void;
}

interface Self extends BaseView, TransitionableSlide {
  props: BaseView['props'] & { transitionComplete?(): void; onSlideStarted?(): void };
}

export const transitionableSlide = mixin<Self>({
  didMount() {
    // The slide shows when it arrives, with its pictures.
    this.el?.classList.add('transparent');
  },

  transitionIn(onComplete: () => void) {
    this.el?.classList.remove('transparent');
    onComplete();
    this.props.onSlideStarted?.();
    this.props.transitionComplete?.();
  },

  forceTransition() {},
});
