import { mixin } from '../../base/mixer.ts';
import { statuses } from '../constants.ts';
import type { Interaction } from '../questions/Interaction.ts';
import { isAnswer, type ResponseItem } from '../questions/responses.ts';
import { Chunk } from './Chunk.ts';
import { LeftAnswer } from './LeftAnswer.ts';
import {
  addNote,
  hasNote,
  notes,
  readQuestion,
  writeAnswer,
  writeResponses,
  writeResult,
} from './questionRecord.ts';

interface Result {
  AttemptCount: number;
  Status: string;
  Score: number;
}

/** Keeps what the learner has answered: a result, or the answer that they have not handed in yet. */
export interface InteractionResumable {
  /** The attempts that had been made when the learner came to the slide. */
  initialAttemptCount?: number;
  /** Where the slide has started afresh. */
  leftAnswer?: LeftAnswer;
  /** What the slide answers by itself: a list that is to be sorted, say, always has an order. */
  blank?: string;
  /**
   * The learner tries again what was wrong. This was not, and its slide has come back without the answer:
   * it stays as it is until they answer it anew.
   */
  staysRight?: boolean;
  /** What was handed in before that. It counts until the learner hands in another answer. */
  earlierResult?: Result & { record: string };
  /** The resume data know of it. They say nothing of what was not seen since the learner has started anew. */
  isKnown?: boolean;
  updateInitialAttemptCount(): void;
  /** The question was not handed in during this visit. */
  isUntouched(): boolean;
  /** What counts of the question, also while its slide starts afresh. */
  getResult(): Result;
  /** The learner can begin: what stands there now is not theirs. */
  noteBlank(): void;
  /** It is neither what the learner had left nor what the slide answers by itself. */
  isNewAnswer(responses: ResponseItem[]): boolean;
  /**
   * Gives the question the answer back that the learner had left, and says so. What they have answered
   * since takes its place.
   */
  takeBackLeftAnswer(responses: ResponseItem[]): boolean;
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
  },

  isUntouched() {
    return this.initialAttemptCount === this.prop('AttemptCount');
  },

  getResult() {
    const AttemptCount = this.prop('AttemptCount');
    if (this.earlierResult && AttemptCount === 0) return this.earlierResult;
    return { AttemptCount, Status: this.prop('Status'), Score: this.prop('Score') };
  },

  noteBlank() {
    if (!this.leftAnswer && !this.staysRight) return;
    this.blank = writeResponses(this, this.readResponses());
  },

  isNewAnswer(responses: ResponseItem[]) {
    const { blank, leftAnswer } = this;
    if (blank === undefined || responses === (leftAnswer ?? this).responses) return false;
    return isAnswer(responses) && blank !== writeResponses(this, responses);
  },

  takeBackLeftAnswer(responses: ResponseItem[]) {
    const { leftAnswer } = this;
    const isReplaced = this.isNewAnswer(responses);
    if (isReplaced) this.staysRight = false;
    if (!leftAnswer) return this.staysRight === true && this.blank !== undefined;
    if (!isReplaced) leftAnswer.giveBack(this);
    // The learner has handed in, has stayed, and thinks again.
    else if (leftAnswer.isWith(this)) {
      this.prop({ AttemptCount: 0, Status: statuses.INCOMPLETE, Score: 0 });
    }
    this.initialAttemptCount = this.prop('AttemptCount');
    return !isReplaced;
  },

  getResumeData() {
    const isAtWork = this.isUntouched() && this.getSlide().visit?.isOpen;
    const responses = isAtWork ? this.readResponses() : this.responses;
    const record = writeQuestion(this, responses);
    if (this.staysRight && !this.isNewAnswer(responses)) return addNote(record, notes.STAYS_RIGHT);
    return record && !this.prop('Viewed') ? addNote(record, notes.UNSEEN) : record;
  },

  setResumeData(text: string) {
    if (!text) return;
    this.isKnown = !hasNote(text, notes.UNSEEN);
    this.staysRight = hasNote(text, notes.STAYS_RIGHT);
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
      this.staysRight = false;
    } else setAside(this);
    this.resetPropsExcept(isAll ? ['QuestionIndex'] : ['QuestionIndex', 'LastScore']);
    this.resetResponses();
    if (isOnPage) this.updateInitialAttemptCount();
  },

  resetResponses() {
    this.responses = [];
    this.curAnswer = undefined;
  },
});

function writeQuestion(question: Interaction, responses: ResponseItem[]): string {
  const { leftAnswer, earlierResult } = question;
  if (leftAnswer && !question.isNewAnswer(responses)) return leftAnswer.record;
  if (question.prop('AttemptCount') > 0 && !leftAnswer?.isWith(question)) {
    return writeResult(question);
  }
  const answer = writeAnswer(question, responses);
  if (earlierResult) return earlierResult.record + Chunk.create(answer);
  return question.prop('Viewed') || responses.length > 0 ? answer : '';
}

/** The slide starts afresh. What the learner has answered there stands until they answer anew. */
function setAside(question: Interaction): void {
  const { leftAnswer, responses } = question;
  const isHandedIn = question.prop('AttemptCount') > 0;
  if (isHandedIn) {
    question.earlierResult = { ...question.getResult(), record: writeResult(question) };
  }
  // It has started afresh before, and there was no answer since.
  const isWaiting = leftAnswer && !leftAnswer.isWith(question);
  if (isWaiting && !question.isNewAnswer(responses)) return;
  question.leftAnswer = undefined;
  question.blank = undefined;
  if (!isHandedIn && !question.hasValidResponses()) return;
  // Not yet, where the learner had closed the course on the slide.
  question.prop('Answered', true);
  question.leftAnswer = new LeftAnswer(question, writeQuestion(question, responses));
}
