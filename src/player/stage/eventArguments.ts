import type { BaseView } from '../view/BaseView.ts';

declare module '../base/eventArguments.ts' {
  interface EventArguments {
    pinchzoom: [zoom: unknown];
    'sidebar:resizing': [];
    'slide:hasMounted': [view: BaseView | null | undefined];
    'slideContainer:positioned': [];
    'touchHelper:touchStart': [event: TouchEvent];
  }
}
