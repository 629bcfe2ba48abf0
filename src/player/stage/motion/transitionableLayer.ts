import { mixin } from '../../base/mixer.ts';
import type { Animation } from '../../course/animations/Animation.ts';
import type { BaseView } from '../../view/BaseView.ts';
import { Transition } from './Transition.ts';
import type { AnimatedView } from './TweenHelper.ts';

/** Plays the entrances and exits of a layer. */
export interface TransitionableLayer {
  transition?: Transition;
  /** Calls back when the animation is over. */
  playTransition(animation: Animation, onComplete: () => void): void;
  /** The layer looks as it did before, and nobody is called back. */
  cancelTransition(): void;
}

export const transitionableLayer = mixin<BaseView & AnimatedView & TransitionableLayer>({
  didUpdate() {
    this.transition?.redraw();
  },

  willUnmount() {
    this.cancelTransition();
  },

  playTransition(animation: Animation, onComplete: () => void) {
    this.cancelTransition();
    this.transition = new Transition(this, animation, () => {
      this.transition = undefined;
      onComplete();
    });
    this.transition.start();
  },

  cancelTransition() {
    this.transition?.end();
    this.transition = undefined;
  },
});
