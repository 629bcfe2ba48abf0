import { stripPlayer } from '../../base/utils.ts';
import { Deferred } from '../../base/vow.ts';
import { Chunk } from '../resumeText/Chunk.ts';
import { RecordReader } from '../resumeText/RecordReader.ts';
import type { Slide } from '../slide/Slide.ts';
import type { windowManager } from '../windows/windowManager.ts';
import type { resumer } from './resumer.ts';
import type { ResumeStorage } from './resumeStorage.ts';

interface Host {
  /** The state of a course that an outside host brings along. */
  vRestoreStateData?: string;
  /** An automation host drives the player. */
  autoGreblin?: boolean;
}

const host = globalThis as Host;
const given = new RecordReader(host.vRestoreStateData ?? '');
const resumeData = given.chunk();
const slideRecords = readSlideRecords(given.chunk());

let owner: typeof resumer | undefined;
let windows: typeof windowManager | undefined;

/** The state of the course as an outside host gives it, to go on from there, and takes it. */
export const courseStateHelper = {
  hasData: Boolean(host.vRestoreStateData),
  /** In place of the stored text. */
  resumeData,

  setResumer(courseResumer: typeof resumer): void {
    owner = courseResumer;
  },

  setWindowManager(manager: typeof windowManager): void {
    windows = manager;
  },

  getSlideStateData: (slideId: string): string | undefined => slideRecords.get(slideId),

  /** Each record is applied once. */
  clearSlideStateData(slideId: string): void {
    slideRecords.delete(slideId);
  },

  /** The course as it is now, with everything on the slides that can be seen. */
  getState(): string {
    const slides = windows?.getWindows().map((window) => window.getCurrentSlide()) ?? [];
    const records = slides.filter((slide) => slide !== undefined).map(snapshotOf);
    const course = Chunk.packData(owner?.collectResumeData() ?? '');
    return Chunk.create(course) + Chunk.create(records.join(''));
  },

  shouldShimLMS: (): boolean => Boolean(host.autoGreblin),

  /** Keeps nothing. */
  getLMSShim: (): ResumeStorage => ({
    setResumer() {},
    getItem: () => new Deferred<[string?]>().resolve().promise(),
    setItem() {},
  }),
};

function snapshotOf(slide: Slide): string {
  slide.prepareResumeData({ force: true, retainState: true, skipPostBuild: true });
  const slideId = stripPlayer(slide.absoluteId ?? '');
  return Chunk.create(slideId) + Chunk.create(slide.getResumeData());
}

/** Pairs of a slide's id and its record, up to an empty id. */
function readSlideRecords(text: string): Map<string, string> {
  const records = new Map<string, string>();
  const reader = new RecordReader(text);
  for (let slideId = reader.chunk(); slideId; slideId = reader.chunk()) {
    records.set(slideId, reader.chunk());
  }
  return records;
}
