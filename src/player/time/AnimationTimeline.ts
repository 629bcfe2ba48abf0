import { throwError } from '../base/errorManager.ts';
import { clamp } from '../base/utils.ts';
import { animationClock } from './animationClock.ts';
import { type Cue, Cues } from './Cues.ts';
import type { Nesting, Seekable } from './Seekable.ts';

export type { Seekable };

export interface AnimationTimelineOptions {
  /** After every frame and every seek. */
  onUpdate?(): void;
  /** Runs the update itself, with all that it calls back. */
  onUpdating?(update: () => void): void;
  onComplete?(): void;
  /** They start with it. */
  tweens?: Seekable[];
}

/** A label's name, or milliseconds. */
type Place = string | number;

interface Entry {
  seekable: Seekable;
  time: number;
  cue: Cue;
  /** It has joined since the last reset. */
  hasBegun: boolean;
}

const report = throwError('AnimationTimeline');

/**
 * Calls back at set times and moves animations along, in player time. All times are in milliseconds.
 *
 * Timelines nest. One that another holds is moved by that one, and its own `play`, `pause` and
 * `seek` do nothing.
 */
export class AnimationTimeline implements Seekable {
  playing = false;
  /** In the frame in which the end is reached it may lie a little past `duration`. */
  currentTime = 0;
  duration = 0;
  /** Seeks call nothing and move nothing. */
  silent = false;
  killed = false;
  timelineData?: Nesting;
  onUpdate?: () => void;
  onComplete?: () => void;
  private readonly onUpdating: (update: () => void) => void;

  /** Player time at which the position was 0. */
  private startTime = 0;
  private isFrameRequested = false;
  private readonly labels = new Map<string, number>();
  private readonly cues = new Cues();
  private entries: Entry[] = [];
  private active: Entry[] = [];

  private updates = 0;
  private isCalling = false;
  /** The time of the cue that is being called, unless that cue has sought elsewhere. */
  private cueTime?: number;
  /** The time of the last cue that has paused the timeline, or would have if it had played. */
  private haltedAt?: number;
  /** A cue has paused the timeline. Others of the same instant are still to be called. */
  private isInterrupted = false;

  constructor({ onUpdate, onUpdating, onComplete, tweens = [] }: AnimationTimelineOptions = {}) {
    this.onUpdate = onUpdate;
    this.onUpdating = onUpdating ?? ((update) => update());
    this.onComplete = onComplete;
    for (const tween of tweens) this.add(tween, 0, true);
  }

  add(label: string, time: number): void;
  add(callback: () => void, at?: Place): void;
  /** One that should have begun already joins where it would be by now, unless it is initial. */
  add(seekable: Seekable, at?: Place, isInitial?: boolean): void;
  add(what: string | (() => void) | Seekable, at: Place = 0, isInitial = false): void {
    if (this.killed) return;
    if (typeof what === 'string') {
      this.labels.set(what, at as number);
      return;
    }
    // A label that is gone means now.
    const time = typeof at === 'string' ? (this.labels.get(at) ?? this.currentTime) : at;
    if (typeof what === 'function') {
      this.cues.add(time, what);
      this.growTo(time);
    } else this.addEntry(what, time, isInitial);
  }

  remove(what: string | Seekable): void {
    if (typeof what === 'string') {
      this.labels.delete(what);
      return;
    }
    const entry = this.entries.find(({ seekable }) => seekable === what);
    if (!entry) return;
    this.cues.remove(entry.cue);
    this.entries = this.entries.filter((other) => other !== entry);
    this.deactivate(entry);
    what.timelineData = undefined;
  }

  play(): void {
    if (this.killed || this.timelineData) return;
    if (this.playing && this.isFrameRequested) return;
    this.playing = true;
    this.startTime = animationClock.time() - this.currentTime;
    this.requestFrame();
  }

  /** A cue that pauses its timeline stops it exactly at the cue's time. */
  pause(): void {
    if (this.timelineData) return;
    this.haltedAt = this.cueTime ?? this.haltedAt;
    if (!this.playing) return;
    this.playing = false;
    if (this.cueTime === undefined || this.cueTime === this.currentTime) return;
    this.currentTime = this.cueTime;
    this.isCalling = false;
    this.isInterrupted = true;
  }

  /** Shows the state at a time, with every cue up to it called; when quiet, without `onComplete`. */
  seek(ms: number, isQuiet = false): void {
    if (this.killed || this.timelineData) return;
    if (ms < this.currentTime || ms <= this.cues.lastTime) this.reset();
    this.startTime = animationClock.time() - ms;
    this.currentTime = ms;
    this.cueTime = undefined;
    // Sought forward by one of its cues, it is on its way to the new time already.
    if (!this.isCalling) this.update(isQuiet);
    if (this.playing) this.requestFrame();
  }

  /** Back to the start, with every cue to be called again and every animation undone. */
  reset(): void {
    if (this.killed) return;
    this.endUpdate();
    this.currentTime = 0;
    this.haltedAt = undefined;
    this.cues.rewind();
    this.active = [];
    for (const entry of [...this.entries]) {
      entry.hasBegun = false;
      entry.seekable.reset?.();
    }
  }

  progress(): number;
  progress(fraction: number, isQuiet?: boolean): void;
  progress(fraction?: number, isQuiet?: boolean): number | undefined {
    if (fraction === undefined) return clamp(0, 1, this.currentTime / (this.duration || 1));
    this.seek(fraction * this.duration, isQuiet);
    return undefined;
  }

  time(): number {
    return clamp(0, this.duration, this.currentTime);
  }

  /** Where a frame would find it that came now. */
  presentTime(): number {
    return this.playing ? animationClock.presentTime() - this.startTime : this.currentTime;
  }

  /** The next frame comes so much further, and calls the cues on its way. */
  leap(ms: number): void {
    // An outside clock wants every frame.
    if (!animationClock.clockOverridden) this.startTime -= ms;
  }

  totalTime(): number;
  totalTime(ms: number): void;
  totalTime(ms?: number): number | undefined {
    if (ms === undefined) return this.duration;
    this.duration = ms;
    return undefined;
  }

  /** It stands where a cue has paused it, or would have. At its very start it has yet to play. */
  isHalted(): boolean {
    return this.currentTime > 0 && this.currentTime === this.haltedAt;
  }

  /** Nobody has to wait for what a cue had paused it for. */
  forgetHalt(): void {
    this.haltedAt = undefined;
  }

  isActive(): boolean {
    return this.timelineData ? this.timelineData.parent.isActive() : this.playing;
  }

  stepAnimation(ms: number, isQuiet = false): void {
    if (this.killed) return;
    this.currentTime = clamp(0, this.duration, ms);
    this.update(isQuiet);
  }

  /** The animations that are under way come to their ends. */
  finishAnimations(): void {
    for (const entry of [...this.active]) {
      entry.seekable.stepAnimation(entry.seekable.totalTime());
      this.deactivate(entry);
    }
  }

  /** Ends the timeline, and all that it holds, for good. */
  kill(): void {
    if (this.killed) return;
    this.killed = true;
    this.playing = false;
    this.endUpdate();
    this.timelineData?.parent.remove(this);
    this.onUpdate = undefined;
    this.onComplete = undefined;
    this.labels.clear();
    this.cues.clear();
    this.active = [];
    const { entries } = this;
    this.entries = [];
    for (const { seekable } of entries) seekable.kill?.();
  }

  private addEntry(seekable: Seekable, time: number, isInitial: boolean): void {
    seekable.pause?.();
    seekable.timelineData = { parent: this, startTime: time };
    const cue = this.cues.add(time, () => this.activate(entry));
    const entry: Entry = { seekable, time, cue, hasBegun: false };
    this.entries.push(entry);
    this.growTo(time + seekable.totalTime());
    if (isInitial || this.currentTime < time) return;
    this.activate(entry);
    // While cues are being called, the animations have yet to be moved to the present time.
    if (!this.isCalling) this.step(entry, false);
  }

  private activate(entry: Entry): void {
    if (entry.hasBegun || entry.seekable.killed) return;
    entry.hasBegun = true;
    this.active.push(entry);
  }

  private deactivate(entry: Entry): void {
    this.active = this.active.filter((other) => other !== entry);
  }

  /** A timeline is never shorter than what it holds. */
  private growTo(time: number): void {
    if (time <= this.duration) return;
    this.duration = time;
    this.timelineData?.parent.growTo(this.timelineData.startTime + time);
  }

  private requestFrame(): void {
    if (this.isFrameRequested) return;
    this.isFrameRequested = true;
    animationClock.requestAnimationFrame(this.onFrame);
  }

  private readonly onFrame = (frameTime: number): void => {
    this.isFrameRequested = false;
    const isAtEnd = this.currentTime >= this.duration && this.active.length === 0;
    if (!this.playing || (isAtEnd && !this.isInterrupted)) return;
    this.currentTime = frameTime - this.startTime;
    this.update(false);
    if (this.playing) this.requestFrame();
  };

  private update(isQuiet: boolean): void {
    if (!this.silent) this.onUpdating(() => this.bringToPresent(isQuiet));
  }

  /**
   * Brings everything to the present time. Whatever is called here may seek, reset or kill this
   * very timeline; what is left of the update is then out of date, and ends.
   */
  private bringToPresent(isQuiet: boolean): void {
    this.endUpdate();
    const update = this.updates;
    const isOutOfDate = (): boolean => this.updates !== update;

    this.callCues(isOutOfDate);
    if (isOutOfDate()) return;
    for (const entry of [...this.active].reverse()) {
      if (this.active.includes(entry)) this.step(entry, isQuiet);
      if (isOutOfDate()) return;
    }
    if (this.isInterrupted) return;
    this.onUpdate?.();
    if (isOutOfDate() || this.currentTime < this.duration) return;
    this.playing = false;
    if (!isQuiet) this.onComplete?.();
  }

  private endUpdate(): void {
    this.updates += 1;
    this.isCalling = false;
    this.isInterrupted = false;
  }

  private callCues(isOutOfDate: () => boolean): void {
    this.isCalling = true;
    this.cues.startPass();
    while (!isOutOfDate() && !this.isInterrupted) {
      const cue = this.cues.takeDue(this.currentTime);
      if (!cue) break;
      this.call(cue);
    }
    if (!isOutOfDate()) this.isCalling = false;
  }

  private call(cue: Cue): void {
    if (cue.isRunning) return;
    cue.isRunning = true;
    this.cueTime = cue.time;
    try {
      cue.run();
    } catch (error) {
      report('call', error);
    }
    cue.isRunning = false;
    this.cueTime = undefined;
  }

  private step(entry: Entry, isQuiet: boolean): void {
    const { seekable, time } = entry;
    try {
      seekable.stepAnimation(this.currentTime - time, isQuiet);
    } catch (error) {
      report('step', error);
      this.deactivate(entry);
    }
    if (time + seekable.totalTime() <= this.currentTime) this.deactivate(entry);
  }
}
