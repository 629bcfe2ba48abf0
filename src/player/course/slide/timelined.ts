import { events } from '../../base/events.ts';
import { mixin } from '../../base/mixer.ts';
import type { Slide } from './Slide.ts';
import type { SlideLayer } from './SlideLayer.ts';
import type { Timeline } from './Timeline.ts';

/**
 * Plays one timeline at a time, as far as the frame's controls go: the base layer's, unless an
 * action has chosen another layer's.
 */
export interface Timelined {
  /** Layers whose timelines have come to their end while current: their places, in that order. */
  layerTimelinesCompleted: number[];

  setCurrentTimeline(timeline?: Timeline): void;
  /** The base layer's timeline becomes the current one. */
  resetCurrentTimeline(): void;
  getCurrentTimelineLayer(): SlideLayer | undefined;
  currentTimelineCompletedOnce(): boolean;
  onResetCurrentTimeline(): void;
  onCurrentTimelineComplete(): void;
  /** Something lies over the slide: all that plays there waits. */
  onPauseTimeline(): void;
  onPlayTimeline(): void;
}

const { RESET, COMPLETE } = events.timeline;

export const timelined = mixin<Slide>({
  init() {
    this.layerTimelinesCompleted = [];
  },

  setCurrentTimeline(timeline?: Timeline) {
    const former = this.currentTimeline();
    if (former) {
      this.stopListening(former, RESET, this.onResetCurrentTimeline);
      this.stopListening(former, COMPLETE, this.onCurrentTimelineComplete);
    }
    this.currentTimeline(timeline as Timeline);
    if (!timeline) return;
    this.listenTo(timeline, RESET, this.onResetCurrentTimeline);
    this.listenTo(timeline, COMPLETE, this.onCurrentTimelineComplete);
    // A stub may say that its timeline lasts no time at all.
    if (this.isLoaded() && timeline.hasFinished()) this.onCurrentTimelineComplete();
    this.trigger(events.slide.CURRENT_TIMELINE, timeline);
  },

  resetCurrentTimeline() {
    this.setCurrentTimeline(this.getBaseLayer()?.timeline());
  },

  getCurrentTimelineLayer() {
    return this.currentTimeline()?.parent as SlideLayer | undefined;
  },

  currentTimelineCompletedOnce() {
    return this.layerTimelinesCompleted.includes(placeOfCurrent(this));
  },

  /** Of the base layer: everything starts again. Of another layer: that one alone does. */
  onResetCurrentTimeline() {
    const layer = this.getCurrentTimelineLayer() ?? this.getBaseLayer();
    const isOfSlide = layer.isBaseLayer();
    if (isOfSlide ? this.resume() : layer.shouldResume()) {
      // Brought back as it was, it would stand at the very end from which the learner replays it.
      layer.releaseFilms();
      layer.timeline().seek(0);
      // They want to see it, also below a layer that held it.
      layer.freeTimeline();
      if (isOfSlide) this.beginPlayback();
      else layer.timeline().play();
      return;
    }
    if (isOfSlide) {
      this.restart();
      return;
    }
    layer.prepareResumeData();
    layer.resetBeforeView();
    layer.applyResumeData();
    layer.timeline().play();
  },

  onCurrentTimelineComplete() {
    const place = placeOfCurrent(this);
    if (!this.layerTimelinesCompleted.includes(place)) this.layerTimelinesCompleted.push(place);
  },

  onPauseTimeline() {
    // A layer that is coming in begins to play with this, and waits with the others.
    this.slideLayers().completeTransitions();
    this.visit?.cover(true);
  },

  onPlayTimeline() {
    this.visit?.cover(false);
  },
});

const placeOfCurrent = (slide: Slide): number =>
  slide.slideLayers().indexOf(slide.getCurrentTimelineLayer() as SlideLayer);
