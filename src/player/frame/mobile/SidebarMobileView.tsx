/*
 * Draws the tab list and the tab panels of the mobile sidebar and keeps track of which tab is
 * active. The tabs are collected once, from the player's sidebar and link lists; a later layout
 * changes which of them are live or may be chosen, not the list itself. The active tab is set by a
 * choice in the list, by a turn to landscape, or as a replacement when the current one is no
 * longer available. Whether list or panel is open is left to the callbacks in the props. Classes
 * on the body carry results both ways: some are set here, others are read to learn that a panel is
 * empty.
 */
import type { ControlLayout, TabRecord } from '../../../course-data/index.ts';
import { events } from '../../base/events.ts';
import { appState } from '../../course/appState.ts';
import type { Player } from '../../course/frame/Player.ts';
import { detection } from '../../device/detection.ts';
import { vendorOverrides } from '../../device/vendorOverrides.ts';
import { type AppStateable, appStateable } from '../../stage/appStateable.ts';
import { BaseView, type ViewProps, type ViewState } from '../../view/BaseView.ts';
import { IconView } from '../../view/icons/IconView.tsx';
import { extendView } from '../../view/viewOverride.ts';
import type { MenuView } from '../sidebar/MenuView.tsx';
import { PresenterOfSlide } from '../sidebar/PresenterOfSlide.tsx';
import { SearchFooterView } from '../sidebar/SearchFooterView.tsx';
import type { SearchOptionsView } from '../sidebar/SearchOptionsView.tsx';
import { SidebarTabView } from '../sidebar/SidebarTabView.tsx';
import {
  type PresenterState,
  type SlidePresenter,
  slidePresenter,
} from '../sidebar/slidePresenter.ts';
import { TabPanelView } from '../sidebar/TabPanelView.tsx';
import { hasPanels, isLive, isShownIn, PANELS } from '../sidebar/tabs.ts';

interface Props extends ViewProps {
  model: Player;
  tabChanged(tab: TabRecord): void;
  closeTab(): void;
  toggleMenu(): void;
}

interface State extends PresenterState {
  /** Of the sidebar, then those of the top bar. */
  tabs: TabRecord[];
  /** The one in force. */
  layout?: Partial<ControlLayout>;
  /**
   * Undefined until a tab is chosen, and again after the frame has cleared it because no panel is
   * open.
   */
  activeTab?: TabRecord;
}

export interface SidebarMobileView extends AppStateable, SlidePresenter {}

/** The menu of a mobile device: the list of tabs, and the panel of the chosen one. */
export class SidebarMobileView extends BaseView<Props, State> {
  static {
    extendView(this, {
      displayName: 'SidebarMobile',
      template: markup,
      mixins: [slidePresenter, appStateable],
      subscriptions: { [events.detection.ORIENTATION_CHANGE]: 'showPanelBesideList' },
    });
  }

  override getInitialState(): State {
    const { model } = this.props;
    // The order counts: showPanelBesideList takes the first tab that the layout shows, so the
    // sidebar's own tabs win over the links of the top bar.
    const tabs = [...model.getSidebar(), ...model.getLinkLeft(), ...model.getLinkRight()];
    return { tabs, layout: appState.currentLayout() };
  }

  override willMount(): void {
    // Nothing here takes this class off again, so the test covers every control layout of the
    // course and not just the current one.
    if (this.neverHasPanels()) document.body.classList.add('hide-menu');
    this.showPanelBesideList();
  }

  override didMount(): void {
    // willUpdate does not run for the first drawing, so a tab that willMount has already chosen is
    // marked here.
    markMenu(this.state.activeTab);
  }

  override willUpdate(_next: Props, { activeTab }: State & ViewState): void {
    // The state still holds the old tab at this point. Without the comparison every other change
    // of state would force a repaint too.
    if (activeTab === this.state.activeTab) return;
    markMenu(activeTab);
    if (this.el) vendorOverrides.forceSingleRepaint?.(this.el);
  }

  setActiveTab(activeTab: TabRecord): void {
    this.setState({ activeTab });
  }

  /** Across, a panel always shows beside the list. */
  showPanelBesideList(): void {
    // A tab that is already active stays, so turning the device does not undo a choice. If the
    // layout shows none of the tabs, `find` gives undefined and no tab becomes active.
    const { activeTab, layout, tabs } = this.state;
    if (detection.orientation !== 'landscape' || activeTab) return;
    this.setState({ activeTab: tabs.find(({ name }) => isShownIn(layout, name)) });
  }

  // What the layout in force offers

  stateableValuesUpdated(layout: Partial<ControlLayout>): void {
    // The new state may not be in place on the next line, which is why the emptiness is worked out
    // from the argument.
    this.setState({ layout });
    const isEmpty = !hasPanels(layout) && !this.hasPresenter() && !hasCustomLinks();
    document.body.classList.toggle('no-menu', isEmpty);
    // Both steps read the layout from the state, and the second also looks at classes on the body,
    // so they are put off instead of run at once.
    this.htmlReady(() => {
      this.showPanelBesideList();
      this.defaultToAvailableTab();
    });
  }

  defaultToAvailableTab(): void {
    const { activeTab, tabs } = this.state;
    // Having no active tab is a valid state in portrait, where the list can stand alone, so
    // nothing is chosen for it here.
    if (!activeTab || this.isAvailable(activeTab.name)) return;
    // Listed by preference. If the glossary was active and the new layout drops it while the body
    // has `no-outline`, the first two names fail and the transcript is next. If none is available,
    // the old tab stays active.
    const names = ['outline', 'glossary', 'transcript', 'resources'];
    const next = names.find((name) => this.isAvailable(name));
    const tab = tabs.find(({ name }) => name === next);
    if (tab) this.setActiveTab(tab);
  }

  checkEmptyTabs(): void {
    // The frame calls this whenever it toggles the menu. Nothing in this view listens for changes
    // to the classes that isAvailable reads, so the answer has to be worked out afresh.
    const isEmpty = !PANELS.some((name) => this.isAvailable(name));
    document.body.classList.toggle('no-panels', isEmpty);
  }

  /** Panels with nothing to show say so on the page. */
  private isAvailable(name: string): boolean {
    // The name is part of the class: for `glossary` this looks for `no-glossary`. A panel that the
    // layout shows still counts as unavailable while its class is there.
    const isEmpty = document.body.classList.contains(`no-${name}`);
    return isShownIn(this.state.layout, name) && !isEmpty;
  }

  private neverHasPanels(): boolean {
    const { model } = this.props;
    // A player without control layouts gives an empty list here, for which `some` is false: no
    // layout offers a panel.
    const layouts = Object.values(
      model.get('controlLayouts') ? model.controlLayouts().attributes : {},
    );
    const offersNone = !(layouts as ControlLayout[]).some(hasPanels);
    return !model.get('presenters')?.length && offersNone && !hasCustomLinks();
  }

  // The search of the menu

  onSearch(text: string): void {
    // One component does the searching and another shows the links it found. If there is no search
    // component, or it returns nothing, the menu keeps its present links.
    const results = this.findComponent<SearchOptionsView>('SearchOptions')?.performSearch(text);
    if (results) this.findComponent<MenuView>('Menu')?.updateLinks(results);
  }

  hasSearch(): boolean {
    return Boolean(this.props.model.controlOptions().controls().get('search'));
  }
}

/** The button for the search belongs to the menu. */
function markMenu(activeTab: TabRecord | undefined): void {
  // Without an active tab the comparison is false, so the class is taken off.
  document.body.classList.toggle('menu-panel-active', activeTab?.name === 'outline');
}

/**
 * markDevice sets this class, so it has to run before this view mounts: willMount already depends
 * on the answer.
 */
const hasCustomLinks = (): boolean => document.body.classList.contains('has-custom-links');

function markup(view: SidebarMobileView) {
  return (
    <div class="content-nav">
      <div class="content-bg" />
      <TabList view={view} />
      <Panels view={view} />
    </div>
  );
}

function TabList({ view }: { view: SidebarMobileView }) {
  const { tabs, activeTab, layout } = view.state;
  // A tab gets two functions: setActiveTab records the choice in this view, while tabChanged lets
  // the frame open the panel for it.
  const { toggleMenu, tabChanged } = view.props;
  return (
    <nav class="content-menu is-scrollable">
      <ul class="content-menu-options" role="tablist">
        <li class="tab menu-close" role="presentation" onClick={() => toggleMenu()}>
          <button type="button" role="tab" ref={view.ref('close')}>
            <IconView type="menu" />
            <span class="text">Menu</span>
          </button>
        </li>
        <PresenterOfSlide view={view} />
        {tabs.map((tab) => (
          <SidebarTabView
            key={tab.name}
            config={tab}
            activeTab={activeTab}
            isLive={isLive(layout, tab.name)}
            setActiveTab={(chosen) => view.setActiveTab(chosen)}
            tabChanged={tabChanged}
          />
        ))}
      </ul>
    </nav>
  );
}

function Panels({ view }: { view: SidebarMobileView }) {
  const { closeTab, model } = view.props;
  return (
    <div class="content-tabs">
      <button
        type="button"
        class="tab-close"
        ref={view.ref('closeTab')}
        onTouchStart={(event) => {
          // Keeps the browser from making mouse events of the touch, which would call closeTab a
          // second time through onMouseDown.
          event.preventDefault();
          closeTab();
        }}
        onMouseDown={() => closeTab()}
      >
        <IconView type="close" />
        <span class="text">Close</span>
      </button>
      {view.hasSearch() && (
        <SearchFooterView
          ref={view.ref('searchFooter')}
          showClearButton={false}
          onSearch={(text) => view.onSearch(text)}
          onClearSearch={() => {}}
        />
      )}
      {view.state.tabs.map((tab, index) => (
        <TabPanelView
          key={tab.name}
          ref={view.ref(`sidebarPanel${index}`)}
          config={tab}
          panelClass={`panel panel-${tab.name}`}
          model={model}
          activeTab={view.state.activeTab}
          isLive={isLive(view.state.layout, tab.name)}
        />
      ))}
    </div>
  );
}
