/*
 * Checks how player time grows and when callbacks run, with display frames that the tests move by
 * hand. `frames.next` and `frames.play` let frames come, while `frames.sleep` lets time pass
 * without one. A fresh clock is loaded before each test, since its time, callbacks and locks live
 * in the module.
 */
import { beforeEach, describe, expect, it, vi } from 'vitest';
import type { ManualFrames } from '../testing/manualFrames.ts';

// Each story begins with a clock that has just been loaded.
let frames: ManualFrames;
let clock: typeof import('./animationClock.ts').animationClock;
let pubSub: typeof import('../base/pubSub.ts').pubSub;

beforeEach(async () => {
  // The order matters. After the reset, the frames are taken over first, because the clock reads
  // its starting time from them as it loads. The event hub is imported after the reset too, so
  // that it is the same one the new clock listens to.
  vi.resetModules();
  frames = (await import('../testing/manualFrames.ts')).manualFrames();
  ({ animationClock: clock } = await import('./animationClock.ts'));
  ({ pubSub } = await import('../base/pubSub.ts'));
});

/**
 * Registers again from inside the callback, as a timeline does, because a registration lasts for
 * one frame.
 */
function eachFrame(work: (time: number) => void): void {
  clock.requestAnimationFrame((time) => {
    work(time);
    eachFrame(work);
  });
}

describe('player time', () => {
  // A gap of up to 132 ms, four frames of 33, counts in full. From 133 ms on it counts as a single
  // frame.
  it.each([
    [16, 16],
    [132, 132],
    [133, 33],
    [600_000, 33],
  ])('a frame that comes after %i ms adds %i ms', (gap, added) => {
    clock.requestAnimationFrame(() => {});
    frames.next(gap);
    expect(clock.currentTime).toBe(added);
  });

  // Both events update the time: the first adds nothing, the second sees 600,000 ms and adds 33.
  // Asking for the time afterwards finds no further gap.
  it('gains one frame while the page is hidden for ten minutes', () => {
    pubSub.trigger('detection:visibilityhidden');
    frames.sleep(600_000);
    pubSub.trigger('detection:visibilityshown');
    expect(clock.time()).toBe(33);
  });

  // The first question works out 10 and keeps it, so the second gets 10 again although 20 ms have
  // passed. It also asks for one frame, whose tick adds the remaining 10 and drops the kept value.
  it('stands still between two questions when nothing ticks', () => {
    frames.sleep(10);
    expect(clock.time()).toBe(10);
    frames.sleep(10);
    expect(clock.time()).toBe(10);
    expect(frames.requested()).toBe(1);
    frames.next(0);
    expect(clock.time()).toBe(20);
  });
});

describe('frames', () => {
  // Two registrations share one request. The tick that serves them asks for one frame more, and as
  // nobody registers before that one, it asks for none.
  it('rests after one idle frame', () => {
    clock.requestAnimationFrame(() => {});
    clock.requestAnimationFrame(() => {});
    expect(frames.requested()).toBe(1);
    frames.next();
    expect(frames.requested()).toBe(1);
    frames.next();
    expect(frames.requested()).toBe(0);
  });

  // The list is swapped for an empty one before its callbacks run, so a new registration lands in
  // the next frame instead of looping within this one.
  it('runs a callback that registers itself again once in each frame', () => {
    const times: number[] = [];
    eachFrame((time) => times.push(time));
    frames.play(60);
    expect(times).toEqual([20, 40, 60]);
  });

  it('gives the others their turn when one fails', () => {
    const warning = vi.spyOn(console, 'warn').mockImplementation(() => {});
    const other = vi.fn();
    clock.requestAnimationFrame(() => {
      throw new Error('no such object');
    });
    clock.requestAnimationFrame(other);
    frames.next();
    expect(other).toHaveBeenCalledOnce();
    expect(warning).toHaveBeenCalledWith(expect.stringContaining('no such object'));
  });

  // With frames 16 ms apart, the work first runs at 48, the first time that is at least 33. At 80
  // only 32 ms have passed since then, so it waits until 96. Meanwhile the callback stays in its
  // list and the clock keeps asking for frames.
  it('does work for the end of a frame every 33 ms at most, and drops none', () => {
    const runs: number[] = [];
    const register = (): void =>
      clock.requestAnimationFrame((time) => {
        runs.push(time);
        register();
      }, true);
    register();
    for (let frame = 0; frame < 7; frame += 1) frames.next(16);
    expect(runs).toEqual([48, 96]);
  });
});

describe('a lock', () => {
  // The frame that comes under the lock is merely noted. The last unlock ticks at once, within the
  // call, and the 5000 ms that went by count as one frame of 33.
  it('holds player time until the last one goes, then gives the frame that was owed', () => {
    const work = vi.fn();
    clock.requestAnimationFrame(work);
    const [first, second] = [clock.lock(), clock.lock()];
    frames.play(5000);
    clock.unlock(first);
    expect(work).not.toHaveBeenCalled();
    clock.unlock(second);
    expect(work).toHaveBeenCalledExactlyOnceWith(33);
  });

  it('owes nothing when no frame came', () => {
    clock.unlock(clock.lock());
    expect(clock.currentTime).toBe(0);
  });
});

describe('fixed steps', () => {
  it('advance whatever the time of day says, and ask for no frames', () => {
    const work = vi.fn();
    clock.overrideClock(40);
    eachFrame(work);
    for (let frame = 0; frame < 10; frame += 1) {
      frames.sleep(1000);
      clock.tick();
    }
    expect(work).toHaveBeenLastCalledWith(400);
    expect(frames.requested()).toBe(0);
  });

  // The step may be changed between ticks: after 33.33 the next one is set to the 466.67 that are
  // left.
  it('land on an exact time', () => {
    clock.overrideClock(33.33);
    clock.tick();
    clock.frameTimeMs = 500 - clock.currentTime;
    clock.tick();
    expect(clock.currentTime).toBe(500);
  });
});
