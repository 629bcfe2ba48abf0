import { mixin } from '../../base/mixer.ts';
import type { Interaction } from '../questions/Interaction.ts';
import { readQuestion, writeQuestion } from './questionRecord.ts';

/** Keeps what the learner has answered: a result, or the answer that they have not handed in yet. */
export interface InteractionResumable {
  /** The attempts that had been made when the learner came to the slide. */
  initialAttemptCount?: number;
  /** The answers were collected as the learner left, and count as they are. */
  isBuiltOnExit?: boolean;
  updateInitialAttemptCount(): void;
  /** The question was not handed in during this visit. */
  isUntouched(): boolean;
  getResumeData(): string;
  setResumeData(text: string): void;
  reset(): void;
  /** On a new visit the points of the last one stay. */
  resetResume(isAll?: boolean): void;
  resetResponses(): void;
}

export const interactionResumable = mixin<Interaction>({
  updateInitialAttemptCount() {
    this.initialAttemptCount = this.prop('AttemptCount');
    this.isBuiltOnExit = false;
  },

  isUntouched() {
    return this.initialAttemptCount === this.prop('AttemptCount');
  },

  getResumeData() {
    if (this.isUntouched() && !this.isBuiltOnExit) this.buildResponses();
    return writeQuestion(this);
  },

  setResumeData(text: string) {
    if (text) readQuestion(this, text);
  },

  reset() {
    this.lastAttempt = undefined;
    this.resetResume(true);
  },

  resetResume(isAll = false) {
    this.resetPropsExcept(isAll ? [] : ['LastScore']);
    this.resetResponses();
  },

  resetResponses() {
    this.responses = [];
    this.curAnswer = undefined;
  },
});
