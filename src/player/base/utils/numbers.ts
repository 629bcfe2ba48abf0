/** Rounds to a number of digits after the point. */
export const fix = (value: number, digits = 5): number => Number(value.toFixed(digits));

export const toSeconds = (milliseconds: number): number => milliseconds / 1000;
/** Whole milliseconds. */
export const toMilliseconds = (seconds: number): number => fix(1000 * seconds, 0);

export const clamp = (min: number, max: number, value: number): number =>
  Math.max(min, Math.min(max, value));

/** True for numbers and for texts that are a number from end to end. */
export const isNumeric = (value: unknown): boolean =>
  !Number.isNaN(Number.parseFloat(String(value))) && Number.isFinite(Number(value));

/** `50` and `50%` are 0.5. */
export const pctToDec = (percent: number | string, digits?: number): number =>
  fix(Number.parseFloat(String(percent)) / 100, digits);

export function decToPct(fraction: number): number;
export function decToPct(fraction: number, withSign: true): string;
export function decToPct(fraction: number, withSign?: boolean): number | string {
  const percent = fix(100 * fraction);
  return withSign ? `${percent}%` : percent;
}
