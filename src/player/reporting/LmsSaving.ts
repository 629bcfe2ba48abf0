import { events } from '../base/events.ts';
import { pubSub } from '../base/pubSub.ts';
import type { LmsLayer } from './lmsLayer.ts';

/** Milliseconds after which it is news, too, how far a slide has played. */
const LONG_PLAY = 10_000;

/** When the LMS is to save what it was told, and when learners must hear that it no longer does. */
export class LmsSaving {
  /** When the LMS last had all that is new, in milliseconds; 0 as soon as there is more. */
  #settledAt = 0;
  /** It has refused something new, and saved nothing since. */
  #isRefused = false;
  /** The learner has done something since the page was last about to go. */
  #isAtWork = false;
  /** They know that the LMS has ended the session. */
  #hasToldEnd = false;

  constructor(
    private readonly layer: LmsLayer,
    private readonly startAnew: () => void,
  ) {}

  /** The learner's place has changed since the LMS last saved it, or may have. */
  get hasNews(): boolean {
    return this.#settledAt === 0;
  }

  get isLongAgo(): boolean {
    return performance.now() > this.#settledAt + LONG_PLAY;
  }

  noteNews(): void {
    this.#settledAt = 0;
  }

  noteDeed(): void {
    this.noteNews();
    this.#isAtWork = true;
  }

  /** The page may go, and nobody would read what it says. */
  noteLeaving(): void {
    this.#isAtWork = false;
  }

  /** An LMS that fails is not asked for the same again. */
  settle(): void {
    this.#settledAt = performance.now();
  }

  /** Has the LMS save what it was told. It may have ended the session before, and taken nothing. */
  commit(hasEnded: boolean): void {
    const isSaved = this.layer.CommitData();
    // Over AICC a commit always counts as done.
    if (hasEnded || this.layer.HasLMSEndedSession?.()) this.noteEnd();
    else if (isSaved) {
      this.settle();
      this.#isRefused = false;
    }
  }

  /** The LMS has refused something because the session is over. */
  noteEnd(): void {
    this.#isRefused ||= this.hasNews;
    // What the learner does from now on would be lost without a word.
    if (!this.#isRefused || !this.#isAtWork || this.#hasToldEnd) return;
    this.#hasToldEnd = true;
    pubSub.trigger(events.loader.GAVE_UP, 'session', this.startAnew);
  }
}
