/*
 * Places several tweens on one shared time, so that a single seek moves each to its own point
 * after its own wait. Playback supplies the time and the direction through `render`.
 */
import { Playback, type PlaybackOptions } from './Playback.ts';
import type { Tween } from './Tween.ts';

/** Tweens that are played, turned and sought as one. Each starts after its own delay. */
export class TweenTimeline extends Playback {
  readonly duration: number;
  private tweens: Tween[];

  constructor(tweens: Tween[], options: PlaybackOptions) {
    super(options);
    this.tweens = tweens.map((tween) => tween.pause());
    // The 0 gives an empty list a length of 0, where `Math.max` alone would return -Infinity.
    this.duration = Math.max(0, ...tweens.map((tween) => tween.wait + tween.duration));
  }

  release(target: object): void {
    this.tweens = this.tweens.filter((tween) => !tween.moves(target));
  }

  protected render(time: number, isQuiet: boolean): void {
    for (const tween of this.tweens) {
      const ownTime = time - tween.wait;
      // Set before the seek, because a tween decides by its direction at which end it has arrived.
      tween.isReversed = this.isReversed;
      if (!tween.isSettledAt(ownTime)) tween.seek(ownTime, isQuiet);
    }
  }
}
