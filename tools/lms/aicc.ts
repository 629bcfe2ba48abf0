/*
 * Answers a course's AICC requests from records in memory, and can misbehave on demand. A request
 * is first offered to the session log, then read as a form, matched to its session and checked for
 * a trouble. The trouble may lose the answer, refuse the request or wrap the reply; otherwise the
 * command works on the learner's record. Each answered command is logged before its reply goes
 * out, and GETPARAM has to come first, as it opens the session for the others.
 */
import { text } from 'node:stream/consumers';
import { parse as parseCsv } from 'csv-parse/sync';
import { escapeHtml } from '../../src/launch/html.ts';
import { type LearnerRecord, newRecord, readRecord, summarise, writeRecord } from './aiccRecord.ts';
import type { Handler } from './handler.ts';
import { log, type PeerSession, PeerSessions } from './PeerSessions.ts';
import { losses, troubleOf } from './troubles.ts';

interface Learner {
  record: LearnerRecord;
  /** A finished session takes no more data until the next launch. */
  isOpen: boolean;
}

interface Answer {
  error: number;
  text: string;
  data?: string;
}

type Command = (learner: Learner, data: string, mode: string) => Answer;

/**
 * A new session starts closed, so a PUTPARAM before the first GETPARAM is turned down with error
 * 3.
 */
const sessions = new PeerSessions<Learner>(
  '/aicc',
  () => ({ record: newRecord(), isOpen: false }),
  ({ record }) => summarise(record),
);

/**
 * Shared by all commands, so GETPARAM copies it before adding data.
 */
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
    // Replaces the rows instead of adding to them, so a journal sent twice does not count its
    // answers twice.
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

/**
 * The LMS side of AICC: HACP requests at "/aicc", one record for each session id. The address may ask
 * for a trouble: "?trouble=HTTP 500", for one command only "?trouble=HTTP 500: PUTPARAM", and for the
 * first two of a launch "?trouble=HTTP 500: PUTPARAM: 2".
 */
export const aicc: Handler = async (request, response, url) => {
  if (sessions.tell(request, response, url)) return true;
  if (url.pathname !== '/aicc') return false;

  // The body can be read only once, so this waits until the path is known to be ours.
  const form = new URLSearchParams(await text(request));
  const name = (form.get('command') ?? '').toUpperCase();
  const data = form.get('aicc_data') ?? '';
  const session = sessions.of(form.get('session_id'));
  // The calls do not hold this request yet, since it is logged only once its answer is known.
  const trouble = troubleOf(url.searchParams.get('trouble') ?? '', name, session.calls);
  const write = (answer: Answer) => logAnswer(session, name, data, answer);

  // A lost request is logged with error 1 but not carried out: the record stays as it was, and a
  // lost GETPARAM opens nothing.
  const lose = losses[trouble];
  if (lose) {
    write({ error: 1, text: trouble });
    lose(response);
    return true;
  }
  const mode = url.searchParams.get('mode') ?? 'normal';
  // A refusal comes before the command and leaves the record alone. Where there is none, or it
  // returns undefined, the command runs.
  const answer = refusals[trouble]?.(data) ?? carryOut(session.record, name, data, mode);
  write(answer);
  const reply = writeAnswer(answer);
  if (trouble === 'wraps the answer in HTML') {
    response.writeHead(200, HTML).end(`<html><body><pre>${escapeHtml(reply)}</pre></body></html>`);
  } else {
    response.writeHead(200, PLAIN).end(reply);
  }
  return true;
};

function carryOut(learner: Learner, name: string, data: string, mode: string): Answer {
  const command = commands[name];
  if (!command) return { error: 1, text: 'Invalid command' };
  if (name !== 'GETPARAM' && !learner.isOpen) return { error: 3, text: 'Invalid session ID' };
  // GETPARAM opens the session, EXITAU closes it, and the commands between keep it open.
  learner.isOpen = name !== 'EXITAU';
  return command(learner, data, mode);
}

function writeAnswer({ error, text, data = '' }: Answer): string {
  // The data comes last because it may run over many lines.
  return [`error=${error}`, `error_text=${text}`, 'version=3.5', `aicc_data=${data}`].join('\r\n');
}

function readTable(data: string): Record<string, string>[] {
  return parseCsv(data, { columns: true });
}

/** Old LMSs take one character for each choice. */
function hasLongResponse(row: Record<string, string>): boolean {
  // The comma keeps the two responses apart. "a,c" and "a.b" pass, while "ab" has two characters
  // side by side and counts as long.
  const responses = [row.student_response, row.correct_response].join(',');
  return /^[CSML]$/.test(row.type_interaction ?? '') && /[^,.]{2}/.test(responses);
}

function logAnswer(
  session: PeerSession<Learner>,
  name: string,
  data: string,
  { error, text, data: answer }: Answer,
): void {
  const call = {
    name,
    arguments: data ? [data] : [],
    answer: error > 0 ? text : (answer ?? 'true'),
    ...(error > 0 && { error: String(error) }),
  };
  log(session, call, name === 'GETPARAM');
}
