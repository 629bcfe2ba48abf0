/*
 * Reports that a press on the element has ended there, by finger or by left mouse button. Both
 * ways ask `takeDoubleClick` at the start and again at the end, where a truthy answer holds the
 * release back.
 */
import { vendorOverrides } from '../../device/vendorOverrides.ts';
import * as dom from '../../view/dom/dom.ts';
import { takeDoubleClick } from './doubleclick.ts';
import {
  type Binder,
  doesEventTargetAcceptEvents,
  isLeftMouseBtn,
  registerEvent,
  removal,
} from './eventHelper.ts';
import type { Gesture, Removal } from './mouseEvents.ts';

/** Pixels. A finger that moves on drags or scrolls. */
const RELEASE_DISTANCE = 20;

registerEvent('release', (on) => (element, callback, view) => {
  // When this hook exists and returns something, that replaces both the touch and the mouse
  // listeners.
  const byClick = vendorOverrides.registerAudioInitEvent?.(
    on as never,
    element,
    callback as never,
    view,
  );
  return byClick ?? [byTouch(on, element, callback), byMouse(on, element, callback)];
});

function byTouch(on: Binder, element: HTMLElement, callback: (gesture: Gesture) => void): Removal {
  const forget = ({ target }: TouchEvent) => {
    if (target) takeDoubleClick(target);
    return false;
  };
  // What the finger has pressed may have been drawn anew since, and then lies nowhere any more.
  const isAccepted = (event: TouchEvent) =>
    !(event.target as Element).isConnected || doesEventTargetAcceptEvents(event);
  // The double click is asked about first, so that this happens even when the finger has moved too
  // far for a release.
  const isRelease = (event: TouchEvent) =>
    !takeDoubleClick(event.target as Element) &&
    dom.isTap(event, RELEASE_DISTANCE) &&
    isAccepted(event);
  const options = { isCapturing: true, hearsAllFingers: true };
  return removal(
    on(element, 'touchstart', forget, callback, options),
    on(element, 'touchend', isRelease, callback, options),
  );
}

function byMouse(on: Binder, element: HTMLElement, callback: (gesture: Gesture) => void): Removal {
  // Does nothing until a press has armed the listeners, so it may be called at any time.
  let disarm = () => {};
  const isRelease = () => {
    disarm();
    return !takeDoubleClick(element);
  };
  const arm = (event: MouseEvent) => {
    if (dom.isEchoOfTouch(event)) return;
    takeDoubleClick(element);
    disarm();
    if (!isLeftMouseBtn(event) || !doesEventTargetAcceptEvents(event, dom.isSlideObject)) return;
    // Heard only between a press and its end: a button that went down elsewhere, or left the
    // element meanwhile, releases nothing here.
    const offs = [
      on(element, 'mouseup', isRelease, callback),
      dom.on(element, 'mouseleave', () => disarm()),
    ];
    disarm = () => {
      for (const off of offs) off();
    };
  };
  // Removed in mid-press, the armed listeners must go too. The arrow looks `disarm` up late,
  // because each press replaces it.
  return removal(dom.on(element, 'mousedown', arm), () => disarm());
}
