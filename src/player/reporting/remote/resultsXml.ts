import { stripPlayer } from '../../base/utils.ts';
import type { Attempt, Interaction } from '../../course/questions/Interaction.ts';
import type { Quiz } from '../../course/questions/Quiz.ts';
import { type PairValue, toValue } from '../../course/questions/responses.ts';
import { escapeText, writeCloseNode, writeNode } from '../../view/dom/xmlTags.ts';

/** A quiz with all that the learner has answered in it, as the hosted service takes it. */
export function writeQuizXml(quiz: Quiz): string {
  const isSurvey = quiz.isType('survey');
  const points = {
    score: Math.floor(quiz.prop('Score') * 100) / 100,
    possibleScore: quiz.maxPoints,
  };
  const attributes = {
    idRef: quiz.id,
    duration: 0,
    status: statusOf(quiz),
    ...(!isSurvey && points),
  };
  const content =
    quiz.quizzes.length > 0
      ? enclose('quizzes', quiz.quizzes.map(writeQuizXml))
      : enclose('interactions', quiz.flatInteractions.map(writeQuestionXml));
  return enclose('quiz', [content], attributes);
}

/** Every attempt of this session. Nothing for a question that was not handed in. */
export function writeQuestionXml(question: Interaction): string {
  const { attempts } = question;
  if (question.getResult().AttemptCount === 0 || attempts.length === 0) return '';
  const written = attempts.map((attempt) =>
    writeAttempt(question, attempt, attempt === attempts.at(-1)),
  );
  const idRef = stripPlayer(question.absoluteId ?? '');
  return enclose('interaction', written, { idRef, type: question.type() });
}

function statusOf(quiz: Quiz): string {
  if (quiz.isType('survey')) return quiz.getIsComplete() ? 'complete' : 'incomplete';
  return quiz.isPassed() ? 'pass' : 'fail';
}

function writeAttempt(question: Interaction, attempt: Attempt, isFinal: boolean): string {
  const answers = attempt.responses.map((item) => writeAnswer(question, item));
  return enclose('attempt', answers, {
    time: attempt.Latency,
    final: isFinal,
    pointsAwarded: attempt.Score,
    result: attempt.Status,
    sent: attempt.Sent,
  });
}

function writeAnswer(question: Interaction, item: Attempt['responses'][number]): string {
  const value = toValue(question, item);
  if (value === undefined) return '';
  if (typeof value === 'string') return enclose('answer', [escapeText(value)]);
  if ('lmstext' in value) return writeNode('answer', { choiceid: value.lmstext }, true);
  const { statement, choice } = value as PairValue;
  return writeNode('answer', { statementid: statement?.lmstext, choiceid: choice?.lmstext }, true);
}

const enclose = (tag: string, content: string[], attributes?: Record<string, unknown>): string =>
  writeNode(tag, attributes) + content.join('') + writeCloseNode(tag);
