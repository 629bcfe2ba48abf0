// @vitest-environment happy-dom
import { inspect } from 'node:util';
import validation from '@learninglocker/xapi-validation';
import { DOMParser } from '@xmldom/xmldom';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { type Outcome, takeExam } from '../../testing/exam.ts';
import './remoteChannels.ts';

// All that these servers hear of an exam is held in the texts of `wire/`. The README says how to renew
// them.

const validate = (validation as unknown as { default: typeof validation }).default ?? validation;

/** What has gone over the wire, in lines. */
let wire: string[];
/** What goes with every message, and is told once. */
let always: Set<string>;

beforeEach(() => {
  wire = [];
  always = new Set();
  // Times go into the messages, so a standing clock is needed for the texts to be the same on each
  // run.
  vi.useFakeTimers({ now: Date.UTC(2031, 2, 5, 7, 8, 0) });
  let count = 0;
  // The first call fills its bytes with 1, the second with 2. Random ids thus differ from one
  // another, yet come out the same on each run.
  vi.spyOn(crypto, 'getRandomValues').mockImplementation((bytes) => {
    count += 1;
    return (bytes as Uint8Array).fill(count) as never;
  });
});
afterEach(() => {
  vi.useRealTimers();
  vi.restoreAllMocks();
  vi.unstubAllGlobals();
});

interface Message {
  method: string;
  url: URL;
  headers: Record<string, string>;
  body: string;
}

function offerServer(answer: (message: Message) => Response): void {
  vi.stubGlobal('fetch', async (url: string, { body = '', ...request }: Message) =>
    answer({ ...request, url: new URL(url), body }),
  );
}

const show = (value: object) => inspect(value, { depth: 9, breakLength: 100, compact: 4 });

async function expectToHold(name: string, outcome: Outcome): Promise<void> {
  const story = await takeExam(outcome, wire);
  // `always` fills while the exam runs, so it is read only after `takeExam` has finished.
  const text = `${story}\n# With every message\n${[...always].join('\n')}\n`;
  await expect(text).toMatchFileSnapshot(`wire/${name}, ${outcome}.txt`);
}

const outcomes: Outcome[] = ['passed', 'failed'];

it.each(outcomes)('tells a record store of an exam that was %s', async (outcome) => {
  vi.stubGlobal('globals', { tinCanPresent: true });
  const launch = new URLSearchParams({
    endpoint: 'https://store.example/xapi',
    auth: 'Basic secret',
    actor: '{"name":"Ana","mbox":"mailto:ana@example.org"}',
    activity_id: 'http://courses.example/tour',
    registration: 'd6bd7d8b-9d1c-4a1b-8f2c-0d2f5c1d7c11',
  });
  history.replaceState({}, '', `?${launch}`);
  offerServer(({ method, url, headers, body }) => {
    // A set keeps one copy of equal texts, so headers that go with many requests are told once.
    always.add(`${url.origin} ${show(headers)}`);
    wire.push(`${method} ${url.pathname}`);
    if (url.search) always.add(`${url.pathname} ${show(Object.fromEntries(url.searchParams))}`);
    if (!url.pathname.endsWith('statements')) {
      if (body) wire.push(body);
      // To a GET, 404 says that nothing is stored yet, so the course starts afresh.
      return new Response(null, { status: method === 'GET' ? 404 : 204 });
    }
    // The body holds one statement or a list of them. Wrapping and flattening makes a list of
    // either.
    for (const statement of [JSON.parse(body)].flat()) {
      const { actor, context, ...news } = statement;
      // The parent differs between statements and stays with the news, while actor and grouping go
      // to `always`.
      const { parent, ...grouping } = context.contextActivities;
      always.add(show({ actor, context: { ...context, contextActivities: grouping } }));
      // What the validator objects to becomes part of the text, so an invalid statement shows up
      // in the snapshot.
      wire.push(show({ ...news, parent }), ...validate(statement).map(String));
    }
    return new Response(null, { status: 204 });
  });
  await expectToHold('xAPI', outcome);
});

it.each(outcomes)('tells the hosted service of an exam that was %s', async (outcome) => {
  vi.stubGlobal('globals', { zelSupport: true });
  vi.stubGlobal('DOMParser', DOMParser);
  history.replaceState({}, '', '?');
  offerServer(({ method, url, headers, body }) => {
    // Splits only where one tag directly follows another: `<a><b>7</b></a>` gives `<a>`,
    // `<b>7</b>` and `</a>`.
    const lines = body.split(/(?<=>)(?=<)/);
    const [, name = ''] = /^<(\w+)/.exec(lines[2] ?? '') ?? [];
    // Takes out all but the first four and the last three pieces: of ten, the three from index 4
    // on. `splice` changes `lines`, so only the envelope is left for the next step.
    wire.push(name, ...lines.splice(4, lines.length - 7));
    const envelope = [`${method} ${url}`, show(headers), ...lines].join('\n');
    // With the name of the command replaced, the envelopes of different commands become equal and
    // are kept once.
    always.add(envelope.replaceAll(name, 'COMMAND'));
    const reply = name === 'GetSessionId' ? 'session 7' : '';
    return new Response(`<a><${name}Response>${reply}</${name}Response></a>`);
  });
  await expectToHold('hosted service', outcome);
});
