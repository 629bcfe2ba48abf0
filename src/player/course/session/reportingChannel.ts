import { detection } from '../../device/detection.ts';
import type { Interaction } from '../questions/Interaction.ts';
import type { Quiz } from '../questions/Quiz.ts';
import type { Scoring } from '../questions/Scoring.ts';
import { courseStateHelper } from '../resume/courseStateHelper.ts';
import { localStorageHelper } from '../resume/localStorageHelper.ts';
import type { ResumeStorage } from '../resume/resumeStorage.ts';
import type { Presentation } from '../scenes/Presentation.ts';
import type { Slide } from '../slide/Slide.ts';

/** Tells an LMS, a record store or a hosted service what the learner does. */
export interface ReportingChannel extends ResumeStorage {
  setTotalSlides(count: number): void;
  slideViewed(slide: Slide): void;
  interactionAnswered(quiz: Quiz, question: Interaction): void;
  quizComplete(quiz: Quiz): void;
  courseComplete(scoring: Scoring, wasComplete: boolean): void;
  manualCourseComplete(status: boolean, scoring: Scoring): void;
  /** Enough slides have been viewed. */
  viewedComplete(scoring: Scoring): void;
  reportStatus(): void;
  courseStarted(isResumed: boolean): void;
  /** The learner leaves: ends the session with the LMS, or closes the window, once all can be heard. */
  lmsUnload?(): void;
}

/** Where this launch can lead to. */
export interface Outlets {
  /** An xAPI record store. */
  tinCan: { initialize(presentation: Presentation): ReportingChannel };
  /** The hosted course service. */
  zel: { initialize(scoring: Scoring): ReportingChannel };
  /** Gives nothing when the page has no communication layer. */
  lms: { initialize(courseId: string | undefined, scoring: Scoring): ReportingChannel | undefined };
  /** Keeps the resume data with the slide that shows this course as a web object. */
  webObject: { getResumer(storage: ResumeStorage): ResumeStorage };
}

export interface Choice {
  /** Nothing when the launch offers no place for resume data. */
  storage?: ResumeStorage;
  channel?: ReportingChannel;
}

export function chooseStorage(presentation: Presentation, outlets: Outlets): Choice {
  const { storage, channel } = findOffer(presentation, outlets);
  if (!storage) return {};
  if (channel && !mayKeep(presentation)) return { channel, storage: muted(channel) };
  return {
    channel,
    storage: detection.isWebObject ? outlets.webObject.getResumer(storage) : storage,
  };
}

/** What this launch offers: the first that applies. */
function findOffer(presentation: Presentation, { tinCan, zel, lms }: Outlets): Choice {
  const { tinCanPresent, zelSupport, lmsPresent } = globalThis.globals ?? {};
  if (tinCanPresent || detection.isBrenn) {
    const channel = tinCan.initialize(presentation);
    return { channel, storage: channel };
  }
  if (zelSupport) {
    const channel = zel.initialize(presentation.scoring());
    return { channel, storage: channel };
  }
  if (lmsPresent) {
    const channel = lms.initialize(presentation.get('courseId'), presentation.scoring());
    return { channel, storage: channel };
  }
  if (presentation.resume()?.flashresume === true) {
    return { storage: localStorageHelper.getStorage() };
  }
  return courseStateHelper.shouldShimLMS() ? { storage: courseStateHelper.getLMSShim() } : {};
}

/** Some courses report, but start afresh each time. */
function mayKeep(presentation: Presentation): boolean {
  return Boolean(presentation.resume()?.lmsresume) && !detection.isBrenn;
}

const muted = (channel: ReportingChannel): ResumeStorage => ({
  ...courseStateHelper.getLMSShim(),
  setResumer: (owner) => channel.setResumer(owner),
});
