/*
 * Draws the arrows for moving back and forth and the check marks, each in a desktop and a mobile
 * form. The shapes are built once, when the module loads, as filled outlines from `line`. The
 * forward icons reuse the path of the backward ones with a half turn, so a change to one shape
 * alters both directions.
 */
import { line } from './strokes.ts';

const back = line([
  [7, 3],
  [2, 8],
  [7, 13],
]);

/** A chevron to the left. */
export function PrevIcon() {
  return (
    <svg class="cs-icon prev-icon" width="10" height="18" viewBox="0 -1 10 18" aria-hidden="true">
      <path d={back} />
    </svg>
  );
}

/** A chevron to the right. */
export function NextIcon() {
  // The turn is about (5, 8), the middle of a box that starts at y -1. The tip goes from x 2 to x
  // 8 and keeps its height.
  return (
    <svg class="cs-icon next-icon" width="10" height="18" viewBox="0 -1 10 18" aria-hidden="true">
      <path d={back} transform="rotate(180 5 8)" />
    </svg>
  );
}

/**
 * The shaft begins at 12, inside the head, whose tip is at 11.
 */
const arrow =
  line([
    [12, 18],
    [28, 18],
  ]) +
  line([
    [18, 11],
    [11, 18],
    [18, 25],
  ]);

/** An arrow to the left. */
export function PrevIconMobile() {
  return (
    <svg
      class="cs-icon prev-mobile-icon"
      width="40"
      height="36"
      viewBox="0 0 40 36"
      aria-hidden="true"
    >
      <path d={arrow} />
    </svg>
  );
}

/** An arrow to the right. */
export function NextIconMobile() {
  return (
    <svg
      class="cs-icon next-mobile-icon"
      width="40"
      height="36"
      viewBox="0 0 40 36"
      aria-hidden="true"
    >
      <path d={arrow} transform="rotate(180 20 18)" />
    </svg>
  );
}

const check = line([
  [3, 8.5],
  [7, 12.5],
  [14, 4.5],
]);

export function CheckIcon() {
  return (
    <svg class="cs-icon check-icon" width="17" height="16" viewBox="0 0 17 16" aria-hidden="true">
      <path d={check} />
    </svg>
  );
}

export function CheckIconMobile() {
  // Scaling comes before moving: x 3 becomes 3 × 1.3 + 9.3 = 13.2 and x 14 becomes 27.5, about the
  // middle of the 40 wide box.
  return (
    <svg
      class="cs-icon check-mobile-icon"
      width="40"
      height="30"
      viewBox="0 0 40 30"
      aria-hidden="true"
    >
      <path d={check} transform="translate(9.3 4.2) scale(1.3)" />
    </svg>
  );
}
