// @vitest-environment happy-dom
import { DOMParser } from '@xmldom/xmldom';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { openQuiz, questionSlide } from '../../testing/quizCourse.ts';
import './remoteChannels.ts';

/** The commands that have gone, and how the service answers the oldest that waits. */
let commands: string[];
/**
 * One function for each request without an answer, the oldest first. `reply` takes them from the
 * front.
 */
let waiting: ((status: number) => void)[];
/** The learner's place, as each save told it. */
let places: string[];
/** For each command with answers, whether the service has got them: "true, false". */
let marks: string[];
/** Those of the commands that the page has broken off. */
let brokenOff: string[];

beforeEach(() => {
  // Only these two are faked. `reply` needs a real `setImmediate`, which would otherwise stand
  // still with the clock.
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
  commands = [];
  places = [];
  marks = [];
  brokenOff = [];
  waiting = [];
  vi.stubGlobal('globals', { zelSupport: true });
  // That of the test's page knows no namespaces.
  vi.stubGlobal('DOMParser', DOMParser);
  vi.stubGlobal('fetch', (_url: string, { body, signal }: RequestInit) => {
    // Takes the name of the command and what follows its `contentUrl`. The `\1` ties the end to
    // the closing tag of the same command.
    const [, name = '', data = ''] =
      /<soap:Body><(\w+).*<\/contentUrl>(.*)<\/\1>/.exec(String(body)) ?? [];
    const [, count] = / (sendcount="\d+")/.exec(data) ?? [];
    // Gives `SavePlayerData sendcount="0"`, or the bare name for a command without a count.
    const command = [name, count].filter(Boolean).join(' ');
    commands.push(command);
    const sent = [...data.matchAll(/ sent="(\w+)"/g)].map(([, mark]) => mark);
    if (sent.length > 0) marks.push(sent.join(', '));
    places.push(...(/<resumeData>(.*)<\/resumeData>/.exec(data)?.slice(1) ?? []));
    // The promise stays open until the test replies, so a test can look at what happens while a
    // command is under way.
    return new Promise((resolve, reject) => {
      const breakOff = () => {
        brokenOff.push(command);
        reject(signal?.reason);
      };
      signal?.addEventListener('abort', breakOff);
      const text = `<a><${name}Response></${name}Response></a>`;
      waiting.push((status) => {
        // Once answered, a request can no longer count as broken off.
        signal?.removeEventListener('abort', breakOff);
        resolve(new Response(text, { status }));
      });
    });
  });
});

afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

/** The service answers, and what that leads to has happened. */
async function reply(status = 200): Promise<void> {
  waiting.shift()?.(status);
  // Each turn lets waiting promise callbacks run, so the next command can go out before the test
  // looks. The faked clock does not move, so delayed repeats need `advanceTimersByTimeAsync`.
  for (let turn = 0; turn < 20; turn += 1) await new Promise(setImmediate);
}

/**
 * Empties the list as it returns it, so each look shows only what has gone since the last one.
 */
const news = () => commands.splice(0);

const launch = () =>
  openQuiz({
    slides: [questionSlide('a'), questionSlide('b'), questionSlide('c')],
    record: { resume: { id: 'tour', lmsresume: true } } as never,
  });

it('sends one command at a time, and results before all others', async () => {
  const course = launch();
  expect(news()).toEqual(['GetSessionId']);
  await reply();
  expect(news()).toEqual(['GetResumeInfo']);
  await reply();
  // The slide comes in.
  course.frames.next();
  course.goTo('b');
  course.answer('b', 'right');
  course.answer('c', 'right');
  expect(news()).toEqual(['SaveResume']);
  // The first reply is for the `SaveResume` under way, and the next two are for the results. The
  // new place from `goTo('b')` was queued before them, but goes last.
  for (let count = 0; count < 3; count += 1) await reply();
  expect(news()).toEqual([
    'SavePlayerData sendcount="0"',
    'SavePlayerData sendcount="1"',
    'SaveResume',
  ]);
});

it('asks again for a session that the service has not given', async () => {
  launch();
  // The request for a session fails, while the one for the resume text, which comes next,
  // succeeds. The session is due again after the ten seconds of `SESSION_INTERVAL`.
  await reply(503);
  await reply();
  news();
  await vi.advanceTimersByTimeAsync(10_000);
  expect(news()).toContain('GetSessionId');
});

it('saves again what has not arrived, and never an older place after a newer one', async () => {
  const course = launch();
  await reply();
  await reply();
  course.frames.next();
  course.goTo('b');
  news();
  await reply(503);
  course.answer('c', 'right');
  await reply(503);
  expect(news()).toEqual(['SavePlayerData sendcount="0"']);
  course.goTo('a');
  for (let count = 0; count < 3; count += 1) {
    await vi.advanceTimersByTimeAsync(1000);
    await reply();
  }
  expect(news()).toEqual(['SavePlayerData sendcount="0"', 'SaveResume']);
  // `places[1]` went with the first try of the results, and `places[2]` with their repeat after
  // the move to `a`. The repeat keeps its send count but carries the newer place, which the
  // `SaveResume` after it tells once more.
  expect(places[2]).not.toBe(places[1]);
  expect(places[3]).toBe(places[2]);
});

/** The learner is on the first slide, and the service has heard of it. */
async function begin() {
  const course = launch();
  // These two answer `GetSessionId` and `GetResumeInfo`. The reply after the next frame is for the
  // first `SaveResume`.
  for (let count = 0; count < 2; count += 1) await reply();
  course.frames.next();
  await reply();
  return course;
}

it('marks an answer as sent only once the service has taken it', async () => {
  const course = await begin();
  for (const id of ['a', 'b']) course.answer(id, 'right');
  for (let count = 0; count < 10; count += 1) {
    await reply(500);
    await vi.advanceTimersByTimeAsync(10_000);
  }
  // While the first command keeps failing, the second waits behind it, so no list with two marks
  // has gone yet.
  expect(new Set(marks)).toEqual(new Set(['false']));
  for (let count = 0; count < 10; count += 1) {
    await reply();
    await vi.advanceTimersByTimeAsync(10_000);
  }
  // The second command tells both answers. The first was marked when its own command was taken,
  // and the second is still on its way.
  expect(marks.at(-1)).toBe('true, false');
});

it('says only the last words as the page goes, and breaks off what says less', async () => {
  const course = await begin();
  for (const id of ['a', 'b', 'c']) course.answer(id, 'right');
  news();
  dispatchEvent(new Event('pagehide'));
  await vi.advanceTimersByTimeAsync(1000);
  expect(brokenOff).toEqual(['SavePlayerData sendcount="0"']);
  // Three answers have raised the count from 0 to 3. This one command stands for all of them, and
  // no repeat follows within the second.
  expect(news()).toEqual(['SavePlayerData sendcount="3"']);
  // The command with the first answer was broken off before any reply, so that answer is not
  // marked as sent either.
  expect(marks.at(-1)).toBe('false, false, false');
});

it('leaves the last word to the tab in which the learner goes on, but for results', async () => {
  const course = await begin();
  // A time ahead of the present makes it look as if the learner had last acted in another tab.
  localStorage.setItem(`last-deed:${location.pathname}`, String(Date.now() + 1000));
  news();
  dispatchEvent(new Event('pagehide'));
  expect(news()).toEqual([]);
  for (const id of ['a', 'b']) course.answer(id, 'right');
  news();
  dispatchEvent(new Event('pagehide'));
  // Results still waiting go out even from the older tab. The first `pagehide` said nothing, so it
  // did not use up the one chance for last words.
  expect(news()).toEqual(['SavePlayerData sendcount="2"']);
  // `afterEach` does not clear the storage, and the entry would make the tab of a later test look
  // old.
  localStorage.clear();
});
