// @vitest-environment happy-dom
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import type { PresentationRecord, ScoringRecord } from '../../course-data/index.ts';
import { events } from '../base/events.ts';
import { pubSub } from '../base/pubSub.ts';
import type { Quiz } from '../course/questions/Quiz.ts';
import { type OpenCourse, openCourse } from '../testing/openCourse.ts';

/** What the layer was told, in order, and what its LMS keeps. */
let told: string[];
let stored: string;
let isLoaded: boolean;

const layer = {
  Start: () => {},
  IsLoaded: () => isLoaded,
  GetDataChunk: () => stored,
  SetDataChunk(text: string) {
    told.push('SetDataChunk');
    stored = text;
  },
  SetScore: (...scores: number[]) => told.push(`SetScore ${scores}`),
  ...Object.fromEntries(
    ['CommitData', 'SetReachedEnd', 'ResetStatus', 'SetPassed', 'ConcedeControl', 'Unload'].map(
      (name) => [name, () => told.push(name)],
    ),
  ),
};

beforeEach(() => {
  vi.useFakeTimers();
  told = [];
  stored = '';
  isLoaded = true;
  Object.assign(globalThis, layer, { globals: { lmsPresent: true }, FORCED_COMMIT_TIME: '0' });
});

afterEach(() => {
  dispatchEvent(new Event('pagehide'));
  vi.useRealTimers();
});

function launch({ scoring, resume }: { scoring?: Partial<ScoringRecord>; resume?: object } = {}) {
  const record = {
    resume: { id: 'course', lmsresume: true, ...resume },
    scoring: {
      type: 'view',
      viewThreshold: 3,
      passStatus: 'complete',
      failStatus: 'incomplete',
      ...scoring,
    },
  } as Partial<PresentationRecord>;
  const slides = ['a', 'b', 'c', 'd', 'e'].map((id) => ({ id, slide: { trackViews: true } }));
  return openCourse({ slides, record });
}

/** What was told since the last look. */
const news = () => told.splice(0);
const view = (course: OpenCourse, ...slides: string[]) => {
  for (const slide of slides) course.goTo(slide);
};

it('writes the learner’s place once, half a second after the first change', () => {
  const course = launch();
  expect(news()).toEqual(['ResetStatus']);
  view(course, 'b');
  vi.advanceTimersByTime(300);
  view(course, 'a');
  vi.advanceTimersByTime(199);
  expect(news()).toEqual([]);
  vi.advanceTimersByTime(5000);
  expect(news()).toEqual(['SetDataChunk']);

  view(course, 'b');
  vi.advanceTimersByTime(500);
  expect(launch().slideNumber()).toBe(2);
});

it('ends the session once, with the newest place', () => {
  const course = launch();
  view(course, 'b');
  news();
  pubSub.trigger(events.player.CLOSING);
  dispatchEvent(new Event('pagehide'));
  vi.advanceTimersByTime(5000);
  expect(news()).toEqual(['SetDataChunk', 'CommitData', 'ConcedeControl', 'Unload']);
  expect(launch().slideNumber()).toBe(2);
});

it('says goodbye even when the course is out of order', () => {
  const course = launch();
  news();
  course.presentation.scoring().prop = () => {
    throw new Error('out of order');
  };
  expect(() => pubSub.trigger(events.player.CLOSING)).toThrow('out of order');
  expect(news()).toEqual(['ConcedeControl', 'Unload']);
});

it('waits for the LMS, and starts where the learner was', () => {
  view(launch(), 'c');
  vi.advanceTimersByTime(500);
  isLoaded = false;
  const course = launch();
  vi.advanceTimersByTime(60_000);
  isLoaded = true;
  expect(course.slideNumber()).toBe(0);
  vi.advanceTimersByTime(500);
  course.frames.next();
  expect(course.slideNumber()).toBe(3);
});

describe('a course that was completed earlier', () => {
  beforeEach(() => {
    view(launch(), 'b', 'c', 'd', 'e');
    vi.advanceTimersByTime(500);
    news();
  });

  it('is reported once when the learner goes on', () => {
    launch();
    expect(news()).toEqual(['SetReachedEnd']);
  });

  it('stays completed when the learner leaves before saying whether to resume', () => {
    launch({ resume: { prompt: true } });
    pubSub.trigger(events.player.CLOSING);
    expect(news()).toEqual(['ConcedeControl', 'Unload']);
  });

  it('stays completed when only the author’s own trigger had said so', () => {
    launch({ scoring: { type: 'action' } });
    pubSub.trigger(events.player.CLOSING);
    expect(news()).toEqual(['ConcedeControl', 'Unload']);
  });
});

it('reports a score only when it has changed', () => {
  const scoring = launch({ scoring: { type: 'quiz' } }).presentation.scoring();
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
  expect(news()).toEqual(['SetScore 40,100,0', 'SetScore 80,100,0', 'SetPassed']);
});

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
  expect(news()).toEqual(Array(commits).fill('CommitData'));
});

it('loads anew when the Back button brings the page back', () => {
  const reload = vi.spyOn(location, 'reload').mockReturnValue();
  launch();
  dispatchEvent(Object.assign(new Event('pageshow'), { persisted: false }));
  expect(reload).not.toHaveBeenCalled();
  dispatchEvent(Object.assign(new Event('pageshow'), { persisted: true }));
  expect(reload).toHaveBeenCalled();
});

it('plays without an LMS where the page has no layer', () => {
  Object.assign(globalThis, { Start: undefined });
  view(launch(), 'b', 'c', 'd');
  dispatchEvent(new Event('pagehide'));
  vi.advanceTimersByTime(60_000);
  expect(news()).toEqual([]);
});
