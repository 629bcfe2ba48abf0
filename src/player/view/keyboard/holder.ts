import { focus } from './focus.ts';
import type { Tabbable } from './Tabbable.ts';
import { tabFocusBox } from './tabFocusBox.ts';

/** What had the focus before something opened over it. */
export interface Holder {
  item: Tabbable;
  /** Tab had led there. */
  isFramed: boolean;
}

export function currentHolder(): Holder | undefined {
  const item = focus.getCurrentItem();
  return item && { item, isFramed: tabFocusBox.lastItemFocused === item };
}

export function giveBack({ item, isFramed }: Holder): void {
  // Where it has been hidden meanwhile, Tab still goes on from there.
  focus.standAt(item);
  if (!focus.isInReach(item)) return;
  focus.focusItem(item, !isFramed);
  if (isFramed) tabFocusBox.show(item);
}
