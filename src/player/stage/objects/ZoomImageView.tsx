import { windowManager } from '../../course/windows/windowManager.ts';
import { detection } from '../../device/detection.ts';
import { type Tween, tweenEngine } from '../../time/tweenEngine.ts';
import { BaseView, type ViewProps } from '../../view/BaseView.ts';
import * as dom from '../../view/dom/dom.ts';
import { keyManager } from '../../view/keyboard/keyManager.ts';
import { type ComponentChildren, render } from '../../view/view.ts';
import { extendView } from '../../view/viewOverride.ts';
import { zoomPlaces } from './zoomPlaces.ts';

interface Props extends ViewProps {
  url: string;
  /** Page pixels. */
  width: number;
  height: number;
  /** What it grows out of. */
  zoomArea: HTMLElement;
  /** It fits the slide, not the whole player. */
  fitsSlide: boolean;
  onOpened(): void;
  onClosing(): void;
}

/** Seconds. */
const SPEED = 0.25;
/** Milliseconds. The object may move while the picture shrinks back to it. */
const AIMS_AGAIN_AFTER = 100;

/** The large picture of an image object, over the slide. A click anywhere closes it. */
export class ZoomImageView extends BaseView<Props> {
  static {
    extendView(this, { displayName: 'ZoomImage', initialVisibility: false });
  }

  declare isZoomingIn: boolean;
  declare private tween?: Tween;
  declare private carrier?: Tween;
  declare private stopWaiting?: () => void;
  declare private stopEscape?: () => void;

  override willMount(): void {
    this.isZoomingIn = false;
  }

  /** The slide has another size or place now. */
  override didUpdate(): void {
    if (!this.isVisible() || !this.isZoomingIn || !this.el) return;
    const { start, end } = this.getPlaces();
    const { tween } = this;
    if (!tween?.isActive()) {
      tweenEngine.set(this.el, { ...end });
      return;
    }
    const reached = tween.time;
    this.grow(start, end);
    this.tween?.seek(reached);
  }

  override willUnmount(): void {
    this.stopWaiting?.();
    this.stopEscape?.();
    this.carrier?.pause();
    this.tween?.pause();
    this.cover(false);
  }

  override template(): ComponentChildren {
    const { url, width, height } = this.props;
    return (
      <div class={`zoom-image ${this.displayClass()}`}>
        <img src={url} width={width} height={height} alt="" />
      </div>
    );
  }

  zoomIn(): void {
    this.isZoomingIn = true;
    this.stopEscape = keyManager.closeByEscape(() => this.zoomOut());
    this.carrier?.pause();
    this.cover(true);
    this.show();
    const { start, end } = this.getPlaces();
    this.grow(start, end);
  }

  /** The event that closes it is for nobody else. */
  zoomOut(event?: Event): void {
    event?.stopPropagation();
    if (event?.cancelable) event.preventDefault();
    if (!this.isZoomingIn) return;
    this.isZoomingIn = false;
    // Or it would come to its end, and wait for a click that closes the picture once more.
    this.tween?.pause();
    this.stopWaiting?.();
    this.stopEscape?.();
    let aimedAt = Number.NEGATIVE_INFINITY;
    const aim = () => {
      if (!this.el || performance.now() - aimedAt < AIMS_AGAIN_AFTER) return;
      aimedAt = performance.now();
      this.tween = tweenEngine.to(
        this.el,
        SPEED / 2,
        { ...this.getPlaces().start },
        { overwrite: true },
      );
    };
    this.carrier = tweenEngine.to({}, SPEED, {}, { onUpdate: aim, onComplete: () => this.close() });
    this.props.onClosing();
  }

  private grow(start: object, end: object): void {
    const el = this.el as HTMLElement;
    tweenEngine.killTweensOf(el);
    tweenEngine.set(el, { ...start });
    const onComplete = () => {
      // Not before: the second half of a double click would close it again.
      this.stopWaiting = dom.onClickOrTap(document, (event) => this.zoomOut(event), true);
      this.props.onOpened();
    };
    this.tween = tweenEngine.to(el, SPEED, { ...end }, { onComplete });
  }

  private close(): void {
    this.hide();
    this.cover(false);
  }

  /** Keeps the slide below from the pointer. A lightbox has dimmed the page already. */
  private cover(isCovered: boolean): void {
    const container = document.querySelector('#zoomimage-container');
    const look = windowManager.isLightBoxActive() ? ' clear' : '';
    if (container) {
      render(isCovered ? <div class={`overlay zoom-image-overlay${look}`} /> : null, container);
    }
  }

  private getPlaces() {
    const { zoomArea, fitsSlide, width, height } = this.props;
    const container = detection.isMobile
      ? zoomArea.closest('.slide')
      : fitsSlide
        ? zoomArea.closest('.slide-container')
        : document.querySelector('#presentation');
    const parent = this.el?.parentElement as HTMLElement;
    return zoomPlaces(
      { width, height },
      {
        container: (container ?? document.documentElement).getBoundingClientRect(),
        parent: parent.getBoundingClientRect(),
        object: zoomArea.getBoundingClientRect(),
        margin: detection.isMobile ? 0 : 5,
      },
    );
  }
}
