/*
 * Reports the right mouse button coming up over the element, wherever it went down before.
 */
import {
  doesEventTargetAcceptEvents,
  isRightMouseBtn,
  registerEvent,
  removal,
} from './eventHelper.ts';

registerEvent('rightrelease', (on) => (element, callback) => {
  const isRightRelease = (event: MouseEvent) =>
    isRightMouseBtn(event) && doesEventTargetAcceptEvents(event);
  return removal(on(element, 'mouseup', isRightRelease, callback));
});
