/*
 * Reports the right mouse button going down on the element, where the event's target accepts
 * events.
 */
import {
  doesEventTargetAcceptEvents,
  isRightMouseBtn,
  registerEvent,
  removal,
} from './eventHelper.ts';

registerEvent('rightpress', (on) => (element, callback) => {
  const isRightPress = (event: MouseEvent) =>
    isRightMouseBtn(event) && doesEventTargetAcceptEvents(event);
  return removal(on(element, 'mousedown', isRightPress, callback));
});
