import type { BaseModel } from '../../base/BaseModel.ts';
import { events } from '../../base/events.ts';
import { mixin } from '../../base/mixer.ts';
import { pubSub } from '../../base/pubSub.ts';

/**
 * For a model that can't tell yet how it stands. It hands on the record that it was given: the
 * learner may have earned it with another version of the player, and may go back to that one.
 */
export interface RecordHolder {
  /** What it writes as long as it was given nothing. */
  emptyRecord: string;
  givenRecord?: string;
  getResumeData(): string;
  setResumeData(text: string): void;
  clearResumeData(): void;
}

export const recordHolder = mixin<BaseModel & RecordHolder>({
  init() {
    this.listenTo(pubSub, events.player.RESET, this.clearResumeData);
  },

  getResumeData() {
    return this.givenRecord || this.emptyRecord;
  },

  setResumeData(text: string) {
    this.givenRecord = text;
  },

  clearResumeData() {
    this.givenRecord = undefined;
  },
});
