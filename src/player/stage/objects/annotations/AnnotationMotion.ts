import { type Tween, tweenEngine } from '../../../time/tweenEngine.ts';

/** What an annotation does when it comes in. */
export interface Entrance {
  /** Seconds. */
  duration: number;
  /** It goes back before it comes again. */
  isReversing: boolean;
  /** Shows it as it is so many seconds after its start. */
  drawAt(seconds: number): void;
}

/**
 * Plays the entrance of an annotation once, a few times or for ever, in step with the timeline that
 * shows it. Times of the timeline are in milliseconds.
 */
export class AnnotationMotion {
  private tween?: Tween;
  private entrance?: Entrance;
  /** When it was shown. */
  private shownAt = 0;
  /** How often it has come in. */
  private numLoops = 0;

  constructor(
    /** -1 is for ever. */
    private readonly loopCount: number,
    private readonly makeEntrance: () => Entrance | undefined,
  ) {}

  show(time: number): void {
    this.tween ??= this.begin();
    this.shownAt = time;
    this.numLoops = 0;
    this.tween?.play();
  }

  hide(): void {
    this.tween?.pause();
    this.tween = undefined;
    // Whoever shows it without an entrance finds it whole.
    this.entrance?.drawAt(this.entrance.duration);
    this.entrance = undefined;
  }

  isRunning(): boolean {
    return this.tween?.isActive() === true;
  }

  pause(): void {
    this.tween?.pause();
  }

  resume(): void {
    this.tween?.resume();
  }

  /** The learner has gone to another time. */
  seek(time: number, isPlaying: boolean): void {
    const { tween, entrance } = this;
    if (!tween || !entrance) return;
    const passed = (time - this.shownAt) / 1000;
    if (passed < 0) {
      this.hide();
      return;
    }
    const { duration, isReversing } = entrance;
    const passes = Math.floor(passed / duration);
    this.numLoops = isReversing ? Math.floor((passes + 1) / 2) : passes;
    const isLooping = this.isLooping();
    tween.isReversed = isLooping && isReversing && passes % 2 === 1;
    const place = isLooping ? passed % duration : duration;
    tween.seek(tween.isReversed ? duration - place : place);
    if (isPlaying) tween.resume();
    else tween.pause();
  }

  private begin(): Tween | undefined {
    const entrance = this.makeEntrance();
    if (!entrance) return undefined;
    this.entrance = entrance;
    const { duration } = entrance;
    const clock = { seconds: 0 };
    entrance.drawAt(0);
    return tweenEngine.to(
      clock,
      duration,
      { seconds: duration },
      {
        paused: true,
        ease: 'Linear.none',
        onUpdate: () => entrance.drawAt(clock.seconds),
        onComplete: () => this.onCome(),
        onReverseComplete: () => this.tween?.restart(),
      },
    );
  }

  private onCome(): void {
    this.numLoops += 1;
    if (!this.isLooping()) return;
    if (this.entrance?.isReversing) this.tween?.reverse();
    else this.tween?.restart();
  }

  private isLooping(): boolean {
    return this.loopCount === -1 || this.numLoops < Math.max(1, this.loopCount);
  }
}
