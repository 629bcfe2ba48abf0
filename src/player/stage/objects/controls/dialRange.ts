import type { DragRotation } from '../../../../course-data/index.ts';
import { clamp, fix } from '../../../base/utils.ts';

/** What a dial can say, and how far it turns for that. Angles are degrees, clockwise from above. */
export interface DialRange {
  low: number;
  high: number;
  increment: number;
  isInverted: boolean;
  /** From the first value to the last one that can be reached. */
  length: number;
  startAngle: number;
  endAngle: number;
}

export function dialRange(record: DragRotation): DialRange {
  const { startvalue, endvalue, startrotation, endrotation, snap } = record;
  const low = Math.min(startvalue, endvalue);
  const high = Math.max(startvalue, endvalue);
  const increment = Math.max(record.increment, 0);
  const whole = high - low;
  // A dial that snaps ends with its last whole step.
  const length = snap && increment ? fix(Math.floor(fix(whole / increment)) * increment) : whole;
  const share = whole > 0 ? length / whole : 0;
  return {
    low,
    high,
    increment,
    isInverted: startvalue > endvalue,
    length,
    startAngle: startrotation,
    endAngle: startrotation + (endrotation - startrotation) * share,
  };
}

export function angleOf(range: DialRange, value: number): number {
  const { low, high, length, isInverted, startAngle, endAngle } = range;
  const limited = clamp(low, high, value);
  const way = isInverted ? high - limited : limited - low;
  return length > 0 ? fix(startAngle + (way / length) * (endAngle - startAngle)) : startAngle;
}

/** The nearest value that the dial has, also between two steps of a dial that does not snap. */
export function valueAtAngle(range: DialRange, angle: number): number {
  const { low, high, length, increment, isInverted, startAngle, endAngle } = range;
  const turned = endAngle === startAngle ? 0 : (angle - startAngle) / (endAngle - startAngle);
  const way = turned * length;
  const value = isInverted ? high - way : low + way;
  if (!increment) return clamp(low, high, fix(value));
  // Between two values it is the lower one.
  const steps = Math.ceil(fix((value - low) / increment) - 0.5);
  return clamp(low, high, fix(low + steps * increment));
}

export const limitAngle = ({ startAngle, endAngle }: DialRange, angle: number): number =>
  clamp(Math.min(startAngle, endAngle), Math.max(startAngle, endAngle), angle);

/** The shorter way from one direction to another, so that a turn past the top goes on. */
export function turnBetween(from: number, to: number): number {
  const turn = (to - from) % 360;
  if (turn > 180) return turn - 360;
  return turn < -180 ? turn + 360 : turn;
}
