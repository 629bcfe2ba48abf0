import type { MaskType } from '../../../../course-data/index.ts';
import type { Point } from '../../../base/utils.ts';
import type { MaskBox } from './MaskBox.ts';
import { box, circle, diamond, full, plus, split, wedge, wheel, wipe } from './openings.ts';
import { blinds, checkerboard, dissolve, randombars, strips } from './patterns.ts';

/**
 * Path data for a progress from 0 to 1. Of the shapes in it, a point shows that lies in an odd
 * number. `final` and `now` are where the object will be and is.
 */
export type MaskShape = (progress: number, final: Point, now: Point) => string;

/** Touch devices fade these kinds too; elsewhere nothing draws them. */
type FadeOnly = 'clock' | 'comb' | 'none';

export const maskShapes: Record<Exclude<MaskType, FadeOnly>, (box: MaskBox) => MaskShape> = {
  blinds,
  box,
  checkerboard,
  circle,
  diamond,
  dissolve,
  full,
  plus,
  randombars,
  split,
  strips,
  wedge,
  wheel,
  wipe,
};
