/** How the check and the cross draw themselves, stroke by stroke. Times are in seconds. */
import { clamp, type Point } from '../../../base/utils.ts';
import { easeOf } from '../../../time/eases.ts';

/** After its last stroke the drawing rests for a while. */
export const DRAW_TIME = 0.78;

const STROKES = 0.54;
const slowDown = easeOf('Quad.easeOut');

/** Units along the short arm of the check, and then along its long one. */
const SHORT = 21;
const LONG = 14.25;
const SHORT_TIME = (STROKES * SHORT) / (SHORT + LONG);

const share = (value: number): number => clamp(0, 1, value);

/** How far the window that shows the check has moved, along its own axes. */
export function checkWindowAt(time: number): Point {
  const pace = slowDown(share(time / STROKES));
  return {
    x: SHORT * share((time / SHORT_TIME) * pace),
    y: -LONG * share(((time - SHORT_TIME) / (STROKES - SHORT_TIME)) * pace),
  };
}

/**
 * Where the two windows of the cross are. Its first stroke lies on top of the whole cross until the
 * second one has reached it from below.
 */
export function crossWindowsAt(time: number): { leg: Point; whole: Point; isLegShown: boolean } {
  const back = 23 * (1 - share(time / 0.27));
  const first = share((time - 0.27) / 0.135);
  const second = share((time - 0.405) / 0.135);
  const left = second > 0 ? 6 - 6 * second : 24 - 6 * first;
  return {
    leg: { x: 9 - back, y: -2 - back },
    whole: { x: 39 - left, y: 16 + left },
    isLegShown: second === 0,
  };
}
