import { mixin } from '../../base/mixer.ts';
import type { Slide } from '../slide/Slide.ts';
import type { Quiz } from './Quiz.ts';
import { tryQuestion } from './tryQuestion.ts';

/** May hold questions, and may count in quizzes. */
export interface Questioned {
  quizzes: Quiz[];
  hasInteractions(): boolean;
  /** Every question has been answered at least once. */
  getInteractionAttempted(): boolean;
  /** The status that the learner should know of first; nothing without questions. */
  getInteractionStatus(): string | undefined;
  /** What the learner has entered and not submitted is kept with its question. */
  storeInteractionResults(): void;
  noteBlankAnswers(): void;
  /** After a relaunch: what the learner has seen, they have seen without an answer too. */
  restoreViewedQuestions(): void;
  setQuiz(quiz: Quiz): void;
}

const BY_URGENCY = ['incomplete', 'incorrect', 'correct', 'neutral'];

export const questioned = mixin<Slide>({
  init() {
    this.quizzes = [];
  },

  hasInteractions() {
    return this.interactions().length > 0;
  },

  getInteractionAttempted() {
    return (
      this.hasInteractions() &&
      this.interactions().every((question) => question.getResult().AttemptCount > 0)
    );
  },

  getInteractionStatus() {
    const present = this.interactions().map((question) => question.getResult().Status);
    return BY_URGENCY.find((status) => present.includes(status));
  },

  storeInteractionResults() {
    for (const question of this.interactions()) {
      if (question.isUntouched) tryQuestion(question, () => question.updateUserResponse());
    }
    for (const quiz of this.quizzes) quiz.updateSubmitted();
  },

  noteBlankAnswers() {
    for (const question of this.interactions()) {
      tryQuestion(question, () => question.standing.noteBlank());
    }
  },

  restoreViewedQuestions() {
    // Where the author does not count the slide's views, only its questions tell of them.
    const isSeen = this.viewed || this.get('trackViews') !== true;
    for (const question of this.interactions()) {
      question.prop('Viewed', isSeen && question.isKnown === true);
    }
  },

  setQuiz(quiz: Quiz) {
    if (!this.quizzes.includes(quiz)) this.quizzes.push(quiz);
  },
});
