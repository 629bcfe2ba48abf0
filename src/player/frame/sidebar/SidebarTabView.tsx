/*
 * Draws one tab, for the sidebar or as a mobile menu entry, and turns clicks, key presses and the
 * frame's shortcut keys into activate(). The tab doesn't hold whether it is active: its owner
 * passes activeTab and setActiveTab, and a change comes back as new props. A tab with a custom
 * trigger fires that instead and leaves the active tab alone. The classes that stateClasses sets
 * are also what SidebarView searches for to find the active tab and the ones not hidden.
 */
import type { TabRecord } from '../../../course-data/index.ts';
import { events } from '../../base/events.ts';
import { pubSub } from '../../base/pubSub.ts';
import { BaseView, type ViewProps } from '../../view/BaseView.ts';
import type { Tabbable } from '../../view/keyboard/keyManager.ts';
import { stringTabler } from '../../view/stringTabler.ts';
import { extendView } from '../../view/viewOverride.ts';
import { isInFront } from '../isInFront.ts';
import { customTrigger, titleKey } from './tabs.ts';

interface Props extends ViewProps {
  config: TabRecord;
  activeTab?: TabRecord;
  /** The layout in force offers it. */
  isLive: boolean;
  setActiveTab(tab: TabRecord): void;
  /** Told after the tab has become the active one. */
  tabChanged?(tab: TabRecord): void;
  /** The keyboard reaches it. */
  isForKeys?: boolean;
  /** What the keyboard reaches first in a tab's panel. */
  getActivePanel?(name: string): Tabbable | undefined;
}

/** The frame's keys that open a tab. */
const KEYS: Record<string, string | undefined> = { outline: 'O', glossary: 'G', transcript: 'N' };

/** Selects a panel of the sidebar, or runs a trigger of the course. */
export class SidebarTabView extends BaseView<Props, { i18ntitle: string }> {
  static {
    extendView(this, {
      displayName: 'SidebarTab',
      template: markup,
      mobileTemplate: mobileMarkup,
      stringTitles: titles,
      subscriptions: { [events.keyManager.FRAME_CONTROL_KEY]: 'onFrameKey' },
    });
  }

  isActive(): boolean {
    // Compares the records themselves, so the owner has to pass the very object from its list; a
    // copy with the same name wouldn't match.
    return this.props.activeTab === this.props.config;
  }

  activate(): void {
    const { config, setActiveTab, tabChanged } = this.props;
    const trigger = customTrigger(config);
    if (trigger) {
      pubSub.trigger(events.customlink.EVENT, trigger);
      return;
    }
    setActiveTab(config);
    tabChanged?.(config);
  }

  override getTabbableItems(): Tabbable[] {
    return this.props.isForKeys ? [this] : [];
  }

  override actionKeyCallback(): boolean {
    this.activate();
    return true;
  }

  onFrameKey(heldKeys: Record<string, unknown>): void {
    const { config, isLive } = this.props;
    // For 'glossary' this is 'G', and heldKeys.G decides. Names that KEYS lacks give undefined and
    // don't react. Each tab hears the event, but only a live one may act, or a shortcut would open
    // a panel the layout doesn't offer.
    const key = KEYS[config.name];
    if (key && heldKeys[key] && isLive && isInFront()) this.activate();
  }

  onJawsKey(): Tabbable | undefined {
    return this.isActive() ? this.props.getActivePanel?.(this.props.config.name) : undefined;
  }
}

function titles(this: SidebarTabView) {
  return { title: titleKey(this.props.config) };
}

function stateClasses(view: SidebarTabView): string {
  // False and undefined entries drop out: a live, active tab without keyboard focus gives
  // 'cs-selected active'.
  return [
    !view.props.isLive && 'hidden',
    view.isActive() && 'cs-selected active',
    view.state.tabFocused && 'focused',
  ]
    .filter(Boolean)
    .join(' ');
}

function markup(view: SidebarTabView) {
  const { name } = view.props.config;
  // The li is the button for screen readers and takes its name from the inner one by
  // aria-labelledby, which works although that one is aria-hidden. The name therefore includes the
  // text added for the active tab.
  const isActive = view.isActive();
  return (
    <li
      class={`tab cs-tabs tab-${name} ${stateClasses(view)}`}
      role="button"
      tabIndex={-1}
      aria-labelledby={`tab-${name}`}
      onClick={() => view.activate()}
    >
      <button
        type="button"
        id={`tab-${name}`}
        class="tabs-trigger cs-inner-button"
        aria-hidden="true"
        tabIndex={-1}
      >
        <span>{view.state.i18ntitle}</span>
        {isActive && (
          <span class="accessibility">{`, ${stringTabler.getString('acc_active')}`}</span>
        )}
      </button>
    </li>
  );
}

function mobileMarkup(view: SidebarTabView) {
  return (
    <li
      class={`tab ${view.props.config.name} ${stateClasses(view)}`}
      role="presentation"
      onClick={() => view.activate()}
    >
      <button type="button" class="tabs-trigger" role="tab" aria-selected={view.isActive()}>
        {view.state.i18ntitle}
      </button>
    </li>
  );
}
