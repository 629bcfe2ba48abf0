import { throwError } from '../base/errorManager.ts';
import { events } from '../base/events.ts';
import { pubSub } from '../base/pubSub.ts';
import { uniqueId } from '../base/uniqueId.ts';
import { displayFrames } from './displayFrames.ts';

/** Called once, in the next frame, with that frame's player time in milliseconds. */
export type FrameCallback = (frameTime: number) => void;

/** One display frame, as far as a pause in the frames is concerned. */
const FRAME = 33;
const LONGEST_FRAME = 4 * FRAME;

/**
 * Player time, in milliseconds, and the work that is due in each frame. Timelines run on it.
 *
 * Player time moves on only when the clock itself updates it, and never far at once: it stands
 * still while the page is hidden, while the browser is busy and while someone holds a lock.
 */
export const animationClock = {
  callbacks: [] as FrameCallback[],
  endFrameCallbacks: [] as FrameCallback[],
  /** They look after every tick at what it has moved, and ask for none. */
  followers: [] as (() => void)[],

  /** A tick is wanted: something is registered for it. */
  frameRequested: false,
  /** A frame is on its way that only keeps the time fresh. */
  staleFrameRequested: false,
  /** Nothing ticks, so `time` has to work out a time itself. */
  timeStale: true,
  /** The time that `time` worked out for the present standstill; -1 for none. */
  staleTime: -1,

  lastCpuTime: displayFrames.now(),
  lastEndFrameTime: 0,
  currentTime: 0,
  frameTime: 0,

  locks: [] as string[],
  locked: false,
  /** A tick came while the clock was locked. */
  waitingLock: false,

  /** Fixed steps: the clock asks for no frames, someone else calls `tick`. */
  clockOverridden: false,
  frameTimeMs: 0,

  /** Work for the end of a frame (collision tests) waits until 33 ms have passed since the last. */
  requestAnimationFrame(callback: FrameCallback, isEndOfFrame = false): void {
    (isEndOfFrame ? clock.endFrameCallbacks : clock.callbacks).push(callback);
    if (clock.frameRequested) return;
    clock.frameRequested = true;
    if (!clock.staleFrameRequested) requestTick();
    clock.staleFrameRequested = false;
  },

  /** The same throughout a frame, and throughout a standstill. */
  time(): number {
    if (!clock.timeStale) return clock.frameTime;
    clock.requestStaleFrame();
    if (clock.staleTime === -1) clock.staleTime = clock.updateTime();
    clock.frameTime = clock.staleTime;
    return clock.frameTime;
  },

  /** It goes on between two frames, too. */
  presentTime: (): number => clock.currentTime + displayFrames.now() - clock.lastCpuTime,

  tick(): void {
    if (clock.locked) {
      clock.waitingLock = true;
      return;
    }
    const wasWanted = clock.frameRequested;
    clock.staleFrameRequested = false;
    clock.frameRequested = false;
    clock.frameTime = clock.updateTime();
    clock.staleTime = -1;
    clock.timeStale = false;

    clock.executeCallbacks();
    if (clock.endFrameCallbacks.length > 0) {
      if (clock.currentTime - clock.lastEndFrameTime >= FRAME) {
        clock.lastEndFrameTime = clock.currentTime;
        clock.executeCallbacks(true);
      } else clock.requestEndFrameTick();
    }

    if (wasWanted) clock.requestStaleFrame();
    else clock.timeStale = true;
    for (const follow of clock.followers) follow();
  },

  /** Holds player time until `unlock` is called with the id that this returns. */
  lock(): string {
    const id = uniqueId('lock-');
    clock.locks.push(id);
    clock.locked = true;
    return id;
  },

  unlock(id: string): void {
    clock.locks = clock.locks.filter((held) => held !== id);
    clock.locked = clock.locks.length > 0;
    if (clock.locked || !clock.waitingLock) return;
    clock.waitingLock = false;
    clock.tick();
  },

  /** From now on every tick takes this many milliseconds and comes from outside. */
  overrideClock(frameTimeMs: number): void {
    clock.clockOverridden = true;
    clock.frameTimeMs = frameTimeMs;
  },

  updateTime(): number {
    const now = displayFrames.now();
    const passed = Math.max(0, now - clock.lastCpuTime);
    clock.lastCpuTime = now;
    if (clock.clockOverridden) clock.currentTime += clock.frameTimeMs;
    // A tab that slept wakes after minutes. Counted as one frame, the slide goes on where the
    // learner left it.
    else clock.currentTime += passed > LONGEST_FRAME ? FRAME : passed;
    return clock.currentTime;
  },

  /** One frame more, after the last that was wanted: it finds out that the clock may rest. */
  requestStaleFrame(): void {
    if (clock.frameRequested || clock.staleFrameRequested || clock.clockOverridden) return;
    clock.staleFrameRequested = true;
    requestTick();
  },

  requestEndFrameTick(): void {
    if (clock.frameRequested || clock.clockOverridden) return;
    clock.frameRequested = true;
    requestTick();
  },

  executeCallbacks(isEndOfFrame = false): void {
    const list = isEndOfFrame ? 'endFrameCallbacks' : 'callbacks';
    const due = clock[list];
    clock[list] = [];
    for (const callback of due) {
      // Timelines ask anew in every frame. If one failure kept the others from their turn,
      // they would stand still for good.
      try {
        callback(clock.frameTime);
      } catch (error) {
        throwError('animationClock', 'tick', error);
      }
    }
  },
};

const clock = animationClock;

function requestTick(): void {
  if (clock.clockOverridden) return;
  displayFrames.request(() => {
    if (!clock.clockOverridden) clock.tick();
  });
}

pubSub.on({
  [events.detection.VISIBILITY_HIDDEN]: clock.updateTime,
  [events.detection.VISIBILITY_SHOWN]: clock.updateTime,
});
