import { mixin } from '../../../../helpers/mixer.ts';
import type { SlideLayer } from '../../SlideLayer.ts';
import type { ResumeOptions } from '../propertizable.ts';

/**
 * Comes back as the learner left it. Records are not built yet: a layer can be reset, and what it
 * is given to remember stays empty.
 */
export interface SlideLayerResumable {
  resumeData?: string;
  shouldResume(): boolean;
  getResumeData(): string;
  getResumeDataOrReturn(fallback: string): string;
  setResumeData(text: string, isForced?: boolean): void;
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

  getResumeData() {
    return this.resumeData ?? '';
  },

  getResumeDataOrReturn(fallback: string) {
    return this.isViewed() ? this.getResumeData() : fallback;
  },

  setResumeData(text: string) {
    this.resumeData = text;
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
    this.baseLayerPauses.clear();
    for (const object of this.objDecendants) object.resetResume();
  },

  clearResumeData() {
    this.resumeData = undefined;
    this.viewed = false;
    this.baseLayerPauses.clear();
  },

  onBeforeResumeBuilt(options: ResumeOptions) {
    for (const object of this.objects()) object.prepareResumeData(options);
  },

  /** Left for good, unless the learner stays: a base layer's timeline is its slide's concern. */
  onAfterResumeBuilt(retainState?: boolean) {
    if (!retainState && !this.isBaseLayer() && this.rendersObjects()) this.timeline().silentReset();
  },
});
