import type { Detection } from './detect.ts';

/** A text of a drawing, and where its letters stand. */
interface PlacedText {
  x?: unknown;
  y?: unknown;
  [attribute: string]: unknown;
}

export const webKitOverrides = ({ isSafariMac }: Detection) => ({
  /** Draws an element anew after a change that the browser has missed. */
  forceSingleRepaint(element: HTMLElement): void {
    const { style } = element;
    style.display = 'inline-block';
    if (isSafariMac) style.willChange = '';
    // Reading the height makes the browser lay the element out.
    void element.offsetHeight;
    style.display = '';
    if (isSafariMac) style.willChange = 'contents';
  },

  /** Every letter that has an x of its own needs a y too, or it leaves the line. */
  fixTspan(node: PlacedText): PlacedText {
    const count = String(node.x ?? '').split(' ').length;
    node.y = Array(count).fill(node.y).join(' ');
    return node;
  },
});
