// @vitest-environment happy-dom
import validation from '@learninglocker/xapi-validation';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import type { InteractionRecord } from '../../../course-data/index.ts';
import { events } from '../../base/events.ts';
import { pubSub } from '../../base/pubSub.ts';
import type { Interaction } from '../../course/questions/Interaction.ts';
import { openCourse } from '../../testing/openCourse.ts';
import { openQuiz, type QuizCourse, questionSlide } from '../../testing/quizCourse.ts';
import './remoteChannels.ts';
import type { Statement } from './xapiStatements.ts';

/**
 * Depending on how the module is loaded, the import is the validator or an object that holds it as
 * `default`.
 */
const validate = (validation as unknown as { default: typeof validation }).default ?? validation;

/**
 * What the launch puts into the page's address. The name and the mailbox are lists here, and the
 * statements are expected to carry them as plain strings.
 */
const launchQuery = new URLSearchParams({
  endpoint: 'https://store.example/xapi',
  // As the first xAPI versions wrote it.
  actor: '{"name":["Ana"],"mbox":["mailto:ana@example.org"],"objectType":"Agent"}',
  activity_id: 'http://courses.example/tour/',
});

/**
 * In order of arrival, refused ones included: a statement that is sent again stands here twice.
 */
let statements: (Statement & { timestamp: string })[];
/** How many came at once. */
let batches: number[];
/** The learner's place, as the store keeps it. */
let place: string | undefined;
/** What the store answers to the next statements, in place of success. */
let troubles: number[];

beforeEach(() => {
  statements = [];
  batches = [];
  place = undefined;
  troubles = [];
  vi.stubGlobal('globals', { tinCanPresent: true });
  // The launch is read from the page's address, so it must stand there before a course opens.
  history.replaceState({}, '', `?${launchQuery}`);
  // Plays the record store. Nothing is awaited before a request is noted down, so a test can look
  // right after the event that sent it.
  vi.stubGlobal('fetch', async (url: string, { method, body }: RequestInit) => {
    if (url.includes('/statements')) {
      // The body may be one statement or a list of them; `flat` makes a list of either.
      const given = [JSON.parse(String(body))].flat();
      statements.push(...given);
      batches.push(given.length);
      // Each request for statements uses up one trouble, however many statements it holds. A 204
      // must have no body, hence the null.
      return new Response(null, { status: troubles.shift() ?? 204 });
    }
    if (method === 'PUT') place = String(body);
    // A place that has not been kept yet is answered with 404.
    return place && method === 'GET' ? new Response(place) : new Response(null, { status: 404 });
  });
});

// A fake clock or a stubbed `top` would otherwise carry over to the next test.
afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

/** What the store gets when the learner has given these responses. */
async function answer(
  question: Partial<InteractionRecord>,
  responses: Interaction['responses'],
  tincanVersion = '1.0.2',
) {
  const slide = questionSlide('s5', 1, question);
  const course = openQuiz({ slides: [slide], record: { tincanVersion } });
  await vi.waitFor(() => expect(course.slideNumber()).toBe(1));
  // The given responses replace what the slide would read, so the 'right' below merely hands the
  // question in.
  vi.spyOn(course.question('s5'), 'readResponses').mockReturnValue(responses);
  course.answer('s5', 'right');
  const answers = () => statements.filter(({ verb }) => verb.id.endsWith('answered'));
  await vi.waitFor(() => expect(answers()).not.toEqual([]));
  // Validates all that was sent, the statements about the course and its slides as well. Each
  // gives a list of errors, and together they must be empty.
  expect(statements.flatMap((statement) => validate(statement))).toEqual([]);
  return answers();
}

/**
 * The two names differ in case, so the expected texts show which one a statement uses:
 * `.question.a` comes from the id.
 */
const options = (...ids: string[]) => ids.map((id) => ({ id, lmstext: id.toUpperCase() }));
const pair = (statement: string, choice: string) => ({
  statementResponse: `statements.${statement}`,
  choiceResponse: `choices.${choice}`,
});

// Several choices are joined by `[,]`, and a pair tells its choice alone. The prefix `choices.` is
// dropped from references but must survive within an essay, which is the learner's own text.
it.each<[Partial<InteractionRecord>, Interaction['responses'], string]>([
  [{ type: 'multipleresponse' }, ['choices.right', 'choices.wrong'], 'right[,]wrong'],
  [{ type: 'sequence', statements: options('a') }, [pair('a', 'wrong')], 'wrong'],
  [{ type: 'essay' }, ['Of all choices. Mine'], 'Of all choices. Mine'],
])('writes an answer as the standard wants it: %o', async (question, responses, written) => {
  const [statement] = await answer(question, responses);
  expect(statement).toMatchObject({
    actor: { name: 'Ana', mbox: 'mailto:ana@example.org' },
    object: { id: 'http://courses.example/tour/s5/question' },
    result: { response: written },
  });
});

it('tells each line of a likert question by itself, under the ids of an old course', async () => {
  const likert: Partial<InteractionRecord> = { type: 'likert', statements: options('a', 'b') };
  const answers = await answer(likert, [pair('a', 'right'), pair('b', 'wrong')], '0.95');
  // One response per line becomes one statement per line, with the line's id at the end. Version
  // 0.95 joins ids with dots and drops the slash that ends the activity's id; the newer version
  // above uses slashes.
  expect(answers).toMatchObject([
    { object: { id: 'http://courses.example/tour.s5.question.a' }, result: { response: 'right' } },
    { object: { id: 'http://courses.example/tour.s5.question.b' }, result: { response: 'wrong' } },
  ]);
});

it.each([
  ['more than the maximum', 'right', { scaled: 1, raw: 2, min: 0, max: 2 }],
  ['less than nothing', 'wrong', { scaled: 0, raw: 0, min: 0, max: 2 }],
] as const)('tells a result of %s as stores take it', async (_, choice, score) => {
  // The question is worth 2 points, but its answers give 3 and -1. The raw score is thus cut to 2
  // and 0, and the scaled one to 1 and 0.
  const answers = [
    { status: 'correct', points: 3, evaluate: { statements: [{ choiceid: 'choices.right' }] } },
    { status: 'incorrect', points: -1, evaluate: { statements: [{ kind: 'other' }] } },
  ] as InteractionRecord['answers'];
  const course = openQuiz({ slides: [questionSlide('a', 2, { answers })] });
  await vi.waitFor(() => expect(course.slideNumber()).toBe(1));
  course.answer('a', choice);
  course.do('setquizcomplete');
  const scores = () =>
    statements.flatMap(({ result }) => (result as { score?: object })?.score ?? []);
  // The first score to come is skipped. The two after it must be the result, once in full and once
  // with nothing but `scaled`.
  await vi.waitFor(() => expect(scores().slice(1)).toEqual([score, { scaled: score.scaled }]));
});

it.each([503, 429, 408])(
  'tells a store that says %i the same again, and by itself as the page goes',
  async (status) => {
    // Only the first request is refused; later ones succeed.
    troubles = [status];
    const course = openQuiz({ slides: [questionSlide('a'), questionSlide('b')] });
    await vi.waitFor(() => expect(statements).toHaveLength(1));
    // Lets the refusal arrive before the learner goes on, so that the statement is waiting to be
    // repeated when the page goes.
    await new Promise(setImmediate);
    course.answer('b', 'right');
    dispatchEvent(new Event('pagehide'));
    // One refused, the same one repeated alone, and then the three that had gathered meanwhile in
    // a single request. Nothing is awaited here, because what hasn't left during the event might
    // never leave.
    expect(batches).toEqual([1, 1, 3]);
    // Compares the whole statement, its timestamp included: a repeat must not be written anew.
    expect(statements[1]).toEqual(statements[0]);
  },
);

it('tells all when its script comes late, and writes nothing over a place it has not read', async () => {
  vi.useFakeTimers({ now: Date.UTC(2031, 2, 5) });
  place = 'half way';
  const { remoteReporting } = globalThis;
  // As if the script had not loaded yet. The course has to open without it and keep what happens
  // until it comes.
  globalThis.remoteReporting = undefined;
  const record = { resume: { id: 'tour', lmsresume: true } } as never;
  const course = openQuiz({ slides: [questionSlide('a'), questionSlide('b')], record });
  // Still waiting for the place after 14 seconds. The first statements below bear second 15, when
  // the course begins without it.
  await vi.advanceTimersByTimeAsync(14_000);
  expect(course.slideNumber()).toBe(0);
  // 14 + 6 = 20 seconds, the time that the visit to slide b and its answer must bear.
  await vi.advanceTimersByTimeAsync(6000);
  course.answer('b', 'right');
  globalThis.remoteReporting = remoteReporting;
  await vi.advanceTimersByTimeAsync(60_000);
  // The channel came after second 20, so seconds of 15 show that a statement tells when something
  // happened and not when it was sent.
  const heard = statements.map(({ verb, timestamp }) => [
    verb.display['en-US'],
    new Date(timestamp).getSeconds(),
  ]);
  expect(heard).toEqual([
    ['attempted', 15],
    ['experienced', 15],
    ['experienced', 20],
    ['answered', 20],
  ]);
  // The store holds a place that the course has not taken up, so nothing may replace it, even a
  // minute later.
  expect(place).toBe('half way');
});

it('keeps the place, and closes a window that holds a page of another site', async () => {
  const record = { resume: { id: 'tour', lmsresume: true } } as never;
  const course = openCourse({ slides: [{ id: 'a' }], record });
  await vi.waitFor(() => expect(course.slideNumber()).toBe(1));
  course.frames.next();
  const close = vi.fn();
  // Browsers refuse all else.
  vi.stubGlobal('top', { close });
  // Emptied so that the check at the end can succeed only with a place that was written from here
  // on.
  place = undefined;
  course.goTo('a');
  pubSub.trigger(events.player.CLOSING);
  // Closing waits for the server, so it doesn't happen within the trigger itself.
  await vi.waitFor(() => expect(close).toHaveBeenCalledOnce());
  expect(place).toBeTruthy();
});

it.each([
  ['is out of reach', () => Promise.reject(new TypeError('offline'))],
  ['lets a sign-in page answer', async () => new Response('<script>signIn()</script>')],
])('keeps a learner who leaves while the store %s, until they can or will', async (_, answer) => {
  openQuiz({ slides: [questionSlide('a')] });
  // The start is told before the store breaks down.
  await vi.waitFor(() => expect(statements).toHaveLength(2));
  const close = vi.fn();
  vi.stubGlobal('top', { close });
  const gaveUp = vi.fn();
  pubSub.on(events.loader.GAVE_UP, gaveUp);
  // Keeps the working store of `beforeEach`, to bring it back for the second try.
  const { fetch } = globalThis;
  vi.stubGlobal('fetch', answer);
  pubSub.trigger(events.player.CLOSING);
  await vi.waitFor(() => expect(gaveUp).toHaveBeenCalled());
  // The window must stay open until the learner decides, as it would take the unsaved words with
  // it.
  expect(close).not.toHaveBeenCalled();

  const [missing, tryAgain, leave] = gaveUp.mock.lastCall ?? [];
  expect(missing).toBe('saving');
  // Leaving needs no store: it closes the window while `fetch` still fails.
  leave();
  expect(close).toHaveBeenCalledTimes(1);
  vi.stubGlobal('fetch', fetch);
  await tryAgain();
  // The count includes the close from `leave`, so trying again has added exactly one.
  expect(close).toHaveBeenCalledTimes(2);
});

it('lets learners leave anyway whose browser has kept the channel’s script of an earlier version', async () => {
  openQuiz({ slides: [questionSlide('a')] });
  await vi.waitFor(() => expect(statements).toHaveLength(2));
  // `Object` gives back the same object without its type, so the deletion below changes the
  // channel that the player uses.
  const tinCan = Object(globalThis.remoteReporting?.tinCan);
  const { isHeard } = tinCan;
  delete tinCan.isHeard;
  const gaveUp = vi.fn();
  pubSub.on(events.loader.GAVE_UP, gaveUp);
  pubSub.trigger(events.player.CLOSING);
  // The store works here, yet the learner is offered the choice, since such a script can't say
  // whether it is heard.
  await vi.waitFor(() => expect(gaveUp).toHaveBeenCalled());
  // The channel is shared by the tests of this file, so it must be whole again for the next ones.
  tinCan.isHeard = isHeard;
});

it('tells how long a learner has taken', async () => {
  vi.useFakeTimers();
  const course = openQuiz({ slides: [questionSlide('a')] });
  // 4,503.5 seconds are 3,600 + 900 + 3.5, thus 1 hour, 15 minutes and 3.5 seconds.
  await vi.advanceTimersByTimeAsync(4_503_500);
  course.do('setquizcomplete');
  // Gives the statements time to leave. The duration is still 3.5 and not 4.5 seconds past the
  // minute, as it is taken when the quiz is completed.
  await vi.advanceTimersByTimeAsync(1000);
  expect(statements.at(-1)).toMatchObject({ result: { duration: 'PT1H15M3.5S' } });
});

it('tells nobody when the launch names no store', () => {
  history.replaceState({}, '', '?');
  openQuiz({ slides: [questionSlide('a')] }).answer('a', 'right');
  // The page's end would send whatever was waiting, so an empty list shows that nothing was.
  dispatchEvent(new Event('pagehide'));
  expect(statements).toEqual([]);
});

it('does not tell again what an earlier launch has told', async () => {
  // Both launches share the store of this test, and with it the place that the first one leaves.
  // Seeing two of the three slides completes the course.
  const launch = () =>
    openCourse({
      slides: ['a', 'b', 'c'].map((id) => ({ id, slide: { trackViews: true } })),
      record: {
        resume: { id: 'tour', prompt: false, lmsresume: true },
        scoring: {
          type: 'view',
          viewThreshold: 2,
          passStatus: 'complete',
          failStatus: 'incomplete',
        },
      },
    });
  const completions = () => statements.filter(({ verb }) => verb.id.endsWith('completed'));
  const first = launch();
  await vi.waitFor(() => expect(first.slideNumber()).toBe(1));
  first.goTo('b');
  first.goTo('c');
  // The threshold is met at slide b and gives two statements; slide c, which goes beyond it, must
  // not add more.
  await vi.waitFor(() => expect(completions()).toHaveLength(2));

  const second = launch();
  // Slide 3 is where the first launch ended, so the place has been taken up by now.
  await vi.waitFor(() => expect(second.slideNumber()).toBe(3));
  second.goTo('a');
  // Waits for the visit to slide a, so that the count below is taken after the second launch has
  // told something.
  await vi.waitFor(() => expect(statements.at(-1)?.object.id).toMatch(/a$/));
  expect(completions()).toHaveLength(2);
});

it('hears of a result until it has got it, and again once the learner has answered anew', async () => {
  const launch = async () => {
    const record = { resume: { id: 'tour', lmsresume: true } } as never;
    const slides = [questionSlide('a'), questionSlide('b')];
    const course = openQuiz({ slides, record, quizzes: [{ passPercent: 80 }] });
    await vi.waitFor(() => expect(course.slideNumber()).toBeGreaterThan(0));
    course.frames.next();
    return course;
  };
  /** As the slide with the result does each time it opens. Gives what the store hears. */
  const seeResult = async (course: QuizCourse) => {
    course.do('eval_all_unanswered');
    course.do('setquizcomplete');
    // Gives the statements a moment to go by themselves before the page's end sends what is left.
    await new Promise((resolve) => setTimeout(resolve, 20));
    dispatchEvent(new Event('pagehide'));
    // Takes the statements out of the list, so that each call gives just what was sent since the
    // one before.
    const verbs = statements.splice(0).map(({ verb }) => verb.display['en-US']);
    return verbs.filter((verb) => /passed|failed/.test(verb ?? ''));
  };
  const first = await launch();
  first.answer('a', 'wrong');
  // One wrong and one blank answer give 0 percent where 80 are needed. The result is told in two
  // statements, and opening the slide again tells nothing new.
  expect(await seeResult(first)).toEqual(['failed', 'failed']);
  expect(await seeResult(first)).toEqual([]);
  for (const id of ['a', 'b']) first.answer(id, 'right');
  // Refused statements are still noted down. So 'passed' is seen below, but the store has not
  // accepted it, and how often it comes depends on the repeats.
  troubles = Array(9).fill(503);
  expect(await seeResult(first)).toContain('passed');

  troubles = [];
  // The new launch tells the result afresh because the last one never got it accepted. Once that
  // has worked, the launch after it is silent.
  expect(await seeResult(await launch())).toEqual(['passed', 'passed']);
  expect(await seeResult(await launch())).toEqual([]);
});
