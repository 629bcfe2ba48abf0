import { events } from '../base/events.ts';
import { pubSub } from '../base/pubSub.ts';
import { Deferred, isPending } from '../base/vow.ts';
import { displayFrames } from './displayFrames.ts';

const isShown = new Deferred();

pubSub.once(events.slide.STARTED, () => displayFrames.afterNext(() => isShown.resolve()));

/**
 * The learner waits for the first slide. What can wait for it is done behind it; later on it is
 * done at once.
 */
export function whenFirstSlideShows(callback: () => void): void {
  // One by one, so that the slide's own frames come between them.
  if (isPending(isShown)) isShown.done(() => setTimeout(callback));
  else callback();
}
