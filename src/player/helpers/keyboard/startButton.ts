/*
 * Finds the start button in the classic or the mobile layout, marks it visibly and gives it the
 * browser's focus.
 */
import { detection } from '../../polyfills/detection.ts';
import { tabFocusBox } from '../tabFocusBox.ts';
import type { Tabbable } from './Tabbable.ts';

const SELECTOR = detection.isClassic
  ? '#overlay-playbutton .start-overlay div'
  : '.mobile-start-overlay .play-icon';

/** What starts a course that waits for the learner's first press. */
export const findStartButton = (): HTMLElement | null => document.querySelector(SELECTOR);

export function focusStartButton(button: HTMLElement): void {
  // The mobile button is marked by its icon's outline; without that element it is still focused.
  if (detection.isClassic) tabFocusBox.show(button as Tabbable);
  else button.querySelector('#icon-bounds')?.setAttribute('stroke', 'yellow');
  button.focus();
}
