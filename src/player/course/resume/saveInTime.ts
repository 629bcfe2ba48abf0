import { onLastMoment, onPerhapsLastMoment } from '../../device/lastMoments.ts';
import { type DelayedCall, delayedCall } from '../../time/delayedCalls.ts';

/** Seconds of work that a browser which breaks down may cost the learner. */
const INTERVAL = 60;

let next: DelayedCall | undefined;

/** For what the browser itself stores: saves every minute, and whenever the page may go. */
export function saveInTime(save: () => void): void {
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
