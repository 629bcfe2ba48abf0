/*
 * Turns the statements of a question's correct answer into values, one for each statement and in
 * the same order. The question's type decides the form: a text for a number, a pair for matching
 * and sequence, a choice for the rest. A question without a correct answer gives an empty list.
 */
import type {
  AnswerStatement,
  ConditionStatement,
  PairStatement,
} from '../../../course-data/index.ts';
import { conditioner } from '../actions/conditioner.ts';
import type { Interaction } from './Interaction.ts';
import type { ResponseValue } from './responses.ts';

type ChoiceStatement = Extract<AnswerStatement, { choiceid: string }>;
type NumberStatement = Extract<AnswerStatement, { statement: ConditionStatement }>;

/** What the learner should have answered, as it is reported and printed. */
export function findCorrectValues(question: Interaction): ResponseValue[] {
  const statements = question.getCorrectAnswer()?.evaluate?.statements ?? [];
  return statements.map((statement) => {
    // The casts in the branches rest on this type alone.
    switch (question.type()) {
      case 'numeric':
        return conditioner.statementToString((statement as NumberStatement).statement, question);
      case 'matching':
      case 'sequence': {
        const { choiceid, statementid } = statement as PairStatement;
        return {
          choice: question.getChoiceById(choiceid),
          statement: question.getStatementById(statementid),
        };
      }
      default:
        return question.getChoiceById((statement as ChoiceStatement).choiceid);
    }
  });
}
