import { dist } from '../../base/utils.ts';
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

/** Two fingers have zoomed since the first one came down. What they lie on is not pressed. */
export let hasZoomed = false;

export function rememberZoom(): void {
  hasZoomed = true;
}

let pointerType = '';

/** Whether the learner points with a finger, for what follows from a gesture without its event. */
export const isFinger = (): boolean => pointerType === 'touch';

/** Calls back when the first finger on the page is lifted where it came down, but for some pixels. */
export function onTap(
  element: EventTarget,
  slip: number,
  handler: (event: Event) => void,
): () => void {
  let start: Touch | undefined;
  const offs = [
    on(element, 'touchstart', ({ touches: [touch, second] }) => {
      if (!second) start = touch;
    }),
    on(element, 'touchend', (event) => {
      const touch = [...event.changedTouches].find((each) => each.identifier === start?.identifier);
      if (!start || !touch || hasZoomed) return;
      const way = dist(start.clientX, start.clientY, touch.clientX, touch.clientY);
      if (way < slip) handler(event);
    }),
  ];
  return () => {
    for (const off of offs) off();
  };
}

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
    ({ touches: [touch, second] }) => {
      if (!second) hasZoomed = false;
      if (touch) updateMousePosition(touch);
    },
    { capture: true, passive: true },
  );
}
