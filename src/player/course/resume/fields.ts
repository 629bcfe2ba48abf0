import { clamp } from '../../base/utils.ts';
import { Chunk } from './Chunk.ts';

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
