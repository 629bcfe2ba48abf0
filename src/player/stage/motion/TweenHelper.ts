import { Observable } from '../../base/Observable.ts';
import type { AnimationConfig } from '../../course/animations/animationConfig.ts';
import type { SlideObject } from '../../course/objects/SlideObject.ts';
import type { Slide } from '../../course/slide/Slide.ts';
import type { SlideLayer } from '../../course/slide/SlideLayer.ts';
import { detection } from '../../device/detection.ts';
import type { Seekable } from '../../time/Seekable.ts';
import type { TransMatrix } from '../geometry/TransMatrix.ts';
import type { Placement } from '../objects/placement.ts';
import { type DialDecorator, type Look, lookOfObject, lookOfSlide } from './look.ts';
import { AppliedMask } from './masks/AppliedMask.ts';
import { type Picture, type Playing, pictureAt, restingPicture } from './tweenedPicture.ts';

/** A view that can be animated: that of a slide, a layer or an object. */
export interface AnimatedView {
  el?: HTMLElement;
  props: { model: SlideObject | SlideLayer | Slide; winScale: number };
  /** The present frame. */
  tweenedConfig?: Picture;
  /** A view that takes its new size by itself instead of being stretched. */
  animationOverride?: AnimationOverride;
  decorators?: { rotatable?: unknown };
  getGlobalRotation?(): number;
}

export interface AnimationOverride {
  scale(props: Partial<Placement>): void;
  /** What the object is to keep of an animation. */
  adjustProps(props: Partial<Placement>): Partial<Placement>;
}

interface Options {
  isReverse?: boolean;
  /** The object leaves the stage, and will look as it did before. */
  isHide?: boolean;
  /** The slide before, which a push moves along. */
  pushed?: AnimatedView;
}

const DIRECTIONS = {
  right: { x: 1, y: 0 },
  left: { x: -1, y: 0 },
  down: { x: 0, y: 1 },
  up: { x: 0, y: -1 },
};

/** Shows an animation on one view, at any time that its timeline asks for. */
export class TweenHelper implements Seekable {
  private readonly look: Look;
  private readonly how: Playing;
  private readonly listener = new Observable();
  private readonly isObject: boolean;
  private readonly isStill: boolean;
  private mask?: AppliedMask;
  private overlay?: HTMLElement;

  constructor(
    private readonly view: AnimatedView,
    private readonly config: AnimationConfig,
    private readonly options: Options = {},
  ) {
    const { model } = view.props;
    const object = 'isSlideObject' in model ? model : undefined;
    const isVideo = object?.isKind('video') === true;
    this.isObject = object !== undefined;
    this.look = object ? lookOf(view, object) : lookOfSlide(model as Slide | SlideLayer);
    this.how = {
      isReverse: options.isReverse,
      masks: isVideo ? 'ignored' : detection.isMobileOrTouchableTheme ? 'faded' : 'drawn',
      isResized: view.animationOverride !== undefined,
    };
    // Touch devices lose a video that starts while it moves.
    this.isStill =
      isVideo &&
      detection.isMobileOrTouchableTheme &&
      (model.attributes as { autoplay?: boolean }).autoplay === true;
    this.listener.listenTo(model, 'moveTo', (x: number, y: number) => {
      this.look.position = { x, y };
    });
  }

  totalTime(): number {
    return this.config.duration;
  }

  stepAnimation(ms: number): void {
    this.show(pictureAt(this.config, this.look, ms, this.how));
  }

  reset(): void {
    if (this.isObject) this.show(restingPicture(this.look));
    else this.clear();
  }

  /** The object has been placed anew, and keeps that where the animation leaves it alone. */
  takeNewPlace(): void {
    const present = lookOf(this.view, this.view.props.model as SlideObject);
    const moved = Object.assign({}, ...this.config.tweens.map(({ tweenAttrs }) => tweenAttrs));
    if (!moved.position) this.look.position = present.position;
    if (!moved.rotation && !moved.position?.autoRotation) this.look.rotation = present.rotation;
    if (!moved.scale) this.look.scale = present.scale;
    if (!moved.alpha && !moved.mask) this.look.alpha = present.alpha;
  }

  /** What the view will look like in the end. */
  get lastProps(): Partial<Placement> {
    const picture = this.options.isHide
      ? restingPicture(this.look)
      : pictureAt(this.config, this.look, this.config.duration, this.how);
    return picture.props;
  }

  /** The view has been drawn anew, perhaps at another size. */
  redraw(): void {
    const { el, props, tweenedConfig } = this.view;
    if (!el || !tweenedConfig || this.isStill) return;
    const { matrix, props: reached, mask, cover } = tweenedConfig;
    const { winScale } = props;
    el.style.transform = inWindowPixels(matrix, winScale).toCssTransform();
    if (reached.Alpha !== undefined) el.style.opacity = String(reached.Alpha / 100);
    this.view.animationOverride?.scale(reached);
    if (mask) {
      this.mask ??= new AppliedMask(this.view, mask.config, this.look, this.config);
      this.mask.show(mask.progress, matrix, winScale);
    }
    if (cover !== undefined) this.cover(el, cover);
    this.push(reached, winScale);
  }

  kill(): void {
    this.listener.stopListening();
    this.mask?.remove();
    this.overlay?.remove();
  }

  /** A slide or a layer at rest has no look of its own. */
  private clear(): void {
    this.view.tweenedConfig = undefined;
    if (this.view.el) Object.assign(this.view.el.style, { transform: '', opacity: '' });
    this.overlay?.remove();
    this.overlay = undefined;
  }

  private show(picture: Picture): void {
    this.view.tweenedConfig = picture;
    this.redraw();
  }

  private cover(slide: HTMLElement, percent: number): void {
    if (!this.overlay) {
      this.overlay = document.createElement('div');
      this.overlay.className = 'slide-overlay';
      slide.append(this.overlay);
    }
    this.overlay.style.opacity = String(percent / 100);
  }

  /** The slide before keeps its edge to that of the new one. */
  private push({ RawXPos = 0, RawYPos = 0 }: Partial<Placement>, winScale: number): void {
    const direction = DIRECTIONS[this.config.pushDir as keyof typeof DIRECTIONS];
    const { pushed } = this.options;
    if (!direction || !pushed?.el) return;
    const { width, height } = lookOfSlide(pushed.props.model as Slide).size;
    const x = direction.x && direction.x * width + RawXPos;
    const y = direction.y && direction.y * height + RawYPos;
    pushed.el.style.transform = `translate(${x * winScale}px, ${y * winScale}px)`;
  }
}

function inWindowPixels(matrix: TransMatrix, winScale: number): TransMatrix {
  const scaled = matrix.copy();
  scaled.tx *= winScale;
  scaled.ty *= winScale;
  return scaled;
}

function lookOf(view: AnimatedView, model: SlideObject): Look {
  const dial = model.isRotatable() ? view.decorators?.rotatable : undefined;
  return lookOfObject(model, view.getGlobalRotation?.() ?? 0, dial as DialDecorator | undefined);
}
