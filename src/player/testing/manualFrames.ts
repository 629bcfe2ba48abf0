import { animationClock } from '../time/animationClock.ts';
import { displayFrames } from '../time/displayFrames.ts';

/** Display frames, and the time between them, moved by hand. */
export interface ManualFrames {
  /** Plays on for so many milliseconds, at 50 frames a second. */
  play(ms: number): void;
  /** One frame, so many milliseconds after the last. */
  next(ms?: number): void;
  /** Time passes without frames, as in a hidden tab. */
  sleep(ms: number): void;
  /** How many frames have been asked for and not come yet. */
  requested(): number;
}

const FRAME = 20;

let now = 0;
let waiting: (() => void)[] = [];

/**
 * For tests: from now on the frame clock, the timelines and the tweens move only when the test says
 * so, and what an earlier test left running stands still.
 * `const frames = manualFrames(); timeline.play(); frames.play(500);`
 */
export function manualFrames(): ManualFrames {
  displayFrames.now = () => now;
  displayFrames.request = (callback) => {
    waiting.push(callback);
  };
  Object.assign(animationClock, { callbacks: [], endFrameCallbacks: [], lastCpuTime: now });
  return frames;
}

const frames: ManualFrames = {
  play(ms) {
    const end = now + ms;
    while (now < end) frames.next(Math.min(FRAME, end - now));
  },

  next(ms = FRAME) {
    now += ms;
    const due = waiting;
    waiting = [];
    for (const callback of due) callback();
  },

  sleep(ms) {
    now += ms;
  },

  requested: () => waiting.length,
};
