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
  /** Hears also a finger that comes down while another one rests on the screen. */
  hearsAllFingers?: boolean;
  /** Hears the end of a touch before what lies inside the element does. */
  isFirst?: boolean;
}

/** Pixels that a finger may slip in a tap. */
export const TAP_DISTANCE = 10;

/**
 * Listens to touches. A second finger may be about to zoom, so only what waits until it is lifted
 * hears of it.
 */
export const touchHelper = {
  /**
   * The end of a touch is heard from the touched element: it comes from there even when a drag has
   * taken that elsewhere in the page.
   */
  on(
    element: EventTarget,
    name: TouchEventName,
    listener: Listener,
    options: TouchOptions = {},
  ): () => void {
    if (!hasTouches()) return () => {};
    const { isCapturing, keepsDefault, hearsAllFingers, isFirst } = options;
    const hear = (event: TouchEvent) => {
      listener(event);
      const mayPrevent = event.cancelable && (ownsFingers || event.type !== 'touchstart');
      if (mayPrevent && !keepsDefault && !needsDefault(event.target as Element)) {
        event.preventDefault();
      }
    };
    const onStart = (handler: Listener, isEarly?: boolean) =>
      dom.on(
        element,
        'touchstart',
        (event) => (hearsAllFingers || event.touches.length === 1) && handler(event),
        isEarly,
      );
    if (name === 'touchstart') return onStart(hear, isCapturing);

    const followed = new Set<() => void>();
    const stopAll = () => {
      for (const stop of followed) stop();
    };
    const offStart = onStart(({ target, touches, changedTouches: [touch] }) => {
      // The end of an earlier one may have got lost, to a dialog of the browser's.
      if (touches.length === 1) stopAll();
      const own = (handler: Listener) => (event: TouchEvent) => {
        if ([...event.changedTouches].some((each) => each.identifier === touch?.identifier))
          handler(event);
      };
      const touched = target as EventTarget;
      const stop = () => {
        for (const off of offs) off();
        followed.delete(stop);
      };
      const offs = [
        dom.on(touched, name, own(hear), isCapturing),
        // Behind the listener, which is to hear the end itself.
        dom.on(touched, 'touchend', own(stop)),
        dom.on(touched, 'touchcancel', own(stop)),
      ];
      followed.add(stop);
    }, isFirst);
    return () => {
      offStart();
      stopAll();
    };
  },

  /** Calls back after each tap on the element, until the returned function is called. */
  tap: (element: HTMLElement, callback: () => void): (() => void) =>
    dom.onTap(element, TAP_DISTANCE, callback),
};

/**
 * Whether all that fingers do is for the player. Elsewhere they also scroll and zoom the page around
 * the slide: then only the end of a touch may be prevented.
 */
export const ownsFingers = detection.isMobileOrTouchableTheme && !detection.isInIframe;

/**
 * Listeners for them are costly: the browser keeps a map of all places that have one. Laptops with a
 * touch screen hide `ontouchstart`, and Firefox doesn't count their fingers everywhere.
 */
const hasTouches = (): boolean =>
  detection.isMobileOrTouchableTheme ||
  navigator.maxTouchPoints > 0 ||
  'ontouchstart' in window ||
  (detection.isFF() && 'TouchEvent' in window);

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
    (event) => detection.isTouchableTheme && pubSub.trigger(events.touchHelper.TOUCH_START, event),
    true,
  );
}
