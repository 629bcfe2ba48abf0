/*
 * Lays out the column beside the slide and keeps the one active tab in step with the layout in
 * force. stateableValuesUpdated brings in a new layout, picks the tab to show and announces it;
 * clicks take the shorter way through setActiveTab. Both set the state, from which markup draws
 * the tabs and their panels, and didUpdate then moves the line under the active tab and has the
 * titles measured anew. Search events are passed on to a SearchDrawer. Without an active tab the
 * column is hidden.
 */
import type { ControlLayout, TabRecord } from '../../../course-data/index.ts';
import { events } from '../../base/events.ts';
import { pubSub } from '../../base/pubSub.ts';
import { appState } from '../../course/appState.ts';
import type { Player } from '../../course/frame/Player.ts';
import { resolveAssetUrl } from '../../device/courseFiles.ts';
import { detection } from '../../device/detection.ts';
import { vendorOverrides } from '../../device/vendorOverrides.ts';
import { type AppStateable, appStateable } from '../../stage/appStateable.ts';
import { whenFirstSlideShows } from '../../time/firstSlide.ts';
import { BaseView, type ViewProps, type ViewState } from '../../view/BaseView.ts';
import { ANIMATION_DURATION } from '../../view/constants.ts';
import * as dom from '../../view/dom/dom.ts';
import { IconView } from '../../view/icons/IconView.tsx';
import { keyManager, type Tabbable } from '../../view/keyboard/keyManager.ts';
import { stringTabler } from '../../view/stringTabler.ts';
import { extendView } from '../../view/viewOverride.ts';
import { PresenterOfSlide } from './PresenterOfSlide.tsx';
import { SidebarTabView } from './SidebarTabView.tsx';
import { SearchDrawer } from './searchDrawer.ts';
import { SelectionBar } from './selectionBar.ts';
import { type PresenterState, type SlidePresenter, slidePresenter } from './slidePresenter.ts';
import { TabPanelView } from './TabPanelView.tsx';
import { isLive, isShownIn } from './tabs.ts';

interface Props extends ViewProps {
  model: Player;
}

interface State extends PresenterState {
  tabs: TabRecord[];
  /** The one in force. */
  layout?: Partial<ControlLayout>;
  /** Its panel shows. */
  activeTab?: TabRecord;
  stateable_logo?: boolean;
  /** It cannot be loaded, and leaves no gap. */
  isLogoMissing?: boolean;
}

/** As many tabs as the keyboard reaches. */
const KEYBOARD_TABS = 4;
/** Seconds. */
const SLIDE_TIME = 0.3;

export interface SidebarView extends AppStateable, SlidePresenter {}

/** The column beside the slide: logo, presenter, and the panels with their tabs. */
export class SidebarView extends BaseView<Props, State> {
  static {
    extendView(this, {
      displayName: 'Sidebar',
      template: markup,
      mixins: [slidePresenter, appStateable],
      stateableValues: { logo: null },
      subscriptions: {
        [events.search.START]: 'onSearchStarted',
        [events.search.CLEAR]: 'onSearchCleared',
        [events.search.BLUR]: 'onSearchLeft',
        [events.search.SHOW]: 'onSearchFocused',
      },
    });
  }

  /**
   * These are declared without being emitted as fields, and filled in by the methods below. This
   * one stays undefined if didMount doesn't find both elements.
   */
  declare private selectionBar?: SelectionBar;
  declare private search: SearchDrawer;
  declare private stopMeasuring: () => void;
  declare private titleTimer?: number;

  /** As the layout in force has it, so that the sidebar has its place from the first frame on. */
  override getInitialState(): State {
    const tabs = this.props.model.getSidebar();
    const layout = appState.currentLayout();
    // Takes the first tab the layout shows, or none, in which case the first draw is already
    // hidden.
    return { tabs, layout, activeTab: tabs.find(({ name }) => isShownIn(layout, name)) };
  }

  override willMount(): void {
    // Passes a function, not the name, because the active tab changes after this.
    this.search = new SearchDrawer(() => this.state.activeTab?.name);
  }

  override didMount(): void {
    const bar = this.find('.tab-selected-slider');
    const sidebar = this.find('.area-secondary');
    if (bar && sidebar) this.selectionBar = new SelectionBar(bar, sidebar);
    this.stopMeasuring = dom.on(window, 'resize', () => this.markCutTitlesSoon());
    // Zero seconds, as the line has no earlier place to slide from.
    this.underlineActiveTab(0);
  }

  override willUpdate(_next: Props, { activeTab }: State & ViewState): void {
    // Here activeTab is the coming one and this.state still the old; in didUpdate it is the other
    // way round.
    if (activeTab !== this.state.activeTab && this.el) {
      vendorOverrides.forceSingleRepaint?.(this.el);
    }
  }

  override didUpdate(_previousProps: Props, { activeTab }: State & ViewState): void {
    this.markCutTitlesSoon();
    // From a tab that has gone, the line has no way to slide.
    if (activeTab !== this.state.activeTab) {
      // Asks the new layout about the previous tab. A click from 'outline' to 'glossary' in a
      // layout with both slides the line for 0.3 seconds; a change to a layout without 'outline'
      // makes it jump.
      const isThere = activeTab && isShownIn(this.state.layout, activeTab.name);
      this.underlineActiveTab(isThere ? SLIDE_TIME : 0);
    }
  }

  override willUnmount(): void {
    // A timer still running would measure the tabs of a view that is gone.
    clearTimeout(this.titleTimer);
    this.stopMeasuring();
  }

  // Which tabs there are

  stateableValuesUpdated(layout: Partial<ControlLayout>): void {
    const { activeTab, tabs } = this.state;
    // None where all that the layout offers stands in the top bar.
    const offered = tabs.filter(({ name }) => isShownIn(layout, name));
    // The learner's tab stays as long as the new layout offers it. With 'outline' active and a
    // layout that shows 'glossary' alone, offered holds just that tab, and it becomes active; an
    // empty offered gives undefined.
    const next = activeTab && offered.includes(activeTab) ? activeTab : offered[0];
    this.setState({ layout, activeTab: next });
    if (next) pubSub.trigger(events.sidebar.ACTIVE_TAB_SET, next);
    // A slide that is being drawn brings the layout, and the state follows only after that.
    document.body.classList.toggle('no-sidebar', !next);
    const searchTab = this.find('.search-tab');
    // A layout without outline gives {}, so the search tab disappears; enabled with search left
    // undefined shows it, as just false counts as off.
    const { enabled, search } = layout.outline ?? {};
    if (searchTab) searchTab.style.display = enabled && search !== false ? 'block' : 'none';
    this.markCutTitlesSoon();
  }

  setActiveTab(tab: TabRecord | undefined): void {
    if (!tab) return;
    this.setState({ activeTab: tab });
    pubSub.trigger(events.sidebar.ACTIVE_TAB_SET, tab);
  }

  private underlineActiveTab(seconds: number): void {
    // The active tab is looked up inside the callback, so a wait for the first slide ends at the
    // tab that is active then.
    whenFirstSlideShows(() =>
      this.selectionBar?.moveTo(this.find('.tab.active .tabs-trigger'), seconds),
    );
  }

  hasLogo(): boolean {
    const { stateable_logo: isWanted, isLogoMissing, activeTab } = this.state;
    const isGiven = !this.logoUrl().endsWith('/');
    return Boolean(isWanted && isGiven && !isLogoMissing && activeTab);
  }

  logoUrl(): string {
    return resolveAssetUrl(this.options().get('html5_logo_url') ?? '');
  }

  /** A menu in the top bar shows its search by itself. */
  hasSearch(): boolean {
    const isWanted = this.props.model.controlOptions().controls().get('search');
    return Boolean(isWanted && this.state.tabs.some(({ name }) => name === 'outline'));
  }

  private options() {
    return this.props.model.controlOptions().sidebarOptions();
  }

  private markCutTitlesSoon(): void {
    // Each call restarts the wait, so a run of resizes or updates ends in a single measurement.
    clearTimeout(this.titleTimer);
    this.titleTimer = window.setTimeout(() => this.markCutTitles(), ANIMATION_DURATION);
  }

  /** Marks the page while a title doesn't fit its tab, which then shows it under the pointer. */
  private markCutTitles(): void {
    const triggers = this.findAll('.tab:not(.hidden) .tabs-trigger');
    const cut = triggers.filter(({ scrollWidth, clientWidth }) => scrollWidth > clientWidth);
    for (const trigger of triggers) {
      // The first child is the title without the text for the active tab that follows it. An empty
      // string takes away the tooltip of a title that fits again.
      trigger.title = cut.includes(trigger) ? (trigger.firstElementChild?.textContent ?? '') : '';
    }
    document.body.classList.toggle('ellipsed-tabs', cut.length > 0);
  }

  // The search, whose field stands in the panel of the menu

  onClickSearch(): void {
    // The tab is chosen first, so that the drawer opens on the panel that holds the field.
    this.setActiveTab(this.state.tabs.find(({ name }) => name === 'outline'));
    this.search.open();
  }

  onPressSearch(): void {
    // Runs on mousedown, which precedes the blur of the field, while the click comes after both.
    // The drawer thus learns of the press before onSearchLeft.
    this.search.keepThroughPress();
  }

  onSearchStarted(): void {
    this.search.onResults();
  }

  onSearchCleared(): void {
    this.search.onCleared();
  }

  onSearchLeft(): void {
    this.search.onBlur();
  }

  onSearchFocused(): void {
    if (this.hasSearch()) this.search.open();
  }

  // The keyboard

  /** What Tab reaches first in a tab's panel. */
  getActivePanel(name: string): Tabbable | undefined {
    const panel = this.find(`#panel-${name}`);
    return panel && keyManager.firstIn(panel);
  }
}

function markup(view: SidebarView) {
  // The logo is drawn as a background, which reports no failed load; the hidden img asks for the
  // same address to get an onError. JSON.stringify puts the address in quotes, so that brackets or
  // spaces don't end the CSS url() early.
  const { activeTab, layout } = view.state;
  const hidden = activeTab ? '' : 'hidden';
  const marks = [view.hasPresenter() && 'has-presenter', view.hasVideo() && 'has-video'];
  return (
    <div class={`area-secondary-wrapper ${hidden}`}>
      <div class={`area-secondary cs-left inflexible ${hidden}`} data-tab-group="sidebar">
        <div class={`sidebar-contents grid-col ${marks.filter(Boolean).join(' ')}`}>
          {!detection.isPhone && view.hasLogo() && (
            <div
              class="logo inflexible cs-logo"
              style={{ backgroundImage: `url(${JSON.stringify(view.logoUrl())})` }}
            >
              <img
                src={view.logoUrl()}
                alt=""
                hidden
                onError={() => view.setState({ isLogoMissing: true })}
              />
            </div>
          )}
          <PresenterOfSlide view={view} />
          <Tabs view={view} />
          {view.state.tabs.map((tab) => (
            <TabPanelView
              key={tab.name}
              config={tab}
              panelClass="panel"
              model={view.props.model}
              activeTab={activeTab}
              isLive={isLive(layout, tab.name)}
            />
          ))}
        </div>
        <div class="tab-selected-slider cs-brandhighlight-bg" />
      </div>
    </div>
  );
}

function Tabs({ view }: { view: SidebarView }) {
  // Three tabs or more get 'fill-width'. With KEYBOARD_TABS at 4, indexes 0 to 3 are reached by
  // the keyboard and a fifth tab isn't. The search tab gets its display from
  // stateableValuesUpdated, set on the element itself, so a style prop here would compete with
  // that.
  const { tabs, activeTab, layout } = view.state;
  return (
    <div class="tabs-wrap grid-col">
      <ul class={`tabs ${tabs.length > 2 ? 'fill-width' : ''}`} role="presentation">
        {tabs.map((tab, index) => (
          <SidebarTabView
            key={tab.name}
            config={tab}
            activeTab={activeTab}
            isLive={isLive(layout, tab.name)}
            setActiveTab={(chosen) => view.setActiveTab(chosen)}
            isForKeys={index < KEYBOARD_TABS}
            getActivePanel={(name) => view.getActivePanel(name)}
          />
        ))}
        {view.hasSearch() && (
          <li
            class="tab cs-tabs search-tab"
            role="button"
            tabIndex={-1}
            aria-label={stringTabler.getString('acc_search_input')}
            onMouseDown={() => view.onPressSearch()}
            onClick={() => view.onClickSearch()}
          >
            <IconView type="search" />
          </li>
        )}
      </ul>
    </div>
  );
}
