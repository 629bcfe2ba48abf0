import { backtick, throwError, warn } from '../../base/errorManager.ts';
import { events } from '../../base/events.ts';
import { mixin } from '../../base/mixer.ts';
import { stripPlayer } from '../../base/utils.ts';
import { clearHitStates } from '../objects/collisionMap.ts';
import { Chunk } from '../resumeText/Chunk.ts';
import { FrameControls } from '../slide/FrameControls.ts';
import type { Slide } from '../slide/Slide.ts';
import type { ResumeOptions } from '../variables/propertizable.ts';
import { courseStateHelper } from './courseStateHelper.ts';
import { readMotions } from './motionsRecord.ts';
import type { SceneOrDrawResumable } from './sceneOrDrawResumable.ts';
import { fitsView, readResults, readView, writeResults, writeView } from './slideRecord.ts';

interface PendingView {
  record: string;
  isForced: boolean;
}

/**
 * Comes back as the learner left it. A slide that starts afresh on each visit keeps its results
 * all the same: what was answered, and which timelines have come to their end.
 */
export interface SlideResumable {
  resumeData?: string;
  /** What waits for the slide to be shown: how it looked. */
  pendingView?: PendingView;
  /** Slides that were recorded later have a higher number. */
  recordedAt?: number;
  /** The learner has started over while the slide was still there. It leaves without a trace. */
  isForgotten?: boolean;
  /** The learner had been here before they started over, and has not since. */
  isPast?: boolean;
  buildResumeData(isForced?: boolean): void;
  getResumeData(): string;
  setResumeData(text: string, marksViewed?: boolean, isForced?: boolean): void;
  /** For the slide's view, when it has mounted. */
  applyResumeData(): void;
  /** Whatever was to come back is in place. */
  endResume(): void;
  /** For the slide's window, when the slide is about to be shown in it. */
  resetBeforeView(): void;
  clearResumeData(): void;
  /** The learner starts over: for them the slide is new. */
  startOver(): void;
  /** A question of the slide has been evaluated. */
  updateInteractionData(): void;
}

const report = throwError('slideResumable')('applyResumeData');
let recordCount = 0;

export const slideResumable = mixin<Slide>({
  buildResumeData(isForced = false) {
    // Without its file the slide has nothing to tell, and what is known of it stays.
    if (!this.isLoaded()) return;
    const isKept = this.viewed && !this.isForgotten;
    const hasView = isForced || this.resume() === true;
    const view = isKept && hasView ? writeView(this, isForced) : '';
    keep(this, isKept ? Chunk.create(writeResults(this)) + view : '', isForced);
  },

  getResumeData() {
    return this.resumeData ?? '';
  },

  setResumeData(text: string, marksViewed = true, isForced = false) {
    keep(this, text, isForced);
    if (!text) return;
    readResults(this, new Chunk(text).encodedString);
    // Results alone may be those of a slide that was never seen, and handed in with the rest.
    if (marksViewed && this.pendingView) this.markAsViewed();
  },

  applyResumeData() {
    const slideId = stripPlayer(this.absoluteId ?? '');
    const hostRecord = courseStateHelper.getSlideStateData(slideId);
    if (hostRecord !== undefined) {
      courseStateHelper.clearSlideStateData(slideId);
      this.setResumeData(hostRecord, false, true);
    }
    const { pendingView } = this;
    this.pendingView = undefined;
    if (pendingView) comeBack(this, pendingView);
    this.endResume();
    // The learner may have left with a press on an object, which is recorded as under the pointer.
    for (const object of this.getBaseLayer().objectIndex) {
      if (object.prop('MouseOver')) object.askView('catchUpWithPointer');
    }
  },

  endResume() {
    for (const question of this.interactions()) question.isUntouched = true;
    this.trigger(events.resume.COMPLETE);
  },

  resetBeforeView() {
    const layers = this.slideLayers();
    const wasShown = this.viewed || this.isPast;
    this.isForgotten = false;
    this.isPast = false;
    this.frameControls = new FrameControls(this);
    if (this.visit) this.visit.hasBegun = false;
    if (wasShown) {
      clearHitStates(this);
      this.resetPropsExcept(['WindowId', 'Viewed']);
      this.variables().resetValues();
      layers.hideAllHideableLayers();
      layers.resetActiveLayers();
      for (const layer of layers) layer.resetResume();
    }
    for (const question of this.interactions()) {
      if (!this.resume()) question.resetResume();
      // It has its answer, and the slide has yet to show it.
      else question.isUntouched = false;
    }
    this.resetCurrentTimeline();
    this.overlookChanges(this);
  },

  /** Its layers stay open until the slide is shown anew: that closes what it finds open. */
  clearResumeData() {
    keep(this, '');
    this.isForgotten = true;
    for (const layer of this.slideLayers()) layer.clearResumeData();
  },

  startOver() {
    this.clearResumeData();
    this.layerTimelinesCompleted = [];
    this.isPast ||= this.viewed;
    this.prop('Viewed', false);
  },

  updateInteractionData() {
    if (!this.hasInteractions()) return;
    const { remainder } = new Chunk(this.getResumeData());
    keep(this, Chunk.create(writeResults(this)) + remainder);
  },

  onBeforeResumeBuilt(options: ResumeOptions) {
    for (const layer of this.slideLayers()) layer.prepareResumeData(options);
  },

  onAfterResumeBuilt(retainState?: boolean) {
    this.recordedAt = ++recordCount;
    const owner = this.getSceneOrDraw() as Partial<SceneOrDrawResumable> | undefined;
    owner?.saveSlideData?.(this);
    if (!retainState) this.getBaseLayer()?.timeline().silentReset();
  },
});

function comeBack(slide: Slide, { record, isForced }: PendingView): void {
  const name = backtick(slide.absoluteId);
  if (!fitsView(slide, record, isForced)) {
    const words = 'starts afresh: it has other objects than when the learner left it';
    warn('slideResumable', 'applyResumeData', name, words);
    for (const question of slide.interactions()) question.resetResume();
    return;
  }
  let motions = '';
  try {
    motions = readView(slide, record, isForced);
  } catch (error) {
    report(name, 'comes back only in part:', error);
  }
  slide.trigger(events.resume.APPLIED);
  slide.visit?.endings.push(...readMotions(slide, motions));
  slide.overlookChanges(slide);
}

function keep(slide: Slide, text: string, isForced = false): void {
  const { remainder } = new Chunk(text);
  const hasView = remainder !== '' && (isForced || slide.resume() === true);
  slide.resumeData = text;
  slide.pendingView = hasView ? { record: remainder, isForced } : undefined;
}
