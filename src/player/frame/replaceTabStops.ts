import { keyManager, type Tabbable } from '../view/keyboard/keyManager.ts';

/** Puts these items of the frame in the place of the former ones, if anything has changed. */
export function replaceTabStops(former: readonly Tabbable[], next: readonly Tabbable[]): void {
  if (next.length === former.length && next.every((stop, at) => stop === former[at])) return;
  for (const stop of former) keyManager.removeItem(stop, true);
  for (const stop of next) keyManager.addItem(stop, true);
}
