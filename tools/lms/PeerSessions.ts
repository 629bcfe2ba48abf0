import type { IncomingMessage, ServerResponse } from 'node:http';
import type { Handler } from './handler.ts';
import type { Call } from './page/callLog.ts';
import type { RecordSummary } from './page/peers/peer.ts';

/** What a peer on the server keeps of one learner, over all launches. */
export interface PeerSession<R> {
  record: R;
  calls: Call[];
  launchedAt: number;
}

type Answered = Pick<Call, 'name' | 'arguments' | 'answer' | 'error'>;

/** The learners of a peer that lives on the server, by their session ids. */
export class PeerSessions<R> {
  private readonly sessions = new Map<string, PeerSession<R>>();

  constructor(
    /** "/aicc/calls" tells what was said, "/aicc/record" what has come of it. */
    private readonly path: string,
    private readonly newRecord: () => R,
    private readonly summarise: (record: R) => RecordSummary,
  ) {}

  of(id: string | null): PeerSession<R> {
    const key = id ?? '';
    const session = this.sessions.get(key) ?? {
      record: this.newRecord(),
      calls: [],
      launchedAt: Date.now(),
    };
    this.sessions.set(key, session);
    return session;
  }

  readonly tell: Handler = (_request: IncomingMessage, response: ServerResponse, url: URL) => {
    const { calls, record } = this.of(url.searchParams.get('session'));
    const after = Number(url.searchParams.get('after'));
    const answers: Record<string, () => unknown> = {
      [`${this.path}/calls`]: () => calls.slice(after),
      [`${this.path}/record`]: () => this.summarise(record),
    };
    const answer = answers[url.pathname]?.();
    if (answer === undefined) return false;
    response.writeHead(200, { 'Content-Type': 'application/json' }).end(JSON.stringify(answer));
    return true;
  };
}

export function log(session: PeerSession<unknown>, call: Answered, isLaunch: boolean): void {
  if (isLaunch) session.launchedAt = Date.now();
  session.calls.push({
    ...call,
    launch: (session.calls.at(-1)?.launch ?? 0) + (isLaunch ? 1 : 0),
    time: Date.now() - session.launchedAt,
  });
}
