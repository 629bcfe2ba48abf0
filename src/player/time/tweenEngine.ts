import { animatable } from './animatable.ts';
import { delayedCall, killDelayedCallsTo } from './delayedCalls.ts';
import { easeOf } from './eases.ts';
import { killTweensOf, type PlaybackOptions } from './Playback.ts';
import { Tween, type TweenOptions, type Values } from './Tween.ts';
import { TweenTimeline } from './TweenTimeline.ts';

export type { Tween, TweenTimeline };

/**
 * Moves what belongs to the frame and the controls: panels, fades, the label that unfolds. What
 * moves on a slide's own time runs on an `AnimationTimeline` instead.
 *
 * All times are in seconds. Several tweens may move one target side by side.
 */
export const tweenEngine = {
  /** `tweenEngine.to(panel, 0.2, { x: 0, opacity: 1 }, { ease: 'Sine.easeOut' })` */
  to(target: object, seconds: number, values: Values, options: TweenOptions = {}): Tween {
    if (options.overwrite) killTweensOf(target);
    return started(new Tween(target, seconds, values, options), options);
  },

  /** Jumps to the values and moves back to where the target was. */
  from: (target: object, seconds: number, values: Values, options: TweenOptions = {}): Tween =>
    started(new Tween(target, seconds, values, options).startFromValues(), options),

  set(target: object, values: Values): void {
    for (const name in values) animatable(target, name).write(values[name] as number);
  },

  timeline: (tweens: Tween[], options: PlaybackOptions = {}): TweenTimeline =>
    started(new TweenTimeline(tweens, options), options),

  killTweensOf,
  delayedCall,
  killDelayedCallsTo,
  easeOf,
};

function started<P extends Tween | TweenTimeline>(playback: P, { paused }: PlaybackOptions): P {
  if (!paused) playback.play();
  return playback;
}
