// @vitest-environment happy-dom
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { type Outcome, takeExam } from '../player/testing/exam.ts';
import { openQuiz, questionSlide } from '../player/testing/quizCourse.ts';
import { offerAICCServer, openTransportPage } from './testing/aiccServer.ts';
import { offerLMS, openLaunchPage } from './testing/launch.ts';

// All that an LMS hears of an exam is held in the texts of `wire/`. The README says how to renew them.

beforeEach(() => {
  // A standing clock keeps the times in the snapshots equal from run to run. The date, 5 March
  // 2031, is made in local time and the layer writes local time, so the time zone of the machine
  // does not show.
  vi.useFakeTimers({ now: new Date(2031, 2, 5, 7, 8, 0) });
});
afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

const globals = { lmsPresent: true };

it.each([
  ['SCORM 1.2', 'passed', 'SCORM'],
  ['SCORM 1.2', 'failed', 'SCORM'],
  ['SCORM 2004', 'passed', 'SCORM2004'],
  ['SCORM 2004', 'failed', 'SCORM2004'],
] as const)('tells an LMS by %s of an exam that was %s', async (name, outcome, standard) => {
  // The layer's calls are added to this same array as they happen, so takeExam is given the live
  // list.
  const { calls } = offerLMS(standard);
  openLaunchPage({ settings: { globals, strLMSStandard: standard } });
  // The outer await matters as well: the comparison with the file is asynchronous, and the test
  // could end before it.
  await expect(await takeExam(outcome, calls)).toMatchFileSnapshot(`wire/${name}, ${outcome}.txt`);
  // The recorded calls do not include their answers, so a refused call would look no different in
  // the snapshot. The debug log shows it.
  expect(aryDebug.filter((line) => line.includes('answered "false"'))).toEqual([]);
});

it.each<Outcome>(['passed', 'failed'])(
  'tells an LMS by AICC of an exam that was %s',
  async (outcome) => {
    const { sent } = offerAICCServer();
    openLaunchPage({
      query: '?AICC_URL=http://course.test/hacp&AICC_SID=1',
      settings: { globals, strLMSStandard: 'AICC', USE_AICC_KILL_TIME: false },
    });
    openTransportPage();
    const wire: string[] = [];
    // Replaces push on this one array, so each request lands in wire as its command followed by
    // its data lines, without the blank ones. sent itself stays empty.
    sent.push = ([command, data]) => wire.push(command, ...data.split('\r\n').filter(Boolean));
    await expect(await takeExam(outcome, wire)).toMatchFileSnapshot(`wire/AICC, ${outcome}.txt`);
  },
);

it.each(['SCORM', 'SCORM2004'] as const)(
  'lets a learner who has failed complete the course after all: %s',
  async (standard) => {
    offerLMS(standard);
    openLaunchPage({ settings: { globals, strLMSStandard: standard } });
    const course = openQuiz({
      slides: [questionSlide('a')],
      quizzes: [{ passPercent: 80 }],
      scoring: { passStatus: 'complete', failStatus: 'fail' },
      record: { resume: { id: 'tour', lmsresume: true } } as never,
    });
    // Fake timers stand still until moved, so whatever the course has put off while opening runs
    // here.
    await vi.advanceTimersByTimeAsync(1000);
    // Both answers go to the same course, and their order is the point: the failure reported first
    // must not keep the later completion out.
    for (const [answer, status] of [
      ['wrong', LESSON_STATUS_FAILED],
      ['right', LESSON_STATUS_COMPLETED],
    ] as const) {
      course.answer('a', answer);
      course.do('setquizcomplete');
      expect(GetStatus()).toBe(status);
    }
  },
);
