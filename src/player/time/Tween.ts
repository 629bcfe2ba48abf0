import { type Animatable, animatable } from './animatable.ts';
import { type Ease, type EaseName, easeOf } from './eases.ts';
import { Playback, type PlaybackOptions } from './Playback.ts';

/** What moves, and where to: see `animatable`. */
export type Values = Record<string, number>;

export interface TweenOptions extends PlaybackOptions {
  /** Seconds. */
  delay?: number;
  /** Without one a movement slows down towards its end ("Quad.easeOut"). */
  ease?: EaseName;
  /** What else moves the target stops. */
  overwrite?: boolean;
}

interface Movement extends Animatable {
  start: number;
  end: number;
}

/** Moves numbers of one target from where they are to given values. */
export class Tween extends Playback {
  readonly duration: number;
  /** Seconds. */
  readonly wait: number;
  private readonly target: object;
  private readonly values: Values;
  private readonly ease: Ease;
  /** Known once it begins: until then others may move the target. */
  private movements?: Movement[];

  constructor(target: object, duration: number, values: Values, options: TweenOptions) {
    super(options);
    this.target = target;
    this.duration = duration;
    this.values = values;
    this.ease = easeOf(options.ease ?? 'Quad.easeOut');
    this.wait = options.delay ?? 0;
    this.time = -this.wait;
    if (duration === 0 && this.wait === 0 && !options.paused) this.render(0);
  }

  /** Milliseconds, for an `AnimationTimeline` that is built with it. */
  delay(): number {
    return Math.round(this.wait * 1000);
  }

  /** The given values become the start, and where the target is now becomes the end. */
  startFromValues(): this {
    this.movements = this.plan().map(({ start, end, ...rest }) => ({
      ...rest,
      start: end,
      end: start,
    }));
    this.render(-1);
    return this;
  }

  moves(target: object): boolean {
    return target === this.target;
  }

  release(target: object): void {
    if (this.moves(target)) this.pause();
  }

  protected render(time: number): void {
    if (time < 0 && !this.movements) return;
    this.movements ??= this.plan();
    const ratio = this.ratioAt(time);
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

  private ratioAt(time: number): number {
    if (time < 0) return 0;
    if (this.duration === 0) return this.isReversed ? 0 : 1;
    return this.ease(time / this.duration);
  }
}
