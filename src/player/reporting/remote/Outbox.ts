import { type DelayedCall, delayedCall, isFinal, pauseAfter } from '../../time/delayedCalls.ts';
import { type Answer, isPage } from './request.ts';

interface Entry<Message> {
  message: Message;
  isUrgent: boolean;
  /** The server may know it. */
  isTried: boolean;
  failures: number;
}

/** After so many failures a message holds nobody up. */
const PATIENCE = 5;

/**
 * Sends messages one at a time, in their order, each as often as it takes to arrive. Some never do: a
 * firewall dislikes their words, say, which looks as if there were no server. They let others pass,
 * but are tried before them. So after a time offline all arrive in their order.
 */
export class Outbox<Message> {
  private waiting: Entry<Message>[] = [];
  private underWay?: Entry<Message>;
  private rest?: DelayedCall;
  /** They have failed since the last rest. */
  private failed = new Set<Entry<Message>>();
  /** Somebody has arrived since then, so the server is there. */
  private isServerThere = false;

  constructor(
    /** Says whether the message need not go again: it has arrived, or it never will. */
    private readonly send: (message: Message) => Promise<boolean>,
    /** Of such messages none passes another. */
    private readonly areOfOneKind: (one: Message, other: Message) => boolean = () => false,
  ) {}

  /** Urgent ones overtake the others. */
  add(message: Message, isUrgent = false): void {
    const entry: Entry<Message> = { message, isUrgent, isTried: false, failures: 0 };
    const isOlder = (other: Entry<Message>) => other.isUrgent || !isUrgent;
    const place = this.waiting.filter(isOlder).length;
    const isHeldUp = this.waiting.slice(0, place).some(({ failures }) => failures < PATIENCE);
    this.waiting.splice(place, 0, entry);
    if (!isHeldUp) this.hurry();
  }

  /** The one under way waits no more. */
  holds(isWanted: (message: Message) => boolean): boolean {
    return this.waiting.some((entry) => entry !== this.underWay && isWanted(entry.message));
  }

  /** Somebody else sends those that are wanted. */
  handOver(
    isWanted: (entry: Entry<Message>) => boolean,
    send: (entries: Entry<Message>[]) => void,
  ): void {
    const wanted = this.waiting.filter(isWanted);
    send(wanted);
    this.waiting = this.waiting.filter((entry) => !wanted.includes(entry));
  }

  /** Begins with the oldest at once: the page may go soon. */
  hurry(): void {
    this.rest?.kill();
    this.rest = undefined;
    this.failed.clear();
    this.isServerThere = false;
    void this.sendNext();
  }

  private async sendNext(): Promise<void> {
    if (this.underWay || this.rest || this.waiting.length === 0) return;
    const next = this.chooseNext();
    if (!next) {
      this.takeRest();
      return;
    }
    this.underWay = next;
    next.isTried = true;
    const isOver = await this.send(next.message);
    this.underWay = undefined;
    if (isOver) this.onOver(next);
    else {
      next.failures += 1;
      this.failed.add(next);
    }
    void this.sendNext();
  }

  private onOver(entry: Entry<Message>): void {
    this.waiting = this.waiting.filter((other) => other !== entry);
    if (this.isServerThere) return;
    // The older ones may only have met no server. They go first again.
    this.isServerThere = true;
    this.failed.clear();
  }

  /** The oldest. Where that has failed, one other finds out whether the server is there. */
  private chooseNext(): Entry<Message> | undefined {
    const open = this.waiting.filter((entry, place) => this.mayGo(entry, place));
    if (this.isServerThere || this.failed.size === 0) return open[0];
    if (this.failed.size > 1) return undefined;
    const turnOf = ({ failures }: Entry<Message>) => Math.floor(failures / PATIENCE);
    const turn = Math.min(...open.map(turnOf));
    return open.find((entry) => turnOf(entry) === turn);
  }

  private mayGo(entry: Entry<Message>, place: number): boolean {
    const isInTheWay = (older: Entry<Message>) =>
      (this.failed.has(older) && older.failures < PATIENCE) ||
      this.areOfOneKind(older.message, entry.message);
    return !this.failed.has(entry) && !this.waiting.slice(0, place).some(isInTheWay);
  }

  private takeRest(): void {
    const failures = Math.min(...[...this.failed].map((entry) => entry.failures));
    this.rest = delayedCall(pauseAfter(failures), () => this.hurry());
  }
}

/** It has arrived or is refused for good. Nothing stands for an answer that has not come. */
export const isOver = (answer: Answer | undefined): boolean =>
  answer !== undefined && !isPage(answer) && isFinal(answer.status);
