/*
 * Subscribes a reporting channel to the course's events and passes their arguments on to the
 * matching method. The session calls this only if the launch has a channel, and before it asks
 * whether to resume.
 */
import { events } from '../../base/events.ts';
import { pubSub } from '../../base/pubSub.ts';
import type { Interaction } from '../questions/Interaction.ts';
import type { Quiz } from '../questions/Quiz.ts';
import type { ReportingChannel } from './reportingChannel.ts';

/** Hands what happens in the course to the reporting channel. */
export function forwardCourseEvents(channel: ReportingChannel): void {
  pubSub.on({
    [events.slide.VIEWED]: (slide) => channel.slideViewed(slide),
    [events.interaction.EVALUATED]: (quiz: Quiz, question: Interaction) => {
      // Answers in a quiz without scoring are not reported.
      if (quiz.hasScoring()) channel.interactionAnswered(quiz, question);
    },
    [events.quiz.COMPLETED]: (quiz: Quiz) => channel.quizComplete(quiz),
    [events.course.COMPLETED]: (scoring, wasComplete) =>
      channel.courseComplete(scoring, wasComplete),
    [events.course.MANUALLY_COMPLETED]: (status, scoring) =>
      channel.manualCourseComplete(status, scoring),
    [events.course.VIEWED]: (scoring) => channel.viewedComplete(scoring),
    // The channel gets no arguments here and has to gather the status itself.
    [events.status.UPDATED]: () => channel.reportStatus(),
  });
}
