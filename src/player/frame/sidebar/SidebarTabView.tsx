import { events } from '../../base/events.ts';
import { pubSub } from '../../base/pubSub.ts';
import { type AppStateable, appStateable } from '../../stage/appStateable.ts';
import { BaseView, type ViewProps } from '../../view/BaseView.ts';
import type { Tabbable } from '../../view/keyboard/keyManager.ts';
import { stringTabler } from '../../view/stringTabler.ts';
import { extendView } from '../../view/viewOverride.ts';
import { isInFront } from '../isInFront.ts';
import { customTrigger, type TabEntry, titleKey } from './TabEntry.ts';
import { type Tabbed, tabbed } from './tabbed.ts';

interface Props extends ViewProps {
  config: TabEntry;
  activeTab?: TabEntry;
  setActiveTab(tab: TabEntry): void;
  /** Told after the tab has become the active one. */
  tabChanged?(tab: TabEntry): void;
  /** The keyboard reaches it. */
  isForKeys?: boolean;
  /** What the keyboard reaches first in a tab's panel. */
  getActivePanel?(name: string): Tabbable | undefined;
}

/** The frame's keys that open a tab. */
const KEYS: Record<string, string | undefined> = { outline: 'O', glossary: 'G', transcript: 'N' };

export interface SidebarTabView extends AppStateable, Tabbed {}

/** Selects a panel of the sidebar, or runs a trigger of the course. */
export class SidebarTabView extends BaseView<Props, { i18ntitle: string }> {
  static {
    extendView(this, {
      displayName: 'SidebarTab',
      template: markup,
      mobileTemplate: mobileMarkup,
      mixins: [appStateable, tabbed],
      stringTitles: titles,
      subscriptions: { [events.keyManager.FRAME_CONTROL_KEY]: 'onFrameKey' },
    });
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
    const key = KEYS[this.props.config.name];
    if (key && heldKeys[key] && this.props.config.isLive && isInFront()) this.activate();
  }

  onJawsKey(): Tabbable | undefined {
    return this.isActive() ? this.props.getActivePanel?.(this.props.config.name) : undefined;
  }
}

function titles(this: SidebarTabView) {
  return { title: titleKey(this.props.config) };
}

function stateClasses(view: SidebarTabView): string {
  return [
    !view.props.config.isLive && 'hidden',
    view.isActive() && 'cs-selected active',
    view.state.tabFocused && 'focused',
  ]
    .filter(Boolean)
    .join(' ');
}

function markup(view: SidebarTabView) {
  const { name } = view.props.config;
  const isActive = view.isActive();
  return (
    <li class={`tab cs-tabs tab-${name} ${stateClasses(view)}`} role="button" tabIndex={-1}>
      <button
        type="button"
        id={`tab-${name}`}
        class="tabs-trigger cs-inner-button"
        aria-selected={isActive}
        tabIndex={-1}
        onClick={() => view.activate()}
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
    <li class={`tab ${view.props.config.name} ${stateClasses(view)}`} role="tab">
      <button type="button" class="tabs-trigger" onClick={() => view.activate()}>
        {view.state.i18ntitle}
      </button>
    </li>
  );
}
