import { theme } from '../theme.ts';

/** Moves a pop-up sideways by as much as it would come too near to an edge of the window. */
export function keepInWindow(popup: HTMLElement | undefined): void {
  if (!popup) return;
  popup.style.translate = '';
  const margin = theme.COMMON_PADDING ?? 0;
  const { left, right } = popup.getBoundingClientRect();
  const shift = Math.min(0, innerWidth - margin - right) || Math.max(0, margin - left);
  if (shift) popup.style.translate = `${shift}px`;
}
