import { events } from '../base/events.ts';
import { pubSub } from '../base/pubSub.ts';
import { Deferred, isPending, type Vow } from '../base/vow.ts';
import type { Interaction } from '../course/questions/Interaction.ts';
import type { Quiz } from '../course/questions/Quiz.ts';
import type { Scoring } from '../course/questions/Scoring.ts';
import type { resumer } from '../course/resume/resumer.ts';
import type { ReportingChannel } from '../course/session/reportingChannel.ts';
import { onDeed } from '../device/deeds.ts';
import {
  onLastMoment,
  onPerhapsLastMoment,
  onTurningAway,
  reloadOnReturn,
} from '../device/lastMoments.ts';
import { courseTime } from '../time/courseTime.ts';
import { type DelayedCall, delayedCall } from '../time/delayedCalls.ts';
import { LmsResult } from './LmsResult.ts';
import { LmsSaving } from './LmsSaving.ts';
import { LmsText } from './LmsText.ts';
import { recordOf } from './lmsInteractionMethods.ts';
import type { LmsLayer } from './lmsLayer.ts';

/** What the channel knows of this launch. */
interface Session {
  api: LmsLayer;
  result: LmsResult;
  resumer?: typeof resumer;
  resumeDfd?: Deferred<[string?]>;
  text: LmsText;
  saving: LmsSaving;
  sendDataCall?: DelayedCall;
  /** Answers given before the LMS was there. From then on the layer sees to it that they arrive. */
  early: (() => unknown)[];
  /** The course is being stored for our own sake: that is no news of the learner's. */
  isRecording?: boolean;
  /** The learner has left a slide, or answered something. */
  hasNews?: boolean;
  /** The page may go any moment, and has said all that it had to say. */
  isPerhapsOver?: boolean;
  isUnloaded?: boolean;
}

/** Seconds between two looks whether the layer is loaded, and from a change to its writing. */
const PAUSE = 0.5;
/** Seconds after which the learner is told that the LMS does not answer. It still may. */
const PATIENCE = 20;
/** Seconds in which courses inside this one tell what they had to say when the page was about to go. */
const ECHO = 1;
const DEFAULT_COMMIT_TIME = '60000';
/** Browsers count no longer than this, and would call back at once. */
const LONGEST_TIMER = 2 ** 31 - 1;

let session: Session;

/** Reports to the LMS, and keeps the resume data there. */
export const lms = {
  /** Nothing when the page has no communication layer. */
  initialize(_courseId: string | undefined, scoring: Scoring): ReportingChannel | undefined {
    const api = globalThis as unknown as LmsLayer;
    if (typeof api.Start !== 'function') {
      // The page waits for a layer that has not come. Learners would take the course for nothing.
      if ('LoadContent' in api) throw new Error('the LMS layer is missing');
      return undefined;
    }
    api.Start();
    Object.assign(globalThis, { lmsAPI: findLayer() });
    const saving = new LmsSaving(api, commitAll, startAnew);
    session = {
      api,
      result: new LmsResult(api, scoring, () => saving.noteResult()),
      text: new LmsText(api),
      saving,
      early: [],
    };
    // An LMS builds its next page before this one hears that it goes.
    onPerhapsLastMoment(sayPerhapsLastWords);
    onTurningAway(turnAway);
    onDeed(() => session.saving.noteDeed());
    onLastMoment(endSession, () => {
      session.isUnloaded = false;
      api.TakeUpFinish?.();
    });
    reloadOnReturn(startAnew);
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
    const { isRecording, isPerhapsOver, saving } = session;
    if (!isRecording) session.hasNews = true;
    session.text.change(text);
    if (session.text.isStored) {
      cancelWrite();
      return;
    }
    saving.noteChange();
    if (isPerhapsOver && !isRecording) sendAll();
    else session.sendDataCall ??= delayedCall(PAUSE, sendInTime);
  },

  reportStatus(): void {
    if (!isComingBack()) session.result.report();
  },

  viewedComplete(): void {
    if (isComingBack()) return;
    session.result.reportAhead();
    forceCommit();
  },

  courseComplete(): void {
    lms.reportStatus();
    forceCommit();
  },

  /** The author says so, and may take back what an earlier launch has reported. */
  manualCourseComplete(): void {
    session.result.forgetStatus();
    lms.courseComplete();
  },

  /** The course closes itself. */
  lmsUnload(): void {
    if (!session.isUnloaded) session.saving.leave(endSession);
  },

  interactionAnswered(quiz: Quiz, question: Interaction): void {
    session.early.push(recordOf(session.api, quiz, question, courseTime.now()));
    recordAnswers();
  },

  setTotalSlides(): void {},
  slideViewed(): void {},
  quizComplete(): void {},
  courseStarted(): void {},
};

/** Authors' scripts know the layer as `lmsAPI`, wherever it lies. */
function findLayer(): Window {
  try {
    if ('IsLmsPresent' in parent) return parent;
  } catch {
    // A page of another site lets nobody look.
  }
  return window;
}

/** Begins the next session, together with the LMS's page where that lies around this one. */
function startAnew(): void {
  (session.api.winAroundSession ?? window).location.reload();
}

/** As the page goes, or before: once. */
function endSession(): void {
  if (session.isUnloaded) return;
  session.isUnloaded = true;
  try {
    record((resumer) => resumer.saveOpenSlides());
    lms.reportStatus();
    session.saving.noteLeaving();
    if (session.sendDataCall || !isAllTaken()) forceCommit();
  } finally {
    // Without a goodbye many LMSs forget the whole session, whatever went wrong in the course.
    session.api.ConcedeControl();
    session.api.Unload();
  }
}

// The learner's place

function askForData(answer: Deferred<[string?]>, waited = 0): void {
  const { api, text } = session;
  if (!api.IsLoaded?.()) {
    const isInVain = api.blnStartHasFailed || waited >= PATIENCE;
    if (isInVain) pubSub.trigger(events.loader.GAVE_UP, 'lms', startAnew);
    else pubSub.trigger(events.loader.SHOW);
    delayedCall(PAUSE, askForData, [answer, waited + PAUSE]);
    return;
  }
  pubSub.trigger(events.loader.HIDE);
  answer.resolve(text.read());
  const { resumer, result } = session;
  resumer?.resumeDfd
    .done(() => result.goOn())
    .fail(() => result.startOver(resumer.hasStoredWork()));
}

/**
 * The learner has not said yet whether to resume, or their work is just being restored. What the
 * course would report now is no news, and it may be less than the LMS has on record.
 */
const isComingBack = (): boolean =>
  session.resumer !== undefined && isPending(session.resumer.resumeDfd);

/** False when the LMS takes nothing because it has ended the session. */
function sendData(): boolean {
  const { api, text, resumer } = session;
  cancelWrite();
  // Whoever only looks at the first slide must not replace a record that could not be read.
  if (text.isStored || (api.blnRecordIsUnread && !session.hasNews)) return true;
  text.write((length) => resumer?.collectShortResumeData(length));
  return text.isStored || !api.HasLMSEndedSession?.();
}

function sendInTime(): void {
  if (!sendData()) session.saving.noteEnd();
}

function cancelWrite(): void {
  session.sendDataCall?.kill();
  session.sendDataCall = undefined;
}

// All that the LMS is to store

function forceCommit(): void {
  record((resumer) => resumer.savePresentationData());
  sendAll();
}

function sayPerhapsLastWords(): void {
  session.saving.noteLeaving();
  commitAll();
  expectEcho();
}

/**
 * The learner may be about to sign out in the LMS's page. Many LMSs save by blocking requests: browsers
 * refuse them once that page goes, and each holds it up before. So only what is new is worth one.
 */
function turnAway(): void {
  const { saving } = session;
  saving.noteTurningAway();
  if (saving.isLongAgo) record((resumer) => resumer.saveOpenSlides());
  if (saving.isDue) {
    commitAll();
    saving.settle();
  }
  expectEcho();
}

function expectEcho(): void {
  session.isPerhapsOver = true;
  delayedCall(ECHO, () => {
    session.isPerhapsOver = false;
  });
}

/** All that the learner has done up to now. */
function commitAll(): void {
  if (session.isUnloaded) return;
  record((resumer) => resumer.saveOpenSlides());
  sendAll();
}

function record(save: (owner: typeof resumer) => void): void {
  session.isRecording = true;
  try {
    if (session.resumer) save(session.resumer);
  } finally {
    session.isRecording = false;
  }
}

function sendAll(): void {
  const hasEnded = !sendData();
  recordAnswers();
  session.result.repeatRefused();
  session.saving.commit(hasEnded);
}

function recordAnswers(): void {
  if (session.api.IsLoaded?.() === false) return;
  for (const tell of session.early) tell();
  session.early = [];
}

const isAllTaken = (): boolean =>
  session.result.isTaken && session.early.length === 0 && session.text.isStored;

function scheduleCommit(): void {
  const time = Number.parseInt(session.api.FORCED_COMMIT_TIME ?? DEFAULT_COMMIT_TIME, 10);
  if (!(time > 0 && time <= LONGEST_TIMER)) return;
  delayedCall(time / 1000, () => {
    scheduleCommit();
    commitAll();
  });
}
