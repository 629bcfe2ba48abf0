import { statuses } from '../constants.ts';
import type { Interaction } from '../questions/Interaction.ts';
import { isAnswer, type ResponseItem } from '../questions/responses.ts';
import { Chunk } from '../resumeText/Chunk.ts';
import { addNote, notes, writeAnswer, writeResponses, writeResult } from './questionRecord.ts';

/** The question as it was, and as it is written. */
type Kept = ReturnType<typeof keep>;

/**
 * What stands of a question until the learner answers it anew, although its slide has come back without
 * the answer: they may only be looking at it again.
 */
export class Standing {
  /** What was handed in. It counts while the question itself has no attempt. */
  handedIn?: Kept;
  /** What was left on the slide: that, or newer. It lies aside until the question has it back. */
  left?: Kept;
  /** What the slide answers by itself: a list that is to be sorted, say, always has an order. */
  private blank?: string;
  /** The learner tries again what was wrong, and this was not: not even a blank takes its place. */
  stays = false;

  constructor(private readonly question: Interaction) {}

  /** The learner can begin: what stands on the slide now is not theirs. */
  noteBlank(): void {
    const { question, left, stays } = this;
    if (left || stays) this.blank = writeResponses(question, question.readResponses());
  }

  /** The slide starts afresh. */
  setAside(): void {
    const { question, left } = this;
    const isHandedIn = question.prop('AttemptCount') > 0;
    const isNew = !left || this.isReplacedBy(question.responses);
    if (isNew && (isHandedIn || question.hasValidResponses())) {
      // Not yet, where the learner had closed the course on the slide.
      question.prop('Answered', true);
      this.left = keep(question, this.writeQuestion(question.responses));
      if (isHandedIn) this.handedIn = this.left;
    }
    this.blank = undefined;
  }

  /** Gives the question back what was left, and says so, unless the learner has answered anew. */
  takeBack(responses: ResponseItem[]): boolean {
    const { question, left } = this;
    const isReplaced = this.isReplacedBy(responses);
    if (isReplaced) this.stays = false;
    if (!left) return this.stays && this.blank !== undefined;
    if (isReplaced) question.prop({ AttemptCount: 0, Status: statuses.INCOMPLETE, Score: 0 });
    else {
      question.responses = left.responses;
      question.curAnswer = left.curAnswer;
      question.prop(left.props);
    }
    return !isReplaced;
  }

  /** For the resume text. The responses are what the slide shows by now. */
  write(responses: ResponseItem[]): string {
    const { question, left, stays } = this;
    const isReplaced = this.isReplacedBy(responses);
    const record = left && !isReplaced ? left.record : this.writeQuestion(responses);
    if (stays && !isReplaced) return addNote(record, notes.STAYS);
    return record && !question.prop('Viewed') ? addNote(record, notes.UNSEEN) : record;
  }

  /** It is neither what the learner had left nor what the slide answers by itself. */
  private isReplacedBy(responses: ResponseItem[]): boolean {
    const { question, left, blank } = this;
    if (blank === undefined || responses === (left ?? question).responses) return false;
    return isAnswer(responses) && blank !== writeResponses(question, responses);
  }

  private writeQuestion(responses: ResponseItem[]): string {
    const { question, handedIn, left } = this;
    // Otherwise these are newer than what the question has.
    if (question.prop('AttemptCount') > 0 && !left) return writeResult(question);
    const answer = writeAnswer(question, responses);
    if (handedIn) return handedIn.record + Chunk.create(answer);
    return question.prop('Viewed') || responses.length > 0 ? answer : '';
  }
}

/** Whether it was seen, and its place in the quiz, may be otherwise when it is given back. */
function keep({ responses, curAnswer, playerProps }: Interaction, record: string) {
  const { Viewed, QuestionIndex, ...props } = playerProps.attributes;
  return { record, responses, curAnswer, props };
}
