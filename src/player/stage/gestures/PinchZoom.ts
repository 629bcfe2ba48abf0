import { events } from '../../base/events.ts';
import { pubSub } from '../../base/pubSub.ts';
import { dist, type Point } from '../../base/utils.ts';
import type { Slide } from '../../course/slide/Slide.ts';
import { type Tween, tweenEngine } from '../../time/tweenEngine.ts';
import type { BaseView } from '../../view/BaseView.ts';
import { hasViewMoved, on, onNewWidth, rememberMovedView } from '../../view/dom/dom.ts';
import { isDoubleClickRelated } from '../../view/dom/slideObjectUtils.ts';
import { TransMatrix } from '../geometry/TransMatrix.ts';
import { movesByItself } from './ownTouches.ts';
import { type Fingers, panned, pinched, wayBack } from './pinch.ts';
import { ownsFingers, TAP_DISTANCE } from './touchHelper.ts';
import { zoomArea } from './zoomArea.ts';

/** The container that holds the slide, at rest. */
export type PinchContainer = BaseView & { props: { lightboxed?: boolean } };

type SlideView = BaseView & { props: { model: Slide; winScale: number } };

/** Milliseconds between the taps of a double tap. */
const DOUBLE_TAP = 250;
/** Seconds. */
const SNAP_BACK = 0.4;
const ZOOM_OUT = 0.2;

/** Lets the learner look closer: two fingers zoom, one moves what is zoomed, a double tap ends it. */
export class PinchZoom {
  private readonly element: HTMLElement;
  private readonly offs: (() => void)[];
  /** How the slide stands between two touches. */
  private matrix = new TransMatrix();
  private currMatrix = this.matrix;
  private start?: Fingers & { isPan: boolean };
  private tween?: Tween;
  private taps = 0;
  private winScale: number;

  constructor(
    private readonly view: SlideView,
    private readonly container: PinchContainer,
  ) {
    this.winScale = view.props.winScale;
    const slide = view.el as HTMLElement;
    this.element = slide.parentElement as HTMLElement;
    view.props.model.pinchZoomScale = 1;
    this.offs = [
      // The browser's own zoom.
      on(slide, 'gesturestart', (event) => ownsFingers && event.preventDefault()),
      on(slide, 'touchstart', (event) => this.onStart(event), true),
      on(slide, 'touchmove', (event) => this.onMove(event)),
      on(slide, 'touchend', (event) => this.onEnd(event)),
      on(slide, 'touchcancel', (event) => this.onEnd(event)),
      on(document, 'touchstart', (event) => this.onTap(event)),
      // A turned window shows the whole slide. Who has zoomed in to type keeps the zoom.
      onNewWidth(() => this.isZoomed && this.zoomOut(0)),
    ];
    pubSub.on(events.slideContainer.POSITIONED, this.onPositioned, this);
  }

  destroy(): void {
    for (const off of this.offs) off();
    pubSub.off(events.slideContainer.POSITIONED, this.onPositioned, this);
    this.tween?.pause();
    this.view.props.model.pinchZoomScale = 1;
    Object.assign(this.element.style, { transform: '', transformOrigin: '' });
  }

  /** Also while fingers are at it. */
  private get isZoomed(): boolean {
    return this.currMatrix.a !== 1;
  }

  private onStart({ touches, target }: TouchEvent): void {
    this.start = undefined;
    const isZoomed = this.matrix.a !== 1;
    const isPan = touches.length === 1;
    if (touches.length > 2 || (isPan && (!isZoomed || movesByItself(target as Element)))) return;
    // Taken up in mid-air, the slide goes on from there.
    this.tween?.pause();
    this.settle();
    this.start = { ...this.fingersOf(touches), isPan };
  }

  private onMove(event: TouchEvent): void {
    const { start, matrix } = this;
    if (!start || event.touches.length !== (start.isPan ? 1 : 2)) return;
    const now = this.fingersOf(event.touches);
    // On a slide in whole, fingers that draw together make the page around it smaller again.
    const isForSlide = ownsFingers || this.isZoomed || now.distance >= start.distance;
    if (!isForSlide || !event.cancelable) return;
    event.preventDefault();
    if (!start.isPan && !hasViewMoved) {
      if (wayBetween(start, now) < TAP_DISTANCE) return;
      rememberMovedView();
    }
    this.show(start.isPan ? panned(matrix, start.center, now.center) : pinched(matrix, start, now));
    if (!start.isPan || this.container.props.lightboxed) this.view.trigger('pinchzoom');
  }

  private onEnd({ touches }: TouchEvent): void {
    if (touches.length > 1 || !this.start) return;
    this.start = undefined;
    this.closeGaps();
  }

  /** Nothing but the slide shows where it is large enough. */
  private closeGaps(): void {
    const slide = this.view.el?.getBoundingClientRect() ?? new DOMRect();
    const { x, y } = wayBack(slide, zoomArea(this.container));
    const inPlace = this.currMatrix.copy();
    inPlace.tx += x;
    inPlace.ty += y;
    if (x || y) this.moveTo(inPlace, SNAP_BACK);
    else this.settle();
  }

  private onTap({ touches, target }: TouchEvent): void {
    const isZoomed = this.matrix.a > 1;
    if (touches.length > 1 || !isZoomed || isDoubleClickRelated(target as Element)) {
      this.taps = 0;
      return;
    }
    this.taps += 1;
    setTimeout(() => {
      this.taps = 0;
    }, DOUBLE_TAP);
    if (this.taps === 2) this.zoomOut(ZOOM_OUT);
  }

  /** A keyboard on the screen makes the slide smaller. What the learner looks at stays in sight. */
  private onPositioned(): void {
    const { winScale } = this.view.props;
    const growth = winScale / this.winScale;
    this.winScale = winScale;
    if (!this.isZoomed) return;
    this.start = undefined;
    this.tween?.pause();
    const matrix = this.matrix.copy();
    matrix.tx *= growth;
    matrix.ty *= growth;
    this.show(matrix);
    this.closeGaps();
  }

  /** The finger that asks for it moves nothing more. */
  private zoomOut(seconds: number): void {
    this.start = undefined;
    this.moveTo(new TransMatrix(), seconds);
  }

  /** The slide counts as being there at once: the next touch may come before it is. */
  private moveTo(target: TransMatrix, seconds: number): void {
    const from = this.currMatrix;
    const way = { done: 0 };
    this.matrix = target;
    this.view.props.model.pinchZoomScale = target.a;
    const onUpdate = () => {
      this.show(between(from, target, way.done));
      this.view.trigger('pinchzoom');
    };
    this.tween?.pause();
    this.tween = tweenEngine.to(way, seconds, { done: 1 }, { onUpdate });
    if (seconds === 0) onUpdate();
  }

  private settle(): void {
    this.matrix = this.currMatrix;
    this.view.props.model.pinchZoomScale = this.matrix.a;
  }

  private show(matrix: TransMatrix): void {
    this.currMatrix = matrix;
    Object.assign(this.element.style, {
      transformOrigin: '0 0',
      transform: matrix.toCssTransform(),
    });
  }

  /** From the corner where the slide stands at rest. */
  private fingersOf([first, second = first]: TouchList | Touch[]): Fingers {
    const { left, top } = this.container.el?.getBoundingClientRect() ?? new DOMRect();
    const [a, b] = [first, second].map((touch) => ({
      x: (touch?.clientX ?? 0) - left,
      y: (touch?.clientY ?? 0) - top,
    })) as [Point, Point];
    const center = { x: (a.x + b.x) / 2, y: (a.y + b.y) / 2 };
    return { center, distance: dist(a.x, a.y, b.x, b.y) };
  }
}

const wayBetween = (a: Fingers, b: Fingers): number =>
  dist(a.center.x, a.center.y, b.center.x, b.center.y) + Math.abs(a.distance - b.distance);

function between(from: TransMatrix, to: TransMatrix, ratio: number): TransMatrix {
  const matrix = new TransMatrix();
  for (const name of ['a', 'd', 'tx', 'ty'] as const) {
    matrix[name] = from[name] + ratio * (to[name] - from[name]);
  }
  return matrix;
}
