import { events } from '../../base/events.ts';
import type { Observable } from '../../base/Observable.ts';
import { toSeconds } from '../../base/utils.ts';
import { animationClock } from '../../time/animationClock.ts';
import type { ActionContext } from '../actions/ActionContext.ts';
import { Timeline } from './Timeline.ts';

/** Milliseconds that a slide and its medium may be apart without a learner noticing. */
const UNNOTICED = 200;

/**
 * Keeps a sound or film and the timeline of its layer in step, once a cue has started it. While the
 * medium waits for its data, or for the learner's first click, the slide goes on; then the medium
 * begins where the slide is. When the browser freezes, the medium plays on and the slide stands
 * still; then the slide catches up. All times are in milliseconds.
 */
export class Pace {
  /** The time of the cue that has started the medium. */
  private cue?: number;
  /** By how much the medium is ahead of the timeline: below zero, unless it was moved on. */
  private lead = 0;
  /** The learner is taking the slide elsewhere, and its cues run anew. */
  private isRewound = false;
  /** Something other than the timeline has started the medium, while an open layer held the slide. */
  private isBelowLayer = false;

  constructor(private readonly timeline: Timeline) {}

  /**
   * An action starts the medium from here. Only a cue of the timeline ties them together, and one that
   * `staysWithSlide` is still tied.
   */
  start({ time, timelineLabel = '' }: ActionContext, from = 0, staysWithSlide = false): void {
    const isOwn = Timeline.getTimelineFromLabel(timelineLabel) === this.timeline;
    this.isBelowLayer = !isOwn && !this.timeline.getLayer().isTimelineLayerPlayable();
    if (staysWithSlide) {
      this.move(from);
      return;
    }
    const now = this.timeline.elapsedTime();
    // An outside clock takes every medium along.
    this.cue = isOwn ? time : animationClock.clockOverridden ? now : undefined;
    this.lead = (this.isRewound ? 0 : from) - (this.cue ?? now);
  }

  /** Although the timeline is paused. */
  goesOn(): boolean {
    return this.isBelowLayer && this.timeline.isComingIn();
  }

  /** Somebody has taken the medium to another place, and not the slide. */
  move(to: number): void {
    this.lead = to - this.timeline.elapsedTime();
  }

  /** The slide is about to show another place: all cues up to there run again. */
  rewind(): void {
    this.isRewound = true;
  }

  /** The slide has come to another place, and the medium goes along. */
  follow(): number | undefined {
    this.isRewound = false;
    if (this.cue !== undefined) this.lead = -this.cue;
    return this.place();
  }

  /**
   * How far into the medium the slide is; below zero, it has yet to come to its beginning. Nothing
   * when the medium follows no slide.
   */
  place(): number | undefined {
    return this.cue === undefined ? undefined : this.timeline.elapsedTime() + this.lead;
  }

  /**
   * The medium can't play, and the slide goes on without it. Only its end matters then, which comes
   * in its time all the same: the learner may have to wait for it. One that follows no slide is over
   * at once, and so is one on a slide that waits. Gives the look at the time, for a medium that is started
   * when the slide is over.
   */
  endInTime(view: Observable, length: () => number, onPast: () => void): () => void {
    const look = () => {
      const place = this.place();
      if (place === undefined || place >= length() || this.timeline.isHalted()) onPast();
    };
    view.listenTo(this.timeline, events.timeline.TICK, look);
    // The slide may be over by now.
    look();
    return look;
  }

  /**
   * The medium can play now, from here or from where the slide is by then. In seconds, as media count:
   * the very same number tells them that they need not seek.
   */
  begin(from: number): number {
    const place = toSeconds(this.place() ?? 0);
    return place - from > toSeconds(UNNOTICED) ? place : from;
  }

  /** The medium has come to this time. */
  keep(ms: number): void {
    if (this.cue === undefined) return;
    if (!this.timeline.isPlaying()) {
      // The learner has paused the slide, or that is over, and the medium plays on alone.
      this.move(ms);
      return;
    }
    const ahead = ms - this.timeline.presentTime() - this.lead;
    if (ahead > UNNOTICED) this.timeline.leap(ahead);
  }
}
