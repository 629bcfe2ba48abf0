/*
 * Shows objects in a box that scrolls when they are higher than it is. Scrolling by wheel, finger,
 * key or script ends in the element's scroll event, which writes the player properties Position,
 * in slide pixels, and Viewed. In the other direction a model event sets Position and moves the
 * element. Members report before and after they take the focus, so that the box can undo the
 * browser's own scrolling.
 */
import { pxify } from '../../base/utils.ts';
import { drawingOf } from '../../course/objects/drawable.ts';
import type { ScrollAreaSlideObject } from '../../course/objects/ScrollAreaSlideObject.ts';
import { detection } from '../../device/detection.ts';
import { BaseView, type ViewState } from '../../view/BaseView.ts';
import * as dom from '../../view/dom/dom.ts';
import type { Tabbable } from '../../view/keyboard/keyManager.ts';
import { extendView } from '../../view/viewOverride.ts';
import { type Backgroundable, backgroundable } from '../backgroundable.ts';
import { VectorBackgroundView } from '../VectorBackgroundView.tsx';
import type { InnardProps } from './innard.ts';
import { members } from './members.tsx';
import { ScrollBarView } from './ScrollBarView.tsx';
import { type SlideObjectContainer, slideObjectContainer } from './slideObjectContainer.ts';

interface Props extends InnardProps {
  model: ScrollAreaSlideObject;
}

interface State {
  /** Slide pixels. */
  contentHeight: number;
}

/** Pixels of the page by which an arrow key scrolls. */
const KEY_STEP = 10;
/** Pixels of the page that may be left when the end counts as seen. */
const NEARLY = 5;

/**
 * Merges with the class of the same name, so that the methods added by the two mixins are known to
 * the type checker.
 */
export interface ScrollAreaSlideObjectView extends SlideObjectContainer, Backgroundable {}

/** A box that holds more than it shows at once. It tells triggers how far it was scrolled. */
export class ScrollAreaSlideObjectView extends BaseView<Props, State> {
  static {
    extendView(this, {
      displayName: 'ScrollAreaSlideObject',
      template: markup,
      mixins: [slideObjectContainer, backgroundable],
      shortEvents: {
        model: { updateScrollHeight: 'onUpdateHeight', updateScrollPos: 'onUpdatePos' },
      },
    });
  }

  /** Where it was before something that it holds took the focus, in page pixels. */
  declare private keptScrollTop: number;
  declare private stopListeningToScroll: () => void;

  override getInitialState() {
    return { contentHeight: this.props.model.contentheight() ?? 0 };
  }

  override didMount(): void {
    this.stopListeningToScroll = dom.on(this.scroller, 'scroll', () => this.onScroll());
    // Each mount starts at the top. Content that fits counts as viewed at once, since no scroll
    // event would ever tell.
    this.props.setPlayerProp('Position', 0);
    this.props.setPlayerProp('Viewed', this.shouldNotScroll);
  }

  override willUnmount(): void {
    this.stopListeningToScroll();
  }

  /** Not while it scrolls, although the player properties change then. */
  override shouldUpdate(next: Props, { contentHeight }: State & ViewState): boolean {
    // Position changes with each scroll event, and drawing all members again each time would be
    // wasted work. Only the scale, the slide's visibility and the content's height make a
    // difference to the markup.
    const { winScale, slideVisible } = this.props;
    return (
      next.winScale !== winScale ||
      next.slideVisible !== slideVisible ||
      contentHeight !== this.state.contentHeight
    );
  }

  /** All that it holds shows at once. */
  get shouldNotScroll(): boolean {
    // Content exactly as high as the box still fits.
    return this.state.contentHeight <= this.height();
  }

  height(): number {
    return this.props.model.prop('height');
  }

  contentheight(): number {
    return this.state.contentHeight;
  }

  isTabbable(): boolean {
    // Without anything to scroll, the arrow keys have no use here and the box is no stop for the
    // keyboard.
    return !this.shouldNotScroll;
  }

  onUpdateHeight(): void {
    this.setState({ contentHeight: this.props.model.contentheight() });
    this.props.setPlayerProp('Viewed', this.shouldNotScroll);
  }

  onUpdatePos(position: number): void {
    // The property is set at once, but the element moves only when the page is ready, as it could
    // not scroll further than its present content.
    this.props.setPlayerProp('Position', position);
    // What has just been shown in it has no height yet.
    this.htmlReady(() => this.scrollTo(position));
  }

  override treeKeyCallback(_item: Tabbable, isDown: boolean): boolean {
    // The browser keeps the value within its range, and the scroll event that follows updates
    // Position.
    this.scroller.scrollTop += isDown ? KEY_STEP : -KEY_STEP;
    return true;
  }

  beforeChildScrollFocus(): void {
    // Must run before the focus moves, because the browser may scroll to the focused element by
    // itself.
    this.keptScrollTop = this.scroller.scrollTop;
  }

  /** A click leaves all where it is, and a key brings into view what it has reached. */
  childScrollFocus(reached: HTMLElement, byClick?: boolean): void {
    const { scroller } = this;
    // By now the browser has scrolled as it likes.
    scroller.scrollTop = this.keptScrollTop;
    // A click gives no place, so the restored position stands. For a key the recommendation is
    // worked out from the restored position, and undefined means that no scrolling is needed.
    const place = byClick ? undefined : dom.getScrollRecommendation(scroller, reached);
    if (place !== undefined) scroller.scrollTop = place;
    // The browser may also have moved the box sideways or scrolled the inner area, and both are
    // put back to their start.
    scroller.scrollLeft = 0;
    (this.refs.contentArea as HTMLElement).scrollTo(0, 0);
  }

  get scroller(): HTMLElement {
    return this.refs.scrollArea as HTMLElement;
  }

  private scrollTo(position: number): void {
    // From slide to page pixels: position 120 at a scale of 0.5 scrolls to 60, and onScroll
    // divides 60 by 0.5 to get 120 again.
    this.scroller.scrollTop = position * this.props.winScale;
  }

  private onScroll(): void {
    const { scroller } = this;
    const { scrollTop, scrollHeight, clientHeight } = scroller;
    this.props.setPlayerProp('Position', scrollTop / this.props.winScale);
    // With a content of 500 and a box of 200, 295 is far enough, as 500 - 295 = 205 is within 200
    // + 5. Scrolling back up doesn't take Viewed away.
    if (scrollHeight - scrollTop <= clientHeight + NEARLY) this.props.setPlayerProp('Viewed', true);
  }
}

function markup(view: ScrollAreaSlideObjectView) {
  const { model, winScale, topOffset = 0, checkElso, onElsoAction } = view.props;
  const width = model.prop('width');
  const height = model.prop('height');
  const px = (length: number) => pxify(length * winScale);
  // Page pixels, taken off the outer width after scaling, so they stay 10 at any scale.
  const inset = detection.isMobileOrTouchableTheme ? 10 : 0;
  const drawing = drawingOf(model.background());
  const handlers = {
    checkElso,
    onElsoAction,
    // The pair works together: the first notes the scroll position and the second restores it, so
    // members must be given both.
    onBeforeScrollFocus: () => view.beforeChildScrollFocus(),
    onScrollFocus: (reached: HTMLElement, byClick?: boolean) =>
      view.childScrollFocus(reached, byClick),
  };
  // The offset moves the box down and shortens the scrolling part: with an offset of 6, a height
  // of 100 leaves 94. The backgrounds come first and so lie behind the members, and the scroll bar
  // is there only while there is something to scroll.
  return (
    <div
      class="scrollarea"
      style={{ top: px(topOffset), width: pxify(width * winScale - inset), height: px(height) }}
    >
      {drawing && (
        <div class="scrollarea-background">
          <VectorBackgroundView vectorData={drawing} winScale={winScale} />
        </div>
      )}
      {view.hasImageBackground() && (
        <img
          class="scrollarea-background"
          src={view.getImageBgUrl()}
          style={view.getImageBgStyle()}
          alt=""
        />
      )}
      <div
        ref={view.ref('scrollArea')}
        class={`scrollarea-area ${view.shouldNotScroll ? 'prevent-scroll' : 'is-scrollable'}`}
        data-accepts="events"
        style={{ width: px(width), height: px(height - topOffset) }}
      >
        <div
          ref={view.ref('contentArea')}
          style={{
            position: 'absolute',
            width: px(width),
            height: px(view.state.contentHeight),
          }}
        >
          {members(view, handlers)}
        </div>
      </div>
      {!view.shouldNotScroll && (
        <ScrollBarView
          ref={view.ref('scrollBar')}
          parent={view}
          width={width}
          height={height - topOffset}
          offY={topOffset}
          winScale={winScale}
        />
      )}
    </div>
  );
}
