import { detection } from '../../device/detection.ts';

/** Pixels from one button to the next. */
const STEP = 50;

const SUBMIT_ALL = '.slide-control-button-submitall';

/**
 * On phones the buttons of the slide stand in a column above the bar, in reach of the thumb. Lowest is
 * what hands in answers, be it those of the slide or of all: a thumb that has got used to it there
 * would press another button.
 */
export function stackButtons(): void {
  if (!detection.isTouchableThemeAndPhone) return;
  const buttons = document.querySelectorAll<HTMLElement>(
    '#main-window .btn:not(.hidden):not(.fullscreen-toggle-btn)',
  );
  // The volume is left out together with what holds it.
  const shown = [...buttons].filter((button) => !button.closest('.hidden'));
  const isSubmitAll = (button: Element) => Number(button.matches(SUBMIT_ALL));
  shown.sort((one, other) => isSubmitAll(one) - isSubmitAll(other));
  shown.reverse().forEach((button, index) => {
    button.style.top = `${-STEP * (index + 1)}px`;
  });
}
