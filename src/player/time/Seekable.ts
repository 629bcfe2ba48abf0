import type { AnimationTimeline } from './AnimationTimeline.ts';

/** Anything that a timeline can hold and move: an animation, another timeline. */
export interface Seekable {
  /** Shows the state at a time in milliseconds from its own start; when quiet, ends in silence. */
  stepAnimation(ms: number, isQuiet?: boolean): void;
  /** Milliseconds. */
  totalTime(): number;
  /** Stops what moves by itself: from now on the timeline moves it. */
  pause?(): unknown;
  /** Goes back to the look it had before the animation. */
  reset?(): void;
  kill?(): void;
  killed?: boolean;
  /** Where it is held. The timeline writes this. */
  timelineData?: Nesting;
}

export interface Nesting {
  parent: AnimationTimeline;
  /** Milliseconds of the parent's time. */
  startTime: number;
}
