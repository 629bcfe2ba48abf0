import { events } from '../../../../helpers/events.ts';
import { mixin } from '../../../../helpers/mixer.ts';
import { clearHitStates } from '../../helpers/collisionMap.ts';
import type { Slide } from '../../Slide.ts';
import type { ResumeOptions } from '../propertizable.ts';
import type { SceneOrDrawResumable } from './sceneOrDrawResumable.ts';

/**
 * Comes back as the learner left it. Records are not built yet: a slide can be reset, and what it
 * is given to remember stays as it is.
 */
export interface SlideResumable {
  resumeData?: string;
  getResumeData(): string;
  setResumeData(text: string, marksViewed?: boolean, isForced?: boolean): void;
  /** For the slide's view, when it has mounted. */
  applyResumeData(): void;
  /** For the slide's window, when the slide is about to be shown in it. */
  resetBeforeView(): void;
  resetResume(): void;
  clearResumeData(): void;
  /** A question of the slide has been evaluated. */
  updateInteractionData(): void;
}

export const slideResumable = mixin<Slide>({
  getResumeData() {
    return this.resumeData ?? '';
  },

  setResumeData(text: string) {
    this.resumeData = text;
  },

  applyResumeData() {
    this.trigger(events.resume.COMPLETE);
  },

  resetBeforeView() {
    const layers = this.slideLayers();
    if (this.viewed) {
      clearHitStates(this.id ?? '');
      this.resetPropsExcept(['WindowId']);
      this.variables().resetValues();
      layers.hideAllHideableLayers();
      layers.resetActiveLayers();
      for (const layer of layers) layer.resetResume();
    }
    if (!this.resume()) for (const question of this.interactions()) question.resetResume();
    this.resetCurrentTimeline();
  },

  resetResume() {
    this.resumeData = undefined;
    this.layerTimelinesCompleted = [];
  },

  clearResumeData() {
    this.resumeData = undefined;
    for (const layer of this.slideLayers()) layer.clearResumeData();
    this.slideLayers().resetActiveLayers();
  },

  updateInteractionData() {},

  onBeforeResumeBuilt(options: ResumeOptions) {
    for (const layer of this.slideLayers()) layer.prepareResumeData(options);
  },

  onAfterResumeBuilt(retainState?: boolean) {
    const owner = this.getSceneOrDraw() as Partial<SceneOrDrawResumable> | undefined;
    owner?.saveSlideData?.(this);
    if (!retainState) this.getBaseLayer()?.timeline().silentReset();
  },
});
