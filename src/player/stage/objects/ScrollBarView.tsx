import { clamp, type Point, pxify } from '../../base/utils.ts';
import { BaseView, type ViewProps } from '../../view/BaseView.ts';
import * as dom from '../../view/dom/dom.ts';
import { extendView } from '../../view/viewOverride.ts';
import { followPresses } from '../gestures/followPresses.ts';

interface Props extends ViewProps {
  /** Holds what scrolls among its references. */
  parent: BaseView & { contentheight(): number };
  refName?: string;
  /** Slide pixels, of what shows at once. */
  width: number;
  height: number;
  /** Slide pixels, from the corner of the element that holds the bar. */
  offX?: number;
  offY?: number;
  winScale: number;
}

/**
 * The player's own scroll bar, over the right edge of an element of the class "is-scrollable". The
 * element itself scrolls as the browser has it, by wheel, finger and script; the bar follows.
 */
export class ScrollBarView extends BaseView<Props> {
  static {
    extendView(this, { displayName: 'ScrollBar', template: markup });
  }

  /** Slide pixels. */
  declare private lastScrollTop: number;
  /** From the top of the thumb to the pointer, in screen pixels. */
  declare private clickDeltaY: number;
  declare private offs: (() => void)[];

  override willMount(): void {
    this.lastScrollTop = 0;
    this.clickDeltaY = 0;
  }

  override didMount(): void {
    this.offs = [
      dom.on(this.scrollingArea, 'scroll', () => this.storeAndUpdate()),
      followPresses(this.el as HTMLElement, {
        onGrab: (point) => this.grab(point),
        onMove: (point) => this.drag(point),
      }),
    ];
    this.storeAndUpdate();
  }

  /** The same place, in a window of another size. */
  override didUpdate(): void {
    this.scrollTop(this.lastScrollTop);
    this.update();
  }

  override willUnmount(): void {
    for (const off of this.offs) off();
  }

  /** In slide pixels. */
  scrollTop(place: number): void {
    this.scrollingArea.scrollTop = place * this.props.winScale;
    this.storeAndUpdate();
  }

  /** The thumb shows how much of the content is seen, and where. */
  update(): void {
    const thumb = this.refs.thumb as HTMLElement | undefined;
    const { parent, height } = this.props;
    const contentHeight = Math.max(parent.contentheight(), height);
    const length = height / contentHeight;
    const progress = clamp(0, 1, this.lastScrollTop / (contentHeight - height) || 0);
    if (!thumb) return;
    thumb.style.height = `${100 * length}%`;
    thumb.style.top = `${100 * progress * (1 - length)}%`;
  }

  private get scrollingArea(): HTMLElement {
    const { parent, refName = 'scrollArea' } = this.props;
    return parent.refs[refName] as HTMLElement;
  }

  private storeAndUpdate(): void {
    this.lastScrollTop = this.scrollingArea.scrollTop / this.props.winScale;
    this.update();
  }

  /** Beside the thumb a press brings its middle to the pointer. */
  private grab(point: Point): void {
    const { top, bottom, height } = this.thumbBox;
    const y = point.y - scrollY;
    const isOnThumb = top <= y && y <= bottom;
    this.clickDeltaY = isOnThumb ? y - top : height / 2;
    if (!isOnThumb) this.drag(point);
  }

  private drag({ y }: Point): void {
    const track = (this.refs.track as HTMLElement).getBoundingClientRect();
    const { scrollingArea, clickDeltaY } = this;
    const way = track.height - this.thumbBox.height;
    const progress = clamp(0, 1, (y - scrollY - track.top - clickDeltaY) / way || 0);
    scrollingArea.scrollTop = progress * (scrollingArea.scrollHeight - scrollingArea.clientHeight);
  }

  private get thumbBox(): DOMRect {
    return (this.refs.thumb as HTMLElement).getBoundingClientRect();
  }
}

/** The thumb is easier to catch than it looks. */
function markup(view: ScrollBarView) {
  const { width, height, offX = 0, offY = 0, winScale } = view.props;
  const px = (length: number) => pxify(length * winScale);
  const borderRadius = px(5);
  return (
    <div
      class="scrollarea-scrollbar"
      aria-hidden
      style={{ top: px(offY), left: px(offX + width - 30), height: px(height) }}
    >
      <div
        ref={view.ref('track')}
        class="scrollarea-scrollbar-before"
        style={{ left: px(20), width: px(10), borderRadius }}
      />
      <div ref={view.ref('thumb')} class="scrollarea-btn" style={{ width: px(40) }}>
        <div class="scrollarea-btn-after" style={{ left: px(21), width: px(8), borderRadius }} />
      </div>
    </div>
  );
}
