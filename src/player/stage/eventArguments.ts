/**
 * Merges the argument lists of further events into the shared `EventArguments` interface.
 */
declare module '../base/eventArguments.ts' {
  interface EventArguments {
    pinchzoom: [];
    'sidebar:resizing': [];
    'slideContainer:positioned': [];
    'touchHelper:touchStart': [event: TouchEvent];
  }
}
