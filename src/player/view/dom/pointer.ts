import { dist, type Point } from '../../base/utils.ts';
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

/**
 * Since the last finger came down, fingers have zoomed the slide, or the browser has scrolled or zoomed
 * with them. What they lie on is not pressed.
 */
export let hasViewMoved = false;

export function rememberMovedView(): void {
  hasViewMoved = true;
  // One of them may stay on the screen while another one taps.
  starts.clear();
}

let isTouching = false;

/**
 * Whether the learner points with a finger, for what follows from a gesture without its event. A pen
 * on the screen is one as well, since it sends touches. While it hovers it is a mouse.
 */
export const isFinger = (): boolean => isTouching;

/** Where each finger came down, by its identifier. */
const starts = new Map<number, Point>();

/** The finger that came down last, by its identifier. */
export let latestFinger: number | undefined;

/** Whether the finger is lifted where it came down, but for some pixels. Others may rest meanwhile. */
export const isTap = ({ changedTouches }: TouchEvent, slip: number): boolean =>
  [...changedTouches].some(({ identifier, clientX, clientY }) => {
    const start = starts.get(identifier);
    return start && dist(start.x, start.y, clientX, clientY) < slip;
  });

export const onTap = (
  element: EventTarget,
  slip: number,
  handler: (event: Event) => void,
): (() => void) => on(element, 'touchend', (event) => isTap(event, slip) && handler(event));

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
    on(window, name, () => (isTouching = false), true);
  }
  on(window, 'pointerdown', () => (touchEnd = Number.NEGATIVE_INFINITY), true);
  on(window, 'touchend', ({ timeStamp }) => (touchEnd = timeStamp), true);
  // The browser has taken the fingers. Some tell all the same when they are lifted.
  on(window, 'pointercancel', rememberMovedView, true);
  document.body.addEventListener('mousemove', updateMousePosition);
  document.body.addEventListener(
    'touchstart',
    ({ touches: [touch, second], changedTouches }) => {
      isTouching = true;
      hasViewMoved = false;
      // Some browsers never use an identifier again.
      if (!second) starts.clear();
      for (const { identifier, clientX: x, clientY: y } of changedTouches) {
        starts.set(identifier, { x, y });
        latestFinger = identifier;
      }
      if (touch) updateMousePosition(touch);
    },
    { capture: true, passive: true },
  );
}
