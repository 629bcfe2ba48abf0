import type { DragPath } from '../../../../course-data/index.ts';
import { clamp, fix } from '../../../base/utils.ts';

/**
 * What a slider can say. Its values run from `min` at the left to `max` at the right. Where the
 * author has them fall, the variable holds their mirror image.
 */
export interface SliderRange {
  min: number;
  max: number;
  /** 0 for a slider that does not snap. */
  step: number;
  isInverted: boolean;
  /** Of the variable's value. */
  decimals: number;
}

/** What floating point takes from a number of steps. */
const SLIP = 1e-9;

export function sliderRange({ startvalue, endvalue, increment, snap }: DragPath): SliderRange {
  const [, digits = ''] = String(increment).split('.');
  return {
    min: Math.min(startvalue, endvalue),
    max: Math.max(startvalue, endvalue),
    step: snap && increment > 0 ? increment : 0,
    isInverted: startvalue > endvalue,
    decimals: Math.min(digits.length, 2),
  };
}

/** From the slider's value to the variable's, and back. */
export function mirrored({ min, max, isInverted, decimals }: SliderRange, value: number): number {
  return fix(isInverted ? max + min - value : value, decimals);
}

/** How far to the right the thumb stands, from 0 to 1. */
export const fractionOf = ({ min, max }: SliderRange, value: number): number =>
  max > min ? (clamp(min, max, value) - min) / (max - min) : 0;

/** Every step owns an equal share of the track, the last one too. */
export function valueAt({ min, max, step }: SliderRange, fraction: number): number {
  const way = (max - min + step) * clamp(0, 1, fraction);
  if (step === 0) return min + way;
  const last = Math.floor((max - min) / step + SLIP);
  return min + Math.min(last, Math.floor(way / step + SLIP)) * step;
}
