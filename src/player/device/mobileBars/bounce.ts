/** Milliseconds within which a second tap would zoom the page. */
const DOUBLE_TAP = 500;

/** Keeps the page from moving under a finger that has nothing to scroll, and from zooming. */
export function keepFromBouncing(mayMove: () => boolean): void {
  const { body, documentElement } = document;
  let startY: number | undefined;
  body.addEventListener('touchstart', ({ touches }) => {
    if (touches.length === 1) startY = touches[0]?.pageY;
  });
  body.addEventListener('touchend', () => {
    startY = undefined;
  });
  const onMove = (event: TouchEvent) => {
    const [touch, another] = event.touches;
    const isDrag = touch && !another && startY !== undefined;
    const change = isDrag ? touch.pageY - (startY ?? 0) : 0;
    if (mayMove()) return;
    if (!isDrag || isAtLimit(event.target as Element, change)) event.preventDefault();
  };
  body.addEventListener('touchmove', onMove, { passive: false });

  let lastTap = Number.NEGATIVE_INFINITY;
  const onTap = (event: TouchEvent) => {
    if (event.touches.length !== 1) return;
    if (event.timeStamp - lastTap < DOUBLE_TAP) event.preventDefault();
    else lastTap = event.timeStamp;
  };
  documentElement.addEventListener('touchstart', onTap, { passive: false });
}

/** None of the lists around the touched element has anything left in this direction. */
function isAtLimit(touched: Element, change: number): boolean {
  const lists: Element[] = [];
  for (let each: Element | null = touched; each; each = each.parentElement) {
    if (each.matches('.is-scrollable, .scrollarea-scrollbar')) lists.push(each);
  }
  return (
    lists.length > 0 &&
    lists.every(({ scrollTop, clientHeight, scrollHeight }) =>
      change > 0 ? scrollTop <= 0 : scrollTop + clientHeight >= scrollHeight,
    )
  );
}
