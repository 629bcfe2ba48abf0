import type { ResumeSettings } from '../../../course-data/index.ts';
import { backtick, throwError, warn } from '../../base/errorManager.ts';
import { events } from '../../base/events.ts';
import { pubSub } from '../../base/pubSub.ts';
import { Deferred, isPending, type Vow } from '../../base/vow.ts';
import { detection } from '../../device/detection.ts';
import { appState } from '../appState.ts';
import { Chunk } from '../resumeText/Chunk.ts';
import type { Presentation } from '../scenes/Presentation.ts';
import type { Scene } from '../scenes/Scene.ts';
import type { Slide } from '../slide/Slide.ts';
import type { windowManager } from '../windows/windowManager.ts';
import { CourseRecord } from './CourseRecord.ts';
import { courseStateHelper } from './courseStateHelper.ts';
import type { ResumeStorage } from './resumeStorage.ts';
import { needsStartOverlay } from './startOverlay.ts';
import { onePerGroup } from './ViewedContent.ts';

type WindowManager = typeof windowManager;

let presentation: Presentation;
let record: CourseRecord;
let windows: WindowManager | undefined;
/** Nothing when the launch offers no place for resume data. */
let storage: ResumeStorage | undefined;
/** What was read there, where it can be used. */
let storedText: string | undefined;
/** Sound or video of the first slide needs the learner's gesture. */
let hasOverlay: boolean;

/**
 * Keeps the learner's place and work. It asks whether to go on where they were, brings that back,
 * and from then on stores the course anew whenever a slide is left.
 */
export const resumer = {
  /** Resolved when the course resumes, rejected when it starts afresh. */
  resumeDfd: new Deferred(),

  initialize(course: Presentation, needsOverlay: boolean, place?: ResumeStorage): void {
    presentation = course;
    record = new CourseRecord(course);
    storage = place;
    windows = undefined;
    storedText = undefined;
    hasOverlay = needsOverlay;

    resumer.resumeDfd = new Deferred();
    courseStateHelper.setResumer(resumer);
    pubSub.on({
      [events.slide.VIEWED]: (slide) => record.viewed.addSlide(slide),
      [events.actionlink.EVENT]: (linkId) => record.viewed.addLink(linkId),
    });
  },

  askWhetherToResume(): Vow {
    if (storage) readStorage(storage);
    else settle(reject);
    return resumer.resumeDfd.promise();
  },

  setWindowManager(manager: WindowManager): void {
    windows = manager;
    courseStateHelper.setWindowManager(manager);
    resumeQuickly();
  },

  /** The learner's answer to the resume question. */
  applyResumeData(isResuming: boolean): void {
    pubSub.trigger(events.window.CLOSING, settings().window);
    if (isResuming) resolve();
    else reject();
  },

  /** Stores the course as it is now. Nothing is stored while the learner may still say "resume". */
  savePresentationData(...changed: Scene[]): void {
    if (!storage || isPending(resumer.resumeDfd)) return;
    record.file(...changed);
    if (windows?.getCurrentWindowSlide()) store(Chunk.packData(resumer.collectResumeData()));
  },

  /**
   * Records the slides on screen as they are by now, and stores the course. Nothing on them moves,
   * and the learner goes on.
   */
  saveOpenSlides(): void {
    if (!storage || isPending(resumer.resumeDfd)) return;
    const visits = openWindows().flatMap(({ present }) => [
      // Until the next slide has come in, the learner may still work on the one before.
      present?.former,
      present,
    ]);
    for (const { slide, hasBegun } of visits.flatMap((visit) => visit?.withInner() ?? [])) {
      if (!hasBegun) continue;
      try {
        slide.prepareResumeData({ retainState: true });
      } catch (error) {
        const id = backtick(slide.absoluteId);
        throwError('resumer', 'saveOpenSlides', `slide ${id} keeps its last record:`, error);
      }
    }
  },

  collectResumeData: (): string => record.write(openWindows()),

  /** To be stored where no more than so many characters are kept. */
  collectShortResumeData: (length: number): string => record.writeShort(openWindows(), length),

  /** An earlier launch has left something to go on from. */
  hasStoredWork: (): boolean => storedText !== undefined,

  /** The learner starts over. */
  clearResumeData(): void {
    record.clear();
    for (const window of openWindows()) window.forgetHistory();
    store('');
  },

  /** Since the page has loaded. */
  getViewedSlides: (): Slide[] => [...record.viewed.slides],
  /** In any launch, in the order of the first view. */
  getTotalViewedSlides: (): Slide[] => [...record.viewed.allSlides],
  getUniqueViewedSlides: (): Slide[] => onePerGroup(record.viewed.slides),
  getUniqueTotalSlides: (): Slide[] => onePerGroup(record.viewed.allSlides),
};

const settings = (): Partial<ResumeSettings> => presentation.resume() ?? {};

const openWindows = () => windows?.getWindows() ?? [];

const store = (text: string) => storage?.setItem(settings().id ?? '', text);

// The question whether to resume

function readStorage(place: ResumeStorage): void {
  place.setResumer(resumer);
  place.getItem(settings().id ?? '').done((text) => {
    storedText = unpack(courseStateHelper.hasData ? courseStateHelper.resumeData : text);
    if (storedText === undefined) settle(reject);
    else if (isLearnerAsked()) askLearner();
    else resumeQuickly();
  });
}

/** A text that was cut off on its way says so by its length, and is of no use at all. */
function unpack(text: string | undefined): string | undefined {
  if (!text) return undefined;
  const length = new Chunk(text);
  const { remainder } = length;
  if (remainder && length.getUnsignedValue() === remainder.length) return remainder;
  warn('resumer', 'processResumeData', 'the data is the incorrect length, resume not attempted');
  return undefined;
}

/** A host that brings the course's state along has decided already. */
const isLearnerAsked = (): boolean => Boolean(settings().prompt) && !courseStateHelper.hasData;

/** The classic theme asks on a slide of the course, all others on the start overlay. */
function askLearner(): void {
  if (!detection.isClassic) {
    settle(resolve, true);
    return;
  }
  appState.getAppCompletePromise().done(() => {
    pubSub.trigger(events.request.NEXT_SLIDE, settings().slideId, settings().window);
  });
}

/**
 * Without a question, as soon as there is a window to bring the slides into. It announces itself while
 * the page is being drawn, which must come to its end first.
 */
function resumeQuickly(): void {
  if (!windows || storedText === undefined || isLearnerAsked()) return;
  appState.getAppCompletePromise().done(() => settle(resolve));
}

/** Where the browser wants a gesture first, or the learner is asked, the start overlay answers. */
function settle(answer: () => void, mobileStartAsPrompt = false): void {
  if (!needsStartOverlay({ hasOverlay, mobileStartAsPrompt, presentation })) {
    answer();
    return;
  }
  const isBare = detection.isClassic && detection.isDesktop;
  const request = isBare ? answer : { rejectDeferred: answer, mobileStartAsPrompt };
  appState.getAppCompletePromise().done(() => pubSub.trigger(events.request.START, request));
}

function resolve(): void {
  if (!isPending(resumer.resumeDfd)) return;
  // Before anyone else hears of it, so that the course is back when they do.
  if (storedText !== undefined) windows?.restoreWindows(record.restore(storedText));
  resumer.resumeDfd.resolve();
  pubSub.trigger(
    events.resume.SET_DATA,
    [...record.viewed.allSlides],
    [...record.viewed.links.keys()],
  );
}

function reject(): void {
  if (!isPending(resumer.resumeDfd)) return;
  resumer.resumeDfd.reject();
  pubSub.trigger(events.resume.SET_DATA);
}
