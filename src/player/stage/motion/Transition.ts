import type { Animation } from '../../course/animations/Animation.ts';
import { AnimationTimeline } from '../../time/AnimationTimeline.ts';
import { type AnimatedView, TweenHelper } from './TweenHelper.ts';

/** Brings a slide or a layer in, or a layer out, and leaves no trace on it in the end. */
export class Transition {
  private readonly tween: TweenHelper;
  private readonly timeline: AnimationTimeline;

  /** A push moves the slide before along. */
  constructor(
    view: AnimatedView,
    animation: Animation,
    onComplete: () => void,
    pushed?: AnimatedView,
  ) {
    this.tween = new TweenHelper(view, animation.getConfig(), { pushed });
    this.timeline = new AnimationTimeline({
      tweens: [this.tween],
      onComplete: () => {
        this.end();
        onComplete();
      },
    });
  }

  start(): void {
    this.timeline.seek(0);
    this.timeline.play();
  }

  /** Nobody hears that it is over. */
  end(): void {
    this.timeline.reset();
    this.timeline.kill();
  }

  redraw(): void {
    this.tween.redraw();
  }
}
