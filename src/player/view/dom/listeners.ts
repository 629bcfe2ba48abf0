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
