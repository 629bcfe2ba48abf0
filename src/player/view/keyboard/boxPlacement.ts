export interface Box {
  left: number;
  top: number;
  width: number;
  height: number;
}

/** Pixels between an object of a slide and its frame. */
const MARGIN = 4;
/** How far the frame may stand out of the slide. */
const OVERHANG = 1.2;

/** Around a control of the player, relative to the place that holds the frame. */
export function boxAround(item: Box, holder: Box, offset: Box, margin = 0): Box {
  return {
    left: item.left - holder.left + offset.left - margin,
    top: item.top - holder.top + offset.top - margin,
    width: item.width + offset.width + 2 * margin,
    height: item.height + offset.height + 2 * margin,
  };
}

/** Around an object, with some space, and cut where it leaves the slide. */
export function boxOnSlide(item: Box, slide: Box, offset: Box): Box {
  const box = boxAround(item, slide, offset, MARGIN);
  const [left, width] = fit(box.left, box.width, slide.width);
  const [top, height] = fit(box.top, box.height, slide.height);
  return { left, top, width, height };
}

function fit(start: number, length: number, available: number): [start: number, length: number] {
  const excess = start + length - available;
  const shortened = excess > 0 ? length - excess + OVERHANG : length;
  return start < 0 ? [-OVERHANG, shortened + start] : [start, shortened];
}
