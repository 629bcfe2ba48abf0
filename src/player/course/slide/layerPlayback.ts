import type { ActionOf } from '../../../course-data/index.ts';
import { events } from '../../base/events.ts';
import { mixin } from '../../base/mixer.ts';
import { pubSub } from '../../base/pubSub.ts';
import { resolver } from '../../base/resolver.ts';
import type { SlideObject } from '../objects/SlideObject.ts';
import type { Eventable } from '../triggers/eventable.ts';
import type { Slide } from './Slide.ts';
import type { SlideLayer } from './SlideLayer.ts';
import type { SlideLayers } from './SlideLayers.ts';

type Medium = Eventable & Pick<SlideObject, 'film'>;

/** Plays a timeline of its own. That of the base layer may have to wait for layers above it. */
export interface LayerPlayback {
  /** Of the base layer: the open layers that hold its timeline. */
  baseLayerPauses: Set<SlideLayer>;
  /** It was playing when the first of them opened. */
  shouldPlayOnCloseLayer: boolean;
  /**
   * It was not, and these played on all the same: how each goes on, a sound or film by its model. So do
   * those that played when the learner left a layer that waits for them.
   */
  interrupted: Map<object, () => void>;

  pauseTimeline(skipsRender?: boolean): void;
  resumeTimeline(): void;
  /** Nothing lies over it any more, and the learner is there. */
  endInterruption(): void;
  /** Its timeline plays, unless it has come back to where a cue had paused it for the learner. */
  playOrWait(): void;
  /** Gives the frame's playback controls the timeline of a layer. */
  setActiveTimeline(action: ActionOf<'setactivetimeline'>): void;
  getIsTimelinePlaying(): boolean;
  getHasTimelineStarted(): boolean;
  getHasTimelineFinished(): boolean;
  getIsTimelinePaused(): boolean;
  /** Of the base layer: an open layer holds its timeline until it closes. */
  pauseTimelineFromLayer(layer: SlideLayer): void;
  resumeTimelineFromLayer(layer: SlideLayer): void;
  /** What lies over it holds nothing any more. */
  freeTimeline(): void;
  /** It had stopped before a layer opened that holds it, and stays so when that closes. */
  isHeldBack(): boolean;
  /** It waits for those layers, and with it whatever plays on now. */
  holdTimeline(): void;
  isTimelineLayerPlayable(): boolean;
  /** Of the base layer: at once, or when the last layer that holds its timeline has closed. */
  playWhenFree(): void;
  onPauseAnimations(): void;
  /** The layer's own timeline plays on. */
  pauseVideos(): void;
  /** The layer begins anew, with what the course has paused. Its first cues may pause that again. */
  releaseFilms(): void;
  onTimelineComplete(): void;
  runEndTriggers(): void;
  /** One of its sounds or films is over. */
  onMediumComplete(medium: Medium): void;
}

export const layerPlayback = mixin<SlideLayer>({
  init() {
    this.baseLayerPauses = new Set();
    this.shouldPlayOnCloseLayer = false;
    this.interrupted = new Map();
  },

  pauseTimeline(skipsRender?: boolean) {
    this.timeline().pause(skipsRender);
  },

  resumeTimeline() {
    if (!this.isOpen && !this.isBaseLayer()) return;
    pubSub.trigger(events.timeline.CURRENT_TIMELINE, this.timeline());
    this.timeline().play();
  },

  endInterruption() {
    const { interrupted } = this;
    this.interrupted = new Map();
    for (const goOn of interrupted.values()) goOn();
  },

  playOrWait() {
    if (this.timeline().isHalted()) this.endInterruption();
    else this.timeline().play();
  },

  setActiveTimeline({ objRef }: ActionOf<'setactivetimeline'>) {
    // Seen from the layer itself: the parent of the base layer is the slide.
    const found = resolver.resolvePath<SlideLayer | Slide>(String(objRef.value), this);
    if (!found) return;
    const layer = 'isSlide' in found ? found.getBaseLayer() : found;
    this.trigger(events.timeline.CHANGED, layer.timeline());
    pubSub.trigger(events.layer.TIMELINE_ACTIVATED, layer);
  },

  getIsTimelinePlaying() {
    return this.timeline().isPlaying();
  },

  getHasTimelineStarted() {
    return this.timeline().hasStarted();
  },

  getHasTimelineFinished() {
    return this.timeline().hasFinished();
  },

  getIsTimelinePaused() {
    const timeline = this.timeline();
    if (timeline.isPlaying() || timeline.isWaiting) return false;
    // One that comes back has yet to play from where the learner had left it.
    return timeline.isHalted() || (timeline.hasStarted() && timeline.hasPlayed);
  },

  pauseTimelineFromLayer(layer: SlideLayer) {
    if (!this.isBaseLayer()) return;
    this.baseLayerPauses.add(layer);
    if (this.baseLayerPauses.size === 1) this.holdTimeline();
  },

  holdTimeline() {
    this.shouldPlayOnCloseLayer = !this.getIsTimelinePaused();
    if (!this.shouldPlayOnCloseLayer) {
      this.timeline().trigger(events.timeline.HELD, (goOn, medium = goOn) =>
        this.interrupted.set(medium, goOn),
      );
    }
    this.pauseTimeline();
  },

  resumeTimelineFromLayer(layer: SlideLayer) {
    if (!this.isBaseLayer()) return;
    this.baseLayerPauses.delete(layer);
    if (!this.isTimelineLayerPlayable()) return;
    if (this.shouldPlayOnCloseLayer) this.resumeTimeline();
    this.endInterruption();
  },

  freeTimeline() {
    this.baseLayerPauses.clear();
    this.interrupted.clear();
  },

  isHeldBack() {
    return !this.isTimelineLayerPlayable() && !this.shouldPlayOnCloseLayer;
  },

  isTimelineLayerPlayable() {
    return this.baseLayerPauses.size === 0;
  },

  playWhenFree() {
    // First it goes where it is to start: until then it may seem to wait at the place of an earlier pause.
    // A pause at the start itself has no say, as when the slide comes in.
    this.timeline().render();
    if (this.isTimelineLayerPlayable()) this.playOrWait();
    else if (!this.timeline().isHalted()) this.shouldPlayOnCloseLayer = true;
  },

  onPauseAnimations() {
    this.pauseTimeline(true);
  },

  pauseVideos() {
    for (const object of this.objectIndex) {
      if (object.isKind('video')) object.trigger(events.layer.PAUSE_TIMELINE);
    }
  },

  releaseFilms() {
    for (const { film } of this.objectIndex) film?.release();
  },

  onTimelineComplete() {
    pubSub.trigger(
      events.preview.NOTIFY,
      this.isBaseLayer() ? 'PREVIEW_SLIDE_COMPLETE' : 'PREVIEW_SLIDELAYER_COMPLETE',
    );
    this.runEndTriggers();
  },

  runEndTriggers() {
    (this.getClosestThisRef() as SlideLayer | Slide).executePlayerEvent('ontimelinecomplete');
    (this.collection as unknown as SlideLayers | undefined)?.checkTimelines(this.isBaseLayer());
  },

  onMediumComplete(medium: Medium) {
    const { isOpen } = this;
    const slide = this.getSlide();
    const wasLeaving = slide.visit?.isLeaving;
    medium.executePlayerEvent('onmediacomplete');
    if (isOpen && !this.isOpen) this.hasClosedItself = true;
    const hasLedOn = slide.visit?.isLeaving && !wasLeaving;
    if (hasLedOn && this.isBaseLayer() && medium.film?.followsSlide()) slide.filmHasLedOn = true;
  },
});
