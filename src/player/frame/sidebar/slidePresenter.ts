/*
 * Keeps the presenter of the slide in the main window as state of the view that mixes it in. Each
 * MAIN_CHANGED event replaces both the presenter's id and the video, taken from the slide's
 * presenterRef. The methods then answer from that state, and look the id up in the player's list
 * of presenters when the whole record is wanted.
 */
import type { PresenterRecord, VideoData } from '../../../course-data/index.ts';
import { events } from '../../base/events.ts';
import { mixin } from '../../base/mixer.ts';
import { pubSub } from '../../base/pubSub.ts';
import type { Player } from '../../course/frame/Player.ts';
import type { Slide } from '../../course/slide/Slide.ts';
import type { BaseView } from '../../view/BaseView.ts';

export interface PresenterState {
  presenterId?: string;
  presenterVideo?: VideoData;
}

/** Knows who presents the slide in the main window. */
export interface SlidePresenter {
  hasPresenter(): boolean;
  hasVideo(): boolean;
  getSlidePresenter(): PresenterRecord | undefined;
  getSlidePresenterVideo(): VideoData | undefined;
}

interface Self extends BaseView<{ model: Player }, PresenterState>, SlidePresenter {}

export const slidePresenter = mixin<Self>({
  willMount() {
    this.listenTo(pubSub, events.window.MAIN_CHANGED, (slide?: Slide) => {
      const reference = slide?.get('presenterRef');
      // Both are set together, so a slide without a reference, or no slide, clears what the former
      // one left. The id 'none' counts as no presenter.
      this.setState({
        presenterId: reference?.id === 'none' ? undefined : reference?.id,
        presenterVideo: reference?.videodata,
      });
    });
  },

  hasPresenter() {
    return Boolean(this.props.model.get('presenters')?.length && this.state.presenterId);
  },

  hasVideo() {
    return Boolean(this.state.presenterVideo);
  },

  getSlidePresenter() {
    return this.props.model.get('presenters')?.find(({ id }) => id === this.state.presenterId);
  },

  getSlidePresenterVideo() {
    return this.state.presenterVideo;
  },
});
