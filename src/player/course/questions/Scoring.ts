import type { CourseStatus, ScoringRecord } from '../../../course-data/index.ts';
import { BaseModel } from '../../base/BaseModel.ts';
import { backtick, warn } from '../../base/errorManager.ts';
import { events } from '../../base/events.ts';
import { type Accessors, extend } from '../../base/extend.ts';
import { pubSub } from '../../base/pubSub.ts';
import { resolver } from '../../base/resolver.ts';
import { prefixWithPlayer } from '../../base/utils.ts';
import type { Slide } from '../slide/Slide.ts';
import { type Propertizable, propertizable } from '../variables/propertizable.ts';
import type { Quiz } from './Quiz.ts';

interface ScoringAttributes extends Partial<ScoringRecord> {
  passStatus: CourseStatus;
  failStatus: CourseStatus;
}

const shorthand = ['type', 'scoreRefs'] as const;

const playerPropNames = {
  Score: 0,
  PercentScore: 0,
  Status: 'incomplete' as CourseStatus,
  Completed: false,
};

export interface Scoring
  extends Accessors<ScoringAttributes, typeof shorthand>,
    Propertizable<typeof playerPropNames> {}

/** The result of the course: from the slides viewed, from an action, or from a quiz. */
export class Scoring extends BaseModel<ScoringAttributes> {
  static {
    extend(this, {
      mixins: [propertizable],
      shorthand,
      playerPropNames,
      subscriptions: {
        [events.slide.VIEWED]: 'incrementViewed',
        [events.player.RESET]: 'reset',
        [events.data.INITIALIZED]: 'linkQuiz',
      },
    });
  }

  /** Slides of one view group count once. */
  declare viewedSlideGroups: Set<string>;
  /** The quiz that decides. */
  declare quiz?: Quiz;

  override initialize(): void {
    this.viewedSlideGroups = new Set();
  }

  get viewedSlides(): number {
    return this.viewedSlideGroups.size;
  }

  isView(): boolean {
    return this.isType('view');
  }

  isAction(): boolean {
    return this.isType('action');
  }

  isSurvey(): boolean {
    return this.isType('survey');
  }

  /** Heard before the quizzes hear the same: they hand the link on to those that they hold. */
  linkQuiz(): void {
    const [scoreRef] = this.scoreRefs() ?? [];
    if (!scoreRef) return;
    this.quiz = resolver.resolvePath<Quiz>(prefixWithPlayer(scoreRef.ref), { optional: true });
    if (this.quiz) this.quiz.setScoring(this);
    else report('the course goes without a result, as there is no quiz', backtick(scoreRef.ref));
  }

  /** Past the threshold every further group is announced as well. */
  incrementViewed(slide: Slide): void {
    const group = slide.getViewGroupId();
    if (this.viewedSlideGroups.has(group)) return;
    this.viewedSlideGroups.add(group);
    if (!this.isView() || !this.isPastViewThreshold()) return;
    pubSub.trigger(events.course.VIEWED, this);
    this.updateStatus();
  }

  isPastViewThreshold(): boolean {
    return this.viewedSlides >= (this.get('viewThreshold') ?? 0);
  }

  /** A result by slides viewed can always be told; one by a quiz only once that is complete. */
  isCourseComplete(): boolean {
    return this.isView() || this.quiz?.getIsComplete() === true;
  }

  getStatus(): CourseStatus {
    if (this.isView()) return this.isPastViewThreshold() ? this.get('passStatus') : 'incomplete';
    if (!this.isCourseComplete()) return 'incomplete';
    if (this.isSurvey()) return this.get('passStatus');
    if (!this.isType('quiz')) return 'incomplete';
    return this.get(this.isQuizPassed() ? 'passStatus' : 'failStatus');
  }

  /** As summaries tell it: there, too few slides may be a failure from the start. */
  getViewedStatus(): CourseStatus {
    return this.get(this.isPastViewThreshold() ? 'passStatus' : 'failStatus');
  }

  isPassed(): boolean {
    return this.prop('Status') === this.get('passStatus');
  }

  /** A fraction. */
  getPercentScore(): number {
    return (this.quiz?.prop('PercentScore') ?? 0) / 100;
  }

  updateStatus(isSilent = false): void {
    this.prop('Status', this.getStatus());
    if (!isSilent) pubSub.trigger(events.status.UPDATED);
  }

  /** The quiz has other points. */
  updateScore(): void {
    this.prop({
      Score: this.quiz?.prop('Score') ?? 0,
      PercentScore: this.quiz?.prop('PercentScore') ?? 0,
    });
    this.updateStatus();
  }

  /** The learner has finished a quiz: the course is completed when the one that decides is. */
  checkCourseComplete(): void {
    const wasCompleted = this.prop('Completed');
    this.updateStatus();
    if (!this.isCourseComplete()) return;
    this.setComplete();
    if (!wasCompleted && !this.isView()) pubSub.trigger(events.course.COMPLETED, this, false);
  }

  setComplete(): void {
    if (this.quiz) this.prop('Completed', this.quiz.getIsComplete());
  }

  reset(): void {
    if (!this.quiz) return;
    this.prop({
      Status: this.getStatus(),
      Score: this.quiz.prop('Score'),
      Completed: this.quiz.prop('Completed'),
    });
  }

  /** The percentage alone may decide, whatever the quizzes in it demand. */
  private isQuizPassed(): boolean {
    const { quiz } = this;
    if (!quiz) return false;
    const isByPercent = this.scoreRefs()?.[0]?.mustpass === false;
    const hasPercent = quiz.prop('PercentScore') >= (quiz.passPercent() ?? 0);
    return (isByPercent && hasPercent) || quiz.isPassed();
  }
}

const report = warn('Scoring')('linkQuiz');
