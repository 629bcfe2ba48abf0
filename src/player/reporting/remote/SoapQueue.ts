import { isOver, Outbox } from './Outbox.ts';
import type { PlayerSide } from './remoteChannel.ts';
import { type Answer, isSuccess, request } from './request.ts';

interface Command {
  name: string;
  /** Writes what goes with it, as XML. */
  write?(): string;
  /** Gets the text of the answer; nothing when none came that can be read. */
  onReply?(text?: string): void;
  onTaken?(): void;
}

/** They go again until they have arrived, and the last words say all that they do. */
const KEPT = ['SaveResume', 'SavePlayerData'];

const PATH = '/services/content/api.asmx';
const NAMESPACE_PATH = '/Lumisk/Services/Content/Api';
const DEFAULT_NAMESPACE = 'http://service.invalid';
const XML_SCHEMA = 'http://www.w3.org/2001/XMLSchema';
const ENVELOPE = 'http://schemas.xmlsoap.org/soap/envelope/';

/** Speaks to the hosted service: SOAP commands, one at a time. Urgent ones overtake the others. */
export class SoapQueue {
  private readonly namespace =
    (globalThis.globals?.zelNamespace ?? DEFAULT_NAMESPACE) + NAMESPACE_PATH;
  private underWay?: AbortController;
  private readonly outbox = new Outbox<Command>(
    (command) => {
      this.underWay = new AbortController();
      return this.deliver(command, this.underWay);
    },
    (one, other) => KEPT.includes(one.name) && one.name === other.name,
  );

  constructor(private readonly player: PlayerSide) {}

  add(command: Command): void {
    this.outbox.add(command);
  }

  /** Unless such a one waits already, which will tell the same. */
  addOnce(command: Command): void {
    if (!this.outbox.holds(({ name }) => name === command.name)) this.add(command);
  }

  addUrgent(command: Command): void {
    this.outbox.add(command, true);
  }

  /** Something of what the learner has done has yet to go. */
  holdsNews(): boolean {
    return this.outbox.holds(({ name }) => KEPT.includes(name));
  }

  /** Whether the service answers at all. */
  isHeard(): Promise<boolean> {
    return this.send({ name: 'RefreshSession' }).then(isOver, () => false);
  }

  hurry(): void {
    this.outbox.hurry();
  }

  /** As the page goes. Of two that are under way at once, the older one might arrive last. */
  sendLast(last: Command): void {
    this.outbox.handOver(
      ({ message }) => KEPT.includes(message.name),
      () => {
        this.underWay?.abort();
        void this.deliver(last);
      },
    );
  }

  /** Says whether the command need not go again. */
  private async deliver(command: Command, abortion?: AbortController): Promise<boolean> {
    const { name, onReply, onTaken } = command;
    const answer = await this.send(command, abortion).catch(() => undefined);
    const isTaken = answer !== undefined && isSuccess(answer);
    if (answer && !isTaken && isOver(answer)) {
      this.player.report('the service refuses', name, answer.status);
    }
    // What it leads to is queued before the next one is chosen.
    onReply?.(isTaken ? readReply(answer.text, name) : undefined);
    if (isTaken) onTaken?.();
    return isOver(answer) || !KEPT.includes(name);
  }

  private async send({ name, write }: Command, abortion?: AbortController): Promise<Answer> {
    return request('POST', location.origin + PATH, {
      headers: { 'Content-Type': 'text/xml', SOAPAction: `${this.namespace}/${name}` },
      body: this.envelope(name, write?.() ?? ''),
      abortion,
    });
  }

  private envelope(name: string, data: string): string {
    const [page = ''] = location.href.split('#');
    return (
      `<soap:Envelope xmlns:xsi="${XML_SCHEMA}-instance" xmlns:xsd="${XML_SCHEMA}" xmlns:soap="${ENVELOPE}">` +
      `<soap:Body><${name} xmlns="${this.namespace}">` +
      // The service reads the old form, in which "ü" is "%FC".
      `<contentUrl>${escape(page)}</contentUrl>${data}` +
      `</${name}></soap:Body></soap:Envelope>`
    );
  }
}

function readReply(text: string, name: string): string | undefined {
  const reply = new DOMParser().parseFromString(text, 'text/xml');
  const [element] = reply.getElementsByTagNameNS('*', `${name}Response`);
  // Some services write an element to a line.
  return element?.textContent?.trim();
}
