import { isSuccess, request } from './request.ts';

interface Command {
  name: string;
  /** XML. */
  data?: string;
  /** Gets the text of the answer; nothing when none came that can be read. */
  onReply?(text?: string): void;
}

const PATH = '/services/content/api.asmx';
const NAMESPACE_PATH = '/Lumisk/Services/Content/Api';
const DEFAULT_NAMESPACE = 'http://service.invalid';
const XML_SCHEMA = 'http://www.w3.org/2001/XMLSchema';
const ENVELOPE = 'http://schemas.xmlsoap.org/soap/envelope/';

/** Speaks to the hosted service: SOAP commands, one at a time. Urgent ones overtake the others. */
export class SoapQueue {
  private readonly namespace =
    (globalThis.globals?.zelNamespace ?? DEFAULT_NAMESPACE) + NAMESPACE_PATH;
  private readonly waiting: Command[] = [];
  private readonly urgent: Command[] = [];
  private isSending = false;

  add(command: Command): void {
    this.waiting.push(command);
    this.sendNext();
  }

  addUrgent(command: Command): void {
    this.urgent.push(command);
    this.sendNext();
  }

  /** As the page goes: nobody will wait for the answers that others need. */
  sendUrgentNow(...last: Command[]): void {
    for (const command of [...this.urgent.splice(0), ...last]) void this.send(command);
  }

  private async sendNext(): Promise<void> {
    if (this.isSending) return;
    const command = this.urgent.shift() ?? this.waiting.shift();
    if (!command) return;
    this.isSending = true;
    const reply = await this.send(command);
    this.isSending = false;
    // What it leads to is queued before the next one is chosen.
    command.onReply?.(reply);
    void this.sendNext();
  }

  private async send({ name, data = '' }: Command): Promise<string | undefined> {
    try {
      const answer = await request('POST', location.origin + PATH, {
        headers: { 'Content-Type': 'text/xml', SOAPAction: `${this.namespace}/${name}` },
        body: this.envelope(name, data),
      });
      return isSuccess(answer) ? readReply(answer.text, name) : undefined;
    } catch {
      return undefined;
    }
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
  return element?.textContent ?? undefined;
}
