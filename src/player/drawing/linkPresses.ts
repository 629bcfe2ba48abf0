import { dist } from '../base/utils.ts';
import { on } from '../view/dom/dom.ts';

/** Pixels. A finger that moves on scrolls the text, or turns the page. */
const TAP_DISTANCE = 20;

/** Hears clicks and taps on the links of a text. The slide keeps browsers from making clicks of taps. */
export function onLinkPress(element: Element, press: (event: Event) => void): void {
  let start: Touch | undefined;
  on(element, 'touchstart', ({ touches: [touch, second] }) => {
    start = second ? undefined : touch;
  });
  on(element, 'touchend', (event) => {
    const [touch] = event.changedTouches;
    if (!start || !touch) return;
    const way = dist(start.clientX, start.clientY, touch.clientX, touch.clientY);
    if (way < TAP_DISTANCE) press(event);
  });
  on(element, 'click', press);
}
