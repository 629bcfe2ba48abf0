/**
 * Adds these events to the shared `EventArguments` map, each with the tuple of arguments that goes
 * with it; an empty tuple stands for none.
 */
declare module '../base/eventArguments.ts' {
  interface EventArguments {
    'keyManager:frameControlKey': [heldKeys: Record<string, unknown>];
    'player:enableKeyboardShortcuts': [isEnabled: boolean];
    'search:show': [];
    'sidebar:forceOpen': [];
    'strings:updateStrings': [];
    'topbar:closedSidebar': [];
    'topbar:openedSidebar': [];
    'window:afterScale': [];
    'window:created': [view: { props: { model?: { id?: string } } }];
    'window:scale': [];
  }
}
