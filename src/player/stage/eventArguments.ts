declare module '../base/eventArguments.ts' {
  interface EventArguments {
    pinchzoom: [zoom: unknown];
    'sidebar:resizing': [];
    'slideContainer:positioned': [];
    'touchHelper:touchStart': [event: TouchEvent];
  }
}
