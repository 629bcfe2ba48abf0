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

/**
 * Shares the width of a bar among its items. Where they don't fit, the wide ones are narrowed to
 * equal parts of what the narrow ones leave. Where they do, more items than `maxCount` are widened
 * to fill the bar, and others keep their width. `allowance` is added to every measured width.
 */
export function resizeToFit(
  container: HTMLElement,
  items: readonly HTMLElement[],
  maxCount = Number.POSITIVE_INFINITY,
  allowance = 0,
): void {
  for (const { style } of items) style.width = '';
  const measured = items.map((item) => ({ item, width: item.offsetWidth + allowance }));
  const narrowestFirst = measured.sort((a, b) => a.width - b.width);
  const available = container.offsetWidth;
  const used = measured.reduce((sum, { width }) => sum + width, 0);

  if (used > available) {
    let left = available;
    narrowestFirst.forEach(({ item, width }, index) => {
      const granted = Math.min(width, left / (items.length - index));
      item.style.width = `${granted - allowance}px`;
      left -= granted;
    });
  } else if (items.length > maxCount) {
    const share = (available - used) / items.length;
    for (const { item, width } of measured) item.style.width = `${width + share}px`;
  }
}
