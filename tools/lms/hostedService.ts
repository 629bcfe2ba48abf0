/*
 * Plays a SOAP service for courses: a request names a command, the command reads or changes the
 * learner's record, and an envelope carries the answer back. The record belongs to a session,
 * which is found through the course address inside the request, as is the trouble to play. That
 * trouble comes first and can end the request before the command runs. Losses, refusals and
 * answers are logged alike.
 */
import { text } from 'node:stream/consumers';
import { DOMParser, type Element } from '@xmldom/xmldom';
import { escapeHtml } from '../../src/launch/html.ts';
import type { Handler } from './handler.ts';
import { log, type PeerSession, PeerSessions } from './PeerSessions.ts';
import type { RecordSummary } from './page/peers/peer.ts';
import { losses, troubleOf } from './troubles.ts';

interface Learner {
  resumeText: string;
  /** The last data that came with results. */
  playerData?: Element;
}

type Command = (learner: Learner, data?: Element) => string;

const ENVELOPE = 'http://schemas.xmlsoap.org/soap/envelope/';

/** Characters that XML can't hold, which our reader lets pass. A strict service refuses the whole text. */
const UNREADABLE = /[^\t\n\r -\uFFFD]/;

const commands: Record<string, Command> = {
  GetSessionId: () => crypto.randomUUID(),
  RefreshSession: () => '',
  GetResumeInfo: ({ resumeText }) => resumeText,
  SaveResume: takeResumeText,
  SavePlayerData(learner, data) {
    // A save without results leaves the earlier ones standing, so that status and answers don't
    // vanish from the summary.
    if (find(data, 'results')) learner.playerData = data;
    return takeResumeText(learner, data);
  },
};

const sessions = new PeerSessions<Learner>('/service', () => ({ resumeText: '' }), summarise);

/**
 * The hosted course service, which speaks SOAP 1.1. The page from which a request comes names the
 * learner ("session") and the trouble, as for the AICC peer.
 */
export const hostedService: Handler = async (request, response, url) => {
  if (sessions.tell(request, response, url)) return true;
  if (url.pathname !== '/services/content/api.asmx') return false;

  // The body can be read only once, so this waits until the path has shown that the request is
  // meant for this handler.
  const xml = await text(request);
  const [body] = new DOMParser()
    .parseFromString(xml, 'text/xml')
    .getElementsByTagNameNS(ENVELOPE, 'Body');
  const command = body?.firstChild as Element;
  const name = command.localName ?? '';
  const page = new URL(unescape(find(command, 'contentUrl')?.textContent ?? ''));
  const session = sessions.of(page.searchParams.get('session'));
  const trouble = troubleOf(page.searchParams.get('trouble') ?? '', name, session.calls);
  const write = logger(session, name, find(command, 'playerdata'));

  const lose = losses[trouble];
  // The command has not run yet, so a lost request leaves the record as it was.
  if (lose) {
    write(trouble, trouble);
    lose(response);
    return true;
  }
  const isAddressed = request.headers.soapaction === `${command.namespaceURI}/${name}`;
  // An unknown command, a header that doesn't match it and an unreadable character all lead to the
  // same 400.
  const carryOut = isAddressed && !UNREADABLE.test(xml) ? commands[name] : undefined;
  if (!carryOut) {
    write('refused', '400');
    response.writeHead(400).end();
    return true;
  }
  const answer = carryOut(session.record, find(command, 'playerdata'));
  write(answer || 'true');
  response.writeHead(200, { 'Content-Type': 'text/xml; charset=utf-8' });
  response.end(
    `<soap:Envelope xmlns:soap="${ENVELOPE}"><soap:Body>` +
      `<${name}Response xmlns="${command.namespaceURI}">\n` +
      `  <${name}Result>${writeText(answer)}</${name}Result>\n</${name}Response>` +
      '</soap:Body></soap:Envelope>',
  );
  return true;
};

/**
 * An XML parser turns a bare carriage return into a line feed, but keeps one that is written as a
 * reference. The reference goes in after the escaping, which could otherwise spoil its ampersand.
 */
const writeText = (text: string): string => escapeHtml(text).replaceAll('\r', '&#13;');

function takeResumeText(learner: Learner, data?: Element): string {
  // Without this element the old text stays, while an empty element clears it.
  const resumeData = find(data, 'resumeData');
  if (resumeData) learner.resumeText = resumeData.textContent ?? '';
  return '';
}

function logger(session: PeerSession<Learner>, name: string, data?: Element) {
  return (answer: string, error?: string) => {
    const call = { name, arguments: data ? [String(data)] : [], answer, ...(error && { error }) };
    log(session, call, name === 'GetSessionId');
  };
}

/**
 * Before the first results this gives empty texts, a time of 0 and no answers. Durations come in
 * milliseconds: 90000 becomes 90 seconds.
 */
function summarise({ resumeText, playerData }: Learner): RecordSummary {
  const summary = find(playerData, 'summary');
  const attempts = playerData ? [...playerData.getElementsByTagName('attempt')] : [];
  return {
    status: summary?.getAttribute('status') ?? '',
    score: summary?.getAttribute('score') ?? '',
    time: Number(summary?.getAttribute('duration') ?? 0) / 1000,
    place: '',
    resumeText,
    answers: attempts.map((attempt) => ({
      question: (attempt.parentNode as Element).getAttribute('idRef') ?? '',
      response: [...attempt.getElementsByTagName('answer')].map(wordAnswer).join(', '),
      result: attempt.getAttribute('result') === 'correct' ? 'correct' : 'wrong',
    })),
  };
}

/**
 * Leaves out empty parts: statement "s1" with choice "c2" gives "s1: c2", and a typed "Paris"
 * alone stays "Paris".
 */
const wordAnswer = (answer: Element): string =>
  [answer.getAttribute('statementid'), answer.getAttribute('choiceid'), answer.textContent]
    .filter(Boolean)
    .join(': ');

const find = (parent: Element | undefined, name: string): Element | undefined =>
  parent?.getElementsByTagName(name)[0];
