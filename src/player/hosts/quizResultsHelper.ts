import type { Interaction } from '../course/questions/Interaction.ts';
import { type ResponseValue, toValue } from '../course/questions/responses.ts';

/** Answers as a learner reads them on paper. */
export const quizResultsHelper = {
  correctResponseToString: (question: Interaction): string =>
    question.getCorrectValues().map(textOf).join(', '),

  /** Of the last attempt; an answer that was not handed in is none. */
  actualResponseToString: (question: Interaction): string =>
    (question.lastAttempt?.responses ?? [])
      .map((item) => textOf(toValue(question, item)))
      .join(', '),
};

function textOf(value: ResponseValue): string {
  if (value === undefined || typeof value === 'string') return value ?? '';
  if ('lmstext' in value) return value.lmstext;
  const { statement, choice } = value as Exclude<typeof value, { lmstext: string }>;
  return `${statement?.lmstext ?? ''}, ${choice?.lmstext ?? ''}`;
}
