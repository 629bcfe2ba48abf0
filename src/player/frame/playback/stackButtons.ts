import { detection } from '../../device/detection.ts';

/** Pixels from one button to the next. */
const STEP = 50;

/** On phones the buttons of the slide stand in a column above the bar, in reach of the thumb. */
export function stackButtons(): void {
  if (!detection.isTouchableThemeAndPhone) return;
  const buttons = document.querySelectorAll<HTMLElement>(
    '#main-window .btn:not(.hidden):not(.fullscreen-toggle-btn)',
  );
  // The volume is left out together with what holds it.
  const shown = [...buttons].filter((button) => !button.closest('.hidden'));
  shown.reverse().forEach((button, index) => {
    button.style.top = `${-STEP * (index + 1)}px`;
  });
}
