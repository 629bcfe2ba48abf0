import { theme } from '../theme.ts';

/** Moves a pop-up to the left by as much as it would pass the window's edge. */
export function keepInWindow(popup: HTMLElement | undefined): void {
  if (!popup) return;
  popup.style.left = '';
  const { right } = popup.getBoundingClientRect();
  if (right > innerWidth)
    popup.style.left = `${innerWidth - right - (theme.COMMON_PADDING ?? 0)}px`;
}
