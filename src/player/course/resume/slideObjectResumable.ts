import { mixin } from '../../base/mixer.ts';
import { raiseFrontDepth } from '../objects/depths.ts';
import type { SlideObject } from '../objects/SlideObject.ts';
import type { ResumeOptions } from '../variables/propertizable.ts';
import { readObjectRecord, readStateAndVariables, writeObjectRecord } from './objectRecord.ts';

/** Comes back as the learner left it. */
export interface SlideObjectResumable {
  /** As of the last time that the slide was recorded. */
  resumeData?: string;
  shouldResume(): boolean;
  buildResumeData(isForced?: boolean): void;
  getResumeData(): string;
  getFullResumeData(isForced?: boolean): string;
  setResumeData(text: string): void;
  /** Takes the state and the variables from the record, and nothing else. */
  setResumeDataLimited(text: string): void;
  /** Applies once more what the last record said of the properties. */
  forceUpdateResume(): void;
  resetResume(): void;
  resetObjectBeforeResume(isLimited?: boolean): void;
  /** The flags that its record does without, whatever its properties say. */
  getFlagsLeftOut(): number;
}

export const slideObjectResumable = mixin<SlideObject>({
  shouldResume() {
    return this.resume() === true && !this.isKind('shufflegroup') && this.getLayer().shouldResume();
  },

  buildResumeData(isForced = false) {
    this.resumeData = isForced || this.shouldResume() ? writeObjectRecord(this) : '';
  },

  getResumeData() {
    return this.resumeData ?? '';
  },

  getFullResumeData(isForced?: boolean) {
    this.buildResumeData(isForced);
    return this.getResumeData();
  },

  setResumeData(text: string) {
    this.resumedProps = undefined;
    if (!text) return;
    // The record knows better what is on stage than the cues that have run on the way here.
    this.showFns = [];
    const props = readObjectRecord(this, text);
    if (!props.Moved || !props.TimelineControlled) dropMovement(this);
    // It leaves the stage once it has faded.
    else if (this.hiding) props.OnStage = true;
    this.resumedProps = props;
    this.forceUpdateResume();
  },

  setResumeDataLimited(text: string) {
    readStateAndVariables(this, text);
  },

  forceUpdateResume() {
    const { resumedProps } = this;
    if (!resumedProps) return;
    this.prop(resumedProps);
    if (this.prop('OnStage')) this.trigger('resume:shown');
    raiseFrontDepth(this.prop('depth'));
  },

  resetResume() {
    this.resumeData = undefined;
    this.resumedProps = undefined;
    this.resetObjectBeforeResume();
  },

  resetObjectBeforeResume(isLimited = false) {
    if (this.has('variables')) this.variables().resetValues();
    if (isLimited) return;
    this.lastToggle = undefined;
    this.hiding = false;
    this.motion = undefined;
    this.trigger('resume:reset');
    if (this.isTweenable()) this.trigger('killAnimations');
    this.reattachChild();
    this.resetPropsExcept(['updateGifOnShow']);
  },

  getFlagsLeftOut: () => 0,

  onBeforeResumeBuilt(options: ResumeOptions) {
    for (const child of this.getChildren()) (child as SlideObject).prepareResumeData(options);
  },

  onAfterResumeBuilt(retainState?: boolean) {
    if (!retainState) this.restartGif();
  },
});

/** A cue has set it moving on the way back. It was not under way when the learner left. */
export function dropMovement(object: SlideObject): void {
  object.hiding = false;
  if (object.isTweenable()) object.trigger('killAnimations');
}
