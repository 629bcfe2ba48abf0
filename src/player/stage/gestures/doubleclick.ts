import * as dom from '../../view/dom/dom.ts';
import { doesEventTargetAcceptEvents, registerEvent, removal } from './eventHelper.ts';

/** Milliseconds in which the second release is to come. */
const DOUBLE_CLICK_TIME = 600;

const doubleClicked = new WeakSet<EventTarget>();

/** The release that has just made a double click of two is no click of its own. Asked once. */
export const takeDoubleClick = (element: EventTarget): boolean => doubleClicked.delete(element);

registerEvent('doubleclick', (on) => (element, callback) => {
  let count = 0;
  const countRelease = (event: Event, released: EventTarget) => {
    count += 1;
    setTimeout(() => {
      count = 0;
    }, DOUBLE_CLICK_TIME);
    if (count < 2) return false;
    count = 0;
    doubleClicked.add(released);
    return doesEventTargetAcceptEvents(event);
  };

  dom.setAttributes(element, { 'data-double-click': true });
  const options = { isCapturing: true, hearsAllFingers: true };
  return removal(
    on(element, 'mouseup', (event) => countRelease(event, element), callback, options),
    on(
      element,
      'touchend',
      (event) => countRelease(event, event.target as Element),
      callback,
      options,
    ),
  );
});
