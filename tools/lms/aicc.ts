import type { ServerResponse } from 'node:http';
import { text } from 'node:stream/consumers';
import { parse as parseCsv } from 'csv-parse/sync';
import { escapeHtml } from '../../src/launch/html.ts';
import { type LearnerRecord, newRecord, readRecord, summarise, writeRecord } from './aiccRecord.ts';
import type { Handler } from './handler.ts';
import type { Call } from './page/callLog.ts';

/** What the LMS keeps of one session id, over all launches. */
interface Session {
  record: LearnerRecord;
  calls: Call[];
  launchedAt: number;
  /** A finished session takes no more data until the next launch. */
  isOpen: boolean;
}

interface Answer {
  error: number;
  text: string;
  data?: string;
}

type Command = (session: Session, data: string, mode: string) => Answer;

const sessions = new Map<string, Session>();

const SUCCESS: Answer = { error: 0, text: 'Successful' };
const PLAIN = { 'Content-Type': 'text/plain; charset=utf-8' };
const HTML = { 'Content-Type': 'text/html; charset=utf-8' };

const commands: Record<string, Command> = {
  GETPARAM({ record }, _data, mode) {
    return { ...SUCCESS, data: writeRecord(record, mode) };
  },
  PUTPARAM({ record }, data) {
    readRecord(data, record);
    return SUCCESS;
  },
  /** Each request brings the whole journal of a launch. */
  PUTINTERACTIONS({ record }, data) {
    record.interactions = readTable(data);
    return SUCCESS;
  },
  EXITAU: () => SUCCESS,
};

/** An LMS that takes the request, but refuses it. */
const refusals: Record<string, (data: string) => Answer | undefined> = {
  'answers with an error': () => ({ error: 1, text: 'Invalid command' }),
  'refuses long responses': (data) =>
    readTable(data).some(hasLongResponse) ? { error: 1, text: 'Invalid response' } : undefined,
};

/** Servers that never pass the request on to the LMS. */
const losses: Record<string, (response: ServerResponse) => void> = {
  'HTTP 500': (response) => response.writeHead(500, PLAIN).end('Internal server error'),
  'breaks off': (response) => {
    response.writeHead(200, { ...PLAIN, 'Content-Length': 1000 });
    response.write('error=0\r\nerror_text=Succ', () => response.destroy());
  },
  'never answers': () => {},
  'shows its login page': (response) =>
    response.writeHead(200, HTML).end('<html><body><h1>Please log in</h1></body></html>'),
};

/**
 * The LMS side of AICC: HACP requests at "/aicc", one record for each session id. The address may ask
 * for a trouble: "?trouble=HTTP 500", for one command only "?trouble=HTTP 500: PUTPARAM", and for the
 * first two of a launch "?trouble=HTTP 500: PUTPARAM: 2".
 */
export const aicc: Handler = async (request, response, url) => {
  if (url.pathname === '/aicc/calls') {
    const { calls } = sessionOf(url.searchParams.get('session'));
    const after = Number(url.searchParams.get('after'));
    response.writeHead(200, { 'Content-Type': 'application/json' });
    response.end(JSON.stringify(calls.slice(after)));
    return true;
  }
  if (url.pathname === '/aicc/record') {
    const { record } = sessionOf(url.searchParams.get('session'));
    response.writeHead(200, { 'Content-Type': 'application/json' });
    response.end(JSON.stringify(summarise(record)));
    return true;
  }
  if (url.pathname !== '/aicc') return false;

  const form = new URLSearchParams(await text(request));
  const name = (form.get('command') ?? '').toUpperCase();
  const data = form.get('aicc_data') ?? '';
  const session = sessionOf(form.get('session_id'));
  const trouble = troubleOf(url.searchParams.get('trouble') ?? '', name, session);

  const lose = losses[trouble];
  if (lose) {
    log(session, name, data, { error: 1, text: trouble });
    lose(response);
    return true;
  }
  const mode = url.searchParams.get('mode') ?? 'normal';
  const answer = refusals[trouble]?.(data) ?? carryOut(session, name, data, mode);
  log(session, name, data, answer);
  const reply = writeAnswer(answer);
  if (trouble === 'wraps the answer in HTML') {
    response.writeHead(200, HTML).end(`<html><body><pre>${escapeHtml(reply)}</pre></body></html>`);
  } else {
    response.writeHead(200, PLAIN).end(reply);
  }
  return true;
};

function sessionOf(id: string | null): Session {
  const key = id ?? '';
  const session = sessions.get(key) ?? {
    record: newRecord(),
    calls: [],
    launchedAt: Date.now(),
    isOpen: false,
  };
  sessions.set(key, session);
  return session;
}

function troubleOf(wanted: string, command: string, { calls }: Session): string {
  const [trouble = '', troubledCommand = command, times = 'Infinity'] = wanted.split(': ');
  const launch = calls.at(-1)?.launch;
  const earlier = calls.filter((call) => call.launch === launch && call.name === command);
  return troubledCommand === command && earlier.length < Number(times) ? trouble : '';
}

function carryOut(session: Session, name: string, data: string, mode: string): Answer {
  const command = commands[name];
  if (!command) return { error: 1, text: 'Invalid command' };
  if (name !== 'GETPARAM' && !session.isOpen) return { error: 3, text: 'Invalid session ID' };
  session.isOpen = name !== 'EXITAU';
  return command(session, data, mode);
}

function writeAnswer({ error, text, data = '' }: Answer): string {
  return [`error=${error}`, `error_text=${text}`, 'version=3.5', `aicc_data=${data}`].join('\r\n');
}

function readTable(data: string): Record<string, string>[] {
  return parseCsv(data, { columns: true });
}

/** Old LMSs take one character for each choice. */
function hasLongResponse(row: Record<string, string>): boolean {
  const responses = [row.student_response, row.correct_response].join(',');
  return /^[CSML]$/.test(row.type_interaction ?? '') && /[^,.]{2}/.test(responses);
}

function log(session: Session, name: string, data: string, answer: Answer): void {
  const isLaunch = name === 'GETPARAM';
  if (isLaunch) session.launchedAt = Date.now();
  const call: Call = {
    launch: (session.calls.at(-1)?.launch ?? 0) + (isLaunch ? 1 : 0),
    time: Date.now() - session.launchedAt,
    name,
    arguments: data ? [data] : [],
    answer: answer.error > 0 ? answer.text : (answer.data ?? 'true'),
  };
  if (answer.error > 0) call.error = String(answer.error);
  session.calls.push(call);
}
