import { events } from '../../base/events.ts';
import { pubSub } from '../../base/pubSub.ts';
import { detection } from '../../device/detection.ts';
import * as dom from '../../view/dom/dom.ts';
import { isScrollRelated } from '../../view/dom/slideObjectUtils.ts';

type TouchEventName = 'touchstart' | 'touchmove' | 'touchend' | 'touchcancel';
type Listener = (event: TouchEvent) => void;

export interface TouchOptions {
  isCapturing?: boolean;
  /** Lets the browser do with the touch what it usually does: scroll, or make a click of it. */
  keepsDefault?: boolean;
}

/** Pixels that a finger may slip in a tap. */
const TAP_DISTANCE = 10;

/**
 * Listens to touches. Slide content knows one finger at a time: a second one is for the browser's
 * or the player's zoom, and what the first one does no longer counts.
 */
export const touchHelper = {
  /** The one that started while no other finger was down. */
  currentTouch: undefined as Touch | undefined,

  /**
   * The end of a touch, and its moves, are heard from the touched element: they come from there
   * even when a drag has taken it elsewhere in the page.
   */
  on(
    element: EventTarget,
    name: TouchEventName,
    listener: Listener,
    options: TouchOptions = {},
  ): () => void {
    if (!hasTouches()) return () => {};
    const { isCapturing, keepsDefault } = options;
    const ruled = (event: TouchEvent) => hear(event, listener, keepsDefault);
    if (name === 'touchstart') return dom.on(element, name, ruled, isCapturing);

    let stopFollowing = () => {};
    const follow = ({ target, changedTouches }: TouchEvent) => {
      stopFollowing();
      const touched = target as EventTarget;
      const stopAtEnd = (event: TouchEvent) => {
        if (concerns(event, changedTouches[0])) stopFollowing();
      };
      const offs = [
        dom.on(touched, name, ruled, isCapturing),
        // Behind the listener, which is to hear the end itself.
        dom.on(touched, 'touchend', stopAtEnd),
        dom.on(touched, 'touchcancel', stopAtEnd),
      ];
      stopFollowing = () => {
        for (const off of offs) off();
      };
    };
    const offStart = dom.on(element, 'touchstart', (event) => hear(event, follow, true));
    return () => {
      offStart();
      stopFollowing();
    };
  },

  /** Calls back after each tap on the element, until the returned function is called. */
  tap: (_view: unknown, element: HTMLElement, callback: () => void): (() => void) =>
    dom.onTap(element, TAP_DISTANCE, callback),
};

/** Listeners for them are costly: the browser keeps a map of all places that have one. */
const hasTouches = (): boolean => detection.isMobileOrTouchableTheme || 'ontouchstart' in window;

function hear(event: TouchEvent, listener: Listener, keepsDefault?: boolean): void {
  if (event.touches.length > 1) return;
  if (concerns(event, touchHelper.currentTouch)) listener(event);
  if (!keepsDefault && !needsDefault(event.target as Element)) event.preventDefault();
}

const concerns = ({ changedTouches }: TouchEvent, touch?: Touch): boolean =>
  [...changedTouches].some(({ identifier }) => identifier === touch?.identifier);

/** Fields are focused and lists are scrolled by what the browser does with a touch. */
const needsDefault = (element: Element): boolean =>
  dom.isInput(element) || dom.isNodeOfType('select', element) || isScrollRelated(element);

export const isTouchEventName = (name: string): name is TouchEventName =>
  ['touchstart', 'touchmove', 'touchend', 'touchcancel'].includes(name);

// Models are tested without a page.
if (globalThis.document) {
  dom.on(
    document,
    'touchstart',
    (event) => {
      if (detection.isTouchableTheme) pubSub.trigger(events.touchHelper.TOUCH_START, event);
      if (event.touches.length === 1) touchHelper.currentTouch = event.touches[0];
      else event.preventDefault();
    },
    true,
  );
}
