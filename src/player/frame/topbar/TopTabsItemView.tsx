/*
 * Draws one tab of the top bar with its panel, and turns clicks and keys into opening, closing or
 * a trigger of the course. Which tab is open is not kept here: the parent holds activeTab, and
 * this view asks for a change through activateTab and deactivateTab. The same view serves in the
 * bar and in the list behind the three dots, and in the list it must first have the list opened by
 * an event before its panel can show. After each update it keeps the open panel inside the window
 * and takes or gives up the Escape key.
 */
import type { TabRecord } from '../../../course-data/index.ts';
import { events } from '../../base/events.ts';
import { pubSub } from '../../base/pubSub.ts';
import type { Player } from '../../course/frame/Player.ts';
import { player as frameConstants } from '../../course/frame/playerConstants.ts';
import { type AppStateable, appStateable } from '../../stage/appStateable.ts';
import { type Mouseable, mouseable } from '../../stage/gestures/mouseable.ts';
import { BaseView, type ViewProps } from '../../view/BaseView.ts';
import * as dom from '../../view/dom/dom.ts';
import { keyManager } from '../../view/keyboard/keyManager.ts';
import { extendView } from '../../view/viewOverride.ts';
import { isInFront } from '../isInFront.ts';
import { TabPanelView } from '../sidebar/TabPanelView.tsx';
import { customTrigger, isPanel, PANELS, titleKey } from '../sidebar/tabs.ts';
import { tabStop } from '../tabStop.ts';
import { keepInWindow } from './keepInWindow.ts';

interface Props extends ViewProps {
  config: TabRecord;
  name: string;
  /** Of the bar, or of the list for which the bar has no room. */
  isFirst: boolean;
  activeTab?: TabRecord;
  activateTab(tab: TabRecord): void;
  deactivateTab(): void;
  align: string;
  model: Player;
}

interface State {
  i18ntitle: string;
  /**
   * isLive builds these names from the tab's own, so they must match PANELS: the tab 'glossary'
   * reads stateable_glossary.
   */
  stateable_resources?: boolean;
  stateable_glossary?: boolean;
  stateable_outline?: boolean;
  stateable_transcript?: boolean;
}

/**
 * Merges with the class below, so that the type checker knows the members that the mixins add at
 * run time.
 */
export interface TopTabsItemView extends AppStateable, Mouseable {}

/** A tab of the top bar: opens a panel below it, or runs a trigger of the course. */
export class TopTabsItemView extends BaseView<Props, State> {
  static {
    extendView(this, {
      displayName: 'TopTabsItem',
      template: markup,
      mixins: [appStateable, mouseable, tabStop],
      stringTitles: titles,
      stateableValues: Object.fromEntries(PANELS.map((name) => [name, null])),
      subscriptions: {
        [events.keyManager.FRAME_CONTROL_KEY]: 'onFrameKey',
        [events.resources.LINK_CLICKED]: 'deactivate',
      },
    });
  }

  declare private stopWatching: () => void;
  declare private stopEscape?: () => void;

  override didMount(): void {
    this.registerEvent('clickoutside', () => {
      // Each tab hears this. Without the check a closed one would trigger HIDE too, and the bar
      // would close its list.
      if (this.isActive()) this.deactivate();
    });
    this.stopWatching = dom.onNewWidth(() => {
      if (this.isActive()) this.deactivate();
    });
  }

  /**
   * The arguments are the former props. If activeTab was another tab and is now this one, false
   * meets true and the Escape handler is taken; the other way round it is only given up. An update
   * that changes neither leaves the handler alone.
   */
  override didUpdate({ activeTab, config }: Props): void {
    const isActive = this.isActive();
    if (isActive) keepInWindow(this.find('.topmenu-panel'));
    if (isActive === (activeTab === config)) return;
    this.stopEscape?.();
    if (isActive) this.stopEscape = keyManager.closeByEscape(() => this.closeByKey());
  }

  override willUnmount(): void {
    this.stopWatching();
    this.stopEscape?.();
  }

  isActive(): boolean {
    return this.props.activeTab === this.props.config;
  }

  /** Layouts say nothing of an author's own links. */
  isLive(): boolean {
    // A panel whose state has not been set yet counts as not live, so its tab is hidden until the
    // layout offers it.
    const { name } = this.props;
    return !isPanel(name) || Boolean(this.state[`stateable_${name}`]);
  }

  activate(): void {
    this.props.activateTab(this.props.config);
  }

  /**
   * HIDE lets the bar close its list, and the callback then clears activeTab. Harmless to the
   * parent's state when no tab is open, as it checks for that itself.
   */
  deactivate(): void {
    pubSub.trigger(events.topTabsItem.HIDE);
    this.props.deactivateTab();
  }

  /**
   * Only opening is ever announced. A click or the action key announces it, the frame's key
   * shortcut does not.
   */
  toggle(isAnnounced = false): void {
    if (this.isActive()) {
      this.deactivate();
      return;
    }
    this.activate();
    if (isAnnounced) pubSub.trigger(events.topTabsItem.ACTIVATE, { name: this.props.name });
  }

  onToggle(): void {
    const trigger = customTrigger(this.props.config);
    if (trigger) pubSub.trigger(events.customlink.EVENT, trigger);
    else this.togglePanel(true);
  }

  /**
   * Every tab gets the keys, but only a live 'resources' tab answers to R, and only while
   * isInFront agrees.
   */
  onFrameKey(heldKeys: Record<string, unknown>): void {
    const isMeant = this.props.name === 'resources' && heldKeys.R && this.isLive();
    if (isMeant && isInFront()) this.togglePanel();
  }

  private togglePanel(isAnnounced = false): void {
    if (!this.isActive()) this.showPanelInList();
    this.toggle(isAnnounced);
  }

  /** Of a tab for which the bar has no room. */
  private showPanelInList(): boolean {
    const target = isPanel(this.props.name) && this.find('.top-tabs-drop > * > .topmenu-tab');
    if (target) pubSub.trigger(events.topTabs.OPEN_PANEL, { target });
    return Boolean(target);
  }

  /** Who was in the panel goes on from its tab. */
  private closeByKey(): void {
    // Asked before closing, since the focus may no longer be in the panel afterwards.
    const hadFocus = this.el?.contains(document.activeElement);
    this.deactivate();
    if (hadFocus) keyManager.leadTo(this);
  }

  override actionKeyCallback(): boolean {
    // Must be known before onToggle, which may close the panel again. The focus can enter only
    // once the panel is drawn, hence the wait.
    const isInList = this.showPanelInList();
    this.onToggle();
    if (isInList) this.htmlReady(() => this.enterPanel());
    return true;
  }

  /** It has taken the place of its tab in the list. */
  private enterPanel(): void {
    const panel = this.find('.topmenu-panel');
    const first = panel && keyManager.firstIn(panel);
    // If the key has closed the panel, isActive is false and the focus is not led into it.
    if (first && this.isActive()) keyManager.leadTo(first);
  }

  /**
   * The button has tabIndex -1, so the browser's own Tab order passes it by, and the focus is set
   * here by hand. The state adds the 'focused' class.
   */
  override stealFocus(): void {
    this.setState({ tabFocused: true });
    this.find('.topmenu-tab')?.focus();
  }

  override releaseFocus(): void {
    this.find('.topmenu-tab')?.blur();
    this.setState({ tabFocused: false });
  }
}

function titles(this: TopTabsItemView) {
  const { config } = this.props;
  const isQuiz = frameConstants.OUTPUT_TYPE === 'zx' && config.name === 'outline';
  return { title: isQuiz ? 'question_list' : titleKey(config) };
}

function markup(view: TopTabsItemView) {
  const { config, name, isFirst, activeTab, align, model } = view.props;
  const classes = [
    isFirst && 'first-tab-item',
    view.isActive() && 'active',
    !view.isLive() && 'hidden',
  ];
  return (
    <div
      class={`cs-topmenu-item topmenu-item ${classes.filter(Boolean).join(' ')}`}
      onTouchStart={({ currentTarget }) => dom.tappedClass(currentTarget)}
    >
      <button
        type="button"
        id={`tab-${name}`}
        class={`topmenu-tab tabs-trigger cs-tab text-compact ${view.state.tabFocused ? 'focused' : ''}`}
        role="link"
        aria-controls={isPanel(name) ? `panel-${name}` : undefined}
        data-name={name}
        tabIndex={-1}
        onClick={() => view.onToggle()}
      >
        {view.state.i18ntitle}
      </button>
      {isPanel(name) && (
        <TabPanelView
          config={config}
          model={model}
          activeTab={activeTab}
          isLive={view.isLive()}
          panelClass={`topmenu-panel topmenu-panel-align-${align}`}
          onSelectMenuItem={() => view.deactivate()}
        />
      )}
    </div>
  );
}
