import { stripPlayer } from '../../base/utils.ts';
import type { Attempt, Interaction } from '../../course/questions/Interaction.ts';
import type { Quiz } from '../../course/questions/Quiz.ts';
import { type PairValue, toValue } from '../../course/questions/responses.ts';
import { escapeText, writeCloseNode, writeNode } from '../../view/dom/xmlTags.ts';

/** The text of what is so now. Only which attempts the service has got by then shows as it goes. */
export type LateText = () => string;

/** A quiz with all that the learner has answered in it, as the hosted service takes it. */
export function writeQuizXml(quiz: Quiz): LateText {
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
  const hasQuizzes = quiz.quizzes.length > 0;
  const parts = hasQuizzes
    ? quiz.quizzes.map(writeQuizXml)
    : quiz.flatInteractions.map(writeQuestionXml);
  const list = hasQuizzes ? 'quizzes' : 'interactions';
  return () =>
    enclose(
      'quiz',
      [
        enclose(
          list,
          parts.map((write) => write()),
        ),
      ],
      attributes,
    );
}

/** The attempts that the quiz is written with. */
export function attemptsIn({ quizzes, flatInteractions }: Quiz): Attempt[] {
  return quizzes.length > 0 ? quizzes.flatMap(attemptsIn) : flatInteractions.flatMap(attemptsAt);
}

/** Those of this session. None at a question that was not handed in since, or only blank. */
const attemptsAt = ({ attempts, lastAttempt }: Interaction): Attempt[] =>
  lastAttempt ? [...attempts] : [];

function writeQuestionXml(question: Interaction): LateText {
  const attempts = attemptsAt(question);
  if (attempts.length === 0) return () => '';
  const attributes = { idRef: stripPlayer(question.absoluteId ?? ''), type: question.type() };
  return () => {
    const written = attempts.map((attempt) =>
      writeAttempt(question, attempt, attempt === attempts.at(-1)),
    );
    return enclose('interaction', written, attributes);
  };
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
