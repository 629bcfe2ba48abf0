import { fix, pctToDec } from '../../base/utils.ts';

// Marks as learners read them: cut to hundredths. A number that the computer keeps a hair's breadth
// too small, as it does 7.2, is not cut to the next one.
const cut = (value: number): number => Math.floor(fix(value * 100)) / 100;

/** A part of the points that a quiz can give, in percent: two of three are 66.66. */
export const percentOf = (points: number, maximum: number): number =>
  maximum > 0 ? cut((points / maximum) * 100) : 0;

/** The points that it takes to pass. */
export const pointsToPass = (percent: number, maximum: number): number =>
  cut(pctToDec(percent) * maximum);

/** Without the traces of adding fractions: three tenths are 0.3. */
export const sum = (numbers: readonly number[]): number =>
  fix(numbers.reduce((total, number) => total + number, 0));

/** What the author gives for something. Another publishing tool may write it as a text. */
export const toPoints = (value: unknown): number => Number(value) || 0;
