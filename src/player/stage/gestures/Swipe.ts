import type { ControlLayout } from '../../../course-data/index.ts';
import { refs } from '../../base/constants.ts';
import { events } from '../../base/events.ts';
import { Observable } from '../../base/Observable.ts';
import { pubSub } from '../../base/pubSub.ts';
import { hypot } from '../../base/utils.ts';
import type { ActionContext } from '../../course/actions/ActionContext.ts';
import type { ControlAction } from '../../course/actions/actions.ts';
import { appState } from '../../course/appState.ts';
import type { Slide } from '../../course/slide/Slide.ts';
import { isMeantForSlide } from '../../course/windows/controlTarget.ts';
import { type JumpAhead, lookAhead } from '../../course/windows/jumpAhead.ts';
import { detection } from '../../device/detection.ts';
import { displayFrames } from '../../time/displayFrames.ts';
import type { EaseName } from '../../time/eases.ts';
import { type Tween, tweenEngine } from '../../time/tweenEngine.ts';
import type { BaseView, ViewProps } from '../../view/BaseView.ts';
import { leaveField, on } from '../../view/dom/dom.ts';
import { movesByItself } from './ownTouches.ts';
import { SwipeNeighbour } from './SwipeNeighbour.ts';
import { type Direction, directionOf, isQuick, resisted } from './swipeRules.ts';

interface SwipedProps extends ViewProps {
  model: Slide;
  winScale: number;
  slideContainer: SwipeContainer;
}

export type SwipedView = BaseView<SwipedProps>;

export type SwipeContainer = BaseView & { setLoaderStyle(style?: Record<string, string>): void };

/** Seconds that a slide takes to fly out, and back. */
const FLIGHT = detection.isTouchableTheme ? 0.15 : 0.25;
const RETURN = 0.25;

const TRIGGERS = { left: 'onnextslide', right: 'onprevslide' } as const;

let wasSwiped = false;

/** Asked once by the slide that comes in: one that the finger has brought needs no transition. */
export function takeSwiped(): boolean {
  const answer = wasSwiped;
  wasSwiped = false;
  return answer;
}

interface Touched {
  x: number;
  y: number;
  time: number;
  direction?: Direction;
  /** Known for the direction. */
  ahead?: JumpAhead;
  /** From the start to the last move. */
  dx: number;
  dy: number;
}

/**
 * Turns the page by a finger. The slide follows it, with the place of its neighbour beside it; when
 * the finger lifts, the slide flies out and its own trigger leads on, or it springs back.
 */
export class Swipe {
  private offs: (() => void)[] = [];
  private readonly neighbour: SwipeNeighbour;
  private touched?: Touched;
  private flight?: Tween;
  private readonly place = { x: 0 };
  private readonly listener = new Observable();
  /** Where the frame lets the learner go. */
  private ways = waysOf(appState.currentLayout());

  /** For a slide that is about to be drawn: it may lock the learner in before it comes. */
  constructor(private readonly view: SwipedView) {
    this.neighbour = new SwipeNeighbour(view);
    this.listener.listenTo(appState, events.layout.CHANGED, (_source, layout, windowId) => {
      // A lightbox over the slide has a layout of its own.
      if (windowId === refs.FRAME) this.ways = waysOf(layout);
    });
    pubSub.on(events.swipe.CHANGED, this.onSwipeChanged, this);
  }

  /** The slide is on the page. */
  start(slide: HTMLElement): void {
    this.offs = [
      on(slide, 'touchstart', (event) => this.onStart(event), true),
      on(slide, 'touchmove', (event) => this.onMove(event)),
      on(slide, 'touchend', () => this.onEnd()),
      on(slide, 'touchcancel', () => this.springBack()),
      on(window, 'popstate', () => this.springBack()),
    ];
  }

  destroy(): void {
    for (const off of this.offs) off();
    this.listener.stopListening();
    pubSub.off(events.swipe.CHANGED, this.onSwipeChanged, this);
    this.flight?.pause();
    // The course has gone on by itself, under the learner's finger.
    const { distance } = this.neighbour;
    if (Math.abs(this.place.x) < distance) displayFrames.request(() => this.neighbour.hide());
  }

  private onSwipeChanged({ name, enable, visible }: ControlAction, data?: ActionContext): void {
    if (!isMeantForSlide(this.view.props.model, refs.FRAME, data)) return;
    this.ways[name === 'swipeleft' ? 'right' : 'left'] = enable ?? visible;
  }

  private mayGo(direction?: Direction): boolean {
    const isOpen = this.ways[direction as 'left'] === true;
    return isOpen && !this.view.props.model.get('slideLock');
  }

  private onStart({ touches, target, timeStamp }: TouchEvent): void {
    const [touch, second] = touches;
    this.touched = undefined;
    const { pinchZoomScale = 1 } = this.view.props.model;
    if (!touch || second || pinchZoomScale !== 1 || movesByItself(target as Element)) {
      // A second finger ends a swipe that has begun.
      this.springBack();
      return;
    }
    this.touched = { x: touch.pageX, y: touch.pageY, time: timeStamp, dx: 0, dy: 0 };
  }

  private onMove(event: TouchEvent): void {
    const { touched, view } = this;
    const [touch] = event.touches;
    if (!touch || !touched) return;
    touched.dx = touch.pageX - touched.x;
    touched.dy = touch.pageY - touched.y;
    const direction = directionOf(touched.dx, touched.dy);
    if (direction !== touched.direction) {
      touched.direction = direction;
      touched.ahead = lookAhead(view.props.model, triggerOf(direction));
    }
    if (!triggerOf(direction)) return;
    event.preventDefault();
    const { dx, ahead } = touched;
    const isFree = this.isFree(touched);
    const x = isFree ? dx : resisted(dx, ahead?.willJump === true, document.body.clientWidth);
    this.flight?.pause();
    this.moveTo(x, isFree);
  }

  private onEnd(): void {
    const { touched, view } = this;
    this.touched = undefined;
    if (!touched?.direction) return;
    const { direction, dx, dy } = touched;
    const duration = performance.now() - touched.time;
    const length = hypot(dx, dy) * view.props.model.calculateTotalScale();
    const isMeant = isQuick(duration, length) || length > this.neighbour.width / 2;
    if (!this.isFree(touched)) this.refuse(touched, isQuick(duration, length), duration / 1000);
    else if (isMeant) this.flyOut(direction);
    else this.springBack();
  }

  /** The neighbour may be there for the learner, and is no jump to nowhere. */
  private isFree({ direction, ahead }: Touched): boolean {
    return ahead?.isCancelled === false && this.mayGo(direction);
  }

  private flyOut(direction: Direction): void {
    const { distance } = this.neighbour;
    this.fly(direction === 'left' ? -distance : distance, FLIGHT, 'Sine.easeOut', () => {
      if (this.go(direction)) this.neighbour.waitForSlide(() => this.springBack());
      else this.springBack();
    });
  }

  /** What the trigger holds besides a jump is done all the same, when the slide is back. */
  private refuse({ direction, ahead, dx }: Touched, wasQuick: boolean, seconds: number): void {
    const goAfterwards = () => {
      if (direction && this.mayGo(direction)) this.go(direction);
    };
    if (ahead?.willJump || !wasQuick) {
      this.springBack(goAfterwards);
      return;
    }
    const push = Math.sign(dx) * Math.min(Math.abs(dx), this.neighbour.width / 2);
    const length = Math.max(0.2, seconds);
    this.fly(push, length, 'Cubic.easeOut', () =>
      this.fly(0, 2 * length, 'Cubic.easeOut', goAfterwards),
    );
  }

  /** Answers whether the course is on its way to another slide. */
  private go(direction: Direction): boolean {
    const trigger = triggerOf(direction);
    let isLeaving = false;
    const notice = () => {
      isLeaving = true;
    };
    pubSub.on(events.slide.WILL_CHANGE, notice);
    wasSwiped = true;
    leaveField();
    if (trigger) this.view.props.model.executePlayerEvent(trigger);
    pubSub.off(events.slide.WILL_CHANGE, notice);
    wasSwiped = isLeaving;
    return isLeaving;
  }

  private springBack(onBack?: () => void): void {
    this.touched = undefined;
    wasSwiped = false;
    if (this.place.x !== 0) this.fly(0, RETURN, 'Sine.easeOut', onBack);
  }

  private fly(x: number, seconds: number, ease: EaseName, onComplete?: () => void): void {
    this.flight?.pause();
    const onUpdate = () => this.moveTo(this.place.x, this.neighbour.isShown);
    this.flight = tweenEngine.to(this.place, seconds, { x }, { ease, onUpdate, onComplete });
  }

  private moveTo(x: number, showsNeighbour: boolean): void {
    this.place.x = x;
    if (this.view.el) this.view.el.style.translate = x === 0 ? '' : `${x}px`;
    // Beside a slide in its place there is none: it would cover the slide.
    if (showsNeighbour && x !== 0) this.neighbour.follow(x);
    else this.neighbour.hide();
  }
}

const triggerOf = (direction?: Direction) => TRIGGERS[direction as keyof typeof TRIGGERS];

/** The layout speaks of the side where the neighbour is: the finger goes the other way. */
const waysOf = (layout?: ControlLayout): { left?: boolean; right?: boolean } => ({
  left: layout?.swiperight,
  right: layout?.swipeleft,
});
