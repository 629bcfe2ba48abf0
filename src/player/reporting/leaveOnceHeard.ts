import { events } from '../base/events.ts';
import { pubSub } from '../base/pubSub.ts';

/** Milliseconds after which learners are shown that something is on its way. */
const QUICK = 500;

/**
 * The learner wants to leave. What nobody hears would go with the page, so they stay where `isHeard` says
 * no, and are told. They may try again, or leave anyway.
 */
export async function leaveOnceHeard(
  isHeard: () => Promise<boolean>,
  leave: () => void,
  tryAgain: () => void = () => leaveOnceHeard(isHeard, leave),
): Promise<void> {
  pubSub.trigger(events.loader.SHOW, QUICK);
  // The browser may still keep a channel's script that knows no such question.
  const isSafe = await isHeard().catch(() => false);
  pubSub.trigger(events.loader.HIDE);
  if (isSafe) leave();
  else pubSub.trigger(events.loader.GAVE_UP, 'saving', tryAgain, leave);
}
