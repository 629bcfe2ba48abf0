import { isOver } from './Outbox.ts';
import { type Answer, isSuccess, request } from './request.ts';
import type { Statement } from './xapiStatements.ts';

/** Whom the statements are about, in any form that xAPI has had. */
type Actor = Record<string, unknown>;

const STATE_ID = 'resume';
const NOT_FOUND = 404;

/** The xAPI record store of this launch, which the launch query names, with the learner. */
export class RecordStore {
  private readonly endpoint: string;
  private readonly actor?: Actor;
  private saving?: AbortController;

  constructor(
    private readonly launch: URLSearchParams,
    /** For the resume text, when the launch names no activity. */
    private readonly courseActivity: string,
  ) {
    this.endpoint = (launch.get('endpoint') ?? '').replace(/\/*$/, '/');
    this.actor = readActor(launch.get('actor'));
  }

  isThere(): boolean {
    return this.endpoint !== '/' && this.actor !== undefined;
  }

  /** Whether it answers at all, and not a sign-in page in its place. */
  isHeard(): Promise<boolean> {
    return this.ask('GET', this.statePath()).then(isOver, () => false);
  }

  /** Adds what is true of every statement of this launch, and the time. */
  complete(statement: Statement, time: number): object {
    return {
      ...statement,
      actor: this.actor,
      timestamp: new Date(time).toISOString(),
      context: {
        ...statement.context,
        registration: this.launch.get('registration') || undefined,
        platform: this.launch.get('activity_platform') || undefined,
      },
    };
  }

  send(statements: object): Promise<Answer> {
    return this.ask('POST', 'statements', JSON.stringify(statements), 'application/json');
  }

  /** Nothing when the store has no such text. Rejects when it does not say. */
  async readResumeText(): Promise<string | undefined> {
    const answer = await this.ask('GET', this.statePath());
    if (answer.status === NOT_FOUND) return undefined;
    if (!isSuccess(answer)) throw new Error(`the record store answers ${answer.status}`);
    return answer.text;
  }

  /** Breaks off an older text that is still under way: of the two it might arrive last. */
  writeResumeText(text: string): Promise<Answer> {
    this.saving?.abort();
    this.saving = new AbortController();
    return this.ask('PUT', this.statePath(), text, 'text/plain; charset=utf-8', this.saving);
  }

  private statePath(): string {
    const registration = this.launch.get('registration');
    const query = new URLSearchParams({
      stateId: STATE_ID,
      activityId: this.launch.get('activity_id') || this.courseActivity,
      agent: JSON.stringify(this.actor),
      ...(registration && { registration }),
    });
    return `activities/state?${query}`;
  }

  private ask(
    method: 'GET' | 'POST' | 'PUT',
    path: string,
    body?: string,
    type?: string,
    abortion?: AbortController,
  ): Promise<Answer> {
    const headers: Record<string, string> = { 'X-Experience-API-Version': '1.0.3' };
    const auth = this.launch.get('auth');
    if (auth) headers.Authorization = withoutBlanks(auth);
    if (type) headers['Content-Type'] = type;
    return request(method, this.endpoint + path, { headers, body, abortion });
  }
}

/** A plus sign of the credentials that came unescaped has been read as a blank. */
function withoutBlanks(auth: string): string {
  const [scheme, ...credentials] = auth.split(' ');
  return `${scheme} ${credentials.join('+')}`;
}

/** Launches of the first xAPI versions put each value into a list, and name accounts otherwise. */
function readActor(text: string | null): Actor | undefined {
  try {
    const given: Actor = JSON.parse(text ?? '');
    const actor = Object.fromEntries(
      Object.entries(given).map(([name, value]) => [name, name === 'member' ? value : one(value)]),
    );
    const account = actor.account as Record<string, string> | undefined;
    if (account?.accountName) {
      actor.account = { homePage: account.accountServiceHomePage, name: account.accountName };
    }
    return actor;
  } catch {
    return undefined;
  }
}

const one = (value: unknown): unknown => (Array.isArray(value) ? value[0] : value);
