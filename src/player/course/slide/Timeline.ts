import type { TimelineCue, TimelineRecord } from '../../../course-data/index.ts';
import { BaseModel } from '../../base/BaseModel.ts';
import { events } from '../../base/events.ts';
import { type Accessors, extend } from '../../base/extend.ts';
import { uniqueId } from '../../base/uniqueId.ts';
import { clamp } from '../../base/utils.ts';
import { AnimationTimeline } from '../../time/AnimationTimeline.ts';
import type { ActionContext } from '../actions/ActionContext.ts';
import { type Replay, replays } from '../actions/replay.ts';
import { ReturnReplay, type Wish } from '../resume/ReturnReplay.ts';
import { Chunk } from '../resumeText/Chunk.ts';
import { actionManager } from '../triggers/actionManager.ts';
import type { Slide } from './Slide.ts';
import type { SlideLayer } from './SlideLayer.ts';
import { type SeekDrag, seekDrag } from './seekDrag.ts';

export type PlaybackState = 'playing' | 'paused' | 'ended';

const shorthand = ['duration', 'events'] as const;

export interface Timeline extends Accessors<Partial<TimelineRecord>, typeof shorthand>, SeekDrag {}

/** By the label of a cue: the timeline that it belongs to. */
const owners = new Map<string, Timeline>();

/**
 * What a layer plays: its cues run their actions in time, and what can be animated moves along.
 * All times are in milliseconds.
 */
export class Timeline extends BaseModel<Partial<TimelineRecord>> {
  static {
    extend(this, {
      mixins: [seekDrag],
      shorthand,
      subscriptions: {
        [events.detection.VISIBILITY_HIDDEN]: 'onPageHidden',
        [events.detection.VISIBILITY_SHOWN]: 'onPageShown',
        [events.player.CLOSING]: 'onPlayerClosing',
      },
      shortEvents: { self: { 'change:duration': 'updateDuration' } },
    });
  }

  /** Keeps the time. Nothing once the timeline is killed. */
  declare timeline?: AnimationTimeline;
  declare labels: string[];
  /** The end has been announced since the last seek. */
  declare completed: boolean;
  /** Where the timeline stood before the last seek. */
  declare beforeSeekTime: number;
  /** Where it is to start, and whether it has yet to go there. */
  declare resetValue: number;
  declare renderDirty: boolean;
  /** Since it was given that place. */
  declare hasPlayed: boolean;
  /** What happens now is its own doing: cues run, animations move, the end is reached. */
  declare isActing: boolean;
  /** Its cues only show what is there. */
  declare private replay?: Replay;
  /** Its cues up to a time have run before, and this decides what they still do. */
  declare private overlooked?: { until: number; replay: Replay };
  /** It is to play as soon as somebody sees its slide. */
  declare isWaiting: boolean;
  /** The learner looks at another tab. */
  declare private isPageHidden: boolean;

  override initialize(): void {
    this.timeline = new AnimationTimeline({
      onUpdate: () => this.update(),
      onUpdating: (update) => this.act(update),
    });
    this.labels = [];
    this.completed = false;
    this.beforeSeekTime = 0;
    this.isWaiting = false;
    this.isPageHidden = false;
    this.isActing = false;
    this.updateDuration();
    for (const cue of this.events() ?? []) this.addCue(cue);
    this.resetResume();
  }

  /** The timeline that a cue's label belongs to. */
  static getTimelineFromLabel(label: string): Timeline | undefined {
    return owners.get(label);
  }

  /** While nobody sees its slide, it only goes where it is to start, and waits there. */
  play(): void {
    this.hasPlayed = true;
    this.isWaiting = !this.isSeen();
    if (this.isWaiting) {
      this.render();
      return;
    }
    this.timeline?.play();
    this.render();
    this.trigger(events.timeline.PLAYING);
  }

  /** The flag goes to the listeners: true when the learner has pressed the pause button. */
  pause(skipsRender = false, isByLearner?: boolean): void {
    if (!skipsRender) this.render();
    this.isWaiting = false;
    this.timeline?.pause();
    this.trigger(events.timeline.PAUSED, isByLearner);
  }

  togglePlayback(): void {
    if (this.isPlaying() && !this.hasFinished()) this.pause(false, true);
    else this.play();
  }

  /** Shows the layer as it is at that time: all cues up to it run again. */
  seek(ms: number): void {
    const time = this.clampTime(ms);
    this.completed = false;
    this.beforeSeekTime = this.elapsedTime();
    this.trigger(events.timeline.BEFORE_SEEK_UPDATE);
    this.timeline?.reset();
    this.timeline?.seek(time);
    this.update();
    this.trigger(events.timeline.AFTER_SEEK_UPDATE, time);
  }

  /** From 0 to 1. An animation may still run after the end. */
  progress(): number;
  progress(fraction: number): void;
  progress(fraction?: number): number | undefined {
    const duration = this.duration();
    if (fraction !== undefined) {
      const time = Math.floor(fraction * (duration ?? 0));
      if (this.isSeeking) this.dragTo(time);
      else this.seek(time);
      return undefined;
    }
    if (duration === undefined) return 0;
    return duration > 0 ? clamp(0, 1, this.elapsedTime() / duration) : 1;
  }

  /** Asks the slide to start again what this timeline plays. */
  reset(): void {
    this.trigger(events.timeline.RESET);
  }

  /** Back to the start, paused; nobody is told and no cue runs. */
  silentReset(): void {
    const { timeline } = this;
    if (!timeline) return;
    this.isWaiting = false;
    timeline.silent = true;
    timeline.reset();
    timeline.seek(0, true);
    timeline.pause();
    timeline.silent = false;
  }

  isPlaying(): boolean {
    return this.timeline?.isActive() ?? false;
  }

  isHalted(): boolean {
    return this.timeline?.isHalted() ?? false;
  }

  forgetHalt(): void {
    this.timeline?.forgetHalt();
  }

  hasStarted(): boolean {
    return this.progress() > 0;
  }

  hasFinished(): boolean {
    return this.progress() === 1;
  }

  elapsedTime(): number {
    return this.timeline?.time() ?? 0;
  }

  /** Where a frame would find it that came now. */
  presentTime(): number {
    return this.timeline?.presentTime() ?? 0;
  }

  /** The next frame comes so much further, and runs the cues on its way. */
  leap(ms: number): void {
    this.timeline?.leap(ms);
  }

  /**
   * Its slide pauses it once more. What has begun below an open layer by then goes on: the end of that may be
   * what closes the layer.
   */
  isComingIn(): boolean {
    return this.getSlide().visit?.isInFront === false;
  }

  playbackState(): PlaybackState {
    if (this.hasFinished()) return 'ended';
    return this.isPlaying() ? 'playing' : 'paused';
  }

  addChildTimeline(child: AnimationTimeline, at: string | number): void {
    this.timeline?.add(child, at);
  }

  removeChildTimeline(child: AnimationTimeline): void {
    this.timeline?.remove(child);
  }

  getResumeData(): string {
    return Chunk.toSignedString64(this.elapsedTime());
  }

  /**
   * Gives what its cues still want to happen, once the learner is back. Only the slide's own timeline
   * goes on with its animations: what a layer has set moving stands at its end.
   */
  setResumeData(text: string): Wish[] {
    this.startAt(Chunk.fromSignedString64(text));
    const layer = this.getLayer();
    const isShown = layer.isBaseLayer() || layer.isOpen || layer.isShowable;
    const replay = new ReturnReplay(this.getSlide(), isShown ? undefined : layer);
    this.replayWith(replay, () => {
      this.pause();
      if (!layer.isBaseLayer()) this.act(() => this.timeline?.finishAnimations());
    });
    return replay.wishes;
  }

  resetResume(): void {
    this.startAt(0);
  }

  /** Goes to where it is to start, unless it has done so. */
  render(): void {
    if (!this.renderDirty) return;
    this.renderDirty = false;
    this.seek(this.resetValue);
  }

  overlookUntil(until: number, replay: Replay): void {
    this.overlooked = { until, replay };
  }

  /** How far the learner has seen it, on this visit of its layer or on those that this one goes on from. */
  reachedTime(): number {
    return Math.max(this.elapsedTime(), this.overlooked?.until ?? 0);
  }

  /** Asks the cues up to now once more, and the triggers of the end if it is reached. */
  askAgain(replay: Replay): void {
    const now = this.elapsedTime();
    const past = (this.events() ?? [])
      .map((cue, place) => ({ cue, label: this.labels[place] as string }))
      .filter(({ cue }) => cue.time <= now)
      .sort((a, b) => a.cue.time - b.cue.time);
    this.replayWith(replay, () => {
      for (const { cue, label } of past) this.runCue(cue, label);
      if (this.hasFinished()) this.act(() => this.getLayer().runEndTriggers(), true);
    });
  }

  killEverything(): void {
    this.removeSubscriptions();
    this.stopListening();
    this.off();
    this.timeline?.kill();
    this.timeline = undefined;
    for (const label of this.labels) owners.delete(label);
  }

  clampTime(ms: number): number {
    return clamp(0, this.duration() ?? 0, ms);
  }

  updateDuration(): void {
    this.timeline?.totalTime(this.duration() ?? 0);
  }

  onPageHidden(): void {
    this.isPageHidden = true;
    this.waitOrGoOn();
  }

  onPageShown(): void {
    this.isPageHidden = false;
    this.waitOrGoOn();
  }

  /** Somebody sees its slide again, or nobody does any more. */
  waitOrGoOn(): void {
    if (this.isSeen()) {
      if (this.isWaiting) this.play();
    } else if (this.isPlaying()) {
      this.pause(true);
      this.isWaiting = true;
    }
  }

  /** The page may stay, and the learner with it. */
  onPlayerClosing(): void {
    if (this.isActing) this.getSlide().hasLedAway = true;
  }

  /** What runs here is this timeline's own doing. */
  act(run: () => void, isAtEnd = false, time = this.elapsedTime()): void {
    const wasActing = this.isActing;
    const { visit } = this.getSlide();
    const wasLeaving = visit?.isLeaving;
    const { overlooked } = this;
    const replay = this.replay ?? (overlooked && time <= overlooked.until && overlooked.replay);
    this.isActing = true;
    try {
      if (replay) replays.run(replay, run, isAtEnd);
      else run();
    } finally {
      this.isActing = wasActing;
    }
    if (visit?.isLeaving && !wasLeaving) visit.slide.hasLedAway = true;
  }

  /** The cues that run meanwhile only show what is there. The replay decides on all else. */
  replayWith(replay: Replay, run: () => void): void {
    this.replay = replay;
    try {
      run();
    } finally {
      this.replay = undefined;
    }
  }

  getLayer(): SlideLayer {
    return this.parent as SlideLayer;
  }

  getSlide(): Slide {
    return this.getLayer().getSlide();
  }

  /** No window lies over its slide, and the learner looks at the page. */
  private isSeen(): boolean {
    return !this.isPageHidden && !this.getSlide().visit?.isOutOfSight;
  }

  private addCue(cue: TimelineCue): void {
    const label = uniqueId('timeline-');
    this.timeline?.add(label, cue.time);
    this.timeline?.add(() => this.runCue(cue, label), label);
    this.labels.push(label);
    owners.set(label, this);
  }

  private runCue({ time, actions }: TimelineCue, timelineLabel: string): void {
    const run = () =>
      actionManager.executeActions(actions ?? [], {
        context: this.getClosestThisRef() as ActionContext['context'],
        timelineLabel,
        isSeekAction: this.isSeeking,
        beforeSeekTime: this.beforeSeekTime,
        time,
        currentTime: this.elapsedTime(),
      });
    this.act(run, time >= (this.duration() ?? 0), time);
  }

  private update(): void {
    if (!this.completed && this.hasFinished()) {
      this.completed = true;
      this.trigger(events.timeline.ENDED);
      this.act(() => this.trigger(events.timeline.COMPLETE), true);
    }
    this.trigger(events.timeline.TICK, this.progress());
  }

  private startAt(ms: number): void {
    this.resetValue = ms;
    this.renderDirty = true;
    this.hasPlayed = false;
    this.overlooked = undefined;
  }
}
