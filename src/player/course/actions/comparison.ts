import type { CompareOperator } from '../../../course-data/index.ts';

interface Comparison {
  holds(a: unknown, b: unknown): boolean;
  /** Between the two values, when the comparison is shown to the learner. */
  words: string;
}

/** How a course compares two values. Values that come from the data are text more often than not. */
export const comparisons: Record<CompareOperator, Comparison> = {
  eq: { words: ' is equal to ', holds: (a, b) => isEqual(straight(a), straight(b)) },
  noteq: { words: ' is not equal to ', holds: (a, b) => !isEqual(straight(a), straight(b)) },
  iceq: { words: ' is equal to ', holds: (a, b) => plainText(a) === plainText(b) },
  icneq: { words: ' is not equal to ', holds: (a, b) => plainText(a) !== plainText(b) },
  gt: { words: ' is greater than ', holds: (a, b) => order(a, b) > 0 },
  lt: { words: ' is less than ', holds: (a, b) => order(a, b) < 0 },
  gte: { words: ' is greater than or equal to ', holds: (a, b) => order(a, b) >= 0 },
  lte: { words: ' is less than or equal to ', holds: (a, b) => order(a, b) <= 0 },
  has: { words: ',', holds: (a, b) => isWithin(a, b, straight) },
  ichas: { words: ',', holds: (a, b) => isWithin(a, b, lowerCase) },
};

/** What is absent reads as nothing at all. */
export const textOf = (value: unknown): string => String(value ?? '');

const lowerCase = (value: unknown): string => textOf(value).toLowerCase();

/** Learners type straight quotes where authors have written curly ones. */
const straight = (value: unknown): unknown =>
  typeof value === 'string'
    ? value.replace(/[\u2018\u2019\u201A]/g, "'").replace(/[\u201C\u201D]/g, '"')
    : value;

const plainText = (value: unknown): unknown => straight(lowerCase(value));

/** The language's own loose equality, except that a list or a model equals only itself. */
function isEqual(a: unknown, b: unknown): boolean {
  if (a == null || b == null) return a == null && b == null;
  if (typeof a === typeof b || typeof a === 'object' || typeof b === 'object') return a === b;
  return numberOf(a) === numberOf(b);
}

/**
 * Below, at or above 0 when `a` comes before, with or after `b`; no number when neither is true.
 * Two texts compare letter by letter, so "10" comes before "9"; anything else compares as numbers.
 */
function order(a: unknown, b: unknown): number {
  const [left, right] = [straight(a), straight(b)];
  if (typeof left !== 'string' || typeof right !== 'string')
    return numberOf(left) - numberOf(right);
  if (left === right) return 0;
  return left < right ? -1 : 1;
}

const numberOf = (value: unknown): number =>
  typeof value === 'object' && value !== null ? Number.NaN : Number(value);

/** Either value may be the list; otherwise the first is sought in the second. */
function isWithin(a: unknown, b: unknown, read: (value: unknown) => unknown): boolean {
  const [container, item] = Array.isArray(a) ? [a, b] : [b, a];
  if (container == null || item == null) return false;
  if (typeof container === 'object') {
    return Object.values(container).some((member) => read(member) === read(item));
  }
  return typeof container === 'string' && textOf(read(container)).includes(textOf(read(item)));
}
