import { type DelayedCall, delayedCall } from '../time/delayedCalls.ts';

/** Milliseconds. Nearly every server that is there has answered by then. */
const PROMPT = 1000;
/** Seconds until it is asked once more, whether the last question has failed or hangs. */
const PAUSE = 5;
/** Seconds. A server that says nothing for so long counts as out of reach. */
const SILENCE = 10;

/** Is the server there? Asked until it is. */
export class ServerQuestion {
  /** No answer yet, but a failure. */
  hasFailed = false;
  private address = '';
  /** Requests that have neither been answered nor failed. */
  private underWay = 0;
  private nextTime?: DelayedCall;
  /** When it was first asked, in milliseconds. */
  private start = 0;

  constructor(private readonly onAnswer: () => void) {}

  get isOpen(): boolean {
    return this.nextTime !== undefined;
  }

  get isInDoubt(): boolean {
    return this.isOpen && (this.hasFailed || performance.now() > this.start + PROMPT);
  }

  ask(address: string): void {
    if (this.isOpen) return;
    this.address = address;
    this.start = performance.now();
    void this.askOnce();
  }

  /** Without waiting for the next time. */
  askNow(): void {
    if (this.underWay > 0) return;
    this.nextTime?.kill();
    void this.askOnce();
  }

  drop(): void {
    this.nextTime?.kill();
    this.nextTime = undefined;
    this.hasFailed = false;
  }

  private async askOnce(): Promise<void> {
    this.nextTime = delayedCall(PAUSE, () => this.askOnce());
    this.underWay++;
    const isThere = await doesServerAnswer(this.address);
    this.underWay--;
    if (!this.isOpen) return;
    if (isThere) {
      this.drop();
      this.onAnswer();
    } else this.hasFailed = true;
  }
}

/** Learners who have signed out may be sent to another page, which counts, and need not be followed. */
export async function doesServerAnswer(
  address: string,
  options: RequestInit = { redirect: 'manual' },
): Promise<boolean> {
  const request = new AbortController();
  const silence = delayedCall(SILENCE, () => request.abort());
  try {
    const { status } = await fetch(address, {
      ...options,
      cache: 'no-store',
      signal: request.signal,
    });
    return status < 500;
  } catch {
    return false;
  } finally {
    silence.kill();
    // Nobody reads the rest, which may be long.
    request.abort();
  }
}
