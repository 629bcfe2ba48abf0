import type { Interaction } from '../questions/Interaction.ts';
import { isAnswer, type ResponseItem } from '../questions/responses.ts';
import { writeResponses } from './questionRecord.ts';

const PROPS = [
  'AttemptCount',
  'Status',
  'Value',
  'Score',
  'LastScore',
  'AnswerIndex',
  'Answered',
  'Unanswered',
] as const;

/**
 * What the learner had answered on a slide that starts afresh on each visit. It stands until they
 * give another answer there.
 */
export class LeftAnswer {
  /** For the resume text, as long as there is no new answer. */
  readonly record: string;
  private readonly props: object;
  private readonly responses: ResponseItem[];
  private readonly curAnswer: Interaction['curAnswer'];
  /** What the slide answers by itself: a list that is to be sorted, say, always has an order. */
  private blank?: string;

  constructor(question: Interaction, record: string) {
    this.record = record;
    this.props = Object.fromEntries(PROPS.map((name) => [name, question.prop(name)]));
    this.responses = question.responses;
    this.curAnswer = question.curAnswer;
  }

  /** The learner can begin: what stands there now is not theirs. */
  noteBlank(question: Interaction): void {
    this.blank = writeResponses(question, question.readResponses());
  }

  isReplacedBy(responses: ResponseItem[], question: Interaction): boolean {
    if (responses === this.responses || this.blank === undefined) return false;
    return isAnswer(responses) && this.blank !== writeResponses(question, responses);
  }

  /** The question has it back. */
  isWith(question: Interaction): boolean {
    return question.responses === this.responses;
  }

  giveBack(question: Interaction): void {
    question.responses = this.responses;
    question.curAnswer = this.curAnswer;
    question.prop(this.props);
  }
}
