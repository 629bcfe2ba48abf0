/** Pixels. */
const LINE = 40;
/** Of the height that shows, so that a line or two stay in view. */
const PAGE = 0.9;

/** How far each key takes the reader. */
const DISTANCES: Record<string, ((text: Element) => number) | undefined> = {
  UP: () => -LINE,
  DOWN: () => LINE,
  PAGE_UP: ({ clientHeight }) => -PAGE * clientHeight,
  PAGE_DOWN: ({ clientHeight }) => PAGE * clientHeight,
  HOME: ({ scrollHeight }) => -scrollHeight,
  END: ({ scrollHeight }) => scrollHeight,
};

/**
 * True when the key is of use to who reads the text. Text that scrolls takes it also at its end, and
 * text that fits takes the arrows: neither leads to another slide by surprise.
 */
export function scrollByKey(text: Element, key: string): boolean {
  const distance = DISTANCES[key]?.(text);
  if (distance === undefined) return false;
  text.scrollTop += distance;
  return isCut(text) || key === 'UP' || key === 'DOWN';
}

/** The text that the element is part of; the page itself doesn't count. */
export function textAround(element: Element | null): Element | undefined {
  const texts: Element[] = [];
  for (let place = element; place && place !== document.body; place = place.parentElement) {
    if (mayScroll(place)) texts.push(place);
  }
  return texts.find(isCut) ?? texts[0];
}

export const textIn = (element: Element): Element | undefined =>
  [...element.querySelectorAll('*')].find(mayScroll);

const mayScroll = (element: Element): boolean =>
  ['auto', 'scroll'].includes(getComputedStyle(element).overflowY);

const isCut = ({ scrollHeight, clientHeight }: Element): boolean => scrollHeight > clientHeight;
