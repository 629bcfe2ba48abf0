import { events } from '../../base/events.ts';
import { mixin } from '../../base/mixer.ts';
import { pubSub } from '../../base/pubSub.ts';
import type { Slide } from '../../course/slide/Slide.ts';
import type { SlideVisit } from '../../course/slide/SlideVisit.ts';
import type { BaseView, ViewProps } from '../../view/BaseView.ts';
import { takeSwiped } from '../gestures/Swipe.ts';
import { Transition } from './Transition.ts';
import type { AnimatedView } from './TweenHelper.ts';

/**
 * Brings a slide in over the one before it. A wipe works the other way round: it takes the slide
 * before away from over the new one.
 */
export interface TransitionableSlide {
  transition?: Transition;
  transitionIn(onComplete: () => void): void;
  /** Ends a running transition at once. */
  forceTransition(): void;
}

interface Props extends ViewProps {
  model: Slide;
  winScale: number;
  transitionComplete?(): void;
  onSlideStarted?(): void;
}

type Motion = Omit<AnimatedView, 'props' | 'el'>;

interface Self extends BaseView<Props, { transitionDepth: number }>, TransitionableSlide, Motion {
  visit: SlideVisit;
  initPinchZoom(): void;
  killPinchZoom(): void;
  /** Ends the transition, with all that follows from its end. Missing once that has happened. */
  complete?(): void;
}

/** Above all that a slide holds: the z-index of the slide that was last wiped away. */
let wipeDepth = 1000;

export const transitionableSlide = mixin<Self>({
  didMount() {
    // The slide shows when it arrives, with its pictures.
    this.el?.classList.add('transparent');
  },

  didUpdate() {
    this.transition?.redraw();
  },

  willUnmount() {
    this.transition?.end();
  },

  transitionIn(onComplete: () => void) {
    this.el?.classList.remove('transparent');
    this.complete = () => {
      this.complete = undefined;
      this.transition?.end();
      this.transition = undefined;
      onComplete();
      this.initPinchZoom();
      this.props.onSlideStarted?.();
      this.props.transitionComplete?.();
    };
    const former = this.visit.former?.stage as Self | undefined;
    this.transition = transitionOf(this, former);
    if (this.transition) this.transition.start();
    else this.complete();
  },

  forceTransition() {
    this.complete?.();
  },
});

/** None for a slide that a finger has brought, nor for one inside a frame, which holds the clock. */
function transitionOf(view: Self, former?: Self): Transition | undefined {
  const { model, slideFrame } = view.props;
  const animation = model.getTransitionAnimation();
  const isWipe = animation?.isWipe === true;
  if (takeSwiped() || slideFrame || !animation || (isWipe && !former)) return undefined;
  const { duration } = animation.getConfig();
  pubSub.trigger(events.slide.TRANSITION_STARTED, model.id ?? '', animation.id ?? '', duration);
  const complete = () => view.complete?.();
  if (!isWipe || !former) return new Transition(view, animation, complete, former);
  former.killPinchZoom();
  wipeDepth += 1;
  former.setState({ transitionDepth: wipeDepth });
  return new Transition(former, animation, complete);
}
