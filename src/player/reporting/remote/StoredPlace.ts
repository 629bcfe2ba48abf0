import { isPerhapsLastMoment } from '../../device/lastMoments.ts';

/** Where the resume text is kept. */
interface Store {
  /** Nothing when none is kept. Rejects when that cannot be told. */
  read(): Promise<string | undefined>;
  /**
   * Takes the place of a text that is still under way. Where it gives a promise of false, the text has
   * not arrived.
   */
  write(text: string): unknown;
}

/**
 * The learner's place in a store that may fail to tell it. The course starts afresh then, but writes
 * nothing over a place that may still be there.
 */
export class StoredPlace {
  private latest?: string;
  private written?: string;
  private isUnread = false;
  private isReading = false;
  private isRecording = false;
  private writing?: Promise<unknown>;
  private outlivesPage = false;

  constructor(private readonly store: Store) {}

  /** Nothing when none is kept, or when that can't be told. It may come when nobody awaits it any more. */
  async read(isAwaited: () => boolean): Promise<string | undefined> {
    this.isUnread = true;
    try {
      const text = await this.store.read();
      this.isUnread = Boolean(text) && !isAwaited();
      return text;
    } catch {
      return undefined;
    }
  }

  change(text: string): void {
    this.latest = text;
    // A slow store would else never get to the end of a text.
    if (!this.isRecording && !this.writing) this.write();
  }

  /** The course is being stored for safety's sake: written once, and only when it has changed. */
  record(save: () => void): void {
    this.isRecording = true;
    try {
      save();
    } finally {
      this.isRecording = false;
    }
    const isInDanger = this.writing && !this.outlivesPage && isPerhapsLastMoment();
    if (this.latest !== this.written || isInDanger) this.write();
  }

  private write(): void {
    const { latest } = this;
    if (latest === undefined) return;
    if (this.isUnread) {
      this.readAgain();
      return;
    }
    const outcome = this.store.write(latest);
    this.written = latest;
    if (!(outcome instanceof Promise)) return;
    this.writing = outcome;
    this.outlivesPage = isPerhapsLastMoment();
    outcome.then((isStored) => {
      // The page was about to go, and another text has taken its place.
      if (this.writing !== outcome) return;
      this.writing = undefined;
      if (this.latest !== this.written) this.write();
      // It goes again when the open slides are stored.
      else if (isStored === false) this.written = undefined;
    });
  }

  private readAgain(): void {
    if (this.isReading) return;
    this.isReading = true;
    const goOn = (text?: string) => {
      // Another launch will find it.
      if (text) return;
      this.isUnread = false;
      this.isReading = false;
      this.write();
    };
    this.store.read().then(goOn, () => {
      this.isReading = false;
    });
  }
}
