/** Rounds to a number of digits after the point. */
export const fix = (value: number, digits = 5): number => Number(value.toFixed(digits));

export const toSeconds = (milliseconds: number): number => milliseconds / 1000;
/** Whole milliseconds. */
export const toMilliseconds = (seconds: number): number => fix(1000 * seconds, 0);

export const clamp = (min: number, max: number, value: number): number =>
  Math.max(min, Math.min(max, value));

export const isWithinRange = (min: number, max: number, value: number): boolean =>
  min <= value && value <= max;

/** True for numbers and for texts that are a number from end to end. */
export const isNumeric = (value: unknown): boolean =>
  !Number.isNaN(Number.parseFloat(String(value))) && Number.isFinite(Number(value));

/** Sums points, which not every question has. */
export const add = (a?: number | null, b?: number | null): number => (a || 0) + (b || 0);

export function multiply(a: number): (b: number) => number;
export function multiply(a: number, b: number): number;
export function multiply(a: number, b?: number): number | ((b: number) => number) {
  return b === undefined ? (other) => a * other : a * b;
}

export const invertPercent = (fraction: number): number => 1 - fraction;

/** `50` and `50%` are 0.5. */
export const pctToDec = (percent: number | string, digits?: number): number =>
  fix(Number.parseFloat(String(percent)) / 100, digits);

export function decToPct(fraction: number): number;
export function decToPct(fraction: number, withSign: true): string;
export function decToPct(fraction: number, withSign?: boolean): number | string {
  const percent = fix(100 * fraction);
  return withSign ? `${percent}%` : percent;
}

/** The place of a gradient stop, stored as 0 to 255, in percent. */
export const stopPct = (octet: number): number => decToPct(octet / 255);
