import { events } from '../base/events.ts';
import { pubSub } from '../base/pubSub.ts';
import { Deferred, isPending, type Vow } from '../base/vow.ts';
import type { Interaction } from '../course/questions/Interaction.ts';
import type { Quiz } from '../course/questions/Quiz.ts';
import type { Scoring } from '../course/questions/Scoring.ts';
import type { ReportingChannel } from '../course/resume/reportingChannel.ts';
import type { resumer } from '../course/resume/resumer.ts';
import { type DelayedCall, delayedCall } from '../time/delayedCalls.ts';
import { recordInteraction } from './lmsInteractionMethods.ts';
import type { LmsLayer } from './lmsLayer.ts';

/** What the channel knows of this launch. */
interface Session {
  api: LmsLayer;
  scoring: Scoring;
  resumer?: typeof resumer;
  resumeDfd?: Deferred<[string?]>;
  /** The text to write, as it is by now. */
  resumeData?: string;
  sendDataCall?: DelayedCall;
  /** What was reported last. */
  lastStatus?: string;
  lastScore?: number;
  isUnloaded?: boolean;
}

/** Seconds between two looks whether the layer is loaded, and from a change to its writing. */
const PAUSE = 0.5;
const DEFAULT_COMMIT_TIME = '60000';
/** Browsers count no longer than this, and would call back at once. */
const LONGEST_TIMER = 2 ** 31 - 1;

/** How the layer is told each status of the course. */
const STATUS_CALLS: Record<string, 'SetReachedEnd' | 'ResetStatus' | 'SetFailed' | 'SetPassed'> = {
  complete: 'SetReachedEnd',
  incomplete: 'ResetStatus',
  fail: 'SetFailed',
  pass: 'SetPassed',
};

let session: Session;

/** Reports to the LMS, and keeps the resume data there. */
export const lms = {
  /** Nothing when the page has no communication layer. */
  initialize(_courseId: string | undefined, scoring: Scoring): ReportingChannel | undefined {
    const api = globalThis as unknown as LmsLayer;
    if (typeof api.Start !== 'function') return undefined;
    api.Start();
    Object.assign(globalThis, { lmsAPI: globalThis.parent });
    session = { api, scoring };
    addEventListener('pagehide', lms.lmsUnload);
    addEventListener('pageshow', startAnew);
    scheduleCommit();
    return lms;
  },

  setResumer(owner: typeof resumer): void {
    session.resumer = owner;
  },

  getItem(): Vow<[string?]> {
    session.resumeDfd ??= new Deferred<[string?]>();
    askForData(session.resumeDfd);
    return session.resumeDfd.promise();
  },

  /** Written half a second after the first change, with what has changed by then. */
  setItem(_id: string, text: string): void {
    session.resumeData = text;
    session.sendDataCall ??= delayedCall(PAUSE, sendData);
  },

  reportStatus(): void {
    if (isComingBack()) return;
    reportScore();
    const status = session.scoring.prop('Status');
    if (status === session.lastStatus) return;
    session.lastStatus = status;
    callForStatus(status);
  },

  /** Before the scoring tells of its new status, so that one is reported again. */
  viewedComplete(): void {
    if (isComingBack()) return;
    callForStatus(session.scoring.getStatus());
    session.resumer?.savePresentationData();
    session.api.CommitData();
  },

  courseComplete(): void {
    lms.reportStatus();
    forceCommit();
  },

  manualCourseComplete(): void {
    lms.courseComplete();
  },

  /** As the page goes, or as the course closes itself: once. */
  lmsUnload(): void {
    if (session.isUnloaded) return;
    session.isUnloaded = true;
    try {
      lms.reportStatus();
      if (session.sendDataCall) forceCommit();
    } finally {
      // Without a goodbye many LMSs forget the whole session, whatever went wrong in the course.
      session.api.ConcedeControl();
      session.api.Unload();
    }
  },

  interactionAnswered(quiz: Quiz, question: Interaction): void {
    const { api, resumer } = session;
    recordInteraction(api, quiz, question, resumer?.getCourseTime() ?? 0);
  },

  setTotalSlides(): void {},
  slideViewed(): void {},
  quizComplete(): void {},
  courseStarted(): void {},
};

// The learner's place

function askForData(answer: Deferred<[string?]>): void {
  const { api } = session;
  if (!api.IsLoaded?.()) {
    pubSub.trigger(events.loader.SHOW);
    delayedCall(PAUSE, askForData, [answer]);
    return;
  }
  pubSub.trigger(events.loader.HIDE);
  answer.resolve(api.GetDataChunk());
  session.resumer?.resumeDfd.done(goOn).fail(startOver);
}

/**
 * The learner has not said yet whether to resume, or their work is just being restored. What the
 * course would report now is no news, and it may be less than the LMS has on record.
 */
const isComingBack = (): boolean =>
  session.resumer !== undefined && isPending(session.resumer.resumeDfd);

/** An earlier launch may have earned more than the course can restore, and the LMS keeps that. */
function goOn(): void {
  session.lastStatus = 'incomplete';
  lms.reportStatus();
}

function startOver(): void {
  session.lastStatus = 'incomplete';
  session.api.ResetStatus();
}

function sendData(): void {
  session.sendDataCall?.kill();
  session.sendDataCall = undefined;
  if (session.resumeData !== undefined) session.api.SetDataChunk(session.resumeData);
}

function forceCommit(): void {
  session.resumer?.savePresentationData();
  sendData();
  session.api.CommitData();
}

function scheduleCommit(): void {
  const { api } = session;
  const time = Number.parseInt(api.FORCED_COMMIT_TIME ?? DEFAULT_COMMIT_TIME, 10);
  if (!(time > 0 && time <= LONGEST_TIMER)) return;
  delayedCall(time / 1000, () => {
    api.CommitData();
    scheduleCommit();
  });
}

// The result

function reportScore(): void {
  const { api, scoring } = session;
  if (scoring.isView() || scoring.isAction() || !scoring.quiz?.attempted()) return;
  const score = scoring.prop('PercentScore');
  if (score === session.lastScore) return;
  session.lastScore = score;
  api.SetScore(score, 100, 0);
}

function callForStatus(status: string): void {
  const call = STATUS_CALLS[status];
  if (call) session.api[call]();
}

/** The Back button brings a page back as it was left, but its session with the LMS has ended. */
function startAnew(event: PageTransitionEvent): void {
  if (event.persisted) location.reload();
}
