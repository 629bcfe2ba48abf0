/** Where the resume text is kept. */
interface Store {
  /** Nothing when none is kept. Rejects when that cannot be told. */
  read(): Promise<string | undefined>;
  /** Where it gives a promise of false, the text has not arrived. */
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
  private isWriting = false;

  constructor(private readonly store: Store) {}

  /** Nothing when none is kept, or when that can't be told. */
  async read(): Promise<string | undefined> {
    try {
      return await this.store.read();
    } catch {
      this.isUnread = true;
      return undefined;
    }
  }

  change(text: string): void {
    this.latest = text;
    // Of two texts under way at once, the older one might arrive last.
    if (!this.isRecording && !this.isWriting) this.write();
  }

  /** The course is being stored for safety's sake: written once, and only when it has changed. */
  record(save: () => void): void {
    this.isRecording = true;
    try {
      save();
    } finally {
      this.isRecording = false;
    }
    if (this.latest !== this.written) this.write();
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
    this.isWriting = true;
    outcome.then((isStored) => {
      this.isWriting = false;
      if (this.latest !== this.written) this.write();
      // It goes again when the open slides are stored.
      else if (isStored === false && this.written === latest) this.written = undefined;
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
