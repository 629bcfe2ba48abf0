import { events } from '../../base/events.ts';
import { pubSub } from '../../base/pubSub.ts';
import { pxify } from '../../base/utils.ts';
import { Deferred } from '../../base/vow.ts';
import type { SlideFrameSlideObject } from '../../course/objects/SlideFrameSlideObject.ts';
import type { Slide } from '../../course/slide/Slide.ts';
import { slidesController } from '../../course/windows/slidesController.ts';
import { windowManager } from '../../course/windows/windowManager.ts';
import { detection } from '../../device/detection.ts';
import { animationClock } from '../../time/animationClock.ts';
import { BaseView } from '../../view/BaseView.ts';
import { extendView } from '../../view/viewOverride.ts';
import { type Backgroundable, backgroundable } from '../backgroundable.ts';
import { SlideView } from '../SlideView.tsx';
import type { InnardProps } from './innard.ts';
import type { Placement } from './placement.ts';
import { VectorSlideObjectView } from './VectorSlideObjectView.tsx';

interface Props extends InnardProps {
  model: SlideFrameSlideObject;
}

interface State {
  /** The slide inside, once its file is there. */
  slideModel?: Slide;
  /** Percent: a frame that does not scale what it holds takes another size instead. */
  ScaleX: number;
  ScaleY: number;
}

/** Milliseconds for which a touch device waits for the slide before it says so. */
const TOUCH_LOADER_DELAY = 500;

export interface SlideFrameSlideObjectView extends Backgroundable {}

/** Plays another slide inside this one. The whole player waits until that slide is there. */
export class SlideFrameSlideObjectView extends BaseView<Props, State> {
  static {
    extendView(this, {
      displayName: 'SlideFrameSlideObject',
      template: markup,
      mixins: [backgroundable],
      shortEvents: {
        model: { show: 'onShow', hide: 'onHide', trueVisibilityChanged: 'onVisibilityChanged' },
      },
      subscriptions: { [events.window.CLOSED]: 'onSlideFreed' },
    });
  }

  /** Of the first show: resolves when the slide inside has come in. */
  declare private started?: Deferred<[Slide]>;
  declare private lockId?: string;

  override getInitialState(): State {
    return { ScaleX: 100, ScaleY: 100 };
  }

  override willMount(): void {
    const { model, parent } = this.props;
    this.listenTo(model.getSlide(), events.slide.HELD, this.onHeld);
    if (model.scalecontents() !== false) return;
    parent.animationOverride = {
      scale: ({ ScaleX = 100, ScaleY = 100 }) => this.setState({ ScaleX, ScaleY }),
      adjustProps: (props): Partial<Placement> => ({ ...props, ScaleX: 100, ScaleY: 100 }),
    };
  }

  override didMount(): void {
    this.listenTo(this.props.model.getSlide(), 'started', this.onSlideFreed);
  }

  override willUnmount(): void {
    this.release();
  }

  /** Every show plays the slide from its beginning. */
  onShow(): void {
    if (this.isSlideElsewhere()) return;
    this.started ??= this.load();
    this.started.done((slide) => {
      slide.resetBeforeView();
      slide.restart();
      slide.setAsViewed();
      pubSub.trigger(events.timeline.CURRENT_TIMELINE, slide.currentTimeline());
    });
  }

  /** A frame that the learner had opened comes back without a show. */
  onVisibilityChanged(isShown: boolean): void {
    if (isShown && !this.started) this.onShow();
  }

  /** The slide inside may have left its window with this. */
  onSlideFreed(): void {
    this.onVisibilityChanged(this.props.parent.trulyVisible);
  }

  /** The learner goes to the slide inside, and a window shows it now. Or it could not be drawn. */
  onSlideGone(): void {
    this.release();
    this.started = undefined;
    this.setState({ slideModel: undefined });
  }

  /** The frame's controls go back to the slide around it. */
  onHide(): void {
    this.started?.done((slide) => {
      slide.currentTimeline()?.pause();
      const around = this.props.model.getSlide().currentTimeline();
      pubSub.trigger(events.timeline.CURRENT_TIMELINE, around);
    });
  }

  /** What plays inside waits with the slide around it. */
  onHeld(isHeld: boolean): void {
    this.started?.done((slide) => (isHeld ? slide.onPauseTimeline() : slide.onPlayTimeline()));
  }

  onSlideStarted(): void {
    this.release();
    const { slideModel } = this.state;
    if (slideModel) this.started?.resolve(slideModel);
  }

  /**
   * A window shows it: the learner comes from there, or has it open over this slide. Or it is still in
   * a frame of the slide before.
   */
  private isSlideElsewhere(): boolean {
    const { model } = this.props;
    const visit = slidesController.getSlide(model.startingslide(), model.getSlide())?.visit;
    return Boolean(visit?.isOnPage && (visit.window || visit.isReplaced));
  }

  private load(): Deferred<[Slide]> {
    this.lockId = animationClock.lock();
    // The frame shows a loader of its own while it waits, and not that of a slide that comes.
    pubSub.trigger(events.loader.SILENCE);
    const path = this.props.model.startingslide();
    windowManager
      .loadSlide(path, (slideModel) => this.isMounted && this.draw(slideModel), true)
      .fail(() => this.release());
    const delay = detection.isMobileOrTouchableTheme ? TOUCH_LOADER_DELAY : 0;
    if (this.lockId) pubSub.trigger(events.loader.SHOW, delay);
    return new Deferred();
  }

  private draw(slideModel: Slide): void {
    slideModel.resetBeforeView();
    this.setState({ slideModel });
  }

  /** Also when the slide never comes: every timeline would stand still for good. */
  private release(): void {
    if (!this.lockId) return;
    animationClock.unlock(this.lockId);
    this.lockId = undefined;
    pubSub.trigger(events.loader.HIDE);
  }
}

function markup(view: SlideFrameSlideObjectView) {
  const { playerProps, winScale } = view.props;
  const { slideModel, ScaleX, ScaleY } = view.state;
  // Where it grows smaller, Chromium would leave the edges of broken pixels behind.
  const px = (length: unknown, percent: number) =>
    pxify(Math.round((Number(length) * winScale * percent) / 100));
  const size = { width: px(playerProps.width, ScaleX), height: px(playerProps.height, ScaleY) };
  return (
    <div class="slideframe" style={size}>
      {view.hasVectorBackground() && (
        <VectorSlideObjectView {...view.props} ref={view.ref('bg')} isInnard />
      )}
      {view.hasImageBackground() && (
        <img
          ref={view.ref('bg')}
          src={view.getImageBgUrl()}
          style={view.getImageBgStyle()}
          alt=""
        />
      )}
      {slideModel && (
        <SlideView
          model={slideModel}
          slideFrame={view}
          around={view.props.model.getSlide().visit}
          winScale={winScale}
          killSlide={() => view.onSlideGone()}
          onSlideStarted={() => view.onSlideStarted()}
        />
      )}
    </div>
  );
}
