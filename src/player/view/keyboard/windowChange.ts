import { displayFrames } from '../../time/displayFrames.ts';
import { focus } from './focus.ts';
import { currentHolder, giveBack, type Holder } from './holder.ts';
import type { TabOrder } from './TabOrder.ts';

/** What had the focus in each window as another one opened over it. */
const holders = new WeakMap<TabOrder, Holder>();

/** Called as a slide is about to go or a window to come, since both take the focus. */
export function rememberHolder(): void {
  const holder = comingHolder() ?? currentHolder() ?? pressedHolder();
  if (holder) holders.set(focus.getOrder(), holder);
  else holders.delete(focus.getOrder());
}

/** It has gone with its slide. */
export function forgetWindowHolder(): void {
  holders.delete(focus.getOrder());
}

/** Before the window is there, the learner may have gone on. */
export function enterWindow(id?: string): void {
  if (focus.getCurrentItem()) rememberHolder();
  focus.enterWindow(id);
}

export function leaveWindow(id: string): void {
  const closed = focus.getOrder();
  focus.leaveWindow(id);
  const order = focus.getOrder();
  if (order === closed) return;
  // The click that has closed the window comes to an end first, and may have led to another slide.
  displayFrames.request(() => {
    const holder = holders.get(order);
    if (holder && focus.getOrder() === order && !focus.getCurrentItem()) giveBack(holder);
  });
}

/** Who leaves a field that opens a window goes on behind it. */
function comingHolder(): Holder | undefined {
  const item = focus.getComingItem();
  return item && { item, isFramed: true };
}

/** The mouse has given its focus to the browser alone. */
function pressedHolder(): Holder | undefined {
  const item = focus.findItem(document.activeElement);
  return item && { item, isFramed: false };
}
