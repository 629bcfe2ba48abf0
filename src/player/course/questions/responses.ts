import type { QuestionOption, QuestionType, VariableValue } from '../../../course-data/index.ts';
import type { Interaction } from './Interaction.ts';

/** A statement and the choice that the learner has put to it, each by its path in the question. */
export interface PairResponse {
  statementResponse?: string;
  choiceResponse?: string;
}

/** One item of what the learner has answered: a text, the path of a choice, or a pair. */
export type ResponseItem = VariableValue | PairResponse | null | undefined;

export interface PairValue {
  statement?: QuestionOption;
  choice?: QuestionOption;
}

/** An item with the texts that stand behind its paths; nothing for a path that leads nowhere. */
export type ResponseValue = string | QuestionOption | PairValue | undefined;

export const isPair = (item: ResponseItem): item is PairResponse =>
  typeof item === 'object' &&
  item !== null &&
  ('statementResponse' in item || 'choiceResponse' in item);

/** The learner has entered something; of a pair, both sides. */
export function isValid(item: ResponseItem): boolean {
  if (isPair(item)) return Boolean(item.statementResponse && item.choiceResponse);
  return item !== undefined && item !== null && item !== '';
}

/** One empty item, and the learner is not done yet. */
export const isAnswer = (responses: readonly ResponseItem[]): boolean =>
  responses.length > 0 && responses.every(isValid);

/** An empty answer is no number: as 0 it would be right wherever 0 is. */
export function toNumber(item: ResponseItem): number {
  const text = String(item ?? '').trim();
  return text === '' ? Number.NaN : Number(text);
}

/** They are answered in the learner's own words. */
const TYPED: readonly QuestionType[] = ['numeric', 'fillin', 'essay', 'likert'];

export function toValue(question: Interaction, item: ResponseItem): ResponseValue {
  if (isPair(item)) {
    return {
      statement: question.getStatementById(item.statementResponse),
      choice: question.getChoiceById(item.choiceResponse),
    };
  }
  return TYPED.includes(question.type())
    ? String(item ?? '')
    : question.getChoiceById(item as string);
}
