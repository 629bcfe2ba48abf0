import { presses } from '../../course/triggers/presses.ts';
import { detection } from '../../device/detection.ts';
import * as dom from '../../view/dom/dom.ts';
import { ownsFingers, TAP_DISTANCE } from './touchHelper.ts';

// What a mouse does by itself, and a finger only where the browser makes a click of it.

// A tap beside a field leaves it, before what is tapped asks for the text.
dom.on(
  document,
  'touchend',
  (event) => {
    const target = event.target as Element;
    const isBeside = target.closest?.('.slide') && !dom.isInput(target);
    // The thumb of the hand that holds the phone may have rested there all along.
    const isLatest = event.changedTouches[0]?.identifier === dom.latestFinger;
    if (!isBeside || !isLatest || presses.hasLedFocus() || !dom.isTap(event, TAP_DISTANCE)) return;
    dom.leaveField();
    // A laptop has a keyboard, which goes on from there.
    if (detection.isDesktop) {
      target.closest<HTMLElement>('[tabindex]')?.focus({ preventScroll: true });
    }
  },
  true,
);

/** Fingers that came down while another one rested, where nobody but a click would hear of them. */
const unheard = new Set<number>();

// Browsers make clicks of one finger only, and the frame's buttons wait for them, fields for the focus.
dom.on(document, 'touchstart', (event) => {
  const [touch, another] = event.changedTouches;
  if (event.touches.length === 1) {
    unheard.clear();
    return;
  }
  if (touch && !another && !event.defaultPrevented) unheard.add(touch.identifier);
  // Nor is the browser to zoom.
  if (ownsFingers) event.preventDefault();
});
dom.on(document, 'touchend', (event) => {
  const [touch] = event.changedTouches;
  const isUnheard = touch && unheard.delete(touch.identifier) && !event.defaultPrevented;
  if (!isUnheard || !dom.isTap(event, TAP_DISTANCE)) return;
  const target = event.target as HTMLElement;
  if (dom.isInput(target)) target.focus();
  else dom.leaveField();
  const { clientX, clientY } = touch;
  const place = { clientX, clientY, bubbles: true, cancelable: true };
  target.dispatchEvent(new MouseEvent('click', place));
});
