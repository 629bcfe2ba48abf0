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

// Models are tested without a page.
if (globalThis.document) {
  document.body.addEventListener('mousemove', updateMousePosition);
  document.body.addEventListener(
    'touchstart',
    ({ touches: [touch] }) => touch && updateMousePosition(touch),
    { capture: true, passive: true },
  );
}
