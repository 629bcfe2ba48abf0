/*
 * Ties a swipe to the life of a slide's view: made before mounting, started once there is an
 * element to listen on, and destroyed at the end.
 */
import { mixin } from '../../base/mixer.ts';
import type { BaseView } from '../../view/BaseView.ts';
import { isMobileSlide } from '../../view/dom/slideObjectUtils.ts';
import { Swipe, type SwipeContainer, type SwipedView } from './Swipe.ts';

/** A slide that a finger can turn, like a page. */
export interface Swipeable {
  swipe?: Swipe;
}

interface Self extends BaseView, Swipeable {
  props: BaseView['props'] & {
    slideContainer?: SwipeContainer & { props: { lightboxed?: boolean } };
    isMessageWindow?: boolean;
  };
}

export const swipeable = mixin<Self>({
  willMount() {
    const { slideContainer } = this.props;
    const isInMainWindow = slideContainer && !slideContainer.props.lightboxed;
    // Slides in a lightbox, or without a container, get no swipe, which is why the later steps
    // allow for none.
    if (isInMainWindow && isMobileSlide(this)) this.swipe = new Swipe(this as SwipedView);
  },

  didMount() {
    if (this.el) this.swipe?.start(this.el);
  },

  willUnmount() {
    this.swipe?.destroy();
  },
});
