import { mixin } from '../../base/mixer.ts';
import type { SlideObject } from '../objects/SlideObject.ts';
import { Chunk } from '../resumeText/Chunk.ts';
import { writeFields } from '../resumeText/fields.ts';
import { getResumeableFilter } from '../resumeText/isResumable.ts';
import { handOut, RecordReader } from '../resumeText/RecordReader.ts';
import type { SlideLayer } from '../slide/SlideLayer.ts';
import type { ResumeOptions } from '../variables/propertizable.ts';
import { UNTOUCHED } from './objectRecord.ts';
import { readWait, writeWait } from './waitRecord.ts';

/**
 * Comes back as the learner left it. The slide records its base layer itself; any other layer has
 * a record of its own.
 */
export interface SlideLayerResumable {
  /** As of the last time that the slide was recorded. */
  resumeData?: string;
  /** What it was given to go on from. */
  givenRecord?: string;
  /** As of then: how far the learner has seen it, unless its own record tells. */
  reachedTime?: string;
  shouldResume(): boolean;
  buildResumeData(isForced?: boolean): void;
  getResumeData(): string;
  getRecordedObjects(isForced?: boolean): SlideObject[];
  getObjectsResumeData(isForced?: boolean): string;
  setObjectsResumeData(text: string, isForced?: boolean): void;
  setResumeData(text: string, isForced?: boolean): void;
  /** Its objects and variables are as its record says, whatever cues have run since. */
  restoreObjects(isForced?: boolean): void;
  applyResumeData(): void;
  resetResume(): void;
  /** Everything on the layer goes back to its start. */
  resetBeforeView(): void;
  clearResumeData(): void;
}

export const slideLayerResumable = mixin<SlideLayer>({
  shouldResume() {
    return this.resume() === true && this.getSlide().resume() === true;
  },

  buildResumeData(isForced = false) {
    const isRecorded = !this.isBaseLayer() && (this.resume() || (isForced && this.isOpen));
    const hasRecord = isRecorded && (this.isViewed() || isTouched(this, isForced));
    this.resumeData = hasRecord ? write(this, isForced) : undefined;
    const reached = Chunk.toSignedString64(this.timeline().reachedTime());
    this.reachedTime = reached === timeIn(this.resumeData) ? '' : reached;
  },

  getResumeData() {
    return this.resumeData ?? '';
  },

  getRecordedObjects(isForced?: boolean) {
    return this.objectIndex.filter(getResumeableFilter(isForced));
  },

  getObjectsResumeData(isForced?: boolean) {
    return this.getRecordedObjects(isForced)
      .map((object) => Chunk.create(object.getResumeData()))
      .join('');
  },

  setObjectsResumeData(text: string, isForced?: boolean) {
    handOut(text, this.getRecordedObjects(isForced), (object, record) =>
      object.setResumeData(record),
    );
  },

  setResumeData(text: string, isForced = false) {
    this.givenRecord = text;
    if (!text || !(isForced || this.shouldResume())) return;
    const [time = '', , sounds = '', , closed, wait = ''] = new RecordReader(text).chunks();
    this.wasForcedResumed = isForced;
    if (time) {
      this.setAsViewed();
      const wishes = this.timeline().setResumeData(time);
      // Nobody is led away by a layer that is closed: one that wants it plays again when it opens.
      if (wishes.some(({ isDeparture }) => isDeparture)) this.timeline().resetResume();
      this.audiolib().setResumeData(sounds, isForced);
      if (closed) this.hasClosedItself = true;
    }
    this.restoreObjects(isForced);
    if (this.isShowable) readWait(this, wait);
  },

  restoreObjects(isForced = false) {
    if (!this.givenRecord || !(isForced || this.shouldResume())) return;
    const [, objects = '', , variables = ''] = new RecordReader(this.givenRecord).chunks();
    this.variables().restore(variables);
    this.setObjectsResumeData(objects, isForced);
  },

  applyResumeData() {
    this.setResumeData(this.getResumeData());
  },

  resetResume() {
    this.resumeData = undefined;
    this.resetBeforeView();
  },

  resetBeforeView() {
    this.timeline().resetResume();
    this.variables().resetValues();
    this.resetProps();
    this.audiolib().resetBeforeView();
    this.releaseFilms();
    this.freeTimeline();
    for (const object of this.objDecendants) object.resetResume();
    this.getSlide().overlookChanges(this);
  },

  clearResumeData() {
    this.givenRecord = undefined;
    this.viewed = false;
    this.freeTimeline();
  },

  onBeforeResumeBuilt(options: ResumeOptions) {
    for (const object of this.objects()) object.prepareResumeData(options);
  },

  /** Left for good, unless the learner stays: a base layer's timeline is its slide's concern. */
  onAfterResumeBuilt(retainState?: boolean) {
    if (!retainState && this.shownInCurrentView) this.timeline().silentReset();
  },
});

/** Where the timeline stood, in digits. */
export const timeIn = (record?: string): string => new Chunk(record).encodedString;

/** The learner has not opened it yet, but something on it is not as at the start. */
const isTouched = (layer: SlideLayer, isForced: boolean): boolean =>
  layer.variables().shouldGetResumeData() ||
  layer.getRecordedObjects(isForced).some((object) => object.getResumeData() !== UNTOUCHED);

/** Without a time when it has never played. */
function write(layer: SlideLayer, isForced: boolean): string {
  const fields = [
    layer.isViewed() ? layer.timeline().getResumeData() : '',
    layer.getObjectsResumeData(isForced),
    layer.audiolib().getResumeData(isForced),
    layer.variables().getResumeDataOrReturn(''),
  ];
  const lateFields = [layer.hasClosedItself ? '1' : '', layer.isOpen ? writeWait(layer) : ''];
  return writeFields(fields, lateFields);
}
