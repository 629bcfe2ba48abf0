import type { TabRecord } from '../../../course-data/index.ts';
import { events } from '../../base/events.ts';
import type { Player } from '../../course/frame/Player.ts';
import { detection } from '../../device/detection.ts';
import { whenFirstSlideShows } from '../../time/firstSlide.ts';
import { BaseView, type ViewProps } from '../../view/BaseView.ts';
import * as dom from '../../view/dom/dom.ts';
import { keyManager } from '../../view/keyboard/keyManager.ts';
import { extendView } from '../../view/viewOverride.ts';
import { isPanel } from '../sidebar/tabs.ts';
import { keepInWindow } from './keepInWindow.ts';
import { TopTabsItemView } from './TopTabsItemView.tsx';
import { countFitting, measureBar, widthOfTab } from './tabRoom.ts';

interface Props extends ViewProps {
  model: Player;
  align: string;
  sidebarPos?: string;
}

interface State {
  /** Those of the left list first. */
  tabs: TabRecord[];
  /** Its panel is open. */
  activeTab?: TabRecord;
  /** How many tabs stand in the bar; the others are in the list behind the three dots. */
  tabSliceIdx: number;
  /** The list is open. */
  showMenu: boolean;
  /** A panel shows in place of the list. */
  isNested: boolean;
  /** The bar shows once it is known what fits. */
  opacity: number;
}

/** Milliseconds until the bar has come to rest after a change. */
const REST = 500;
const SETTLE = 300;

/** The tabs of the top bar. What finds no room there stands in a list behind three dots. */
export class TopTabsView extends BaseView<Props, State> {
  static {
    extendView(this, {
      displayName: 'TopTabs',
      template: markup,
      subscriptions: {
        [events.window.MAIN_CHANGED]: 'deactivateTab',
        [events.topTabsItem.HIDE]: 'onItemHidden',
        [events.topTabs.OPEN_PANEL]: 'onOpenPanel',
        ...(detection.isTouchableThemeAndPhone
          ? {
              [events.presentation.ENTER_FULLSCREEN]: 'onFullscreen',
              [events.touchHelper.TOUCH_START]: 'onTouch',
            }
          : {
              [events.sidebar.RESIZING]: 'onSpaceChanged',
              [events.timer.SHOWN]: 'onSpaceChanged',
              [events.timer.HIDDEN]: 'onSpaceChanged',
              [events.controlLayout.CHANGED]: 'onTabsChanged',
            }),
      },
    });
  }

  /** By tab, as soon as it has been seen. */
  declare private widths: Map<TabRecord, number>;
  declare private offs: (() => void)[];
  declare private stopWatchingClicks?: () => void;
  declare private restTimer?: number;
  declare private settleTimer?: number;
  /** What has opened the list: whoever else hears it must not close the list again. */
  declare private opening?: Event;
  /** Pixels, when the tabs were last laid out. */
  declare private barWidth?: number;

  override getInitialState(): State {
    const { model } = this.props;
    return {
      tabs: [...model.getLinkLeft(), ...model.getLinkRight()],
      tabSliceIdx: detection.isTouchableThemeAndPhone ? 0 : 3,
      showMenu: false,
      isNested: false,
      opacity: detection.isTouchableThemeAndPhone ? 1 : 0,
    };
  }

  override willMount(): void {
    this.widths = new Map();
  }

  override didMount(): void {
    this.offs = [
      dom.onNewWidth(() => this.onNewWidth()),
      dom.on(document, 'focusin', ({ target }) => this.onFocus(target as Element)),
    ];
    if (detection.isTouchableThemeAndPhone) return;
    this.settleSoon();
  }

  override didUpdate(_props: Props, { showMenu, isNested, tabSliceIdx }: State): void {
    const focused = tabSliceIdx !== this.state.tabSliceIdx && this.focusedTab();
    // Where it stands shows once the bar has come to rest.
    if (focused) keyManager.focusItem(focused);
    if (!this.state.showMenu) return;
    if (!showMenu || isNested !== this.state.isNested) keepInWindow(this.find('.top-tabs-drop'));
  }

  override willUnmount(): void {
    clearTimeout(this.restTimer);
    clearTimeout(this.settleTimer);
    this.stopWatchingClicks?.();
    for (const off of this.offs) off();
  }

  isRtl(): boolean {
    return document.documentElement.classList.contains('text-direction-rtl');
  }

  // What fits

  onSpaceChanged(): void {
    this.layOut();
  }

  /** A layout often comes while its slide is being drawn, and shows in the tabs only after that. */
  onTabsChanged(): void {
    this.htmlReady(() => this.layOut());
  }

  /** A phone has them all in the list. */
  private onNewWidth(): void {
    if (detection.isTouchableThemeAndPhone) this.closeList();
    else this.layOut();
  }

  private layOut(isFinal = false): void {
    if (!this.isMounted) return;
    const bar = measureBar(this.isRtl());
    if (!isFinal) {
      // A sidebar that floats above the slide leaves the bar as it is.
      if (bar.width !== this.barWidth) this.closeList();
      clearTimeout(this.restTimer);
      this.restTimer = window.setTimeout(() => this.settleSoon(), REST);
    }
    this.barWidth = bar.width;
    const { tabs } = this.state;
    tabs.forEach((tab, index) => {
      const item = this.refs[`topTabsItem${index}`] as TopTabsItemView | undefined;
      const width = widthOfTab(item?.el);
      if (width || !item?.isLive()) this.widths.set(tab, width);
    });
    const widths = tabs.map((tab) => this.widths.get(tab) ?? 0);
    this.setState({ tabSliceIdx: countFitting(widths, bar) });
  }

  private settleSoon(): void {
    clearTimeout(this.settleTimer);
    this.settleTimer = window.setTimeout(() => whenFirstSlideShows(() => this.settle()), SETTLE);
  }

  private settle(): void {
    if (!this.isMounted) return;
    this.layOut(true);
    this.setState({ opacity: 1 });
    const focused = this.focusedTab();
    if (focused) keyManager.leadTo(focused);
  }

  // The list behind the three dots

  /** From a panel in the list the three dots lead back to the list. */
  toggleDropDown(): void {
    if (this.state.showMenu && !this.state.isNested) this.closeList();
    else this.openList();
  }

  openList(): void {
    this.opening = window.event;
    if (this.state.showMenu && !this.state.isNested) return;
    this.setState({ showMenu: true, isNested: false });
    // The click that has opened the list is still on its way up to the document.
    this.stopWatchingClicks?.();
    this.htmlReady(() => {
      this.stopWatchingClicks?.();
      this.stopWatchingClicks = dom.on(document, 'click', ({ target }) =>
        this.onClickAnywhere(target as Element),
      );
    });
  }

  closeList(): void {
    this.stopWatchingClicks?.();
    if (this.state.showMenu) this.setState({ showMenu: false, isNested: false });
  }

  onOpenPanel({ target }: { target: HTMLElement }): void {
    if (!this.state.showMenu) this.openList();
    this.onClickAnywhere(target);
  }

  private onClickAnywhere(target: Element): void {
    // It folds a chapter of the menu, and leads nowhere.
    if (target.closest('.top-tabs-drop .icon-carrot')) return;
    const list = target.closest('.top-tabs-drop');
    const tab = list && target.closest<HTMLElement>('.topmenu-tab');
    if (tab && isPanel(tab.dataset.name ?? '')) this.setState({ isNested: true });
    else if (!list || tab || target.closest('.resources, .outline')) this.closeList();
  }

  /** Keyboards and screen readers find the list closed. What comes after it must not lie under it. */
  private onFocus(target: Element): void {
    if (!this.state.showMenu && this.find('.top-tabs-drop')?.contains(target)) this.openList();
    if (this.el?.contains(target)) return;
    this.closeList();
    this.deactivateTab();
  }

  onItemHidden(): void {
    if (this.opening && this.opening === window.event) return;
    this.closeList();
    keyManager.onHideFocusBox();
  }

  onFullscreen(): void {
    this.htmlReady(() => this.closeList());
  }

  onTouch({ target }: TouchEvent): void {
    const isOnSlide = (target as Element).closest('.slide, .main-window-slide-container');
    if (isOnSlide) this.closeList();
  }

  // The tabs

  activateTab(activeTab: TabRecord): void {
    this.setState({ activeTab });
  }

  deactivateTab(): void {
    if (this.state.activeTab) this.setState({ activeTab: undefined });
  }

  /** The tab with the keyboard's focus. It is another view now if it has moved between bar and list. */
  private focusedTab(): TopTabsItemView | undefined {
    const focused = keyManager.getCurrentItem() as Partial<TopTabsItemView> | undefined;
    const items = this.findAllComponents<TopTabsItemView>('TopTabsItem');
    return items.find(({ props }) => props.config === focused?.props?.config);
  }
}

function markup(view: TopTabsView) {
  const { tabs, tabSliceIdx, showMenu, isNested, opacity } = view.state;
  const hasList = tabSliceIdx < tabs.length;
  return (
    <div
      class={`top-tabs-container top-tabs-${view.props.align}`}
      style={{ opacity }}
      data-tab-group="topbar"
    >
      <div class="top-tabs-line" />
      {tabs.slice(0, tabSliceIdx).map((tab, index) => (
        <Item key={tab.name} view={view} tab={tab} index={index} isFirst={index === 0} />
      ))}
      {hasList && (
        <div
          class={`topmenu-item top-tabs-drop-icon ${showMenu ? 'open' : ''}`}
          style={{ marginInlineStart: tabSliceIdx === 0 ? '0.8em' : 0 }}
          onClick={() => view.toggleDropDown()}
        >
          <div />
          <div />
          <div />
          <button
            type="button"
            class="topmenu-tab tabs-trigger cs-tab text-compact"
            style={{ pointerEvents: 'none' }}
            tabIndex={-1}
            aria-hidden="true"
          >
            {'\u00a0'}
          </button>
        </div>
      )}
      <div
        class={`top-tabs-drop ${showMenu ? 'visible' : 'invisible'} ${isNested ? 'nested' : ''}`}
      >
        {tabs.slice(tabSliceIdx).map((tab, index) => (
          <Item
            key={tab.name}
            view={view}
            tab={tab}
            index={tabSliceIdx + index}
            isFirst={index === 0}
          />
        ))}
      </div>
    </div>
  );
}

interface ItemProps {
  view: TopTabsView;
  tab: TabRecord;
  index: number;
  isFirst: boolean;
}

function Item({ view, tab, index, isFirst }: ItemProps) {
  return (
    <TopTabsItemView
      ref={view.ref(`topTabsItem${index}`)}
      config={tab}
      name={tab.name}
      isFirst={isFirst}
      activeTab={view.state.activeTab}
      activateTab={(chosen) => view.activateTab(chosen)}
      deactivateTab={() => view.deactivateTab()}
      align={view.props.align}
      model={view.props.model}
    />
  );
}
