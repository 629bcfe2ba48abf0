const DIGITS = '0123456789abcdefghijklmnopqrstuvwxyzABCDEFGHIJKLMNOPQRSTUVWXYZ_$';
const BASE = DIGITS.length;
const ONLY_DIGITS = /^[\w$]*$/;

/** Stands before a length that takes more than one digit. */
const LONG = '~';

/**
 * What the learner's saved progress is written in: numbers with 64 digits, the least significant
 * first, and chunks, which are texts with their length in front. An LMS may keep as little as 4096
 * characters, so every one counts.
 *
 * A `Chunk` is the first chunk of a longer text; `reChunk` goes on to the next.
 */
export class Chunk {
  /** The digits of the content's length. */
  readonly encodedLength: string;
  readonly strLength: number;
  /** The content. */
  readonly encodedString: string;
  /** What follows. */
  readonly remainder: string;

  constructor(readonly fullString = '') {
    const isLong = fullString.startsWith(LONG);
    const start = isLong ? 2 : 0;
    const end = start + (isLong ? Number.parseInt(fullString.charAt(1), 10) || 0 : 1);
    this.encodedLength = fullString.slice(start, end);
    this.strLength = Chunk.fromUnsignedString64(this.encodedLength);
    this.encodedString = fullString.slice(end, end + this.strLength);
    this.remainder = fullString.slice(end + this.strLength);
  }

  /** The next chunk; past the last one, an empty one. */
  reChunk(): Chunk {
    return new Chunk(this.remainder);
  }

  /** The content as a number, or as it stands when it is none. */
  getUnsignedValue(): number | string {
    const { encodedString } = this;
    return isNumber(encodedString) ? Chunk.fromUnsignedString64(encodedString) : encodedString;
  }

  getSignedValue(): number | string {
    const { encodedString } = this;
    return isNumber(encodedString) ? Chunk.fromSignedString64(encodedString) : encodedString;
  }

  static create(content?: string | number | null): string {
    const text = String(content ?? '');
    const length = Chunk.toUnsignedString64(text.length);
    return length.length === 1 ? length + text : LONG + length.length + length + text;
  }

  static ofPosition(position: number): string {
    return Chunk.create(Chunk.toUnsignedString64(position));
  }

  /** The whole of a saved text, with its length in front so that a cut-off one can be told. */
  static packData(text: string): string {
    return Chunk.ofPosition(text.length) + text;
  }

  /** Fractions are dropped: see `contentOfNumber`. */
  static toUnsignedString64(value: number, minLength = 1, pad = '0'): string {
    let rest = Math.max(0, whole(value));
    let text = '';
    do {
      text += DIGITS[rest % BASE];
      rest = Math.floor(rest / BASE);
    } while (rest > 0);
    return text.padEnd(minLength, pad);
  }

  /** Rounds down: -2.7 becomes -3. */
  static toSignedString64(value: number, minLength = 1): string {
    const number = whole(value);
    let length = 1;
    while (Math.abs(number) >= BASE ** length / 2) length += 1;
    if (number >= 0) return Chunk.toUnsignedString64(number, Math.max(length, minLength));
    return Chunk.toUnsignedString64(BASE ** length + number, minLength, '$');
  }

  /**
   * The content for a value that may have a fraction, as a course's own numbers have. Such a number
   * is written in decimals: its point is no digit here, so reading gives the text back as it stands.
   */
  static contentOfNumber(value: unknown): string {
    const number = Number(value);
    if (!Number.isFinite(number)) return '';
    return Number.isInteger(number) ? Chunk.toSignedString64(number) : String(number);
  }

  static fromUnsignedString64(text: string): number {
    let value = 0;
    for (let index = text.length - 1; index >= 0; index -= 1) {
      value = value * BASE + Math.max(0, DIGITS.indexOf(text.charAt(index)));
    }
    return value;
  }

  static fromSignedString64(text: string): number {
    const value = Chunk.fromUnsignedString64(text);
    const range = BASE ** text.length;
    return text && value >= range / 2 ? value - range : value;
  }
}

const isNumber = (text: string): boolean => ONLY_DIGITS.test(text);

const whole = (value: number): number => (Number.isFinite(value) ? Math.floor(value) : 0);
