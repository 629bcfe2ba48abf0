import * as dom from '../../view/dom/dom.ts';
import type { SlideObjectView } from '../objects/SlideObjectView.tsx';
import { doesEventTargetAcceptEvents, registerEvent, removal } from './eventHelper.ts';

/** The object that the pointer is on: the innermost of those that take hovers. */
let hoverOwner: SlideObjectView | undefined;

/** The first view that has heard an event, which is the innermost one. */
const topViews = new WeakMap<Event, SlideObjectView>();

registerEvent('rollover', (on) => (element, callback, view) => {
  const object = view as SlideObjectView;
  let stopWatching = () => {};
  const isHover = (event: MouseEvent) => {
    dom.updateMousePosition(event);
    if (!takeHover(object, event)) return false;
    stopWatching();
    stopWatching = watchLeaving(object, element);
    return doesEventTargetAcceptEvents(event);
  };
  return removal(
    on(element, 'mouseover', isHover, callback),
    on(element, 'touchstart', doesEventTargetAcceptEvents, callback, {
      isCapturing: true,
      keepsDefault: true,
    }),
    () => stopWatching(),
  );
});

/** Makes the innermost object the owner of the hover, and tells the last one that it has lost it. */
function takeHover(object: SlideObjectView, event: MouseEvent): boolean {
  const topView = topViews.get(event) ?? object;
  topViews.set(event, topView);
  if (topView !== object && topView === hoverOwner) {
    // A group is hovered with the object in it. What merely contains the object is not.
    const { isGroupingSlideObject, isGroupingContainer } = object.props.model;
    if (isGroupingSlideObject && !isGroupingContainer) return true;
    event.stopImmediatePropagation();
    return false;
  }
  const loser = hoverOwner;
  hoverOwner = topView;
  if (loser && loser !== object && loser.latestEvent !== 'rollout') leave(loser, event);
  return true;
}

function leave(loser: SlideObjectView, event: MouseEvent): void {
  // What it shows may lie above it: it looks for itself whether the pointer is still there.
  if (loser.isObscurable) loser.rollOverHandler?.();
  // The pointer has come to an object in the group. The group hears when it is left as a whole.
  else if (!loser.props.model.isGroupingSlideObject) {
    loser.triggerEvent({ type: 'rollout', target: event.target as Element });
  }
}

/**
 * An object that is moved or hidden under a resting pointer hears nothing of its leaving. The next
 * move of the mouse tells.
 */
function watchLeaving(object: SlideObjectView, element: HTMLElement): () => void {
  let hasMovedInside = false;
  const stop = () => {
    for (const off of offs) off();
  };
  const offs = [
    dom.on(element, 'mousemove', () => {
      hasMovedInside = true;
    }),
    dom.on(document, 'mousemove', (event) => {
      if (hasMovedInside || object.isObscurable) return stop();
      const under = document.elementFromPoint(event.clientX, event.clientY);
      const objectUnder = under && dom.closest(under, dom.isSlideObject);
      if (objectUnder && objectUnder === hoverOwner?.el) return;
      const isInGroup = hoverOwner?.props.model.isGroupingSlideObject;
      const target = isInGroup ? element : (event.target as Element);
      object.triggerEvent({ type: 'rollout', target });
      stop();
    }),
  ];
  return stop;
}
