import type { Interaction } from '../questions/Interaction.ts';
import type { ResponseItem } from '../questions/responses.ts';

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
  readonly responses: ResponseItem[];
  readonly curAnswer: Interaction['curAnswer'];

  constructor(question: Interaction, record: string) {
    this.record = record;
    this.props = Object.fromEntries(PROPS.map((name) => [name, question.prop(name)]));
    this.responses = question.responses;
    this.curAnswer = question.curAnswer;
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
