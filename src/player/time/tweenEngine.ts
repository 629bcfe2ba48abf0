import { animatable } from './animatable.ts';
import { killTweensOf, Tween, type TweenOptions, type Values } from './Tween.ts';

export type { Tween };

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
    const tween = new Tween(target, seconds, values, options);
    return options.paused ? tween : tween.play();
  },

  set(target: object, values: Values): void {
    for (const name in values) animatable(target, name).write(values[name] as number);
  },

  killTweensOf,
};
