// @vitest-environment happy-dom
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { type ManualFrames, manualFrames } from '../testing/manualFrames.ts';
import { outsideClock } from '../testing/outsideClock.ts';
import { delayedCall } from './delayedCalls.ts';
import { easeOf } from './eases.ts';
import { tweenEngine } from './tweenEngine.ts';

let frames: ManualFrames;
beforeEach(() => {
  frames = manualFrames();
});

describe('a tween', () => {
  // Half of the time with the default Quad.easeOut gives 1 - 0.5² = 0.75 of the way, so 10 + 10 ×
  // 0.75 = 17.5. On arrival the tween leaves the running set, which is why no frame is requested
  // at the end.
  it('moves a number to its end, slowing down, and tells when it is there', () => {
    const dial = { turn: 10 };
    const onComplete = vi.fn();
    tweenEngine.to(dial, 0.2, { turn: 20 }, { onComplete });
    frames.play(100);
    expect(dial.turn).toBe(17.5);
    expect(onComplete).not.toHaveBeenCalled();
    frames.play(100);
    expect(dial.turn).toBe(20);
    frames.play(100);
    expect(onComplete).toHaveBeenCalledOnce();
    expect(frames.requested()).toBe(0);
  });

  // `x` and `y` share `translate`, so moving one has to write the other back unchanged. `scale`
  // reads the first number of "1 2", which is 1, and half-way to 4 writes 2.5 for both axes.
  // `left` starts at 0, as nothing has set it.
  it('moves each part of an element’s look by itself', () => {
    const panel = document.body.appendChild(document.createElement('div'));
    panel.style.transform = 'rotate(5deg)';
    tweenEngine.set(panel, { x: 40, y: 8, opacity: 0, scaleY: 2 });
    tweenEngine.to(panel, 0.1, { x: 0 });
    tweenEngine.to(panel, 0.2, { opacity: 1, left: -20, scale: 4 }, { ease: 'Linear.none' });
    frames.play(100);
    const { translate, opacity, left, scale, transform } = panel.style;
    expect({ translate, opacity, left, scale, transform }).toEqual({
      translate: '0px 8px',
      opacity: '0.5',
      left: '-10px',
      scale: '2.5',
      transform: 'rotate(5deg)',
    });
  });

  // Both tweens exist from the beginning, but the second writes nothing during its delay and reads
  // its start when that is over. At 900 ms the first one's result therefore still stands.
  it('takes its start from where the target is when its delay has passed', () => {
    const hint = { opacity: 0 };
    tweenEngine.to(hint, 0.1, { opacity: 1 });
    tweenEngine.to(hint, 0.1, { opacity: 0 }, { delay: 1 });
    frames.play(900);
    expect(hint.opacity).toBe(1);
    frames.play(200);
    expect(hint.opacity).toBe(0);
  });

  // The value is written while the tween is being made, but the callback waits for the first
  // frame. A caller can thus finish its own work before it hears of the end.
  it('jumps when it has no length', () => {
    const onComplete = vi.fn();
    const thumb = { y: 0 };
    tweenEngine.to(thumb, 0, { y: 50 }, { onComplete });
    expect(thumb.y).toBe(50);
    frames.next();
    expect(onComplete).toHaveBeenCalledOnce();
  });

  // Turning round keeps the tween in the running set, so its measure of the last frame goes on.
  // The 100 ms back use up the 100 ms forwards, time stops at 0, and arriving there calls
  // `onReverseComplete`.
  it('turns back half-way and ends where it began', () => {
    const label = { height: 0 };
    const [onComplete, onReverseComplete] = [vi.fn(), vi.fn()];
    const options = { paused: true, onComplete, onReverseComplete };
    const unfold = tweenEngine.to(label, 0.3, { height: 90 }, options);
    frames.play(100);
    expect(label.height).toBe(0);
    unfold.play();
    frames.play(100);
    unfold.reverse();
    frames.play(100);
    expect([label.height, unfold.progress(), unfold.isActive()]).toEqual([0, 0, false]);
    expect(onComplete).not.toHaveBeenCalled();
    expect(onReverseComplete).toHaveBeenCalledOnce();
  });

  // The first frame counts 33 ms at most, so 500 ms move the number by 0.033. Later gaps count in
  // full, unlike in player time, where 30 seconds would shrink to one frame.
  it('does not skip its beginning when the page is busy, but keeps time in a hidden tab', () => {
    const count = { value: 0 };
    const ease = 'Linear.none';
    tweenEngine.to(count, 60, { value: 60 }, { ease });
    frames.next(500);
    expect(count.value).toBe(0.033);
    frames.next(30_000);
    expect(count.value).toBe(30.033);
  });

  // Targets are compared by identity: `other` has a field of the same name and still runs to its
  // end.
  it('stops with everything else that moves its target', () => {
    const [hint, other] = [{ opacity: 0, y: 0 }, { y: 0 }];
    tweenEngine.to(hint, 1, { opacity: 1 });
    tweenEngine.to(hint, 1, { y: 1 });
    tweenEngine.to(other, 1, { y: 1 });
    tweenEngine.killTweensOf(hint);
    frames.play(1000);
    expect([hint, other]).toEqual([{ opacity: 0, y: 0 }, { y: 1 }]);
  });
});

// Worked out for 0.25: Quad.easeIn is 0.25² = 0.0625, its mirror 1 - 0.75² = 0.4375, and
// Quint.easeInOut is 0.5⁵ / 2 = 0.015625. The direction `none` ignores the family, and an unknown
// name falls back to even movement.
it.each([
  ['Quad.easeIn', 0.0625],
  ['Quad.easeOut', 0.4375],
  ['Quint.easeInOut', 0.015625],
  ['Circ.easeInOut', 0.0669873],
  ['Bounce.easeOut', 0.4726563],
  ['Linear.none', 0.25],
  ['Quad.none', 0.25],
  ['Wobble.sideways', 0.25],
])('the ease %s has come to %f after a quarter of its time', (name, ratio) => {
  expect(easeOf(name)(0.25)).toBeCloseTo(ratio, 6);
});

describe('a delayed call', () => {
  beforeEach(() => void vi.useFakeTimers());
  afterEach(() => void vi.useRealTimers());

  // The long wait would also reveal a call that repeats. No frame is let through, since these
  // calls rest on a browser timer.
  it('comes once, without any frames, unless it is cancelled', () => {
    const [write, refresh] = [vi.fn(), vi.fn()];
    delayedCall(0.5, write, ['chunk']);
    delayedCall(0.5, refresh).kill();
    vi.advanceTimersByTime(100_000);
    expect(write).toHaveBeenCalledExactlyOnceWith('chunk');
    expect(refresh).not.toHaveBeenCalled();
  });
});

// The outside clock has to start before the tween, which picks its source of time and frames when
// it begins to run. Display frames then leave it at 0, and one of its two seconds brings it to 50.
// The limit on the first frame does not apply here.
it('moves a tween with the frames of a program that films the course, and with nothing else', () => {
  outsideClock.start();
  const arrow = { x: 0 };
  tweenEngine.to(arrow, 2, { x: 100 }, { ease: 'Linear.none' });
  frames.play(1000);
  expect(arrow.x).toBe(0);
  outsideClock.pass(1);
  expect(arrow.x).toBe(50);
  outsideClock.pass(1);
  outsideClock.end();
  expect(arrow.x).toBe(100);
});
