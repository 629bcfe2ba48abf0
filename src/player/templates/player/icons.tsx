/*
 * Draws the crosses for closing as inline SVG, hidden from screen readers. One follows the scale
 * in the view's state, the other has a fixed size.
 */
import type { Icon } from '../../views/player/Icon.ts';

/** A cross with blunt arm ends, and its shadow. */
export function CloseIcon({ state: { scale } }: Icon) {
  // Drawn in a box of 10 units; a scale of 1.5 shows it 15 pixels wide.
  const shape = 'M1.2 0 5 3.8 8.8 0 10 1.2 6.2 5 10 8.8 8.8 10 5 6.2 1.2 10 0 8.8 3.8 5 0 1.2Z';
  return (
    <svg class="icon" width={10 * scale} height={10 * scale} viewBox="0 0 10 10" aria-hidden="true">
      <use href="#close-icon" class="icon-shadow" y="0.5" />
      <path id="close-icon" d={shape} />
    </svg>
  );
}

/** A thin cross. */
export function CloseIconMobile() {
  return (
    <svg class="icon" width="36" height="36" viewBox="0 0 36 36" aria-hidden="true">
      <path d="M11 11 25 25M25 11 11 25" fill="none" stroke="currentColor" stroke-width="2" />
    </svg>
  );
}
