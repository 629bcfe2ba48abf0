import { clamp } from '../../base/utils.ts';
import { Chunk } from './Chunk.ts';

/** Each in a chunk of its own. Of the late ones, which earlier builds don't know, as many as say something. */
export function writeFields(fields: string[], lateFields: string[]): string {
  const known = lateFields.slice(0, lateFields.findLastIndex(Boolean) + 1);
  return [...fields, ...known].map((field) => Chunk.create(field)).join('');
}

// Fields of a fixed width. Whoever reads them counts characters: one too many, and all that follows
// would be read wrongly. So a number that does not fit becomes the nearest one that does.

export function unsignedField(value: unknown, width = 2): string {
  return Chunk.toUnsignedString64(clamp(0, 64 ** width - 1, whole(value)), width);
}

export function signedField(value: unknown, width = 2): string {
  const half = 64 ** width / 2;
  return Chunk.toSignedString64(clamp(1 - half, half - 1, whole(value)), width);
}

/** An animation may end a hair's breadth below the number that it was to reach. */
const whole = (value: unknown): number => Math.floor(Number(value) + 1e-6) || 0;

const BITS_IN_A_DIGIT = 6;

/** Yes or no, many to a digit. */
export function writeBits(bits: readonly boolean[]): string {
  const digits: number[] = [];
  bits.forEach((bit, place) => {
    const digit = Math.floor(place / BITS_IN_A_DIGIT);
    digits[digit] = (digits[digit] ?? 0) + (bit ? 2 ** (place % BITS_IN_A_DIGIT) : 0);
  });
  return digits.map((digit) => Chunk.toUnsignedString64(digit)).join('');
}

/** The last digit has places for more than were written. They say no. */
export function readBits(text: string): boolean[] {
  return [...text].flatMap((digit) => {
    const bits = Chunk.fromUnsignedString64(digit);
    return Array.from({ length: BITS_IN_A_DIGIT }, (_, place) => (bits & (2 ** place)) !== 0);
  });
}
