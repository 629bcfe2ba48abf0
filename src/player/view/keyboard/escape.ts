import { focus } from './focus.ts';
import type { Tabbable } from './Tabbable.ts';

/** What lies open over the page, the latest last. */
const opened = new Set<() => void>();

/** Until the given function is called, Escape closes this and does nothing else. */
export function closeByEscape(close: () => void): () => void {
  opened.add(close);
  return () => opened.delete(close);
}

/** False when nothing lies open. */
export function closeLatest(): boolean {
  const close = [...opened].at(-1);
  close?.();
  return close !== undefined;
}

/** Does what the close button does of the window on top, if it has one that shows. */
export function closeWindow(): void {
  // Not by the tab order: phones have none, but screen readers there have a gesture for Escape.
  const buttons = document.querySelectorAll<HTMLElement>('.lightbox-close-btn-floating');
  const button = [...buttons].find(focus.isOnTop);
  if (button && focus.isInReach(button as Tabbable)) button.click();
}
