import { mixin } from '../../base/mixer.ts';
import type { Slide } from '../../course/Slide.ts';
import type { BaseView } from '../../view/BaseView.ts';

/**
 * Brings a slide in over the one before it, which goes when the new one is there. Animations are
 * not played yet: every slide is there at once.
 */
export interface TransitionableSlide {
  /** The slide that leaves; forgotten once it is gone. */
  prevSlide?: OutgoingSlide;
  transitionIsComplete: boolean;
  /** The slide before stands still from now on. */
  setPrevSlide(slideView: OutgoingSlide): void;
  transitionIn(onComplete: () => void): void;
  /** Ends a running transition at once. */
  forceTransition(): void;
  transitionComplete(): void;
}

type OutgoingSlide = BaseView & {
  props: { model: Slide };
  trulyVisible?: boolean;
  killSlide(): void;
};

interface Self extends BaseView, TransitionableSlide {
  props: BaseView['props'] & { transitionComplete?(): void };
  completeHook(): void;
}

export const transitionableSlide = mixin<Self>({
  didMount() {
    this.transitionIsComplete = false;
    this.completeHook = () => {};
    // The slide shows when it arrives, with its pictures.
    this.el?.classList.add('transparent');
  },

  /** A slide that goes before it has come in takes along the one that it was to replace. */
  willUnmount() {
    this.prevSlide?.killSlide();
  },

  setPrevSlide(slideView: OutgoingSlide) {
    this.prevSlide = slideView;
    slideView.props.model.slideLayers().pauseAll(true);
  },

  transitionIn(onComplete: () => void) {
    this.completeHook = onComplete;
    this.el?.classList.remove('transparent');
    this.transitionComplete();
  },

  forceTransition() {},

  transitionComplete() {
    this.transitionIsComplete = true;
    const leaving = this.prevSlide;
    this.prevSlide = undefined;
    leaving?.killSlide();
    this.completeHook();
    this.props.transitionComplete?.();
  },
});
