import { animationClock } from '../time/animationClock.ts';

/** For tests: from now on slides move only by these steps, as when a program films a course. */
export const outsideClock = {
  start: (): void => animationClock.overrideClock(500),

  pass(seconds: number): void {
    for (let step = 0; step < seconds * 2; step += 1) animationClock.tick();
  },

  end(): void {
    Object.assign(animationClock, {
      clockOverridden: false,
      frameRequested: false,
      staleFrameRequested: false,
    });
  },
};
