import { type DelayedCall, delayedCall } from '../../time/delayedCalls.ts';

/** Seconds of work that a browser which breaks down may cost the learner. */
const INTERVAL = 60;

const callbacks = new Set<() => void>();

/**
 * Calls back when a page is hidden or is asked whether it may go. Often it hears nothing after that:
 * the system ends hidden pages, and servers answer the next page before this one is told that it
 * goes. The learner may as well stay.
 */
export function onPerhapsLastMoment(callback: () => void): void {
  callbacks.add(callback);
  addEventListener('beforeunload', callBack);
  // Before anyone on the page pauses because of it.
  addEventListener('visibilitychange', callBackIfHidden, true);
}

function callBack(): void {
  for (const callback of callbacks) callback();
}

function callBackIfHidden(): void {
  if (document.hidden) callBack();
}

let nextSave: DelayedCall | undefined;

/** For what the browser itself stores: calls back every minute too, and when the page goes. */
export function saveInTime(save: () => void): void {
  onPerhapsLastMoment(save);
  addEventListener('pagehide', save);
  const saveAndWait = () => {
    nextSave = delayedCall(INTERVAL, saveAndWait);
    save();
  };
  nextSave?.kill();
  nextSave = delayedCall(INTERVAL, saveAndWait);
}
