import { type Animatable, animatable } from './animatable.ts';
import { animationClock } from './animationClock.ts';
import { displayFrames } from './displayFrames.ts';
import { type Ease, type EaseName, easeOf } from './eases.ts';

/** What moves, and where to: see `animatable`. */
export type Values = Record<string, number>;

export interface TweenOptions {
  /** Seconds. */
  delay?: number;
  /** Without one a movement slows down towards its end ("Quad.easeOut"). */
  ease?: EaseName;
  /** What else moves the target stops. */
  overwrite?: boolean;
  /** It waits for `play`. */
  paused?: boolean;
  onUpdate?(): void;
  onComplete?(): void;
  /** Played backwards, it has come to its start. */
  onReverseComplete?(): void;
}

interface Movement extends Animatable {
  start: number;
  end: number;
}

/** The work that starts a movement may take long. Its first frame counts this much at most. */
const FIRST_FRAME = 33;

const running = new Set<Tween>();
let isFrameRequested = false;

/**
 * Moves numbers of one target from where they are to given values, and back. Its time, in seconds, runs
 * with the time of day, so a question's time limit also passes while the page is hidden. Where a program
 * films the course, it runs with the film.
 */
export class Tween {
  /** Below 0 while a delay passes. */
  time: number;
  isReversed = false;

  private readonly ease: Ease;
  /** Known once it begins: until then others may move the target. */
  private movements?: Movement[];
  private place: 'start' | 'between' | 'end' = 'start';
  private lastFrame = 0;
  private isFirstFrame = true;

  constructor(
    private readonly target: object,
    readonly duration: number,
    private readonly values: Values,
    private readonly options: TweenOptions,
  ) {
    const { delay = 0, ease = 'Quad.easeOut', paused } = options;
    this.ease = easeOf(ease);
    this.time = -delay;
    if (duration === 0 && delay === 0 && !paused) this.render();
  }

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

  moves(target: object): boolean {
    return target === this.target;
  }

  /** Moves to a time; when quiet, no callback hears of it. */
  seek(seconds: number, isQuiet = false): this {
    const { options, isReversed, place } = this;
    this.place = this.placeOf(seconds);
    this.time = Math.min(seconds, this.duration);
    this.render();

    const hasArrived = this.place === (isReversed ? 'start' : 'end');
    if (hasArrived) this.pause();
    if (isQuiet) return this;
    options.onUpdate?.();
    if (!hasArrived || this.place === place) return this;
    if (isReversed) options.onReverseComplete?.();
    else options.onComplete?.();
    return this;
  }

  /** From 0 to 1. */
  progress(): number {
    if (this.place !== 'between') return this.place === 'end' ? 1 : 0;
    return this.time / this.duration;
  }

  private placeOf(seconds: number): Tween['place'] {
    const isAtStart = seconds <= 0;
    const isAtEnd = seconds >= this.duration;
    if (isAtStart && isAtEnd) return this.isReversed ? 'start' : 'end';
    if (isAtStart) return 'start';
    return isAtEnd ? 'end' : 'between';
  }

  private render(): void {
    if (this.time < 0 && !this.movements) return;
    this.movements ??= this.plan();
    const ratio = this.ratio();
    for (const { start, end, write } of this.movements) {
      write(ratio === 1 ? end : start + (end - start) * ratio);
    }
  }

  private plan(): Movement[] {
    return Object.entries(this.values).map(([name, end]) => {
      const value = animatable(this.target, name);
      return { ...value, start: value.read(), end };
    });
  }

  private ratio(): number {
    if (this.time < 0) return 0;
    if (this.duration === 0) return this.isReversed ? 0 : 1;
    return this.ease(this.time / this.duration);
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
    for (const tween of [...running]) if (running.has(tween)) tween.advance(time);
    if (running.size > 0) requestFrame();
  }
}

/** Stops everything that moves the target. */
export function killTweensOf(target: object): void {
  for (const tween of running) if (tween.moves(target)) tween.pause();
}

const now = (): number =>
  animationClock.clockOverridden ? animationClock.currentTime : displayFrames.now();

function requestFrame(): void {
  if (isFrameRequested) return;
  isFrameRequested = true;
  if (animationClock.clockOverridden) animationClock.requestAnimationFrame(Tween.onFrame);
  else displayFrames.request(Tween.onFrame);
}
