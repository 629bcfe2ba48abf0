/*
 * Gives a slide its two-finger zoom for as long as it is wanted. Starting it ends an earlier one
 * first, so a view holds one at a time, and unmounting ends the last.
 */
import { mixin } from '../../base/mixer.ts';
import type { Slide } from '../../course/slide/Slide.ts';
import type { BaseView } from '../../view/BaseView.ts';
import { isMobileSlide } from '../../view/dom/slideObjectUtils.ts';
import { type PinchContainer, PinchZoom } from './PinchZoom.ts';

/** A slide that the learner may zoom with two fingers, once it has come in. */
export interface Pinchzoomable {
  pinch?: PinchZoom;
  initPinchZoom(): void;
  killPinchZoom(): void;
}

interface Self extends BaseView, Pinchzoomable {
  props: BaseView['props'] & {
    model: Slide;
    winScale: number;
    slideContainer?: PinchContainer;
    isMessageWindow?: boolean;
  };
}

export const pinchzoomable = mixin<Self>({
  willUnmount() {
    this.killPinchZoom();
  },

  initPinchZoom() {
    this.killPinchZoom();
    const { slideContainer } = this.props;
    // Without a container, or on a slide that is not a mobile one, `pinch` stays undefined.
    if (slideContainer && isMobileSlide(this)) this.pinch = new PinchZoom(this, slideContainer);
  },

  killPinchZoom() {
    this.pinch?.destroy();
    // Cleared so that a second call destroys nothing twice.
    this.pinch = undefined;
  },
});
