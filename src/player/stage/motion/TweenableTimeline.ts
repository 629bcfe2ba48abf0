import { events } from '../../base/events.ts';
import { Observable } from '../../base/Observable.ts';
import type { Motion } from '../../course/animations/Motion.ts';
import type { SlideObject } from '../../course/objects/SlideObject.ts';
import type { Slide } from '../../course/slide/Slide.ts';
import type { SlideLayer } from '../../course/slide/SlideLayer.ts';
import { Timeline } from '../../course/slide/Timeline.ts';
import type { AnimationTimeline } from '../../time/AnimationTimeline.ts';

interface AnimatedView {
  props: { model?: object };
  /** Takes over what the animation has come to. */
  updateFromTween?(): void;
}

/**
 * Ties a running animation to the timeline of its layer. One that a cue has started is a part of
 * the cue's timeline and is sought with it. One that the learner has started runs by itself; it stops
 * and goes on with the timeline, and a seek leaves it where it is. So does one that a cue of another
 * layer has started, once that has closed.
 */
export class TweenableTimeline {
  /** It is a part of the timeline whose cue has started it. */
  private timelineControlled = false;
  /** The animation, while it runs by itself. */
  actionTimeline?: AnimationTimeline;
  /** It was running when the learner took hold of the seek bar. */
  playOnSeekEnd = true;
  private layerTimeline?: Timeline;
  private readonly listener = new Observable();

  constructor(
    private readonly view: AnimatedView,
    private readonly timeline: AnimationTimeline,
    label?: string,
    private readonly motion: Partial<Motion> = {},
  ) {
    const around = timelineAround(view);
    const cued = Timeline.getTimelineFromLabel(label ?? '');
    motion.isBelowLayer = cued !== around && around?.getLayer().isTimelineLayerPlayable() === false;
    if (label === undefined) {
      this.runAlone();
      return;
    }
    this.timelineControlled = true;
    this.layerTimeline = cued;
    cued?.addChildTimeline(timeline, label);
    if (cued && cued !== around) {
      this.listener.listenToOnce(cued.getLayer(), events.layer.HIDDEN, () => this.runAlone());
    }
  }

  /** A cue of the slide itself has started it, not one of a layer. */
  get isOfSlide(): boolean {
    const layer = this.layerTimeline?.parent as SlideLayer | undefined;
    return this.timelineControlled && layer?.isBaseLayer() === true;
  }

  /** Ends the animation. The object keeps the last look of an entrance, and loses that of an exit. */
  destroy(toEnd = false): void {
    if (this.timelineControlled) this.layerTimeline?.removeChildTimeline(this.timeline);
    this.actionTimeline = undefined;
    if (this.motion.isHide) this.timeline.reset();
    else if (toEnd) this.timeline.progress(1, true);
    this.timeline.kill();
    this.view.updateFromTween?.();
    this.listener.stopListening();
  }

  private runAlone(): void {
    const { timeline } = this;
    this.layerTimeline?.removeChildTimeline(timeline);
    this.timelineControlled = false;
    this.layerTimeline = timelineAround(this.view);
    this.actionTimeline = timeline;
    timeline.seek(timeline.time());
    timeline.play();
    this.follow();
  }

  /** While the learner seeks, only the start and the end of that count. */
  private follow(): void {
    const { layerTimeline } = this;
    if (!layerTimeline) return;
    this.listener.listenTo(layerTimeline, {
      [events.timeline.PLAYING]: () => {
        if (!layerTimeline.isSeeking) this.actionTimeline?.play();
      },
      [events.timeline.PAUSED]: () => {
        const goesOn = this.motion.isBelowLayer && layerTimeline.isComingIn();
        if (!layerTimeline.isSeeking && !goesOn) this.actionTimeline?.pause();
      },
      [events.timeline.HELD]: (keep) => {
        this.motion.isBelowLayer = false;
        if (this.actionTimeline?.isActive()) keep(() => this.actionTimeline?.play());
      },
      [events.timeline.SEEK_START]: () => {
        this.playOnSeekEnd = this.actionTimeline?.isActive() ?? false;
        this.actionTimeline?.pause();
      },
      [events.timeline.SEEK_END]: () => {
        if (this.playOnSeekEnd) this.actionTimeline?.play();
      },
    });
  }
}

/** A slide itself moves with what its playback controls show. */
function timelineAround({ props: { model } }: AnimatedView): Timeline | undefined {
  const animated = model as SlideObject | SlideLayer | Slide | undefined;
  if (!animated) return undefined;
  if ('isSlide' in animated) return animated.currentTimeline();
  return 'isSlideLayer' in animated ? animated.timeline() : animated.getLayer().timeline();
}
