import { animationClock } from './animationClock.ts';
import { displayFrames } from './displayFrames.ts';
import type { Seekable } from './Seekable.ts';

export interface PlaybackOptions {
  /** It waits for `play`. */
  paused?: boolean;
  onUpdate?(): void;
  onComplete?(): void;
  /** Played backwards, it has come to its start. */
  onReverseComplete?(): void;
}

/** The work that starts a movement may take long. Its first frame counts this much at most. */
const FIRST_FRAME = 33;

const running = new Set<Playback>();
let isFrameRequested = false;

/**
 * What tweens and timelines of tweens have in common: a time in seconds that runs forwards or
 * backwards between 0 and `duration`. It runs with the time of day, so a question's time limit
 * also passes while the page is hidden. Where a program films the course, it runs with the film.
 */
export abstract class Playback implements Seekable {
  /** Seconds. */
  abstract readonly duration: number;
  /** Seconds; below 0 while a delay passes. */
  time = 0;
  isReversed = false;

  private place: 'start' | 'between' | 'end' = 'start';
  private lastFrame = 0;
  private isFirstFrame = true;

  constructor(private readonly options: PlaybackOptions) {}

  /** Shows the state at a time. */
  protected abstract render(time: number, isQuiet: boolean): void;

  /** Moves this target no longer. */
  abstract release(target: object): void;

  /** Plays forwards from where it stands. */
  play(): this {
    this.isReversed = false;
    return this.resume();
  }

  reverse(): this {
    this.isReversed = true;
    return this.resume();
  }

  /** Plays on in the direction it had. */
  resume(): this {
    if (running.has(this)) return this;
    running.add(this);
    this.lastFrame = now();
    this.isFirstFrame = !animationClock.clockOverridden;
    requestFrame();
    return this;
  }

  pause(): this {
    running.delete(this);
    return this;
  }

  /** Plays forwards from its start, without waiting for a delay. */
  restart(): this {
    this.isReversed = false;
    return this.seek(0, true).resume();
  }

  isActive(): boolean {
    return running.has(this);
  }

  /** Moves to a time in seconds; when quiet, no callback hears of it. */
  seek(seconds: number, isQuiet = false): this {
    const { options, isReversed, place } = this;
    this.place = this.placeOf(seconds);
    this.time = Math.min(seconds, this.duration);
    this.render(this.time, isQuiet);

    const hasArrived = this.place === (isReversed ? 'start' : 'end');
    if (hasArrived) this.pause();
    if (isQuiet) return this;
    options.onUpdate?.();
    if (!hasArrived || this.place === place) return this;
    if (isReversed) options.onReverseComplete?.();
    else options.onComplete?.();
    return this;
  }

  progress(): number;
  progress(fraction: number, isQuiet?: boolean): this;
  progress(fraction?: number, isQuiet?: boolean): number | this {
    if (fraction !== undefined) return this.seek(fraction * this.duration, isQuiet);
    if (this.place !== 'between') return this.place === 'end' ? 1 : 0;
    return this.time / this.duration;
  }

  /** Whether it stands at an end already, and stays there at that time. */
  isSettledAt(seconds: number): boolean {
    return this.place !== 'between' && this.place === this.placeOf(seconds);
  }

  /** Milliseconds, as an `AnimationTimeline` counts that holds it. */
  totalTime(): number {
    return Math.round(this.duration * 1000);
  }

  stepAnimation(ms: number, isQuiet?: boolean): void {
    this.seek(ms / 1000, isQuiet);
  }

  private placeOf(seconds: number): Playback['place'] {
    const isAtStart = seconds <= 0;
    const isAtEnd = seconds >= this.duration;
    if (isAtStart && isAtEnd) return this.isReversed ? 'start' : 'end';
    if (isAtStart) return 'start';
    return isAtEnd ? 'end' : 'between';
  }

  private advance(time: number): void {
    const passed = time - this.lastFrame;
    const seconds = (this.isFirstFrame ? Math.min(passed, FIRST_FRAME) : passed) / 1000;
    this.lastFrame = time;
    this.isFirstFrame = false;
    this.seek(this.isReversed ? Math.max(0, this.time - seconds) : this.time + seconds);
  }

  static onFrame(): void {
    isFrameRequested = false;
    const time = now();
    for (const playback of [...running]) if (running.has(playback)) playback.advance(time);
    if (running.size > 0) requestFrame();
  }
}

/** Stops everything that moves the target. */
export function killTweensOf(target: object): void {
  for (const playback of running) playback.release(target);
}

const now = (): number =>
  animationClock.clockOverridden ? animationClock.currentTime : displayFrames.now();

function requestFrame(): void {
  if (isFrameRequested) return;
  isFrameRequested = true;
  if (animationClock.clockOverridden) animationClock.requestAnimationFrame(Playback.onFrame);
  else displayFrames.request(Playback.onFrame);
}
