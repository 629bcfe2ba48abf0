/*
 * Reports a press as soon as the left mouse button or a finger goes down on something that accepts
 * events. A finger has not hovered before, so the view is sent a rollover ahead of the press.
 */
import type { BaseView } from '../../view/BaseView.ts';
import type { SlideObjectView } from '../objects/SlideObjectView.tsx';
import {
  doesEventTargetAcceptEvents,
  isLeftMouseBtn,
  registerEvent,
  removal,
} from './eventHelper.ts';

registerEvent('press', (on) => (element, callback, view) => {
  const hoverFirst = (event: TouchEvent) => {
    if (!doesEventTargetAcceptEvents(event)) return false;
    const hover = { type: 'rollover', target: event.target as Element };
    (view as BaseView & Partial<Pick<SlideObjectView, 'triggerEvent'>>).triggerEvent?.(hover);
    return true;
  };
  return removal(
    on(
      element,
      'mousedown',
      (event) => isLeftMouseBtn(event) && doesEventTargetAcceptEvents(event),
      callback,
    ),
    on(element, 'touchstart', hoverFirst, callback),
  );
});
