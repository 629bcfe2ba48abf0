import type { Vow } from '../../base/vow.ts';
import { detection } from '../../device/detection.ts';
import type { Presentation } from '../Presentation.ts';
import type { Interaction } from '../questions/Interaction.ts';
import type { Quiz } from '../questions/Quiz.ts';
import type { Scoring } from '../questions/Scoring.ts';
import type { Slide } from '../slide/Slide.ts';
import { courseStateHelper } from './courseStateHelper.ts';
import { localStorageHelper } from './localStorageHelper.ts';
import type { resumer } from './resumer.ts';

/** Keeps the resume data of one course. */
export interface ResumeStorage {
  setResumer(owner: typeof resumer): void;
  /** The stored text, or nothing. */
  getItem(id: string): Vow<[string?]>;
  setItem(id: string, text: string): void;
}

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
  /** Ends the session with the LMS. */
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
