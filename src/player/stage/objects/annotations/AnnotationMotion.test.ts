/*
 * Checks when an annotation's entrance is drawn, on frames that are played by hand. The entrance
 * used here draws nothing: it only notes in `shown` the seconds it was asked for, and the tests
 * compare these with the loop count and the timeline. The last test calls the window functions of
 * the check and the cross directly.
 */
import { beforeEach, expect, it } from 'vitest';
import { fix } from '../../../base/utils.ts';
import { type ManualFrames, manualFrames } from '../../../testing/manualFrames.ts';
import { AnnotationMotion } from './AnnotationMotion.ts';
import { checkWindowAt, crossWindowsAt } from './strokes.ts';

/** Seconds. */
const DURATION = 0.4;

let frames: ManualFrames;
let shown: number;

function annotation(loopCount: number, isReversing = true): AnnotationMotion {
  return new AnnotationMotion(loopCount, () => ({
    duration: DURATION,
    isReversing,
    drawAt(seconds) {
      shown = fix(seconds, 3);
    },
  }));
}

beforeEach(() => {
  frames = manualFrames();
  shown = Number.NaN;
});

it.each([
  ['once', 1, true, [0.1, 0.3, 0.4, 0.4, 0.4, 0.4]],
  ['back and forth', 2, true, [0.1, 0.3, 0.3, 0.1, 0.1, 0.3, 0.4, 0.4]],
  ['from its start again', 2, false, [0.1, 0.3, 0.1, 0.3, 0.4, 0.4]],
])('comes in %s', (_, loopCount, isReversing, expected) => {
  // Samples fall at 100, 300, 500 ms and so on, between the turns at 400 and 800 ms. Back and
  // forth, 500 ms is 100 ms into the way back, hence 0.3 a second time.
  annotation(loopCount, isReversing).show(0);
  frames.play(100);
  const seen = expected.map(() => {
    const before = shown;
    frames.play(200);
    return before;
  });
  expect(seen).toEqual(expected.map((seconds) => expect.closeTo(seconds, 1)));
});

it('is where the learner goes on the timeline', () => {
  const motion = annotation(-1);
  motion.show(1000);
  motion.seek(2100, false);
  expect(shown).toBe(0.3);
  // At 1500, 0.5 s have passed: the second pass runs backwards and has come 0.1 s down from 0.4.
  motion.seek(1500, true);
  expect(shown).toBe(0.3);
  frames.play(100);
  expect(shown).toBeLessThan(0.3);
  // A time before 1000 hides the motion, which draws its end and drops the tween, so the next
  // frames change nothing.
  motion.seek(900, true);
  frames.play(200);
  expect(shown).toBe(DURATION);

  const once = annotation(1);
  once.show(1000);
  once.seek(5000, true);
  expect(shown).toBe(DURATION);
});

it('stands still with its slide', () => {
  const motion = annotation(-1);
  motion.show(0);
  frames.play(100);
  motion.pause();
  const before = shown;
  frames.play(500);
  expect(shown).toBe(before);
  motion.resume();
  frames.play(100);
  expect(shown).toBeGreaterThan(before);
});

it('draws a check by its short arm first, and a cross arm by arm', () => {
  const rounded = (time: number) => Object.values(checkWindowAt(time)).map(Math.round);
  expect([0, 0.37, 0.54, 0.78].map(rounded)).toEqual([
    [0, -0],
    [21, -3],
    [21, -14],
    [21, -14],
  ]);
  expect(crossWindowsAt(0.3)).toMatchObject({ leg: { x: 9, y: -2 }, isLegShown: true });
  expect(crossWindowsAt(0.54)).toEqual({
    leg: { x: 9, y: -2 },
    whole: { x: 39, y: 16 },
    isLegShown: false,
  });
});
