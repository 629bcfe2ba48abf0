import type { ResumeSettings } from '../../../course-data/index.ts';
import { backtick, throwError, warn } from '../../base/errorManager.ts';
import { events } from '../../base/events.ts';
import { pubSub } from '../../base/pubSub.ts';
import { Deferred, isPending, type Vow } from '../../base/vow.ts';
import { detection } from '../../device/detection.ts';
import { appState } from '../appState.ts';
import type { Presentation } from '../Presentation.ts';
import type { Scene } from '../Scene.ts';
import type { Slide } from '../slide/Slide.ts';
import type { windowManager } from '../windows/windowManager.ts';
import { Chunk } from './Chunk.ts';
import { courseStateHelper } from './courseStateHelper.ts';
import type { ResumeStorage } from './resumeStorage.ts';
import { readResumeString, writeResumeString } from './resumeString.ts';
import { shortenResumeString } from './shortenResumeString.ts';
import { needsStartOverlay } from './startOverlay.ts';
import { onePerGroup, ViewedContent } from './ViewedContent.ts';
import { readWindows, type StoredWindow, writeWindows } from './windowsRecord.ts';

type WindowManager = typeof windowManager;
/** How the resume question ends. */
type Answer = () => void;

let presentation: Presentation;
let settings: Partial<ResumeSettings>;
/** Nothing when the launch offers no place for resume data. */
let storage: ResumeStorage | undefined;
let viewed: ViewedContent;
let windows: WindowManager | undefined;
/** A stored text was read and can be used. */
let storedText: string | undefined;
let isStorageRead: boolean;
let hasOverlay: boolean;
/** The start overlay asks whether to resume. */
let mobileStartAsPrompt: boolean;
/** The record of each scene, in a chunk. Only the scene that changed is written anew. */
let sceneResume: string[];
/** They still have the records of an earlier launch, perhaps of an earlier build. */
let restoredScenes: Scene[];

/**
 * Keeps the learner's place and work. It asks whether to go on where they were, brings that back,
 * and from then on stores the course anew whenever a slide is left.
 */
export const resumer = {
  /** Resolved when the course resumes, rejected when it starts afresh. */
  resumeDfd: new Deferred(),

  initialize(course: Presentation, needsOverlay: boolean, place?: ResumeStorage): void {
    presentation = course;
    storage = place;
    settings = course.resume() ?? {};
    viewed = new ViewedContent(course);
    windows = undefined;
    storedText = undefined;
    isStorageRead = false;
    hasOverlay = needsOverlay;
    mobileStartAsPrompt = false;
    sceneResume = course.scenes().map(() => Chunk.create(''));
    restoredScenes = [];

    resumer.resumeDfd = new Deferred().fail(() => setViewedSlides(''));
    courseStateHelper.setResumer(resumer);
    listen();
  },

  askWhetherToResume(): Vow {
    if (resumer.isResumable()) readStorage();
    else settle(reject);
    return resumer.resumeDfd.promise();
  },

  isResumable: (): boolean => storage !== undefined,

  setWindowManager(manager: WindowManager): void {
    windows = manager;
    courseStateHelper.setWindowManager(manager);
    resumeQuickly();
  },

  /** The learner's answer to the resume question. */
  applyResumeData(isResuming: boolean): void {
    pubSub.trigger(events.window.CLOSING, settings.window);
    if (isResuming) resolve();
    else reject();
  },

  /** Stores the course as it is now. Nothing is stored while the learner may still say "resume". */
  savePresentationData(...changed: Scene[]): void {
    if (!storage || isPending(resumer.resumeDfd)) return;
    for (const scene of [...changed, ...restoredScenes.splice(0)]) fileScene(scene);
    if (windows?.getCurrentWindowSlide()) store(Chunk.packData(resumer.collectResumeData()));
  },

  /**
   * Records the slides on screen as they are by now, and stores the course. Nothing on them moves,
   * and the learner goes on.
   */
  saveOpenSlides(): void {
    if (!storage || isPending(resumer.resumeDfd)) return;
    const visits = (windows?.getWindows() ?? []).flatMap(({ present }) => [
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

  collectResumeData: (): string => collect(sceneResume),

  /** To be stored where no more than so many characters are kept. */
  collectShortResumeData: (length: number): string =>
    shortenResumeString(length, presentation.getFlatSlides(), (steps, forgotten, longestText) =>
      Chunk.packData(
        collect(
          presentation.scenes().map((scene) => Chunk.create(scene.getResumeData(forgotten))),
          steps,
          longestText,
        ),
      ),
    ),

  /** An earlier launch has left something to go on from. */
  hasStoredWork: (): boolean => storedText !== undefined,

  /** The learner starts over. Links of the menu that they have opened stay marked. */
  clearResumeData(): void {
    for (const slide of presentation.getFlatSlides()) slide.startOver();
    for (const scene of presentation.scenes()) {
      scene.clearResumeData();
      fileScene(scene);
    }
    for (const window of windows?.getWindows() ?? []) window.forgetHistory();
    viewed.clearSlides();
    store('');
  },

  /** Since the page has loaded. */
  getViewedSlides: (): Slide[] => [...viewed.slides],
  /** In any launch, in the order of the first view. */
  getTotalViewedSlides: (): Slide[] => [...viewed.allSlides],
  getUniqueViewedSlides: (): Slide[] => onePerGroup(viewed.slides),
  getUniqueTotalSlides: (): Slide[] => onePerGroup(viewed.allSlides),
};

// The question whether to resume

function readStorage(): void {
  storage?.setResumer(resumer);
  storage?.getItem(settings.id ?? '').done((text) => {
    isStorageRead = true;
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
const isLearnerAsked = (): boolean => Boolean(settings.prompt) && !courseStateHelper.hasData;

/** The classic theme asks on a slide of the course, all others on the start overlay. */
function askLearner(): void {
  if (!detection.isClassic) {
    mobileStartAsPrompt = true;
    settle(resolve);
    return;
  }
  appState.getAppCompletePromise().done(() => {
    pubSub.trigger(events.request.NEXT_SLIDE, settings.slideId, settings.window);
  });
}

/**
 * Without a question, as soon as there is a window to bring the slides into. It announces itself while
 * the page is being drawn, which must come to its end first.
 */
function resumeQuickly(): void {
  if (!windows || !isStorageRead || storedText === undefined || isLearnerAsked()) return;
  appState.getAppCompletePromise().done(() => settle(resolve));
}

/** Where the browser wants a gesture first, or the learner is asked, the start overlay answers. */
function settle(answer: Answer): void {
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
  if (storedText !== undefined) windows?.restoreWindows(restoreCourse(storedText));
  resumer.resumeDfd.resolve();
  pubSub.trigger(events.resume.SET_DATA, [...viewed.allSlides], [...viewed.links.keys()]);
}

function reject(): void {
  if (!isPending(resumer.resumeDfd)) return;
  resumer.resumeDfd.reject();
  pubSub.trigger(events.resume.SET_DATA);
}

// What is kept

/** Gives the windows to open. Whatever is wrong with the text, the course starts. */
function restoreCourse(text: string): StoredWindow[] {
  try {
    const fields = readResumeString(text, presentation);
    presentation.variables().setResumeData(fields.variables);
    presentation.scenes().forEach((scene, place) => {
      const record = fields.scenes[place];
      if (!record) return;
      scene.setResumeData(record);
      sceneResume[place] = Chunk.create(record);
      restoredScenes.push(scene);
    });
    presentation.createSlideIndices();
    setViewedSlides(fields.viewedSlides);
    // The quizzes count what the learner has seen, and tell the course's result at once.
    for (const slide of presentation.getFlatSlides()) slide.restoreViewedQuestions();
    presentation.quizzes().forEach((quiz, place) => {
      quiz.setResumeData(fields.quizzes[place] ?? '');
    });
    presentation.timers().forEach((timer, place) => {
      timer.setResumeData(fields.timers[place] ?? '');
    });
    viewed.readLinks(fields.viewedLinks);
    return readWindows(fields.windows, presentation.display().windows());
  } catch (error) {
    throwError('resumer', 'restoreCourse', 'not all came back, the course starts anyway:', error);
    return [];
  }
}

function collect(scenes: readonly string[], steps?: number, longestText?: number): string {
  const fields = {
    viewedSlides: viewed.writeSlides(),
    windows: writeWindows(windows?.getWindows() ?? [], presentation.display().windows(), steps),
    viewedLinks: viewed.writeLinks(),
  };
  return writeResumeString(fields, scenes, presentation, longestText);
}

function setViewedSlides(text: string): void {
  for (const slide of viewed.readSlides(text)) {
    presentation.scoring().incrementViewed(slide);
    slide.prop('Viewed', true);
  }
}

function fileScene(scene: Scene): void {
  sceneResume[scene.index()] = Chunk.create(scene.getResumeData());
}

function store(text: string): void {
  storage?.setItem(settings.id ?? '', text);
}

function listen(): void {
  pubSub.on({
    [events.slide.VIEWED]: (slide) => viewed.addSlide(slide),
    [events.actionlink.EVENT]: (linkId) => viewed.addLink(linkId),
  });
}
