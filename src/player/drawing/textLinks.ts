import { on, onTap } from '../view/dom/dom.ts';
import type { Drawing } from './draw.ts';

/** Pixels. A finger that moves on scrolls the text, or turns the page. */
const TAP_DISTANCE = 20;

/** Hears clicks and taps on the links of a text. The slide keeps browsers from making clicks of taps. */
export function onLinkPress(element: Element, press: (event: Event) => void): void {
  onTap(element, TAP_DISTANCE, press);
  on(element, 'click', press);
}

/** Tells keyboards and screen readers of the link, unless the object as a whole stands for it. */
export function nameLink(link: Element, id: string, words: string, { isLink }: Drawing): void {
  const known = isLink ? { 'aria-hidden': true } : { role: 'link', 'aria-label': words };
  for (const [name, value] of Object.entries({ ...known, 'data-linkid': id, tabindex: -1 })) {
    link.setAttribute(name, String(value));
  }
}
