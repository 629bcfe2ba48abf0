/*
 * Zooms a view onto a region whenever its model sends a zoompan event. The mixin keeps the latest
 * zoom, ends it before the next one begins or the view unmounts, and has it redrawn after each
 * update. A zoom puts a tween of the whole slide and, if the action names an image, a still
 * picture on one timeline, so that seeking moves both together.
 */
import type { ActionOf } from '../../../course-data/index.ts';
import { mixin } from '../../base/mixer.ts';
import type { ActionContext } from '../../course/actions/ActionContext.ts';
import { buildConfig } from '../../course/animations/animationConfig.ts';
import type { Slide } from '../../course/slide/Slide.ts';
import { assetManager } from '../../media/assetManager.ts';
import { AnimationTimeline } from '../../time/AnimationTimeline.ts';
import type { Seekable } from '../../time/Seekable.ts';
import type { BaseView } from '../../view/BaseView.ts';
import { lookOfSlide } from './look.ts';
import { TweenableTimeline } from './TweenableTimeline.ts';
import { type AnimatedView, TweenHelper } from './TweenHelper.ts';
import { zoomAnimation } from './zoomRegion.ts';

type ZoomAction = ActionOf<'zoompan'>;

/** Shows the part of the slide that the author has chosen, from one zoom to the next. */
export interface Zoompanable {
  /**
   * Stays set after the slide has come to rest, so that a later update can redraw the zoom.
   */
  zoom?: Zoom;
}

export const zoompanable = mixin<BaseView & AnimatedView & Zoompanable>({
  willMount() {
    type Request = { action: ZoomAction; event: ActionContext };
    this.listenTo(this.props.model, 'zoompan', ({ action, event }: Request) => {
      // Without an element there is nothing to move, so the request is dropped and the former zoom
      // stays.
      if (!this.el) return;
      // Must come before the new zoom is made, so that two zooms do not drive the same view.
      this.zoom?.end();
      this.zoom = new Zoom(this, action, event.timelineLabel);
    });
  },

  didUpdate() {
    this.zoom?.tween.redraw();
  },

  willUnmount() {
    this.zoom?.end();
  },
});

class Zoom {
  readonly tween: TweenHelper;
  private readonly picture?: StillPicture;
  private readonly tweenableTimeline: TweenableTimeline;

  constructor(view: AnimatedView, action: ZoomAction, label?: string) {
    const { size } = lookOfSlide(view.props.model as Slide);
    // The record holds plain numbers only, so no expression in it needs looking up.
    const config = buildConfig(zoomAnimation(action, size), () => undefined);
    this.tween = new TweenHelper(view, config);
    // Both a missing id and -1 mean that there is no picture.
    const { staticimageassetid = -1 } = action;
    const url = staticimageassetid === -1 ? undefined : urlOf(staticimageassetid);
    if (url) this.picture = new StillPicture(view, action, url);
    const timeline = new AnimationTimeline({
      tweens: this.picture ? [this.tween, this.picture] : [this.tween],
    });
    this.tweenableTimeline = new TweenableTimeline(view, timeline, label);
  }

  /** The next one goes on from here. */
  end(): void {
    this.tweenableTimeline.destroy(true);
  }
}

const urlOf = (assetId: number): string | undefined =>
  assetManager.getAsset(String(assetId))?.url();

/** A sharper picture of the region, there as long as the slide stands still on it. */
class StillPicture implements Seekable {
  private readonly image = new Image();

  constructor(
    private readonly view: AnimatedView,
    private readonly action: ZoomAction,
    url: string,
  ) {
    const { size } = lookOfSlide(view.props.model as Slide);
    const { xPos, yPos, width, height } = action;
    const percent = (length: number, whole: number) => `${(length / whole) * 100}%`;
    // Loading starts with the zoom, ahead of the moment the picture is needed.
    this.image.src = url;
    this.image.alt = '';
    Object.assign(this.image.style, {
      position: 'absolute',
      left: percent(xPos, size.width),
      top: percent(yPos, size.height),
      width: percent(width, size.width),
      height: percent(height, size.height),
    });
  }

  totalTime(): number {
    // As long as the zoom itself, so the picture is due just when the motion ends.
    return this.action.duration;
  }

  stepAnimation(ms: number): void {
    // Also takes the picture away again when the timeline is moved back into the motion.
    if (ms < this.action.duration) this.reset();
    else if (!this.image.isConnected) {
      // A picture already in the document is not appended again at each step. If the container is
      // not there, a later step tries again.
      this.view.el?.querySelector('.zoom-bg-container')?.append(this.image);
    }
  }

  reset(): void {
    this.image.remove();
  }

  kill(): void {
    this.image.remove();
  }
}
