import { chance } from '../base/chance.ts';

export interface Dice {
  /** A whole number from 0 up, below the count. */
  below(count: number): number;
  happens(chance?: number): boolean;
  among<T>(list: readonly T[]): T;
}

/** Chance that is the same each time, so that a test that fails can be run again. */
export function dice(seed: number): Dice {
  const next = chance(seed);
  const below = (count: number) => Math.floor(next() * count);
  return {
    below,
    happens: (chance = 0.5) => next() < chance,
    among: (list) => list[below(list.length)] as never,
  };
}
