import type { LmsLayer } from './lmsLayer.ts';

/** Every standard grants a course this many characters. Many LMSs take more, some cut them off. */
const GRANTED = 4000;

/** The resume text on its way into the LMS. */
export class LmsText {
  /** As it is by now. */
  private latest = '';
  /** What the LMS holds, as far as we know. */
  private stored = '';
  /** In the very characters, shortened perhaps. */
  private taken = '';
  /** The most characters that this LMS has taken. */
  private longest = GRANTED;
  /** It has refused more. */
  private limit = Number.POSITIVE_INFINITY;

  constructor(private readonly layer: LmsLayer) {}

  get isStored(): boolean {
    return this.latest === this.stored;
  }

  /** The text of an earlier launch. */
  read(): string {
    const text = this.layer.GetDataChunk();
    this.latest = this.stored = this.taken = text;
    this.longest = Math.max(GRANTED, text.length);
    return text;
  }

  change(text: string): void {
    this.latest = text;
  }

  /** `shorten` writes the same state within so many characters. What is refused stays to be written. */
  write(shorten: (length: number) => string | undefined): void {
    const text = this.latest;
    if (this.put(this.fit(text, shorten))) {
      this.stored = text;
      return;
    }
    if (text.length <= this.longest || this.limit !== Number.POSITIVE_INFINITY) return;
    this.limit = this.longest;
    if (this.put(this.fit(text, shorten))) this.stored = text;
    // It takes nothing at all now, which says nothing about lengths.
    else this.limit = Number.POSITIVE_INFINITY;
  }

  private fit(text: string, shorten: (length: number) => string | undefined): string {
    return text.length > this.limit ? (shorten(this.limit) ?? text) : text;
  }

  private put(text: string): boolean {
    if (this.layer.SetDataChunk(text) === false) return false;
    if (text.length > GRANTED && this.layer.GetDataChunk().length < text.length) {
      // Nobody could read what is left of it.
      this.layer.SetDataChunk(this.taken);
      return false;
    }
    this.taken = text;
    this.longest = Math.max(this.longest, text.length);
    return true;
  }
}
