import { detection } from '../../device/detection.ts';

/** Pixels from one button to the next. */
const STEP = 50;

/** Pixels between the slide and the highest one. */
const GAP = 8;

const SUBMIT_ALL = '.slide-control-button-submitall';

/** The most buttons so far. The slide would jump if it made room only while they are there. */
let most = 0;

/**
 * On phones the buttons of the slide stand in a column above the bar, in reach of the thumb. Lowest is
 * what hands in answers, be it those of the slide or of all: a thumb that has got used to it there
 * would press another button. The slide makes room for them where it can (`MainWindowView.css`).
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
  most = Math.max(most, shown.length);
  document.body.style.setProperty('--stack', `${most && STEP * most + GAP}px`);
}
