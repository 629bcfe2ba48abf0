import { events } from '../../base/events.ts';
import { pubSub } from '../../base/pubSub.ts';
import { elementOf, type Tabbable } from './Tabbable.ts';

/** Or in one that is about to close. */
export const isInClosedSidebar = (element: Element): boolean =>
  document.body.classList.contains('slide-menu') && element.closest('.area-secondary') !== null;

/** Opens the part of the frame that holds the item: the search field or the sidebar. */
export function reveal(item: Tabbable): void {
  const element = elementOf(item);
  if (element?.matches('input.search-input-element')) pubSub.trigger(events.search.SHOW);
  if (element && isInClosedSidebar(element)) pubSub.trigger(events.sidebar.FORCE_OPEN);
}
