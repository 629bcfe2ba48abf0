import { backtick, warn } from '../../base/errorManager.ts';
import { Chunk } from './Chunk.ts';

/** Reads a record field by field. Behind its end there are empty texts and zeros. */
export class RecordReader {
  constructor(private text: string) {}

  /** What has not been read yet. */
  get rest(): string {
    return this.text;
  }

  chunk(): string {
    const { encodedString, remainder } = new Chunk(this.text);
    this.text = remainder;
    return encodedString;
  }

  /** Every chunk up to the end. */
  chunks(): string[] {
    const contents: string[] = [];
    while (this.text) contents.push(this.chunk());
    return contents;
  }

  /** A chunk that holds a position or a count. */
  number(): number {
    return Chunk.fromUnsignedString64(this.chunk());
  }

  /** A chunk that holds a number of the course: it may be negative, and have a fraction. */
  value(): number {
    const chunk = new Chunk(this.text);
    this.text = chunk.remainder;
    return Number(chunk.getSignedValue()) || 0;
  }

  unsigned(width: number): number {
    return Chunk.fromUnsignedString64(this.characters(width));
  }

  signed(width: number): number {
    return Chunk.fromSignedString64(this.characters(width));
  }

  characters(count: number): string {
    const characters = this.text.slice(0, count);
    this.text = this.text.slice(count);
    return characters;
  }

  /** Goes on behind what another reader has taken from `rest`. */
  skipTo(rest: string): void {
    this.text = rest;
  }
}

/**
 * Hands each model its own chunk of a list. A list of another length was written by another version
 * of the course: nobody knows whose chunk is whose then, and nothing is handed out.
 */
export function handOut<M extends { absoluteId: string | null }>(
  text: string,
  models: readonly M[],
  give: (model: M, record: string) => void,
): void {
  const records = new RecordReader(text).chunks();
  const [first] = models;
  if (!first || records.length === 0) return;
  if (records.length !== models.length) {
    report(
      backtick(first.absoluteId),
      'and what is beside it start afresh: the course has changed',
    );
    return;
  }
  models.forEach((model, place) => {
    give(model, records[place] as string);
  });
}

const report = warn('resumer')('handOut');
