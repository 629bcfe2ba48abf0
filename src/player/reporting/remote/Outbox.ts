import { delayedCall } from '../../time/delayedCalls.ts';
import { type Answer, isPage } from './request.ts';

/** What has become of a message. */
export type Fate =
  /** It need not go again: it has arrived, or it never will. */
  | 'over'
  /** It met no server, or one that had no time for it. */
  | 'unheard'
  /** The server broke down over it, and may do so each time. */
  | 'broken';

interface Entry<Message> {
  message: Message;
  isUrgent: boolean;
  /** The server may know it. */
  isTried: boolean;
  failures: number;
  breakdowns: number;
  /** It has failed, and waits before it goes again. */
  isResting: boolean;
}

const TIMEOUT = 408;
const TOO_MANY = 429;

/** After so many breakdowns a message lets others pass. */
const PATIENCE = 5;
/** Seconds. The first rest takes one, each further one twice as long. */
const LONGEST_REST = 60;

/** Sends messages one at a time, in their order, each as often as it takes to arrive. */
export class Outbox<Message> {
  private waiting: Entry<Message>[] = [];
  private underWay?: Entry<Message>;

  constructor(
    private readonly send: (message: Message) => Promise<Fate>,
    /** Says whether an older message, which has let a newer one pass, is needed no more. */
    private readonly replaces: (newer: Message, older: Message) => boolean = () => false,
  ) {}

  /** Urgent ones overtake the others. */
  add(message: Message, isUrgent = false): void {
    const entry: Entry<Message> = {
      message,
      isUrgent,
      isTried: false,
      failures: 0,
      breakdowns: 0,
      isResting: false,
    };
    const place = isUrgent ? this.waiting.findIndex((other) => !other.isUrgent) : -1;
    this.waiting.splice(place < 0 ? this.waiting.length : place, 0, entry);
    void this.sendNext();
  }

  /** The one under way waits no more. */
  holds(isWanted: (message: Message) => boolean): boolean {
    return this.waiting.some((entry) => entry !== this.underWay && isWanted(entry.message));
  }

  /** Somebody else sends those that are wanted. */
  handOver(
    isWanted: (entry: Entry<Message>, isUnderWay: boolean) => boolean,
    send: (entries: Entry<Message>[]) => void,
  ): void {
    const wanted = this.waiting.filter((entry) => isWanted(entry, entry === this.underWay));
    send(wanted);
    this.waiting = this.waiting.filter((entry) => !wanted.includes(entry));
  }

  /** The page may go soon, so nobody rests. */
  hurry(): void {
    for (const entry of this.waiting) entry.isResting = false;
    void this.sendNext();
  }

  private async sendNext(): Promise<void> {
    const next = this.chooseNext();
    if (!next || next.isResting || this.underWay) return;
    this.underWay = next;
    next.isTried = true;
    const fate = await this.send(next.message);
    this.underWay = undefined;
    if (fate === 'over') this.remove(next);
    else this.rest(next, fate);
    void this.sendNext();
  }

  private remove(sent: Entry<Message>): void {
    const older = this.waiting.splice(0, this.waiting.indexOf(sent) + 1).slice(0, -1);
    const needed = older.filter(({ message }) => !this.replaces(sent.message, message));
    this.waiting.unshift(...needed);
  }

  /** The oldest, unless it has broken the server too often. */
  private chooseNext(): Entry<Message> | undefined {
    const turnOf = ({ breakdowns }: Entry<Message>) => Math.floor(breakdowns / PATIENCE);
    const turn = Math.min(...this.waiting.map(turnOf));
    return this.waiting.find((entry) => turnOf(entry) === turn);
  }

  private rest(entry: Entry<Message>, fate: Fate): void {
    const seconds = Math.min(2 ** entry.failures, LONGEST_REST);
    entry.failures += 1;
    if (fate === 'broken') entry.breakdowns += 1;
    entry.isResting = true;
    delayedCall(seconds, () => {
      entry.isResting = false;
      void this.sendNext();
    });
  }
}

/** Nothing stands for an answer that has not come. */
export function fateOf(answer: Answer | undefined): Fate {
  if (!answer || isPage(answer) || [TIMEOUT, TOO_MANY].includes(answer.status)) return 'unheard';
  return answer.status >= 500 ? 'broken' : 'over';
}
