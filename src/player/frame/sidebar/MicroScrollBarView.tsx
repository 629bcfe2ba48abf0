import { events } from '../../base/events.ts';
import { clamp } from '../../base/utils.ts';
import { BaseView, type ViewProps } from '../../view/BaseView.ts';
import * as dom from '../../view/dom/dom.ts';
import { extendView } from '../../view/viewOverride.ts';

interface Props extends ViewProps {
  parent: BaseView;
  /** Of the element that scrolls. It lies just before the bar, or in what does. */
  targetClass: string;
  /** Of the tab. */
  name: string;
}

interface State {
  highlight: boolean;
  /** Everything fits. */
  isHidden: boolean;
}

/** Milliseconds that the bar stays lit after the last scrolling. */
const GLOW = 1000;
/** Milliseconds that the page counts as scrolling after the wheel has turned. */
const WHEEL_REST = 200;

/** A slim bar over the edge of a panel: shows how much there is, and scrolls by dragging. */
export class MicroScrollBarView extends BaseView<Props, State> {
  static {
    extendView(this, { displayName: 'MicroScrollBar', template: markup });
  }

  declare private target?: HTMLElement;
  declare private offs: (() => void)[];
  /** From the thumb's top to where the pointer holds it. */
  declare private dragOffset: number;
  declare private glowTimer?: number;

  override getInitialState(): State {
    return { highlight: false, isHidden: true };
  }

  override didMount(): void {
    this.offs = [];
    watchWheel();
    const isInTopTab = this.el?.parentElement?.parentElement?.classList.contains('topmenu-item');
    const changes = isInTopTab
      ? [events.topTabsItem.ACTIVATE]
      : [
          events.sidebar.ACTIVE_TAB_SET,
          events.sidebar.SHOW_SEARCH,
          events.sidebar.HIDE_SEARCH,
          events.topbar.OPENED_SIDEBAR,
        ];
    for (const event of changes) this.addSubscription(event, 'updateSoon');
    if (this.props.name === 'outline') {
      this.addSubscription(events.menuLinksListItem.TOGGLE, 'updateSoon');
    }
    this.htmlReady(() => this.follow());
  }

  override willUnmount(): void {
    for (const off of this.offs) off();
    clearTimeout(this.glowTimer);
  }

  /** Once the panel has its new size. */
  updateSoon(): void {
    this.afterHtmlReady(() => this.update());
  }

  update(highlight = false): void {
    const thumb = this.find('.micro-scrollbar-btn');
    if (!this.isMounted || !this.target || !thumb) return;
    const { clientHeight: visible, scrollHeight: total, scrollTop } = this.target;
    // A hidden panel has no size.
    if (!visible || !total) return;
    const rest = total - visible;
    const height = (visible / total) * visible;
    const progress = rest > 0 ? clamp(0, 1, scrollTop / rest) : 0;
    thumb.style.height = `${height}px`;
    thumb.style.top = `${progress * (visible - height)}px`;
    this.setState({ isHidden: Math.abs(rest) < 2, highlight });
    clearTimeout(this.glowTimer);
    if (highlight) {
      this.glowTimer = window.setTimeout(() => this.setState({ highlight: false }), GLOW);
    }
  }

  onPress(event: MouseEvent): void {
    const thumb = this.find('.micro-scrollbar-btn');
    if (!this.target || !thumb) return;
    const top = this.target.getBoundingClientRect().top;
    this.dragOffset = event.clientY - top - thumb.offsetTop;
    // The body hears nothing of a mouse outside the window.
    const stopMoving = dom.on(document, 'mousemove', (move) => this.onDrag(move));
    const stop = dom.on(document, 'mouseup', () => {
      stopMoving();
      stop();
    });
    this.offs.push(stopMoving, stop);
  }

  private onDrag(event: MouseEvent): void {
    const thumb = this.find('.micro-scrollbar-btn');
    if (!this.target || !thumb) return;
    const { clientHeight, scrollHeight } = this.target;
    const track = clientHeight - thumb.offsetHeight;
    const top = this.target.getBoundingClientRect().top;
    const progress = clamp(0, 1, (event.clientY - top - this.dragOffset) / track);
    thumb.style.top = `${progress * track}px`;
    this.target.scrollTop = (scrollHeight - clientHeight) * progress;
  }

  private follow(): void {
    const { targetClass } = this.props;
    const content = this.el?.previousElementSibling;
    const isTarget = content?.classList.contains(targetClass);
    const target = content?.querySelector<HTMLElement>(`.${targetClass}`) ?? (isTarget && content);
    if (!target) return;
    this.target = target as HTMLElement;
    this.offs.push(
      dom.on(this.target, 'scroll', () => this.update(true)),
      dom.on(window, 'resize', () => this.update()),
    );
    this.update();
  }
}

let isWatchingWheel = false;
let wheelTimer: number | undefined;

/** Marks the page while it scrolls, once for all bars. */
function watchWheel(): void {
  if (isWatchingWheel) return;
  isWatchingWheel = true;
  const { classList } = document.body;
  const onWheel = () => {
    classList.add('document-scrolling');
    clearTimeout(wheelTimer);
    wheelTimer = window.setTimeout(() => classList.remove('document-scrolling'), WHEEL_REST);
  };
  document.addEventListener('wheel', onWheel, { passive: true });
}

function markup(view: MicroScrollBarView) {
  const { highlight, isHidden } = view.state;
  const classes = [highlight && 'highlight-scrollbar', isHidden && 'hidden'];
  return (
    <div class={`scrollarea-scrollbar micro-scrollbar ${classes.filter(Boolean).join(' ')}`}>
      <div
        class="scrollarea-btn micro-scrollbar-btn"
        onMouseDown={(event) => view.onPress(event)}
      />
    </div>
  );
}
