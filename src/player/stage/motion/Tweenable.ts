import type { ActionOf } from '../../../course-data/index.ts';
import { events } from '../../base/events.ts';
import { Observable } from '../../base/Observable.ts';
import { resolver } from '../../base/resolver.ts';
import type { ActionContext } from '../../course/actions/ActionContext.ts';
import type { Animation } from '../../course/animations/Animation.ts';
import { endMotion, type Motion } from '../../course/animations/Motion.ts';
import { AnimationTimeline } from '../../time/AnimationTimeline.ts';
import { collisionHelper } from '../geometry/collisionHelper.ts';
import type { Decorator } from '../objects/decorators.ts';
import type { SlideObjectView } from '../objects/SlideObjectView.tsx';
import { TweenableTimeline } from './TweenableTimeline.ts';
import { TweenHelper } from './TweenHelper.ts';

interface Running extends Motion {
  tween: TweenHelper;
  /** Missing while the motion begins: it may be over by then. */
  tweenableTimeline?: TweenableTimeline;
  isOver?: boolean;
}

/** Plays the animations of one object, one at a time: its entrances, its exits, its motions. */
export class Tweenable implements Decorator {
  private running?: Running;
  private readonly listener = new Observable();

  constructor(private readonly view: SlideObjectView) {}

  onWillMount(): void {
    const { model } = this.view.props;
    this.listener.listenTo(model.getSlide(), events.resume.APPLIED, () => {
      if (this.running) this.running.tween.takeNewPlace();
      // What a cue had begun on the way back, and the record has undone, is still drawn.
      else this.view.applyStylesDirectly();
    });
    this.listener.listenTo(model, {
      'action:exe_animation': this.onExecute,
      showcustom: this.onCustomToggle,
      hidecustom: this.onCustomToggle,
      hide: () => this.stop(true),
      killAnimations: () => this.stop(),
      clearAnimations: () => this.stop(),
      addanimationdata: this.tellState,
    });
  }

  onDidUpdate(): void {
    this.running?.tween.redraw();
  }

  onWillUnmount(): void {
    this.stop();
    this.listener.stopListening();
  }

  private readonly onExecute = (
    { id, reverse }: ActionOf<'exe_animation'>,
    data: ActionContext,
  ): void => {
    const { model } = this.view.props;
    const animation = model.animations().named(id);
    if (!animation) return;
    model.prop('TimelineControlled', data.timelineLabel !== undefined);
    const isReverse = reverse && resolver.getRef(reverse, data.context, data) === true;
    this.play({ animation, isReverse }, data.timelineLabel);
  };

  private readonly onCustomToggle = (
    isShow: unknown,
    data: unknown,
    animation: Animation,
    complete: () => void,
  ): void => {
    this.play({ animation, isHide: !isShow, complete }, (data as ActionContext).timelineLabel);
  };

  /** One that a cue has started is a part of the layer's timeline, from the cue's label on. */
  private play(motion: Motion, label?: string): void {
    const replaced = this.running;
    this.stop(true);
    replaced?.complete?.();
    const { view } = this;
    const tween = new TweenHelper(view, motion.animation.getConfig(), motion);
    const running: Running = { ...motion, tween };
    const timeline = new AnimationTimeline({
      tweens: [tween],
      onUpdate: () => this.onUpdate(),
      onComplete: () => {
        running.isOver = true;
        if (running.tweenableTimeline) this.end();
      },
    });
    this.running = running;
    running.tweenableTimeline = new TweenableTimeline(view, timeline, label, motion);
    view.props.model.prop('Moved', label !== undefined);
    view.props.model.motion = motion;
    if (running.isOver) this.end();
  }

  /** What is clipped by the object, or clips it, moves too. */
  private onUpdate(): void {
    const { view } = this;
    const { model } = view.props;
    collisionHelper.transformUpdated(view);
    if (model.isShapeMask || model.isShapeMasked) model.onTweenUpdate(view);
  }

  private end(): void {
    const { running, view } = this;
    if (!running) return;
    this.stop(true);
    collisionHelper.transformUpdated(view, true);
    endMotion(view.props.model, running);
  }

  private stop(toEnd = false): void {
    const { running, view } = this;
    view.props.model.motion = undefined;
    if (!running) return;
    this.running = undefined;
    running.tweenableTimeline?.destroy(toEnd);
    view.tweenedConfig = undefined;
    view.applyStylesDirectly();
  }

  /**
   * The object is remembered as it will be in the end. What a cue of the slide has set moving gets there
   * by itself when the learner comes back.
   */
  private readonly tellState = (collect: (reached: object | null) => void): void => {
    const { running } = this;
    if (!running) return;
    const { tween, tweenableTimeline, isHide } = running;
    const Moved = tweenableTimeline?.isOfSlide;
    collect({ ...tween.lastProps, ...(isHide && { OnStage: false }), Moved });
  };
}
