import type { Held } from '../../base/Model.ts';
import { mixin } from '../../base/mixer.ts';
import type { Interaction } from '../questions/Interaction.ts';
import { Chunk } from '../resumeText/Chunk.ts';
import { hasNote, notes, readQuestion } from './questionRecord.ts';
import { Standing } from './Standing.ts';

type Props = Held<Interaction['playerProps']>;

/** Keeps what the learner has answered: a result, or the answer that they have not handed in yet. */
export interface InteractionResumable {
  /** The learner has not handed it in since they came to the slide. */
  isUntouched?: boolean;
  standing: Standing;
  /** The resume data know of it. They say nothing of what was not seen since the learner has started anew. */
  isKnown?: boolean;
  /** What counts of the question, also while its slide starts afresh. */
  getResult(): Pick<Props, 'AttemptCount' | 'Status' | 'Score'>;
  getResumeData(): string;
  setResumeData(text: string): void;
  reset(): void;
  /** On a new visit the points of the last one stay. */
  resetResume(): void;
  resetResponses(): void;
}

export const interactionResumable = mixin<Interaction>({
  init() {
    this.standing = new Standing(this);
  },

  getResult() {
    const { attributes } = this.playerProps;
    const { AttemptCount, Status, Score } =
      (attributes.AttemptCount === 0 && this.standing.handedIn?.props) || attributes;
    return { AttemptCount, Status, Score };
  },

  getResumeData() {
    const isAtWork = this.isUntouched && this.getSlide().visit?.isOpen;
    return this.standing.write(isAtWork ? this.readResponses() : this.responses);
  },

  setResumeData(text: string) {
    if (!text) return;
    this.isKnown = !hasNote(text, notes.UNSEEN);
    this.standing = new Standing(this);
    this.standing.stays = hasNote(text, notes.STAYS);
    const newer = new Chunk(readQuestion(this, text)).encodedString;
    if (!newer) return;
    this.resetResume();
    readQuestion(this, newer);
    // The question has what was left.
    this.standing.left = undefined;
  },

  reset() {
    this.lastAttempt = undefined;
    this.standing = new Standing(this);
    this.prop('LastScore', 0);
    empty(this);
  },

  resetResume() {
    this.standing.setAside();
    empty(this);
  },

  resetResponses() {
    this.responses = [];
    this.curAnswer = undefined;
  },
});

function empty(question: Interaction): void {
  question.resetPropsExcept(['QuestionIndex', 'LastScore']);
  question.resetResponses();
  // What lies aside is to be taken back, also before the learner sees the slide.
  if (question.standing.left || question.getSlide().visit?.isOnPage) question.isUntouched = true;
}
