/*
 * Adds event names and the types of their arguments to the shared `EventArguments` interface;
 * nothing here runs. Each tuple lists what goes with an event: `[]` means no arguments, and the
 * optional `presenterId` lets `popup:show` come with or without one.
 */
import type { TabRecord } from '../../course-data/index.ts';

/**
 * Merges with the existing module only because the import above makes this file a module itself.
 */
declare module '../base/eventArguments.ts' {
  interface EventArguments {
    'app:brandingColor': [colour: string];
    'menuLinksListItem:itemSelected': [];
    'menuLinksListItem:toggle': [];
    'mobileStartOverlay:enterThumbView': [];
    'mobileStartOverlay:exitThumbView': [];
    'popup:hide': [];
    'popup:show': [presenterId?: string];
    'popup:toggle': [];
    'presentation:enterFullscreen': [];
    'presentation:exitFullscreen': [];
    'resources:linkClicked': [];
    'search:blur': [];
    'search:clear': [];
    'search:start': [];
    'sidebar:activeTabSet': [tab: TabRecord];
    'sidebar:hideSearch': [];
    'sidebar:showSearch': [];
    'timer:hidden': [];
    'timer:shown': [];
    'topTabs:openPanel': [opener: { target: HTMLElement }];
    'topTabsItem:activate': [tab: { name: string }];
    'topTabsItem:hide': [];
    'uiMobile:menuOpen': [];
  }
}
