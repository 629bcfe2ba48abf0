import { on } from './listeners.ts';

/** Where on the page the pointer was seen last. */
export let mouseX = 0;
export let mouseY = 0;

export function updateMousePosition({ pageX, pageY }: { pageX?: number; pageY?: number }): void {
  if (pageX == null || pageY == null) return;
  mouseX = pageX;
  mouseY = pageY;
}

/** Space and Enter make a click too, which has no place on the page. */
export const isSpacebarClick = ({ type, pageX, pageY }: MouseEvent): boolean =>
  ['click', 'mouseup', 'mousedown'].includes(type) && !pageX && !pageY;

/** Milliseconds after a touch in which its echo is to come. */
const ECHO_TIME = 1000;

/** When the last finger was lifted, unless a pointer has gone down since. */
let touchEnd = Number.NEGATIVE_INFINITY;

/**
 * Browsers follow a touch up with mouse events and a click, for pages that know no touch. Whoever
 * listens to both hears the learner twice, but for this. It looks at the event and not at the device:
 * a tablet may have a mouse.
 */
export const isEchoOfTouch = ({ timeStamp }: Event): boolean => timeStamp - touchEnd < ECHO_TIME;

let pointerType = '';

/** Whether the learner points with a finger, for what follows from a gesture without its event. */
export const isFinger = (): boolean => pointerType === 'touch';

/** Calls back once for a click or a tap, also where the tap makes no click. */
export function onClickOrTap(
  element: EventTarget,
  handler: (event: Event) => void,
  isCapturing = false,
): () => void {
  const offs = [
    on(element, 'touchend', handler, isCapturing),
    on(element, 'click', (event) => isEchoOfTouch(event) || handler(event), isCapturing),
  ];
  return () => {
    for (const off of offs) off();
  };
}

// Models are tested without a page.
if (globalThis.document) {
  for (const name of ['pointerover', 'pointerdown'] as const) {
    on(window, name, (event) => ({ pointerType } = event), true);
  }
  on(window, 'pointerdown', () => (touchEnd = Number.NEGATIVE_INFINITY), true);
  on(window, 'touchend', ({ timeStamp }) => (touchEnd = timeStamp), true);
  document.body.addEventListener('mousemove', updateMousePosition);
  document.body.addEventListener(
    'touchstart',
    ({ touches: [touch] }) => touch && updateMousePosition(touch),
    { capture: true, passive: true },
  );
}
