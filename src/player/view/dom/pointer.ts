/** Where on the page the pointer was seen last. */
export let mouseX = 0;
export let mouseY = 0;

export function updateMousePosition({ pageX, pageY }: { pageX?: number; pageY?: number }): void {
  if (pageX == null || pageY == null) return;
  mouseX = pageX;
  mouseY = pageY;
}

// Models are tested without a page.
if (globalThis.document) {
  document.body.addEventListener('mousemove', updateMousePosition);
  document.body.addEventListener(
    'touchstart',
    ({ touches: [touch] }) => touch && updateMousePosition(touch),
    { capture: true, passive: true },
  );
}
