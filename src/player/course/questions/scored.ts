import { mixin } from '../../base/mixer.ts';
import { percentOf, pointsToPass, sum, toPoints } from './marks.ts';
import type { Quiz } from './Quiz.ts';

/** Adds up what its questions, and the quizzes in it, have given and could give. */
export interface Scored {
  calcScore(): number;
  calcMaxPoints(): number;
  /** The maximum that counts: some quizzes go by what the learner has seen. */
  getMaxPoints(): number;
  /** Tells the quizzes around this one, and the course's result. */
  updateScore(): this;
  isPassed(): boolean;
  onQuestionViewed(): void;
  /** There are other questions, or more that count. */
  onMaximumChanged(): void;
}

export const scored = mixin<Quiz>({
  calcScore() {
    const own = this.flatInteractions.map((question) => question.getLastScore() || 0);
    return sum([...own, ...this.quizzes.map((quiz) => quiz.calcScore())]);
  },

  calcMaxPoints() {
    const own = this.flatInteractions.map((question) => toPoints(question.maxpoints()));
    return sum([...own, ...this.quizzes.map((quiz) => quiz.calcMaxPoints())]);
  },

  getMaxPoints() {
    if (!isPartial(this)) return this.maxPoints;
    const seen = this.flatInteractions.filter((question) => question.prop('Viewed'));
    return sum([
      ...seen.map((question) => toPoints(question.maxpoints())),
      ...this.quizzes.map((quiz) => quiz.getMaxPoints()),
    ]);
  },

  updateScore() {
    updateMarks(this);
    this.prop('Passed', this.isPassed());
    for (const parent of this.parents) parent.updateScore();
    if (this.scoring?.quiz === this) this.scoring.updateScore();
    return this;
  },

  isPassed() {
    return (
      this.prop('Score') >= this.prop('PassScore') &&
      this.quizzes.every((quiz) => !quiz.prop('mustPass') || quiz.isPassed())
    );
  },

  onQuestionViewed() {
    if (isPartial(this)) this.onMaximumChanged();
  },

  onMaximumChanged() {
    updateMarks(this);
    for (const parent of this.parents) parent.onMaximumChanged();
  },
});

const isPartial = (quiz: Quiz): boolean => quiz.scoretype() === 'partial';

function updateMarks(quiz: Quiz): void {
  const maximum = quiz.getMaxPoints();
  const points = quiz.calcScore();
  quiz.prop({
    Score: points,
    PercentScore: percentOf(points, maximum),
    PassScore: pointsToPass(quiz.prop('PassPercent') ?? 0, maximum),
  });
}
