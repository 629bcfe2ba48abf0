import { onLastMoment, onPerhapsLastMoment } from '../../device/lastMoments.ts';
import { type DelayedCall, delayedCall } from '../../time/delayedCalls.ts';
import { isLatestTab, watchForDeeds } from './latestTab.ts';

/** Seconds of work that a browser which breaks down may cost the learner. */
const INTERVAL = 60;

let next: DelayedCall | undefined;

/**
 * Saves every minute, and whenever the page may go: in the tab in which the learner has worked last. A
 * forgotten one would put them back.
 */
export function saveInTime(saveSlides: () => void): void {
  const save = () => {
    if (isLatestTab()) saveSlides();
  };
  watchForDeeds();
  onPerhapsLastMoment(save);
  onLastMoment(save);
  const wait = () => {
    next = delayedCall(INTERVAL, () => {
      wait();
      save();
    });
  };
  next?.kill();
  wait();
}
