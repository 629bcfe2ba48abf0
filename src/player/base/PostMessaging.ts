import { throwError } from './errorManager.ts';
import { Deferred, isPending, type Vow } from './vow.ts';

/** What one side does for the other, by name. */
// biome-ignore lint/suspicious/noExplicitAny: the other side chooses the arguments
export type Methods = Record<string, (...args: any[]) => unknown>;

interface Message {
  type: 'request' | 'response';
  /** Pairs the two ends of one conversation. */
  connectionId: string;
  /** Of a request; a response bears that of its request. */
  id: number;
  method?: string;
  /** A list is spread into the arguments. */
  params?: unknown;
  data?: unknown;
  status?: 'SUCCESS' | 'ERROR';
}

/** Milliseconds. The other side may still be loading. */
const REPEAT_INTERVAL = 250;

const report = throwError('PostMessaging');
const channels = new Map<unknown, PostMessaging>();

/**
 * Requests and responses between a course and the page in a frame of it. The page in the frame
 * connects; the side around it makes its channel with the frame's window, and is connected by that.
 */
export class PostMessaging {
  /** Each time that the page in the frame has connected: it may have been loaded anew. */
  onConnect?: () => void;
  private readonly connection = new Deferred();
  private readonly pending = new Map<number, Deferred>();
  private isBound = false;
  private lastId = 0;
  private repetition?: ReturnType<typeof setInterval>;

  constructor(
    private readonly methods: Methods,
    private readonly connectionId: string,
    private peer?: Window | null,
  ) {
    channels.set(connectionId, this);
  }

  /** Resolves when the other side has answered. */
  connect(peer: Window): Vow {
    this.peer = peer;
    this.isBound = true;
    const request = this.ask('connect');
    request.answer.done(() => {
      clearInterval(this.repetition);
      this.connection.resolve();
    });
    request.send();
    this.repetition = setInterval(request.send, REPEAT_INTERVAL);
    return this.ready();
  }

  ready(): Vow {
    return this.connection.promise();
  }

  /** Rejects with what the other side says went wrong. */
  request(method: string, params?: unknown): Vow {
    if (!this.isBound) {
      const advice = 'Try using `connect` first.';
      const reason = `A destination iframe needs to be connected before sending requests to it.  ${advice}`;
      report('request', reason);
      return new Deferred().reject(reason).promise();
    }
    const { answer, send } = this.ask(method, params);
    this.connection.done(send);
    return answer.promise();
  }

  tearDown(): void {
    clearInterval(this.repetition);
    // Another channel may have taken its place.
    if (channels.get(this.connectionId) === this) channels.delete(this.connectionId);
  }

  /** Only the peer may say anything, to begin with too. */
  receive(message: Message, source: unknown): void {
    if (!this.peer || source !== this.peer) return;
    if (message.type === 'response') this.settle(message);
    else if (message.method === 'connect') this.welcome(message);
    else this.serve(message);
  }

  private ask(method: string, params?: unknown): { answer: Deferred; send: () => void } {
    const id = this.nextId();
    const answer = new Deferred();
    this.pending.set(id, answer);
    const { connectionId } = this;
    return { answer, send: () => this.post({ type: 'request', connectionId, method, params, id }) };
  }

  private welcome({ id }: Message): void {
    this.isBound = true;
    this.respond(id, 'SUCCESS');
    if (isPending(this.connection)) this.connection.resolve();
    this.onConnect?.();
  }

  private serve({ id, method = '', params }: Message): void {
    try {
      if (!Object.hasOwn(this.methods, method))
        throw new Error(`No handler for this method ${method}`);
      const result = this.methods[method]?.(...(Array.isArray(params) ? params : [params]));
      this.connection.done(() => this.respond(id, 'SUCCESS', result));
    } catch (error) {
      const reason = error instanceof Error ? error.message : String(error);
      this.connection.done(() => this.respond(id, 'ERROR', reason));
    }
  }

  private settle({ id, data, status }: Message): void {
    const answer = this.pending.get(id);
    this.pending.delete(id);
    if (status === 'SUCCESS') answer?.resolve(data);
    else answer?.reject(data);
  }

  private respond(id: number, status: Message['status'], data?: unknown): void {
    this.nextId();
    this.post({ type: 'response', connectionId: this.connectionId, id, data, status });
  }

  private nextId(): number {
    this.lastId += 1;
    return this.lastId;
  }

  private post(message: Message): void {
    // The other side may live anywhere, and even on a page without an origin.
    this.peer?.postMessage(JSON.stringify(message), '*');
  }
}

/** Models are tested without a page. */
globalThis.addEventListener?.('message', ({ data, source }: MessageEvent) => {
  const message = read(data);
  if (!message) return;
  const channel = channels.get(message.connectionId);
  if (channel) channel.receive(message, source);
  else report('No listener exists for connectionId: ', message.connectionId);
});

/** Pages hear messages of many kinds. */
function read(data: unknown): Message | undefined {
  if (typeof data !== 'string') return undefined;
  try {
    const message = JSON.parse(data);
    return message?.id && ['request', 'response'].includes(message.type) ? message : undefined;
  } catch {
    return undefined;
  }
}
