import type { Interaction } from '../../models/presentation/interactions/Interaction.ts';
import type { Quiz } from '../../models/presentation/interactions/Quiz.ts';
import type { Scoring } from '../../models/presentation/Scoring.ts';
import type { ReportingChannel } from '../resume/reportingChannel.ts';
import type { resumer } from '../resume/resumer.ts';
import { delayedCall, killDelayedCallsTo } from '../tween/delayedCalls.ts';
import { Deferred, type Vow } from '../vow.ts';

/** The functions of the page's LMS communication layer that this channel calls. */
interface LmsLayer {
  Start(): void;
  IsLoaded(): boolean;
  GetDataChunk(): string;
  SetDataChunk(text: string): boolean;
  CommitData(): boolean;
  SetScore(score: number, max: number, min: number): boolean;
  SetReachedEnd(): boolean;
  ResetStatus(): boolean;
  SetFailed(): boolean;
  SetPassed(): boolean;
  ConcedeControl(): boolean;
  Unload(): boolean;
  /** Milliseconds, as text: the settings are edited by hand. */
  FORCED_COMMIT_TIME?: string;
}

/** Seconds between two looks whether the layer is loaded, and from a change to its writing. */
const PAUSE = 0.5;
const DEFAULT_COMMIT_TIME = '60000';

/** How the layer is told each status of the course. */
const STATUS_CALLS: Record<string, 'SetReachedEnd' | 'ResetStatus' | 'SetFailed' | 'SetPassed'> = {
  complete: 'SetReachedEnd',
  incomplete: 'ResetStatus',
  fail: 'SetFailed',
  pass: 'SetPassed',
};

let api: LmsLayer;
let scoring: Scoring | undefined;
let owner: typeof resumer | undefined;
let resumeDfd: Deferred<[string?]> | undefined;
/** The text to write, as it is by now. */
let resumeData: string | undefined;
let isWritePending = false;
let lastStatus: string | undefined;
let lastScore: number | undefined;
let isUnloaded = false;

/** Reports to the LMS, and keeps the resume data there. */
export const lms = {
  /** Nothing when the page has no communication layer. */
  initialize(_courseId: string, courseScoring: Scoring): ReportingChannel | undefined {
    api = globalThis as unknown as LmsLayer;
    if (typeof api.Start !== 'function') return undefined;
    api.Start();
    Object.assign(globalThis, { lmsAPI: globalThis.parent });
    scoring = courseScoring;
    addEventListener('pagehide', lms.lmsUnload);
    addEventListener('pageshow', startAnew);
    scheduleCommit();
    return lms;
  },

  setResumer(resumeOwner: typeof resumer): void {
    owner = resumeOwner;
  },

  getItem(): Vow<[string?]> {
    resumeDfd ??= new Deferred<[string?]>();
    askForData(resumeDfd);
    return resumeDfd.promise();
  },

  /** Written half a second after the first change, with what has changed by then. */
  setItem(_id: string, text: string): void {
    resumeData = text;
    if (isWritePending) return;
    isWritePending = true;
    delayedCall(PAUSE, sendData);
  },

  reportStatus(): void {
    if (!scoring) return;
    reportScore(scoring);
    const status = scoring.prop<string>('Status');
    if (status === lastStatus) return;
    lastStatus = status;
    callForStatus(status);
  },

  /** Before the scoring tells of its new status, so that one is reported again. */
  viewedComplete(): void {
    if (scoring) callForStatus(scoring.getStatus());
    owner?.savePresentationData();
    api.CommitData();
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
    if (isUnloaded) return;
    isUnloaded = true;
    lms.reportStatus();
    if (isWritePending) forceCommit();
    api.ConcedeControl();
    api.Unload();
  },

  /** Not built yet: the results of questions. */
  interactionAnswered(_quiz: Quiz, _question: Interaction): void {},

  setTotalSlides(): void {},
  slideViewed(): void {},
  quizComplete(): void {},
  courseStarted(): void {},
};

function askForData(answer: Deferred<[string?]>): void {
  if (!api.IsLoaded?.()) {
    delayedCall(PAUSE, () => askForData(answer));
    return;
  }
  answer.resolve(api.GetDataChunk());
  owner?.resumeDfd.fail(() => {
    lastStatus = 'incomplete';
    api.ResetStatus();
  });
}

function sendData(): void {
  isWritePending = false;
  killDelayedCallsTo(sendData);
  if (resumeData !== undefined) api.SetDataChunk(resumeData);
}

function forceCommit(): void {
  owner?.savePresentationData();
  sendData();
  api.CommitData();
}

function scheduleCommit(): void {
  const time = Number.parseInt(api.FORCED_COMMIT_TIME ?? DEFAULT_COMMIT_TIME, 10);
  if (!(time > 0)) return;
  delayedCall(time / 1000, () => {
    api.CommitData();
    scheduleCommit();
  });
}

function reportScore(course: Scoring): void {
  if (course.isView() || course.isAction() || !course.quiz?.attempted()) return;
  const score = course.prop<number>('PercentScore');
  if (score === lastScore) return;
  lastScore = score;
  api.SetScore(score, 100, 0);
}

function callForStatus(status: string): void {
  const call = STATUS_CALLS[status];
  if (call) api[call]();
}

/** The Back button brings a page back as it was left, but its session with the LMS has ended. */
function startAnew(event: PageTransitionEvent): void {
  if (event.persisted) location.reload();
}
