/*
 * Translates course events into calls on one reporting channel, passing along the arguments that
 * the channel needs.
 */
import type { Interaction } from '../../models/presentation/interactions/Interaction.ts';
import type { Quiz } from '../../models/presentation/interactions/Quiz.ts';
import { events } from '../events.ts';
import { pubSub } from '../pubSub.ts';
import type { ReportingChannel } from './reportingChannel.ts';

/** Hands what happens in the course to the reporting channel. */
export function forwardCourseEvents(channel: ReportingChannel): void {
  // Each call adds its own set of subscriptions, so passing the same channel twice would report
  // everything twice.
  pubSub.on({
    [events.interaction.EVALUATED]: (quiz: Quiz, question: Interaction) => {
      // Answers from a quiz without scoring are not passed on.
      if (quiz.hasScoring()) channel.interactionAnswered(quiz, question);
    },
    [events.quiz.COMPLETED]: (quiz: Quiz) => channel.quizComplete(quiz),
    [events.course.COMPLETED]: (scoring, wasComplete) =>
      channel.courseComplete(scoring, wasComplete),
    [events.course.MANUALLY_COMPLETED]: (status, scoring) =>
      channel.manualCourseComplete(status, scoring),
    [events.course.VIEWED]: (scoring) => channel.viewedComplete(scoring),
    [events.status.UPDATED]: () => channel.reportStatus(),
  });
}
