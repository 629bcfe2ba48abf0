import { mixin } from '../../../../helpers/mixer.ts';
import type { SlideObject } from '../../SlideObject.ts';
import type { ResumeOptions } from '../propertizable.ts';

/**
 * Comes back as the learner left it. Records are not built yet: an object can be reset, and what
 * it is given to remember stays empty.
 */
export interface SlideObjectResumable {
  resumeData?: string;
  shouldResume(): boolean;
  getResumeData(): string;
  getFullResumeData(isForced?: boolean): string;
  setResumeData(text: string): void;
  /** Takes the state and the variables from the record, and nothing else. */
  setResumeDataLimited(text: string): void;
  /** Applies once more what the last record said of the properties. */
  forceUpdateResume(): void;
  resetResume(): void;
  resetObjectBeforeResume(isLimited?: boolean): void;
}

export const slideObjectResumable = mixin<SlideObject>({
  shouldResume() {
    return this.resume() === true && this.getLayer().shouldResume();
  },

  getResumeData() {
    return this.resumeData ?? '';
  },

  getFullResumeData() {
    return this.getResumeData();
  },

  setResumeData(text: string) {
    this.resumeData = text;
  },

  setResumeDataLimited() {},

  forceUpdateResume() {
    if (this.resumedProps) this.prop(this.resumedProps);
  },

  resetResume() {
    this.resumeData = undefined;
    this.resumedProps = undefined;
    this.resetObjectBeforeResume();
  },

  resetObjectBeforeResume(isLimited = false) {
    this.variables().resetValues();
    if (isLimited) return;
    this.lastToggle = undefined;
    this.hiding = false;
    this.trigger('resume:reset');
    if (this.isTweenable()) this.trigger('killAnimations');
    this.resetPropsExcept(['updateGifOnShow']);
  },

  onBeforeResumeBuilt(options: ResumeOptions) {
    for (const child of this.getChildren()) (child as SlideObject).prepareResumeData(options);
  },

  onAfterResumeBuilt(retainState?: boolean) {
    if (!retainState) this.prop('updateGifOnShow', true);
  },
});
