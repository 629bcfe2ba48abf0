/**
 * How far to scroll the container so that the element starts at its top: nothing when the element
 * is in full view already, and 0 for the first one of a scrolled list.
 */
export function getScrollRecommendation(container: Element, element: Element): number | undefined {
  const view = container.getBoundingClientRect();
  const { top, bottom } = element.getBoundingClientRect();
  if (view.top <= top && bottom <= view.bottom) return undefined;
  return top - view.top + container.scrollTop;
}
