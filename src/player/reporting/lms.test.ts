// @vitest-environment happy-dom
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import type { PresentationRecord, ResumeSettings, ScoringRecord } from '../../course-data/index.ts';
import { events } from '../base/events.ts';
import { pubSub } from '../base/pubSub.ts';
import type { Quiz } from '../course/questions/Quiz.ts';
import { resumer } from '../course/resume/resumer.ts';
import { type OpenCourse, openCourse } from '../testing/openCourse.ts';
import { openQuiz, questionSlide } from '../testing/quizCourse.ts';

/** What the layer was told, in order, and what its LMS keeps. */
let told: string[];
/**
 * Outlives a launch within one test, so a second launch() resumes from what the first has written.
 * Before each test it is emptied.
 */
let stored: string;
let isLoaded: boolean;
/** Of the layer's codes: 2 is completed, 6 not attempted. */
let status: number;
/**
 * A text, as the layer hands it out. SetScore below writes its first number here.
 */
let points: string;
/** Calls that the LMS refuses. */
let refused: string[];
/** It says that it refuses them because there is no session. */
let saysWhy: boolean;
/** The longest text that it takes, and whether it cuts off others rather than refuse them. */
let room: number;
let cutsOff: boolean;

/**
 * These functions become globals of the page before each test. They look at the variables above
 * only when they are called, so a test can change the LMS while a course is open.
 */
const layer = {
  Start: () => {},
  IsLoaded: () => isLoaded,
  GetDataChunk: () => stored,
  GetStatus: () => status,
  GetScore: () => points,
  SetDataChunk(text: string) {
    // A refused call is noted in `told` all the same. A text beyond the room is either refused or
    // cut off with a yes, and then only reading it back shows the loss.
    if (!answer('SetDataChunk') || (text.length > room && !cutsOff)) return false;
    stored = text.slice(0, room);
    return true;
  },
  // The numbers are part of the entry, as in "SetScore 40,100,0".
  SetScore(...scores: number[]) {
    points = `${scores[0]}`;
    return answer(`SetScore ${scores}`);
  },
  // This one says nothing of the LMS's refusal, which only the error tells.
  SetReachedEnd: () => answer('SetReachedEnd') || true,
  CreateResponseIdentifier: (Short: string, Long: string) => ({ Short, Long }),
  RecordMultipleChoiceInteraction: () => true,
  // Ending the session shows only while something is refused. Once `refused` is empty, the session
  // counts as alive again.
  HasLMSEndedSession: () => saysWhy && refused.length > 0,
  // Speaks of the last call that was noted. After news() has emptied the list there is none, and
  // so no error.
  GetLastError: () => (refused.includes(told.at(-1) ?? '') ? 1 : 0),
  ...Object.fromEntries(
    ['CommitData', 'ResetStatus', 'SetPassed', 'SetFailed', 'ConcedeControl', 'Unload'].map(
      (name) => [name, () => answer(name)],
    ),
  ),
};

/**
 * The whole entry is compared with `refused`: a score would have to stand there with its numbers.
 */
function answer(call: string): boolean {
  told.push(call);
  return !refused.includes(call);
}

beforeEach(() => {
  vi.useFakeTimers();
  dispatchEvent(new Event('pageshow'));
  told = [];
  stored = '';
  isLoaded = true;
  status = 6;
  points = '';
  refused = [];
  saysWhy = false;
  room = 64_000;
  cutsOff = false;
  // A commit time of 0 turns the regular commits off, so the commits that a test sees come from
  // the moment it is about. Tests of regular commits set a time before they launch.
  Object.assign(globalThis, layer, { globals: { lmsPresent: true }, FORCED_COMMIT_TIME: '0' });
});

afterEach(() => {
  vi.restoreAllMocks();
  // Ends the session of the last course while the timers are still the fake ones.
  dispatchEvent(new Event('pagehide'));
  vi.useRealTimers();
});

/**
 * Opens a course of five slides at the first, or where `stored` says. Three seen slides complete
 * it unless `scoring` says otherwise. The first counts as seen, so with a threshold of 2 going to
 * b is enough.
 */
function launch({ scoring, resume }: { scoring?: Partial<ScoringRecord>; resume?: object } = {}) {
  const variables = [{ kind: 'variable', name: 'name', type: 'string', value: '' }];
  const record = {
    variables,
    resume: { id: 'course', lmsresume: true, ...resume },
    scoring: {
      type: 'view',
      viewThreshold: 3,
      passStatus: 'complete',
      failStatus: 'incomplete',
      ...scoring,
    },
  } as Partial<PresentationRecord>;
  const slides = ['a', 'b', 'c', 'd', 'e'].map((id) => ({
    id,
    slide: { trackViews: true, resume: true },
    record: { resume: true },
    objects: [{ id: 'boat', record: { resume: true } }],
  }));
  return openCourse({ slides, record });
}

/** The learner works on the slide that is open. */
const sail = (course: OpenCourse, x: number) => course.object('boat').prop('RawXPos', x);
const boat = (course: OpenCourse) => course.object('boat').prop('RawXPos');

/**
 * The getter is replaced first, because listeners read it during the event. It is put back after
 * each test.
 */
const hidePage = () => {
  vi.spyOn(document, 'hidden', 'get').mockReturnValue(true);
  document.dispatchEvent(new Event('visibilitychange', { bubbles: true }));
};
/**
 * The page is only asked and may well stay, so no goodbye may follow from this alone.
 */
const askWhetherPageMayGo = () => dispatchEvent(new Event('beforeunload'));

/** What was told since the last look. */
const news = () => told.splice(0);
const view = (course: OpenCourse, ...slides: string[]) => {
  for (const slide of slides) course.goTo(slide);
};

it('tells the learner when the LMS does not answer, and begins when it does after all', () => {
  isLoaded = false;
  const gaveUp = vi.fn();
  const course = launch();
  pubSub.on(events.loader.GAVE_UP, gaveUp);
  // The learner is told somewhere between 19 and 21 seconds. The course goes on looking for the
  // LMS after that, and finds it within half a second.
  vi.advanceTimersByTime(19_000);
  expect(gaveUp).not.toHaveBeenCalled();
  vi.advanceTimersByTime(2000);
  expect(gaveUp).toHaveBeenCalledWith('lms', expect.any(Function));
  isLoaded = true;
  vi.advanceTimersByTime(500);
  expect(course.slideNumber()).toBe(1);
});

it('writes the learner’s place once, half a second after the first change', () => {
  const course = launch();
  // A first launch has nothing to resume and no earlier status, so the status is set to begin
  // with.
  expect(news()).toEqual(['ResetStatus']);
  view(course, 'b');
  vi.advanceTimersByTime(300);
  view(course, 'a');
  // That makes 499 milliseconds since the first change. The second one at 300 has not started the
  // time anew, or the write would come at 800.
  vi.advanceTimersByTime(199);
  expect(news()).toEqual([]);
  vi.advanceTimersByTime(5000);
  expect(news()).toEqual(['SetDataChunk']);

  view(course, 'b');
  vi.advanceTimersByTime(500);
  expect(launch().slideNumber()).toBe(2);
});

it('commits at once what a course inside this one still says after the page was hidden', () => {
  const course = launch();
  hidePage();
  // Drops what hiding the page itself has brought about. What follows then shows that neither the
  // write nor the commit waits for a timer.
  news();
  sail(course, 300);
  resumer.saveOpenSlides();
  expect(news()).toEqual(['SetDataChunk', 'CommitData']);
});

it('ends the session once, with the newest place', () => {
  const course = launch();
  view(course, 'b');
  news();
  pubSub.trigger(events.player.CLOSING);
  // The page usually goes right after the course has closed. The goodbye must not be said twice.
  dispatchEvent(new Event('pagehide'));
  vi.advanceTimersByTime(5000);
  expect(news()).toEqual(['SetDataChunk', 'CommitData', 'ConcedeControl', 'Unload']);
  expect(launch().slideNumber()).toBe(2);
});

it.each([
  ['with the next commit', () => vi.advanceTimersByTime(1000)],
  ['when the page is hidden', hidePage],
  ['when the page is asked whether it may go', askWhetherPageMayGo],
])('stores the work on the open slide %s, once, and lets the learner go on', (_, moment) => {
  // Matters to the first case alone. In the others no time passes, so no regular commit mixes in.
  Object.assign(globalThis, { FORCED_COMMIT_TIME: '1000' });
  const course = launch();
  sail(course, 300);
  news();
  moment();
  expect(news()).toEqual(['SetDataChunk', 'CommitData']);
  // The text is the same as the one stored, so it is not written again. The commit still goes out.
  moment();
  expect(news()).toEqual(['CommitData']);
  expect(boat(course)).toBe(300);
  expect(boat(launch())).toBe(300);
});

it.each([
  ['pointer', () => document.documentElement.dispatchEvent(new Event('mouseleave'))],
  ['focus', () => dispatchEvent(new Event('blur'))],
])('commits when the %s leaves the course, but only what is new', (_, leave) => {
  const course = launch();
  sail(course, 300);
  dispatchEvent(new Event('pointerup'));
  news();
  leave();
  expect(news()).toEqual(['SetDataChunk', 'CommitData']);
  // Too short for the ten seconds after which mere playing is worth a commit. Changing the slide
  // below makes something new at once.
  vi.advanceTimersByTime(5000);

  view(course, 'b');
  vi.advanceTimersByTime(500);
  expect(news()).toEqual(['SetDataChunk']);
  leave();
  expect(news()).toContain('CommitData');
  // The slide plays, which takes its time to be worth it.
  sail(course, 200);
  // The boat has moved, but without a deed of the learner, and the last commit is less than ten
  // seconds ago.
  leave();
  expect(news()).toEqual([]);
  // What the learner does is worth it at once.
  dispatchEvent(new Event('pointerup'));
  leave();
  expect(news()).toEqual(['SetDataChunk', 'CommitData']);
  sail(course, 100);
  // More than the ten seconds of LONG_PLAY, so playing alone is enough now. The first leave
  // commits and settles, and the two after it find nothing due.
  vi.advanceTimersByTime(11_000);
  for (let time = 0; time < 3; time++) leave();
  expect(news()).toEqual(['SetDataChunk', 'CommitData']);

  // What browsers refuse while the page may go, they let pass now.
  refused = ['CommitData'];
  sail(course, 300);
  // This commit is refused and its trace dropped below. The next leave has to try again in spite
  // of that, but just once, however often the pointer goes out.
  askWhetherPageMayGo();
  news();
  for (let time = 0; time < 3; time++) leave();
  expect(news()).toEqual(['CommitData']);
});

it('stores no blank slide over one that is still coming back', () => {
  sail(launch(), 300);
  askWhetherPageMayGo();
  const present = stored;
  const course = launch();
  // The slide has not got its state back yet, so its boat at 0 is not the learner's work. Writing
  // it would replace the 300 from before.
  Object.assign(course.slide().visit ?? {}, { hasBegun: false });
  sail(course, 0);
  askWhetherPageMayGo();
  expect(stored).toBe(present);
});

it('ends the session with the work on the slide that is still open', () => {
  const course = launch();
  sail(course, 300);
  // No time has passed since the boat moved, so the closing itself has to take up the state of the
  // open slide.
  pubSub.trigger(events.player.CLOSING);
  expect(boat(launch())).toBe(300);
});

it('says goodbye even when the course is out of order', () => {
  const course = launch();
  news();
  // Makes the closing fail halfway. The session must end all the same, and the error must still
  // come out rather than be swallowed.
  course.presentation.scoring().prop = () => {
    throw new Error('out of order');
  };
  expect(() => pubSub.trigger(events.player.CLOSING)).toThrow('out of order');
  expect(news().slice(-2)).toEqual(['ConcedeControl', 'Unload']);
});

it('waits for the LMS, and starts where the learner was', () => {
  view(launch(), 'c');
  vi.advanceTimersByTime(500);
  isLoaded = false;
  const course = launch();
  vi.advanceTimersByTime(60_000);
  isLoaded = true;
  // No slide is open yet: 0 stands for none, and the 3 below for slide c.
  expect(course.slideNumber()).toBe(0);
  vi.advanceTimersByTime(500);
  course.frames.next();
  expect(course.slideNumber()).toBe(3);
});

it('tells the LMS again what it refused once', () => {
  Object.assign(globalThis, { FORCED_COMMIT_TIME: '1000' });
  const course = launch({ scoring: { viewThreshold: 2 } });
  // The second slide completes the course. SetReachedEnd returns true even when it is refused, so
  // that it is told again proves that the error is looked at, too.
  refused = ['SetDataChunk', 'SetReachedEnd'];
  view(course, 'b');
  // The write after half a second has been refused by now, and the regular commit after one second
  // is still to come.
  vi.advanceTimersByTime(900);
  refused = [];
  news();
  vi.advanceTimersByTime(100);
  expect(news()).toEqual(['SetDataChunk', 'SetReachedEnd', 'CommitData']);
  vi.advanceTimersByTime(1000);
  expect(news()).toEqual(['CommitData']);
});

it('tells it again also as the learner leaves', () => {
  const course = launch({ scoring: { viewThreshold: 2 } });
  refused = ['SetReachedEnd'];
  view(course, 'b');
  askWhetherPageMayGo();
  refused = [];
  news();
  pubSub.trigger(events.player.CLOSING);
  // No SetDataChunk here: the text was taken before, and only the refused result is still owed.
  expect(news()).toEqual(['SetReachedEnd', 'CommitData', 'ConcedeControl', 'Unload']);
});

it('tells a late LMS also what was answered before it was there', () => {
  const record = vi.fn();
  const changes = { FORCED_COMMIT_TIME: '1000', RecordMultipleChoiceInteraction: record };
  Object.assign(globalThis, changes);
  isLoaded = false;
  const course = openQuiz({ slides: [questionSlide('a')] });
  course.answer('a', 'wrong');
  vi.advanceTimersByTime(1000);
  expect(record).not.toHaveBeenCalled();
  isLoaded = true;
  // No timer runs between the arrival of the LMS and this answer, so the answer itself brings the
  // waiting one along. The ids show that both arrive, in their order.
  course.answer('a', 'right');
  expect(record.mock.calls.map(([id, [{ Long }]]) => [id, Long])).toEqual([
    ['0_0', 'wrong'],
    ['0_1', 'right'],
  ]);
});

it.each([
  ['refuses', false],
  ['cuts off', true],
])('keeps what matters most in an LMS that %s long texts', (_, cuts) => {
  cutsOff = cuts;
  room = 4096;
  const course = launch({ scoring: { viewThreshold: 9 } });
  sail(course, 300);
  // The name alone takes 3925 of the 4096 characters, which leaves 171 at the most for all else.
  course.presentation.variables().get('name')?.value('x'.repeat(3925));
  for (let step = 0; step < 40; step++) view(course, 'b', 'c');
  vi.advanceTimersByTime(500);
  // The first write has met the refusal or the cut and has set a limit. From now on the text is
  // shortened before it is written, which is why a single call is expected below.
  news();
  view(course, 'd');
  view(course, 'c');
  sail(course, 200);
  view(course, 'd');
  vi.advanceTimersByTime(500);
  // It knows by now how much there is room for.
  expect(news()).toEqual(['SetDataChunk']);

  const next = launch();
  expect([next.slideNumber(), next.variable('name')]).toEqual([4, 'x'.repeat(3925)]);
  view(next, 'c');
  expect(boat(next)).toBe(200);
  // The boat on a was at 300. That slide was left longest ago, and its state is what was given up
  // for the room, while the newer one on c is kept.
  view(next, 'a');
  expect(boat(next)).toBe(0);
});

it.each([
  ['refuses', false],
  ['cuts off', true],
])('keeps the place of a learner who writes more than an LMS has room for, and %s', (_, cuts) => {
  cutsOff = cuts;
  room = 4096;
  const course = launch({ scoring: { viewThreshold: 9 } });
  // Too long for any shortening of the rest to help, so the name itself has to be cut. The place
  // comes through whole, and between 3900 and 4000 characters of the name.
  course.presentation.variables().get('name')?.value('x'.repeat(6000));
  view(course, 'd');
  vi.advanceTimersByTime(500);

  const next = launch();
  expect(next.slideNumber()).toBe(4);
  expect(next.variable('name')).toMatch(/^x{3900,4000}$/);
});

it('replaces a record that could not be read only once the learner has done something', () => {
  Object.assign(globalThis, { blnRecordIsUnread: true });
  const course = launch();
  // The boat moves without the learner, so this is no reason to write over a record that may still
  // exist. Going to another slide in the next launch is one.
  sail(course, 300);
  askWhetherPageMayGo();
  dispatchEvent(new Event('pagehide'));
  expect(stored).toBe('');
  view(launch(), 'b');
  askWhetherPageMayGo();
  expect(stored).not.toBe('');
  // It was assigned and not stubbed, so nothing else takes it back, and later tests would refuse
  // to write.
  Object.assign(globalThis, { blnRecordIsUnread: undefined });
});

describe('when the LMS takes nothing any more', () => {
  const gaveUp = vi.fn();

  /** The learner is at work, and the LMS has saved before. */
  function launchAndWork(commitTime: string) {
    Object.assign(globalThis, { FORCED_COMMIT_TIME: commitTime });
    const course = launch();
    gaveUp.mockClear();
    pubSub.on(events.loader.GAVE_UP, gaveUp);
    // Counts as a deed. Without one since the page was last about to go, the learner is told
    // nothing, however long the LMS refuses.
    dispatchEvent(new Event('pointerup'));
    // Long enough for exactly one regular commit, which goes well. An LMS that has saved once is
    // treated differently from one that never has.
    vi.advanceTimersByTime(Number(commitTime));
    return course;
  }

  function launchAndLose(losses = ['SetDataChunk', 'CommitData']) {
    const course = launchAndWork('1000');
    // The refusals now count as the end of the session, which is told after 3 seconds instead of a
    // wait of 45 and a question to the server.
    saysWhy = true;
    refused = losses;
    view(course, 'b');
    return course;
  }

  it.each([
    ['every write', ['SetDataChunk', 'CommitData']],
    ['every write, but says that it saves', ['SetDataChunk']],
    ['only to save', ['CommitData']],
  ])('tells the learner once that the session is over, where it refuses %s', (_, losses) => {
    const course = launchAndLose(losses);
    vi.advanceTimersByTime(5000);
    // Something new is refused again, but the learner knows already, and hears it again only after
    // a save in between.
    view(course, 'c');
    vi.advanceTimersByTime(5000);
    expect(gaveUp.mock.calls).toEqual([['session', expect.any(Function)]]);
  });

  it('tells them again when it has saved since, and ends the session once more', () => {
    const course = launchAndLose();
    vi.advanceTimersByTime(5000);
    // The next commit goes through. That clears both the time of the first refusal and the note
    // that the learner was told.
    refused = [];
    vi.advanceTimersByTime(5000);
    expect(gaveUp).toHaveBeenCalledTimes(1);
    refused = ['SetDataChunk', 'CommitData'];
    view(course, 'c');
    vi.advanceTimersByTime(5000);
    expect(gaveUp).toHaveBeenCalledTimes(2);
  });

  it('tries again before it says so: some refuse all calls as the session begins', () => {
    launchAndLose();
    // The first refusal comes half a second after the change at the earliest, so its 3 seconds are
    // not over yet. The next commit is accepted, and nothing needs to be said.
    vi.advanceTimersByTime(3000);
    refused = [];
    vi.advanceTimersByTime(10_000);
    expect(gaveUp).not.toHaveBeenCalled();
  });

  it.each([
    ['the course says goodbye', () => pubSub.trigger(events.player.CLOSING)],
    ['the page goes', askWhetherPageMayGo],
  ])('says nothing when %s', (_, leave) => {
    launchAndLose();
    // Both ways of leaving take back the note that the learner is at work. Nobody would read the
    // message, though the commits go on being refused.
    leave();
    vi.advanceTimersByTime(5000);
    expect(gaveUp).not.toHaveBeenCalled();
  });

  it.each([
    ['tells the learner soon, where its server sends them elsewhere', { status: 0 }, 1],
    ['waits for a server that is out of order', { status: 503 }, 0],
    ['waits for the network', undefined, 0],
  ])('and does not say why, %s', async (_, answer, times) => {
    vi.stubGlobal('GetAICCURL', () => 'http://lms.test/');
    // A redirect that is not followed shows as status 0, which counts as an answer like all below
    // 500. A 503 and a failed request both count as none.
    vi.stubGlobal('fetch', async (url: string) => {
      if (url !== 'http://lms.test/') return { status: 200 };
      return answer ?? Promise.reject(new TypeError('offline'));
    });
    const course = launchAndWork('60000');
    refused = ['CommitData'];
    view(course, 'b');
    // The regular commit is refused 60 seconds after the last one. After 45 more the server is
    // asked, at 105, and an LMS whose server answers gets 3 seconds for a last try. So the message
    // is due at 108: not yet at 107, but by 109.
    await vi.advanceTimersByTimeAsync(107_000);
    expect(gaveUp).not.toHaveBeenCalled();
    await vi.advanceTimersByTimeAsync(2000);
    expect(gaveUp).toHaveBeenCalledTimes(times);
    vi.unstubAllGlobals();
  });

  it('gives an LMS that has just come back time to answer', async () => {
    vi.stubGlobal('fetch', async () => {
      // Leaving the course half a second after the answer may bring a commit that is still
      // refused. Then 2.5 of the 3 seconds are left, so it must not lead to the message. Half a
      // second later the LMS takes commits again.
      setTimeout(() => dispatchEvent(new Event('blur')), 500);
      setTimeout(() => refused.pop(), 1000);
      return { status: 200 };
    });
    const course = launchAndWork('60000');
    refused = ['CommitData'];
    view(course, 'b');
    await vi.advanceTimersByTimeAsync(600_000);
    expect(gaveUp).not.toHaveBeenCalled();
    vi.unstubAllGlobals();
  });

  it('takes no for an answer from an LMS that has never said yes', async () => {
    const ask = vi.fn();
    vi.stubGlobal('fetch', ask);
    // Set before the launch, so that not even the first commit goes well. Without one save in this
    // session a refusal starts no wait and no question.
    refused = ['CommitData'];
    view(launchAndWork('60000'), 'b');
    await vi.advanceTimersByTimeAsync(600_000);
    expect([ask, gaveUp].map((each) => each.mock.calls)).toEqual([[], []]);
    vi.unstubAllGlobals();
  });
});

describe('when the learner leaves and the LMS cannot save', () => {
  const gaveUp = vi.fn();
  let isServerThere: boolean;
  /** Whether pages of other sites may read its answers. */
  let isReadable: boolean;

  beforeEach(() => {
    gaveUp.mockClear();
    isServerThere = false;
    isReadable = true;
    // A server of another site answers here only a request with the mode 'no-cors', as the one on
    // leaving is. Others fail as if there were no server.
    vi.stubGlobal('fetch', async (_url: string, { mode }: RequestInit) => {
      if (!isServerThere || !(isReadable || mode === 'no-cors')) throw new TypeError('no answer');
      return { status: 200 };
    });
  });
  afterEach(() => void vi.unstubAllGlobals());

  async function leave(): Promise<void> {
    const course = launch();
    pubSub.on(events.loader.GAVE_UP, gaveUp);
    sail(course, 300);
    news();
    pubSub.trigger(events.player.CLOSING);
    // Moves no clock, but lets the promises settle: the question to the server and the message
    // that follows from it.
    await vi.advanceTimersByTimeAsync(0);
  }

  it('keeps them until there is a network', async () => {
    refused = ['CommitData'];
    await leave();
    // No goodbye after the refused commit: the session stays open while the learner decides.
    expect(news()).toEqual(['SetDataChunk', 'CommitData']);
    const [missing, tryAgain] = gaveUp.mock.lastCall ?? [];
    expect(missing).toBe('saving');
    tryAgain();
    await vi.advanceTimersByTimeAsync(0);
    expect(news()).toEqual(['CommitData']);

    refused = [];
    isServerThere = true;
    // The same function serves for any number of tries. The commit succeeds this time, which alone
    // is enough to go.
    tryAgain();
    await vi.advanceTimersByTimeAsync(0);
    expect(news()).toEqual(['CommitData', 'ConcedeControl', 'Unload']);
  });

  it.each([
    ['offline', () => vi.spyOn(navigator, 'onLine', 'get').mockReturnValue(false)],
    ['waiting for the server with a result', handInAndWait],
  ])('tells an LMS nothing that it would not send again: one that is %s', async (_, lose) => {
    // The file that a new result asks for. Without it no question would be open in the second
    // case.
    vi.stubGlobal('fetchedDataFile', 'data.js');
    const course = launch({ scoring: { viewThreshold: 2 } });
    pubSub.on(events.loader.GAVE_UP, gaveUp);
    await lose(course);
    news();
    pubSub.trigger(events.player.CLOSING);
    await vi.advanceTimersByTimeAsync(0);
    expect(news()).toEqual([]);
    isServerThere = true;
    // The second argument tries again. The doubt remains, since the browser is still offline or
    // the question still failed, so nothing is committed at first. The server's answer then lets
    // the learner go.
    gaveUp.mock.lastCall?.[1]();
    await vi.advanceTimersByTimeAsync(0);
    expect(news().slice(-2)).toEqual(['ConcedeControl', 'Unload']);
  });

  it('lets them go without, once they know', async () => {
    refused = ['CommitData'];
    await leave();
    news();
    // The third argument leaves without asking anybody. The goodbye follows at once, before any
    // promise could settle.
    gaveUp.mock.lastCall?.[2]();
    expect(news()).toEqual(['ConcedeControl', 'Unload']);
  });

  it.each([
    ['has ended the session', () => (saysWhy = true)],
    ['does not exist', () => vi.stubGlobal('objLMS', { Standard: 'NONE' })],
    ['is there, and always says no', () => (isServerThere = true)],
    [
      'is of another site, and its answers cannot be read',
      () => {
        isServerThere = true;
        isReadable = false;
      },
    ],
  ])('keeps nobody whose LMS %s', async (_, prepare) => {
    // The commit fails in all four cases. The first two go without asking the server: a session
    // that is over cannot save later, and without an LMS there is nothing to save. The other two
    // ask, and any answer will do.
    refused = ['CommitData'];
    prepare();
    await leave();
    expect(news()).toContain('Unload');
    expect(gaveUp).not.toHaveBeenCalled();
  });
});

/** Having seen two slides completes the course. */
async function handInAndWait(course: OpenCourse): Promise<void> {
  view(course, 'b');
  // Past the half second after which the place is written, but short of the full second after
  // which a silent server counts as doubtful. Closing the course is still possible without a
  // question then.
  await vi.advanceTimersByTimeAsync(900);
}

// Here a test holds each request to the server in its hand and answers it when it likes, so a
// result can be caught while it waits.
describe('a new result', () => {
  /** Of the server, to the questions so far. */
  let answers: { resolve(answer: { status: number }): void; reject(why?: unknown): void }[];
  // Empties the list as it looks, so each call speaks of the time since the one before.
  const isSaved = () => news().includes('CommitData');
  const goodbye = ['ConcedeControl', 'Unload'];

  beforeEach(() => {
    answers = [];
    vi.stubGlobal('fetchedDataFile', 'data.js');
    vi.stubGlobal(
      'fetch',
      () => new Promise((resolve, reject) => answers.push({ resolve, reject })),
    );
  });
  afterEach(() => void vi.unstubAllGlobals());

  it('waits until the server answers, also while the page is hidden', async () => {
    await handInAndWait(launch({ scoring: { viewThreshold: 2 } }));
    answers[0]?.reject();
    hidePage();
    // The file was asked for at 0, and is again every 5 seconds. By 10.9 seconds that makes three
    // requests, at 0, 5 and 10, although the second has neither failed nor been answered.
    await vi.advanceTimersByTimeAsync(10_000);
    expect([answers.length, isSaved()]).toEqual([3, false]);
    answers[2]?.resolve({ status: 200 });
    await vi.advanceTimersByTimeAsync(0);
    expect(isSaved()).toBe(true);
    // One answer ends the asking. Two more requests would have gone out in this time otherwise.
    await vi.advanceTimersByTimeAsync(10_000);
    expect([answers.length, isSaved()]).toEqual([3, false]);
  });

  it('waits no longer for a slow server when the learner turns away', async () => {
    await handInAndWait(launch({ scoring: { viewThreshold: 2 } }));
    dispatchEvent(new Event('blur'));
    expect(isSaved()).toBe(true);
  });

  it('is saved when the learner turns away, though all else has been', async () => {
    const course = launch({ scoring: { type: 'action' } });
    // Commits, so that nothing is due any more. Neither a deed nor ten seconds of playing follow,
    // so the second blur commits for the sake of the result alone.
    dispatchEvent(new Event('blur'));
    news();
    // The slide says so by itself.
    course.run({ kind: 'set_course_status', status: true });
    expect(news()).toEqual(['SetReachedEnd']);
    dispatchEvent(new Event('blur'));
    expect(isSaved()).toBe(true);
  });

  it('asks a server that was gone again, at once, whenever the learner turns away', async () => {
    const turnAway = async (answer: 'resolve' | 'reject') => {
      // Having failed before, the question is not dropped but asked anew at once, unless a request
      // is still under way.
      dispatchEvent(new Event('blur'));
      answers.pop()?.[answer]({ status: 200 });
      await vi.advanceTimersByTimeAsync(0);
      return isSaved();
    };
    await handInAndWait(launch({ scoring: { viewThreshold: 2 } }));
    answers.pop()?.reject();
    await vi.advanceTimersByTimeAsync(0);
    expect(await turnAway('reject')).toBe(false);
    // A slow server has time to answer, however restless the pointer.
    for (let time = 0; time < 3; time++) dispatchEvent(new Event('blur'));
    // The first of the three has sent a request, and the others have found it under way. The
    // length is read before turnAway takes that request out, so it is 1.
    expect([answers.length, await turnAway('resolve')]).toEqual([1, true]);
    // Nothing waits any more.
    dispatchEvent(new Event('pointerup'));
    dispatchEvent(new Event('blur'));
    expect([answers.length, isSaved()]).toEqual([0, true]);
  });

  it.each([
    ['the page is asked whether it may go', askWhetherPageMayGo, []],
    ['the page goes', () => dispatchEvent(new Event('pagehide')), goodbye],
    ['the course closes itself', () => pubSub.trigger(events.player.CLOSING), goodbye],
  ])('is told at once when %s', async (_, moment, then) => {
    await handInAndWait(launch({ scoring: { viewThreshold: 2 } }));
    expect(isSaved()).toBe(false);
    moment();
    // Whether the place is written again does not matter here. Being asked leads to the commit
    // without a goodbye, and both real ends to one with it.
    expect(news().filter((call) => call !== 'SetDataChunk')).toEqual(['CommitData', ...then]);
  });

  it.each([
    ['over AICC', { GetAICCURL: () => 'http://lms.test/' }],
    ['without an LMS', { objLMS: { Standard: 'NONE' } }],
    ['where the page has got no such file', { fetchedDataFile: undefined }],
  ])('waits for nobody %s', async (_, page) => {
    for (const [name, value] of Object.entries(page)) vi.stubGlobal(name, value);
    await handInAndWait(launch({ scoring: { viewThreshold: 2 } }));
    // No request, and the commit has come by itself within the 900 milliseconds.
    expect([answers.length, isSaved()]).toEqual([0, true]);
  });
});

it('lets the author take back a result after a resume', () => {
  const options = { scoring: { type: 'action' as const } };
  view(launch(options), 'b');
  vi.advanceTimersByTime(500);
  const { presentation } = launch(options);
  news();
  // The false takes the completion back. The resumed course has to pass that on, even though
  // nothing was completed in this launch.
  pubSub.trigger(events.course.MANUALLY_COMPLETED, false, presentation.scoring());
  expect(news()).toContain('ResetStatus');
});

describe('a course that was completed earlier', () => {
  beforeEach(() => {
    // Passes the threshold of 3. The completion then lives in the stored text alone, since the
    // layer here does not change `status` by itself.
    view(launch(), 'b', 'c', 'd', 'e');
    vi.advanceTimersByTime(500);
    news();
  });

  it('is reported once when the learner goes on', () => {
    launch();
    expect(news()).toEqual(['SetReachedEnd']);
  });

  it('stays completed for a learner who looks back with nothing to resume', () => {
    // Without the text the course looks new, and a new one would reset the status. The codes for
    // passed, completed and failed must each prevent that.
    stored = '';
    for (const code of [1, 2, 3]) {
      status = code;
      launch();
      expect(news()).toEqual([]);
    }
  });

  it('starts over when the learner wants it so', () => {
    status = 2;
    launch({ resume: { prompt: true } });
    resumer.applyResumeData(false);
    expect(news()).toEqual(['ResetStatus']);
  });

  it('stays completed when the learner leaves before saying whether to resume', () => {
    // The question is still open, so the stored state is neither taken over nor thrown away. Only
    // the commit and the goodbye may go out.
    launch({ resume: { prompt: true } });
    pubSub.trigger(events.player.CLOSING);
    expect(news()).toEqual(['CommitData', 'ConcedeControl', 'Unload']);
  });

  it('stays completed for a learner who looks back where nothing is ever resumed', () => {
    status = 2;
    launch({ resume: { lmsresume: false } });
    pubSub.trigger(events.player.CLOSING);
    expect(news()).toEqual(['CommitData', 'ConcedeControl', 'Unload']);
  });

  it('stays completed when only the author’s own trigger had said so', () => {
    launch({ scoring: { type: 'action' } });
    pubSub.trigger(events.player.CLOSING);
    // Finds all that would change the result, such as SetPassed, SetScore or ResetStatus, and lets
    // SetDataChunk pass, which only stores the place.
    expect(news().filter((call) => /Set(?!Data)|Reset/.test(call))).toEqual([]);
  });
});

describe('"failed" at the LMS, once enough slides were seen', () => {
  const bySlides = { type: 'view', viewThreshold: 2, passStatus: 'complete' } as const;
  const open = (scoring: Partial<ScoringRecord>) =>
    openQuiz({
      slides: [questionSlide('a'), questionSlide('b')],
      quizzes: [{ passPercent: 80 }],
      scoring,
      record: { resume: { id: 'course', prompt: false, lmsresume: true } as ResumeSettings },
    });
  const failQuiz = (course: ReturnType<typeof open>) => {
    course.answer('a', 'wrong');
    course.do('setquizcomplete');
    vi.advanceTimersByTime(500);
  };

  // Each row gives the call expected before the completion, then how the course is scored, and
  // globals of the page that change the decision. Status 3, the LMS's "failed", is there from the
  // start.
  it.each<[string, string, Partial<ScoringRecord>, object]>([
    ['stays, since a script has said so', 'SetFailed', {}, {}],
    ['goes, since the course may have said so', 'ResetStatus', { failStatus: 'fail' }, {}],
    [
      'stays, since a script has just said so',
      'SetFailed',
      { failStatus: 'fail' },
      { blnStatusWasSet: true },
    ],
    ['goes over SCORM 2004', 'ResetStatus', {}, { objLMS: { Standard: 'SCORM2004' } }],
    ['goes where the LMS judges by a pass mark', 'ResetStatus', {}, { GetPassingScore: () => 80 }],
  ])('%s', (_, call, scoring, page) => {
    for (const [name, value] of Object.entries(page)) vi.stubGlobal(name, value);
    status = 3;
    const course = open({ ...bySlides, failStatus: 'incomplete', ...scoring });
    news();
    // The second slide reaches the threshold. An old "failed" is either confirmed or reset, and
    // that has to come before the completion is told.
    course.goTo('b');
    expect(news().slice(0, 2)).toEqual([call, 'SetReachedEnd']);
    vi.unstubAllGlobals();
  });

  it('goes, since the course went by a quiz before it was published anew', () => {
    failQuiz(open({}));
    expect(news()).toContain('SetFailed');
    status = 3;
    // The settings alone would make the "failed" look like a script's, as in the first row above.
    // What differs is the stored text of the launch that was scored by the quiz.
    const course = open({ ...bySlides, failStatus: 'incomplete' });
    course.do('resetquiz');
    course.goTo('b');
    expect(news().slice(0, 2)).toEqual(['ResetStatus', 'SetReachedEnd']);
  });
});

it('leaves a learner their pass when the course asks more by now', () => {
  const open = (passPercent: number) =>
    openQuiz({
      slides: [questionSlide('a'), questionSlide('b')],
      quizzes: [{ passPercent }],
      record: { resume: { id: 'course', prompt: false, lmsresume: true } as ResumeSettings },
    });
  // One right answer of two makes 50 percent, which passes here but would not with the 80 asked
  // later.
  const course = open(50);
  course.answer('a', 'right');
  course.do('setquizcomplete');
  course.goTo('b');
  vi.advanceTimersByTime(500);
  expect(news()).toContain('SetPassed');

  // Set by hand, since the layer does not turn SetPassed into a status.
  status = 1;
  const again = open(80);
  // An update alone works out 50 against 80 and must not take the pass away. With b right it is
  // 100, and the better result is told.
  pubSub.trigger(events.status.UPDATED);
  expect(news()).toEqual([]);
  again.answer('b', 'right');
  expect(news()).toEqual(['SetScore 100,100,0', 'SetPassed']);
});

it.each([
  ['leaves the points of an earlier result until there is another', 1, '100', []],
  ['tells all points where the LMS says "completed" by itself', 2, '', ['SetScore 50,100,0']],
])('%s', (_, code, before, first) => {
  status = code;
  points = before;
  const open = () =>
    openQuiz({
      slides: ['a', 'b'].map((id) => questionSlide(id)),
      quizzes: [{ passPercent: 80 }],
      record: { resume: { id: 'course', prompt: false, lmsresume: true } as ResumeSettings },
    });
  const course = open();
  course.answer('a', 'right');
  expect(news()).toEqual(first);
  course.goTo('b');
  vi.advanceTimersByTime(500);

  const again = open();
  news();
  again.answer('a', 'wrong');
  // A wrong answer makes it 0 of 2. In the first row `first` is empty, so still nothing is
  // expected, and the 100 stays until the quiz is completed below.
  expect(news()).toEqual(first.map(() => 'SetScore 0,100,0'));
  again.do('setquizcomplete');
  expect([points, news()]).toEqual(['0', expect.arrayContaining(['SetFailed'])]);
});

it('leaves an earlier result to whoever answers one question, where nothing is ever resumed', () => {
  // An earlier pass with full points. One answer does not complete the quiz, and since nothing is
  // resumed, the course cannot tell how it came about.
  [status, points] = [1, '100'];
  const course = openQuiz({
    slides: ['a', 'b'].map((id) => questionSlide(id)),
    quizzes: [{ passPercent: 80 }],
    record: { resume: { id: 'course', lmsresume: false } as ResumeSettings },
  });
  course.answer('a', 'right');
  expect(news()).toEqual([]);
});

it.each([
  ['around the course', 'parent'],
  ['of the course', 'self'],
])('gives authors’ scripts the layer in the window %s', (_, place) => {
  // An outer window counts as the place of the layer when it has this function. With an empty
  // parent the course's own window is taken.
  const around = place === 'parent' ? { IsLmsPresent: () => true } : {};
  vi.stubGlobal('parent', around);
  launch();
  expect(Reflect.get(globalThis, 'lmsAPI')).toBe(place === 'parent' ? around : window);
  vi.unstubAllGlobals();
});

it('reports a score only when it has changed', () => {
  const scoring = launch({ scoring: { type: 'quiz' } }).presentation.scoring();
  // An attempted quiz is what makes the percentage count as a result.
  scoring.quiz = { attempted: () => true } as Quiz;
  news();
  for (const [percent, status] of [
    [40, 'incomplete'],
    [80, 'pass'],
    [80, 'pass'],
  ] as const) {
    scoring.prop({ PercentScore: percent, Status: status });
    pubSub.trigger(events.status.UPDATED);
  }
  // The third update repeats the second and brings nothing. The 40 is sent without a status, since
  // the course is merely incomplete.
  expect(news()).toEqual(['SetScore 40,100,0', 'SetScore 80,100,0', 'SetPassed']);
});

// Two minutes hold two commits at 60000 milliseconds, which also holds when nothing is set, and
// 120 at 1000. The last time is beyond what a browser timer can hold, about 2.1 billion, and would
// fire at once if it were passed on.
it.each([
  ['60000', 2],
  [undefined, 2],
  ['1000', 120],
  ['0', 0],
  ['never', 0],
  ['99999999999', 0],
])('with a commit time of %s it commits %i times in two minutes', (time, commits) => {
  Object.assign(globalThis, { FORCED_COMMIT_TIME: time });
  launch();
  news();
  vi.advanceTimersByTime(120_000);
  expect(news().filter((call) => call === 'CommitData')).toHaveLength(commits);
});

it('loads anew when the Back button brings the page back, together with that of the LMS', () => {
  const reload = vi.spyOn(location, 'reload').mockReturnValue();
  const show = (persisted: boolean) => {
    // Browsers set `persisted` when a page comes back as it was left, instead of being loaded. The
    // reload comes no later than the next frame.
    dispatchEvent(Object.assign(new Event('pageshow'), { persisted }));
    vi.advanceTimersToNextFrame();
  };
  launch();
  show(false);
  expect(reload).not.toHaveBeenCalled();
  show(true);
  expect(reload).toHaveBeenCalled();

  reload.mockClear();
  // The window around the session is loaded anew in place of the course's own, which would
  // otherwise return without its LMS page.
  const winAroundSession = { location: { reload: vi.fn() } };
  Object.assign(globalThis, { winAroundSession });
  show(true);
  expect(winAroundSession.location.reload).toHaveBeenCalled();
  expect(reload).not.toHaveBeenCalled();
  Object.assign(globalThis, { winAroundSession: undefined });
});

it('plays without an LMS where the page has no layer', () => {
  // Start is what a page without the layer lacks. The other functions are still there, so the
  // empty list shows that none of the noted ones is called, not even for the goodbye.
  Object.assign(globalThis, { Start: undefined });
  view(launch(), 'b', 'c', 'd');
  dispatchEvent(new Event('pagehide'));
  vi.advanceTimersByTime(60_000);
  expect(news()).toEqual([]);
});
