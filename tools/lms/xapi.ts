/*
 * Plays an xAPI record store that keeps statements and state documents for each session. The
 * handler takes session, launch and trouble from the path, and a trouble may lose the request
 * before anything is stored. Otherwise refuse checks the headers, carryOut does the work on the
 * learner's record, and describe words the request for the log. summarise later reads the same
 * record for the overview.
 */
import type { IncomingMessage } from 'node:http';
import { text } from 'node:stream/consumers';
import { setTimeout } from 'node:timers/promises';
import validation from '@learninglocker/xapi-validation';
import type { Handler } from './handler.ts';
import { log, PeerSessions } from './PeerSessions.ts';
import type { RecordSummary } from './page/peers/peer.ts';
import { losses, troubleOf } from './troubles.ts';

/** As much of a statement as the LMS's overview needs. */
interface Statement {
  id: string;
  verb: { id: string };
  object: { id: string; definition?: { name?: Record<string, string>; type?: string } };
  result?: {
    response?: string;
    success?: boolean;
    duration?: string;
    score?: { scaled?: number; raw?: number };
  };
}

interface Learner {
  /** As the address names it. */
  launch: string;
  statements: Statement[];
  /** By the query that names it. */
  documents: Map<string, string>;
}

/**
 * Without a body it is logged as "true", and without a type it is sent as plain text.
 */
interface Answer {
  status: number;
  body?: string;
  type?: string;
}

/** A request with what its address and the sender say. */
interface Asked {
  name: string;
  query: URLSearchParams;
  body: string;
  learner: Learner;
}

// The package is a CommonJS one.
const validate = (validation as unknown as { default: typeof validation }).default ?? validation;

const sessions = new PeerSessions<Learner>(
  '/xapi',
  () => ({ launch: '', statements: [], documents: new Map() }),
  summarise,
);

/** The course is of another origin, as it is out there. */
const CORS = {
  'Access-Control-Allow-Origin': '*',
  'Access-Control-Allow-Methods': 'GET, PUT, POST',
  'Access-Control-Allow-Headers': 'Authorization, Content-Type, X-Experience-API-Version',
};
/**
 * Must match the auth that the launch query gives to the course, as refuse compares the whole
 * header.
 */
const CREDENTIALS = `Basic ${Buffer.from('course:secret+word').toString('base64')}`;
const SLOWNESS = 5000;
const JUDGED = /\/(passed|failed|completed)$/;

/**
 * An xAPI record store, below "/xapi/SESSION/LAUNCH/TROUBLE/". It takes only what the xAPI standard
 * allows, and says why it refuses the rest. The troubles are those of the AICC peer, and slowness.
 */
export const xapi: Handler = async (request, response, url) => {
  if (sessions.tell(request, response, url)) return true;
  // In "/xapi/S/7/never%20answers/activities/state" the session is S, the launch 7, and the last
  // two parts are the resource. The trouble is decoded only after this split, so that a slash
  // within it could not shift the parts.
  const [, room, id = '', launch = '', wanted = '', ...resource] = url.pathname.split('/');
  if (room !== 'xapi') return false;
  // A browser's preflight carries no credentials, so it has to be answered before refuse. It is
  // not logged and does not begin a launch.
  if (request.method === 'OPTIONS') {
    response.writeHead(204, CORS).end();
    return true;
  }
  const session = sessions.of(id);
  const body = await text(request);
  const name = `${request.method} ${resource.join('/')}`;
  // Has to be worked out before the next line overwrites the old launch.
  const isLaunch = session.record.launch !== launch;
  session.record.launch = launch;
  // At a new launch the logged calls still belong to the one before, so they do not count. With
  // "HTTP 500: POST statements: 3", three lost calls are logged under that name, and the fourth
  // finds them and gets through.
  const trouble = troubleOf(decodeURIComponent(wanted), name, isLaunch ? [] : session.calls);
  const lose = losses[trouble];
  if (lose) {
    log(session, { name, arguments: [], answer: trouble, error: trouble }, isLaunch);
    // Without this header the browser would hide the status from the course, which is of another
    // origin.
    lose(response.setHeader('Access-Control-Allow-Origin', '*'));
    return true;
  }
  if (trouble === 'takes five seconds') await setTimeout(SLOWNESS);

  const asked = { name, query: url.searchParams, body, learner: session.record };
  const answer = refuse(request) ?? carryOut(asked);
  // A 404 is the normal answer when no state has been stored yet, so it is not logged as an error.
  const isRefused = answer.status >= 400 && answer.status !== 404;
  const said = {
    answer: answer.body ?? 'true',
    ...(isRefused && { error: String(answer.status) }),
  };
  // Several statements may come in one request, but only the first of them may open a new launch
  // in the log.
  for (const [index, words] of describe(asked).entries()) {
    log(session, { ...words, ...said }, isLaunch && index === 0);
  }
  response.writeHead(answer.status, { ...CORS, 'Content-Type': answer.type ?? 'text/plain' });
  response.end(answer.body);
  return true;
};

function refuse({ headers }: IncomingMessage): Answer | undefined {
  if (headers.authorization !== CREDENTIALS) return { status: 401, body: 'Unknown credentials' };
  // Takes "1.0" and "1.0.3", but not "1.1". A missing header becomes the text "undefined" and
  // fails too.
  if (!/^1\.0(\.\d+)?$/.test(String(headers['x-experience-api-version']))) {
    return { status: 400, body: 'No version of xAPI is named' };
  }
  return undefined;
}

function carryOut({ name, query, body, learner }: Asked): Answer {
  switch (name) {
    case 'POST statements':
      return takeStatements(toList(body), learner);
    case 'GET activities/state':
    case 'PUT activities/state': {
      const fault = findFault(query);
      if (fault) return { status: 400, body: fault };
      // Sorted, so that the same parameters in another order find the same document. Every
      // parameter counts, the registration included.
      const key = [...query].sort().join();
      if (name.startsWith('PUT')) {
        learner.documents.set(key, body);
        return { status: 204 };
      }
      const document = learner.documents.get(key);
      // Compared with undefined because an empty document is still a document, and is answered
      // with 200.
      return document === undefined ? { status: 404 } : { status: 200, body: document };
    }
    default:
      return { status: 404, body: 'No such resource' };
  }
}

/** All or none, as the xAPI standard says. */
function takeStatements(statements: Statement[], learner: Learner): Answer {
  // Every check comes before the push, so one faulty or known statement keeps out the whole batch.
  const faults = statements.flatMap((statement) => validate(statement));
  if (faults.length > 0) return { status: 400, body: JSON.stringify(faults) };
  const known = new Set(learner.statements.map(({ id }) => id));
  if (statements.some(({ id }) => known.has(id)))
    return { status: 409, body: 'It is there already' };
  learner.statements.push(...statements);
  const ids = statements.map(({ id }) => id);
  return { status: 200, body: JSON.stringify(ids), type: 'application/json' };
}

function findFault(query: URLSearchParams): string | undefined {
  const missing = ['stateId', 'activityId', 'agent'].find((name) => !query.get(name));
  if (missing) return `${missing} is missing`;
  // The validator takes whole statements, so agent and activity are put into a made-up one, which
  // is not stored.
  const statement = {
    actor: JSON.parse(query.get('agent') ?? ''),
    verb: { id: 'http://adlnet.gov/expapi/verbs/experienced' },
    object: { id: query.get('activityId') },
  };
  const faults = validate(statement);
  return faults.length > 0 ? JSON.stringify(faults) : undefined;
}

function toList(body: string): Statement[] {
  const given = JSON.parse(body);
  return Array.isArray(given) ? given : [given];
}

/** Statements are told one by one, under their verbs. */
function describe({ name, body }: Asked): { name: string; arguments: string[] }[] {
  if (name !== 'POST statements') return [{ name, arguments: body ? [body] : [] }];
  // A verb that ends in "/answered" is logged as "answered".
  return toList(body).map(({ verb, object, result }) => ({
    name: verb.id.split('/').at(-1) ?? '',
    arguments: [object.id, ...(result ? [JSON.stringify(result)] : [])],
  }));
}

function summarise({ statements, documents }: Learner): RecordSummary {
  // The latest verdict counts, and only one on the course itself: a passed question says nothing
  // about the whole.
  const verdict = statements.findLast(
    ({ verb, object }) => JUDGED.test(verb.id) && object.definition?.type?.endsWith('/course'),
  );
  const { scaled } = verdict?.result?.score ?? {};
  // The score is a percentage with at most two decimals: 0.85678 becomes 8568, then "85.68". A
  // scaled score of 0 gives "0", and only a missing one an empty text.
  return {
    status: verdict?.verb.id.split('/').at(-1) ?? (statements.length > 0 ? 'attempted' : ''),
    score: scaled === undefined ? '' : String(Math.round(scaled * 10_000) / 100),
    time: 0,
    place: '',
    resumeText: [...documents.values()].at(-1) ?? '',
    answers: statements
      .filter(({ verb }) => verb.id.endsWith('/answered'))
      .map(({ object, result }) => ({
        question: object.definition?.name?.und ?? object.id,
        response: result?.response ?? '',
        result: resultWord(result?.success),
      })),
  };
}

function resultWord(success?: boolean): string {
  // No verdict is not the same as a wrong answer.
  if (success === undefined) return '';
  return success ? 'correct' : 'wrong';
}
