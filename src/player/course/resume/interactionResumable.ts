import { mixin } from '../../base/mixer.ts';
import { statuses } from '../constants.ts';
import type { Interaction } from '../questions/Interaction.ts';
import { Chunk } from './Chunk.ts';
import { LeftAnswer } from './LeftAnswer.ts';
import { readQuestion, writeQuestion } from './questionRecord.ts';

interface Result {
  AttemptCount: number;
  Status: string;
  Score: number;
}

/** Keeps what the learner has answered: a result, or the answer that they have not handed in yet. */
export interface InteractionResumable {
  /** The attempts that had been made when the learner came to the slide. */
  initialAttemptCount?: number;
  /** The answers were collected as the learner left, and count as they are. */
  isBuiltOnExit?: boolean;
  /** Where the slide has started afresh. */
  leftAnswer?: LeftAnswer;
  /** What was handed in before that. It counts until the learner hands in another answer. */
  earlierResult?: Result & { record: string };
  updateInitialAttemptCount(): void;
  /** The question was not handed in during this visit. */
  isUntouched(): boolean;
  /** What counts of the question, also while its slide starts afresh. */
  getResult(): Result;
  /** The slide's answer was collected. Tells whether the one that the learner had left still stands. */
  keepsLeftAnswer(): boolean;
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

  getResult() {
    const AttemptCount = this.prop('AttemptCount');
    if (this.earlierResult && AttemptCount === 0) return this.earlierResult;
    return { AttemptCount, Status: this.prop('Status'), Score: this.prop('Score') };
  },

  keepsLeftAnswer() {
    const { leftAnswer } = this;
    if (!leftAnswer) return false;
    const isReplaced = leftAnswer.isReplaced(this);
    if (!isReplaced) leftAnswer.giveBack(this);
    // The learner has handed in, has stayed, and thinks again.
    else if (leftAnswer.isStanding) {
      leftAnswer.isStanding = false;
      this.prop({ AttemptCount: 0, Status: statuses.INCOMPLETE, Score: 0 });
    }
    this.initialAttemptCount = this.prop('AttemptCount');
    return !isReplaced;
  },

  getResumeData() {
    if (this.isUntouched() && !this.isBuiltOnExit) this.buildResponses();
    const { leftAnswer, earlierResult } = this;
    if (leftAnswer && !leftAnswer.isStanding && !leftAnswer.isReplaced(this)) {
      return leftAnswer.record;
    }
    const record = writeQuestion(this);
    if (!earlierResult || this.prop('AttemptCount') > 0) return record;
    return earlierResult.record + Chunk.create(record);
  },

  setResumeData(text: string) {
    if (!text) return;
    const newAnswer = new Chunk(readQuestion(this, text)).encodedString;
    if (newAnswer) {
      this.resetResume();
      readQuestion(this, newAnswer);
    }
    this.leftAnswer = undefined;
  },

  reset() {
    this.lastAttempt = undefined;
    this.resetResume(true);
  },

  resetResume(isAll = false) {
    const isOnPage = this.getSlide().visit?.isOnPage;
    if (isAll) {
      this.earlierResult = undefined;
      this.leftAnswer = undefined;
    } else setAside(this, isOnPage);
    this.resetPropsExcept(isAll ? ['QuestionIndex'] : ['QuestionIndex', 'LastScore']);
    this.resetResponses();
    if (isOnPage) this.updateInitialAttemptCount();
  },

  resetResponses() {
    this.responses = [];
    this.curAnswer = undefined;
  },
});

function setAside(question: Interaction, isOnPage = false): void {
  const isHandedIn = question.prop('AttemptCount') > 0;
  if (isHandedIn) {
    question.earlierResult = { ...question.getResult(), record: writeQuestion(question) };
  }
  // Started afresh twice in one visit, with no answer in between.
  if (isOnPage && question.leftAnswer?.isReplaced(question) === false) return;
  const isAnswered = isHandedIn || question.hasValidResponses();
  question.leftAnswer = isAnswered ? new LeftAnswer(question, question.getResumeData()) : undefined;
}
