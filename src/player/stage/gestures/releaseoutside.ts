/*
 * Waits for a press on the element, then listens on the whole document for its end, which may come
 * anywhere. Each end disarms the listeners, whether it lies outside or not.
 */
import * as dom from '../../view/dom/dom.ts';
import { registerEvent, removal } from './eventHelper.ts';

/** Pressed on the element, and let go elsewhere. */
registerEvent('releaseoutside', (on) => (element, callback) => {
  let disarm = () => {};
  const isOutside = (event: Event) => {
    disarm();
    const { clientX, clientY } =
      'changedTouches' in event
        ? ((event as TouchEvent).changedTouches[0] as Touch)
        : (event as MouseEvent);
    // The target of a touch stays where the touch began, so the place is looked up. Beyond the
    // window this is null, which counts as outside.
    const released = document.elementFromPoint(clientX, clientY);
    return !element.contains(released);
  };
  const arm = () => {
    disarm();
    const touch = { isCapturing: true, keepsDefault: true };
    const offs = [
      on(document, 'mouseup', isOutside, callback),
      on(document, 'touchend', isOutside, callback, touch),
    ];
    disarm = () => {
      for (const off of offs) off();
    };
  };
  return removal(
    dom.on(element, 'mousedown', arm),
    dom.on(element, 'touchstart', arm),
    dom.on(element, 'touchcancel', () => disarm()),
    () => disarm(),
  );
});
