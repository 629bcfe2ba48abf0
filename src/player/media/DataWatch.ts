/** Milliseconds. The launch page may set another time as `mediaStallTimeout`. */
const LONGEST_SILENCE = 15_000;

/**
 * Gives up on a medium that brings no data for too long. One that comes slowly may take its time:
 * whoever loads it tells of every bit of it.
 */
export class DataWatch {
  private timer?: ReturnType<typeof setTimeout>;

  constructor(private readonly onSilence: () => void) {
    this.onData();
  }

  readonly onData = (): void => {
    this.stop();
    const silence = globalThis.globals?.mediaStallTimeout ?? LONGEST_SILENCE;
    this.timer = setTimeout(this.onSilence, silence);
  };

  readonly stop = (): void => clearTimeout(this.timer);
}
