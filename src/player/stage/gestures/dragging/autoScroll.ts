import type { Rectangle } from '../../geometry/rectangles.ts';

/** Slide pixels in each frame. */
const STEP = 5;

/**
 * Scrolls an area for as long as something is held beyond its upper or lower edge, and calls back
 * when it did. The returned function ends that.
 */
export function autoScroll(
  area: Element,
  winScale: number,
  getHeldBounds: () => Rectangle,
  onScrolled: () => void,
): () => void {
  let frame = 0;
  const look = () => {
    frame = requestAnimationFrame(look);
    const { top, bottom } = area.getBoundingClientRect();
    const held = getHeldBounds();
    const direction = held.top < top ? -1 : Number(held.bottom > bottom);
    const before = area.scrollTop;
    if (direction) area.scrollTop += direction * STEP * winScale;
    if (area.scrollTop !== before) onScrolled();
  };
  frame = requestAnimationFrame(look);
  return () => cancelAnimationFrame(frame);
}
