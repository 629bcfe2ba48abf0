import { events } from '../../base/events.ts';
import { pubSub } from '../../base/pubSub.ts';
import { elementOf, type Tabbable } from './Tabbable.ts';

/** Or in one that is about to close. */
export const isInClosedSidebar = (element: Element): boolean =>
  document.body.classList.contains('slide-menu') && element.closest('.area-secondary') !== null;

/**
 * Opens the part of the frame that holds the item: the search field or the sidebar. Tells whether
 * the item is still on its way, with the sidebar that slides open.
 */
export function reveal(item: Tabbable): boolean {
  const element = elementOf(item);
  if (element?.matches('input.search-input-element')) pubSub.trigger(events.search.SHOW);
  const isSliding = element !== undefined && isInClosedSidebar(element);
  if (isSliding) pubSub.trigger(events.sidebar.FORCE_OPEN);
  return isSliding;
}
