/** The drawings of the launch pages. */

export const warningTriangle = `<svg width="64" height="58" viewBox="0 0 64 58" aria-hidden="true">
  <path d="M32 4 60 54H4Z" fill="none" stroke="#8c8c8c" stroke-width="5" stroke-linejoin="round"/>
  <path d="M32 21v16M32 43v4" stroke="#8c8c8c" stroke-width="5" stroke-linecap="round"/>
</svg>`;

/**
 * White strokes with no fill or ground of their own, so the arrow needs a dark backdrop. The fixed
 * id allows one per page.
 */
export const upwardArrow = `<svg id="mobile-chrome-warning-arrow" width="20" height="22" viewBox="0 0 20 22">
  <path d="M10 20V3M3 10l7-7 7 7" fill="none" stroke="#fff" stroke-width="3" stroke-linecap="round" stroke-linejoin="round"/>
</svg>`;

/**
 * Also white, but filled and without an outline. In the launch page it follows the arrow inside
 * the same button.
 */
export const pointingHand = `<svg id="mobile-chrome-warning-hand" width="22" height="28" viewBox="0 0 22 28">
  <path d="M8 17V4a2 2 0 0 1 4 0v9l6 1.500a3 3 0 0 1 2 3L19 26H9L3 18.500a2 2 0 0 1 3-2.500Z" fill="#fff"/>
</svg>`;
