import type { Point } from '../../base/utils.ts';
import * as dom from '../../view/dom/dom.ts';

/** What follows a press. Points are in page pixels, those of `pageX` and `pageY`. */
export interface PressFollower {
  /** False lets the press be: the browser does with it what it usually does. */
  onGrab(point: Point, event: MouseEvent | TouchEvent): unknown;
  onMove?(point: Point): void;
  /** `isCancelled` when nobody let go: the browser took the touch away, or the view went. */
  onRelease?(isCancelled: boolean): void;
}

interface Path {
  onMove(point: Point): void;
  onEnd(isCancelled: boolean): void;
}

/** A press belongs to the innermost element that follows it. */
const taken = new WeakSet<Event>();

/**
 * Follows every press on the element to its release, wherever on the page that is: for all that is
 * dragged, slid, turned or scrolled. Mouse and finger both count on every device. The returned
 * function stops listening, and cancels what is under way: call it before the view goes.
 */
export function followPresses(element: HTMLElement, follower: PressFollower): () => void {
  let cancel: (() => void) | undefined;

  const grab = (
    event: MouseEvent | TouchEvent,
    point: Point,
    follow: (path: Path) => () => void,
  ) => {
    if (cancel || taken.has(event) || follower.onGrab(point, event) === false) return;
    taken.add(event);
    event.preventDefault();
    const onEnd = (isCancelled: boolean) => {
      stop();
      cancel = undefined;
      follower.onRelease?.(isCancelled);
    };
    const stop = follow({ onMove: (next) => follower.onMove?.(next), onEnd });
    cancel = () => onEnd(true);
  };

  const stopListening = all(
    dom.on(element, 'mousedown', (event) => grab(event, pointOf(event), followMouse)),
    dom.on(element, 'touchstart', (event) => {
      const [touch, another] = event.touches;
      // Two fingers zoom.
      if (touch && !another) grab(event, pointOf(touch), (path) => followTouch(touch, path));
    }),
  );
  return () => {
    stopListening();
    cancel?.();
  };
}

const pointOf = ({ pageX, pageY }: MouseEvent | Touch): Point => ({ x: pageX, y: pageY });

const followMouse = ({ onMove, onEnd }: Path): (() => void) =>
  all(
    dom.on(document, 'mousemove', (event) => {
      event.preventDefault();
      onMove(pointOf(event));
    }),
    dom.on(document, 'mouseup', () => onEnd(false)),
    // The browser's menu takes the release for itself.
    dom.on(document, 'contextmenu', (event) => event.defaultPrevented || onEnd(true)),
  );

/** A touch is told of where it began, also when that element has gone elsewhere in the page. */
function followTouch({ target, identifier }: Touch, { onMove, onEnd }: Path): () => void {
  const own = ({ changedTouches }: TouchEvent) =>
    [...changedTouches].find((touch) => touch.identifier === identifier);
  return all(
    dom.on(target, 'touchmove', (event) => {
      event.preventDefault();
      const touch = own(event);
      if (touch && event.touches.length === 1) onMove(pointOf(touch));
    }),
    dom.on(target, 'touchend', (event) => own(event) && onEnd(false)),
    dom.on(target, 'touchcancel', (event) => own(event) && onEnd(true)),
  );
}

const all =
  (...offs: (() => void)[]) =>
  () => {
    for (const off of offs) off();
  };
