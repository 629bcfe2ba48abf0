import { events } from '../../base/events.ts';
import { pubSub } from '../../base/pubSub.ts';
import { detection } from '../../device/detection.ts';
import type { SwipedView } from './Swipe.ts';

/** Around the slides of the classic theme's mobile shell. */
const DARK = '#212121';
/** Pixels between two slides at least. */
const SMALLEST_GAP = 40;
/** Milliseconds until a neighbour that has come into view shows that it is loading. */
const LOADER_DELAY = 300;

/** The place of the next or previous slide, which moves along with the slide that is swiped. */
export class SwipeNeighbour {
  isShown = false;
  private timer?: number;
  private showsLoader = false;

  constructor(private readonly view: SwipedView) {}

  /** Of the slide, in pixels of the page. */
  get width(): number {
    const { model, winScale } = this.view.props;
    return model.get('width') * winScale;
  }

  /** From one slide to the next. */
  get distance(): number {
    const { xOff = 0 } = this.view.props.model.parentTransform ?? {};
    return this.width + Math.max(2 * xOff, SMALLEST_GAP);
  }

  /** The slide has moved this far. */
  follow(offset: number): void {
    this.isShown = true;
    const x = offset - Math.sign(offset) * this.distance;
    if (Math.abs(x) < this.width / 2) {
      this.timer ??= window.setTimeout(() => {
        this.showsLoader = true;
      }, LOADER_DELAY);
    }
    const { model, winScale } = this.view.props;
    this.style({
      width: `${this.width}px`,
      height: `${model.get('height') * winScale}px`,
      translate: `${x}px`,
      background: detection.isTouchableTheme ? (globalThis.globals?.bgColor ?? '') : DARK,
    });
    this.showLoader(x, this.showsLoader);
  }

  /** The slide is out of view. Should it be the present one still, when the wait is over, it stays. */
  waitForSlide(stay: () => void): void {
    this.showLoader(0, true);
    pubSub.once(events.loader.HIDE, () => {
      if (this.view.isMounted) stay();
      else this.hide();
    });
  }

  hide(): void {
    if (!this.isShown) return;
    this.isShown = false;
    clearTimeout(this.timer);
    this.timer = undefined;
    this.showsLoader = false;
    this.style({ width: '', height: '', translate: '', background: '' });
    this.view.props.slideContainer.setLoaderStyle();
  }

  private showLoader(x: number, isVisible: boolean): void {
    this.view.props.slideContainer.setLoaderStyle({
      translate: `${x}px`,
      background: 'transparent',
      opacity: isVisible ? '1' : '0',
    });
  }

  private style(style: Partial<CSSStyleDeclaration>): void {
    const placeholder = this.view.props.slideContainer.find('.swipe-transition-container');
    if (placeholder) Object.assign(placeholder.style, style);
  }
}
