import { events } from '../../base/events.ts';
import { mixin } from '../../base/mixer.ts';
import { pubSub } from '../../base/pubSub.ts';
import { windowManager } from '../../course/windows/windowManager.ts';
import type { CaptionCue } from '../../media/captionFile.ts';
import { type CaptionedView, captionsManager } from '../../media/captionsManager.ts';
import type { BaseView, ViewProps } from '../../view/BaseView.ts';

/** Sends the captions that are due to whoever shows them. */
export interface Captionable {
  /** Looks which cues are due at the medium's present time. */
  adjustCaptions(): void;
  clearCaptions(): void;
}

interface Props extends ViewProps {
  slideVisible?: boolean;
  objectVisible?: boolean;
}

interface Self extends BaseView<Props>, CaptionedView, Captionable {
  /** Seconds. */
  getCurrentTime(): number;
  shownCues: CaptionCue[];
  captionedSlideId: string;
}

export const captionable = mixin<Self>({
  willMount() {
    this.shownCues = [];
  },

  didMount() {
    this.captionedSlideId = currentSlideId();
    captionsManager.mount(this, this.captionedSlideId);
    // What a layer has silenced or hidden can be heard and seen again when that closes.
    const layers = windowManager.getCurrentWindowSlide()?.slideLayers();
    if (layers) this.listenTo(layers, events.layer.HIDDEN, captionsManager.reloadCaptions);
    // The captions on screen have just been taken away. Those still due come again.
    this.listenTo(pubSub, events.slide.STARTED, () => {
      this.shownCues = [];
    });
  },

  willUnmount() {
    this.clearCaptions();
    captionsManager.unmount(this, this.captionedSlideId);
  },

  adjustCaptions() {
    const cues = captionsManager.getCaptions(this.getAssetId());
    const { objectVisible, slideVisible } = this.props;
    if (!cues || !objectVisible || !slideVisible) return;
    if (currentSlideId() !== this.captionedSlideId) return;
    const time = this.getCurrentTime();
    const due = cues.filter(({ startTime, endTime }) => startTime <= time && time <= endTime);
    const former = this.shownCues;
    this.shownCues = due;
    for (const cue of former) if (!due.includes(cue)) pubSub.trigger(events.captions.REMOVE, cue);
    for (const cue of due) if (!former.includes(cue)) pubSub.trigger(events.captions.ADD, cue);
  },

  clearCaptions() {
    for (const cue of this.shownCues.splice(0)) pubSub.trigger(events.captions.REMOVE, cue);
  },
});

const currentSlideId = (): string => windowManager.getCurrentWindowSlide()?.id ?? '';
