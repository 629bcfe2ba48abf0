import { events } from '../base/events.ts';
import { pubSub } from '../base/pubSub.ts';

let isShown = false;

/**
 * The learner waits for the first slide. What of the frame can wait for it is drawn behind it; later
 * on it is drawn at once.
 */
export function whenFirstSlideShows(callback: () => void): void {
  if (isShown) {
    callback();
    return;
  }
  pubSub.once(events.slide.STARTED, () => {
    // The second frame begins when the first one, with the slide, is on the screen.
    requestAnimationFrame(() =>
      requestAnimationFrame(() =>
        setTimeout(() => {
          isShown = true;
          callback();
        }),
      ),
    );
  });
}
