import type { ActionLink, ResumeSettings } from '../../../course-data/index.ts';
import type { Presentation } from '../../models/presentation/Presentation.ts';
import type { Scene } from '../../models/presentation/Scene.ts';
import type { Slide } from '../../models/presentation/Slide.ts';
import { appState } from '../appState.ts';
import { warn } from '../errorManager.ts';
import { events } from '../events.ts';
import { pubSub } from '../pubSub.ts';
import { Deferred, isPending, type Vow } from '../vow.ts';
import type { windowManager } from '../windowManager.ts';
import { Chunk } from './Chunk.ts';
import { courseStateHelper } from './courseStateHelper.ts';
import { forwardCourseEvents } from './forwardCourseEvents.ts';
import { type Choice, chooseStorage } from './reportingChannel.ts';
import { readResumeString, writeResumeString } from './resumeString.ts';
import { needsStartOverlay } from './startOverlay.ts';
import {
  numbersIn,
  onePerGroup,
  readViewedSlides,
  writePositions,
  writeViewedSlides,
} from './viewedSlides.ts';
import { readWindows, writeWindows } from './windowsRecord.ts';

type WindowManager = typeof windowManager;
/** How the resume question ends. */
type Answer = () => void;

const NO_SCENE_RECORD = Chunk.create('');

let presentation: Presentation;
let settings: Partial<ResumeSettings> = {};
let choice: Choice = {};
let windows: WindowManager | undefined;
/** A stored text was read and can be used. */
let storedText: string | undefined;
let isStorageRead = false;
let hasOverlay = false;
/** The start overlay asks whether to resume. */
let mobileStartAsPrompt = false;
let sceneResume: string[] = [];
/** In this launch, and in any. */
const viewedSlides = new Set<Slide>();
const totalViewedSlides = new Set<Slide>();
/** Menu links that the learner has opened, with their positions in the course's list. */
const viewedActionLinks = new Map<string, number>();
let courseStartTime: number | undefined;

/**
 * Keeps the learner's place and work. It asks whether to go on where they were, brings that back,
 * and from then on stores the course anew whenever a slide is left.
 */
export const resumer = {
  /** Resolved when the course resumes, rejected when it starts afresh. */
  resumeDfd: new Deferred(),

  initialize(course: Presentation, needsOverlay: boolean): Vow {
    presentation = course;
    settings = course.resume() ?? {};
    hasOverlay = needsOverlay;
    resumer.resumeDfd = new Deferred().fail(() => setViewedSlides(''));
    choice = chooseStorage(course);
    sceneResume = course.scenes().map(() => NO_SCENE_RECORD);
    pubSub.on(events.player.CLOSING, closePlayer);
    listen();
    if (choice.channel) forwardCourseEvents(choice.channel);
    if (resumer.isResumable()) readStorage();
    else settle(reject);
    return resumer.resumeDfd.promise();
  },

  isResumable: (): boolean => choice.storage !== undefined,

  setWindowManager(manager: WindowManager): void {
    windows = manager;
    resumeQuickly();
  },

  /** The learner's answer to the prompt slide. */
  applyResumeData(isResuming: boolean): void {
    pubSub.trigger(events.window.CLOSING, settings.window);
    if (isResuming) resolve();
    else reject();
  },

  /** Stores the course as it is now. Nothing is stored while the learner may still say "resume". */
  savePresentationData(scene?: Scene): void {
    if (!choice.storage || isPending(resumer.resumeDfd)) return;
    if (scene) sceneResume[scene.index()] = Chunk.create(scene.getResumeData());
    if (!windows?.getCurrentWindowSlide()) return;
    choice.storage.setItem(settings.id ?? '', Chunk.packData(resumer.collectResumeData()));
  },

  collectResumeData(): string {
    const fields = {
      viewedSlides: writeViewedSlides(totalViewedSlides),
      windows: writeWindows(windows?.getWindows() ?? [], presentation.display().windows()),
      scenes: sceneResume,
      viewedLinks: writePositions(viewedActionLinks.values()),
    };
    return writeResumeString(fields, presentation);
  },

  /** The learner starts over. Menu links that they have opened stay marked. */
  clearResumeData(): void {
    for (const slide of presentation.getFlatSlides()) slide.clearResumeData();
    for (const scene of presentation.scenes()) {
      scene.clearResumeData();
      sceneResume[scene.index()] = Chunk.create(scene.getResumeData());
    }
    viewedSlides.clear();
    totalViewedSlides.clear();
    choice.storage?.setItem(settings.id ?? '', '');
  },

  courseStarted(isResumed: boolean): void {
    courseStartTime = Date.now();
    choice.channel?.courseStarted(isResumed);
  },

  /** Milliseconds since the course started. */
  getCourseTime: (): number => (courseStartTime === undefined ? 0 : Date.now() - courseStartTime),

  getUniqueViewedSlides: (): Slide[] => onePerGroup(viewedSlides),
  getUniqueTotalSlides: (): Slide[] => onePerGroup(totalViewedSlides),
};

function resolve(): void {
  if (!isPending(resumer.resumeDfd)) return;
  // Before anyone else hears of it, so that the course is back when they do.
  if (storedText !== undefined) applyResumeString(storedText);
  resumer.resumeDfd.resolve();
  pubSub.trigger(events.resume.SET_DATA, [...totalViewedSlides], [...viewedActionLinks.keys()]);
}

function reject(): void {
  if (!isPending(resumer.resumeDfd)) return;
  resumer.resumeDfd.reject();
  pubSub.trigger(events.resume.SET_DATA);
}

function readStorage(): void {
  choice.storage?.setResumer(resumer);
  choice.storage?.getItem(settings.id ?? '').done((text) => {
    isStorageRead = true;
    storedText = unpack(courseStateHelper.hasData ? courseStateHelper.resumeData : text);
    if (storedText === undefined) settle(reject);
    else if (settings.prompt && !courseStateHelper.hasData) askLearner();
    else resumeQuickly();
  });
}

/** A text that was cut off on its way says so by its length, and is of no use at all. */
function unpack(text: string | undefined): string | undefined {
  if (!text) return undefined;
  const length = new Chunk(text);
  if (length.getUnsignedValue() === length.remainder.length) return length.remainder;
  warn('resumer', 'processResumeData', 'the data is the incorrect length, resume not attempted');
  return undefined;
}

function askLearner(): void {
  if (globalThis.globals?.themeName !== 'classic') {
    mobileStartAsPrompt = true;
    settle(resolve);
    return;
  }
  appState.getAppCompletePromise().done(() => {
    pubSub.trigger(events.request.NEXT_SLIDE, settings.slideId, settings.window);
  });
}

/** Without a question, as soon as there is a window to bring the slides into. */
function resumeQuickly(): void {
  const isAsking = settings.prompt && !courseStateHelper.hasData;
  if (windows && isStorageRead && storedText !== undefined && !isAsking) settle(resolve);
}

/** Where the browser wants a gesture first, or the learner is asked, the start overlay comes in between. */
function settle(answer: Answer): void {
  if (!needsStartOverlay({ hasOverlay, mobileStartAsPrompt, presentation })) {
    answer();
    return;
  }
  appState.getAppCompletePromise().done(() => {
    pubSub.trigger(events.request.START, { rejectDeferred: answer, mobileStartAsPrompt });
  });
}

function applyResumeString(text: string): void {
  const fields = readResumeString(text, presentation);
  presentation.scenes().forEach((scene, place) => {
    scene.setResumeData(fields.scenes[place] ?? '');
    sceneResume[place] = Chunk.create(fields.scenes[place] ?? '');
  });
  presentation.createSlideIndices();
  setViewedSlides(fields.viewedSlides);
  const links = presentation.get<ActionLink[] | undefined>('actionlinks') ?? [];
  for (const position of numbersIn(fields.viewedLinks)) {
    const link = links[position];
    if (link) viewedActionLinks.set(link.id, position);
  }
  windows?.restoreWindows(readWindows(fields.windows, presentation.display().windows()));
}

function setViewedSlides(text: string): void {
  for (const slide of readViewedSlides(text, presentation)) {
    presentation.scoring().incrementViewed(slide);
    slide.viewed = true;
    totalViewedSlides.add(slide);
  }
  presentation.getDrawPromise().done(() => {
    choice.channel?.setTotalSlides(presentation.getUniqueSlides().length);
  });
}

function listen(): void {
  pubSub.on(events.slide.VIEWED, (slide: Slide) => {
    if (slide.get('trackViews') !== true) return;
    viewedSlides.add(slide);
    totalViewedSlides.add(slide);
    choice.channel?.slideViewed(slide);
  });
  pubSub.on(events.slideWindow.CLEAR_HISTORY, () => resumer.clearResumeData());
  pubSub.on(events.actionlink.EVENT, (id: string) => {
    const links = presentation.get<ActionLink[] | undefined>('actionlinks') ?? [];
    const position = links.findIndex((link) => link.id === id);
    if (position >= 0) viewedActionLinks.set(id, position);
  });
}

function closePlayer(): void {
  if (presentation.isPreview()) pubSub.trigger(events.preview.NOTIFY, 'PREVIEW_CLOSE_WND');
  else if (choice.channel?.lmsUnload) choice.channel.lmsUnload();
  // A browser lets a page close only a window that a script has opened.
  else globalThis.top?.open('', '_self')?.close();
}
