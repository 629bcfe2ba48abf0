import { type Ease, easeOf } from '../../time/eases.ts';

/** Where the finger went. Leftwards leads to the next slide. */
export type Direction = 'up' | 'left' | 'down' | 'right';

/** Milliseconds and slide pixels: a short, quick swipe is meant as one. */
const QUICK = { within: 300, beyond: 100 };

export function directionOf(x: number, y: number): Direction {
  if (Math.abs(y) <= -x) return 'left';
  if (Math.abs(y) < x) return 'right';
  return y < 0 ? 'up' : 'down';
}

export const isQuick = (duration: number, length: number): boolean =>
  duration < QUICK.within && length > QUICK.beyond;

const resistance: Ease = easeOf('Cubic.easeOut');

/** How far the slide goes along with a finger that it will not follow to the end. */
export function resisted(x: number, willJump: boolean, pageWidth: number): number {
  return willJump ? x * 0.1 : x * 0.5 * resistance(Math.min(1, Math.abs(x) / pageWidth));
}
