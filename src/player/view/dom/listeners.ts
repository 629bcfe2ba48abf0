type EventOf<N extends string> = N extends keyof GlobalEventHandlersEventMap
  ? GlobalEventHandlersEventMap[N]
  : Event;
type Handler<N extends string> = (event: EventOf<N>) => unknown;

/** Listens, and gives the function that stops it. */
export function on<N extends string>(
  element: EventTarget,
  name: N,
  handler: Handler<N>,
  isCapturing = false,
): () => void {
  const listener = handler as EventListener;
  // Browsers take touch listeners on the document and the body for passive, and a passive one
  // can't keep the page from scrolling under a dragged object.
  element.addEventListener(name, listener, { capture: isCapturing, passive: false });
  return () => element.removeEventListener(name, listener, isCapturing);
}

/** The window has another width. A keyboard that comes up on the screen changes only its height. */
export function onNewWidth(handler: () => void): () => void {
  let width = innerWidth;
  return on(window, 'resize', () => {
    if (innerWidth === width) return;
    width = innerWidth;
    handler();
  });
}

export function off<N extends string>(element: EventTarget, name: N, handler: Handler<N>): void {
  element.removeEventListener(name, handler as EventListener);
}

/** Raises an event on an element. A disabled one hears it only when that is asked for. */
export function trigger(
  element: Element | null | undefined,
  name: string,
  { ignoreDisabled }: { ignoreDisabled?: boolean } = { ignoreDisabled: true },
): Event | undefined {
  if (!element) return undefined;
  const event = new Event(name, { bubbles: true, cancelable: true });
  const isDisabled = Boolean((element as HTMLButtonElement).disabled);
  if (!ignoreDisabled || !isDisabled) element.dispatchEvent(event);
  return event;
}
