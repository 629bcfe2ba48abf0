import type { CourseStatus, ScoringRecord } from '../../course-data/index.ts';
import { BaseModel } from '../base/BaseModel.ts';
import { events } from '../base/events.ts';
import { type Accessors, extend } from '../base/extend.ts';
import { pubSub } from '../base/pubSub.ts';
import { type Propertizable, propertizable } from './propertizable.ts';
import type { Quiz } from './questions/Quiz.ts';
import type { Slide } from './Slide.ts';

interface ScoringAttributes extends Partial<ScoringRecord> {
  passStatus: CourseStatus;
  failStatus: CourseStatus;
}

const shorthand = ['type'] as const;

const playerPropNames = { Score: 0, PercentScore: 0, Status: 'incomplete', Completed: false };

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
      subscriptions: { [events.slide.VIEWED]: 'incrementViewed' },
    });
  }

  /** Slides of one view group count once. */
  declare viewedSlideGroups: Set<string>;
  /** The quiz that decides; quizzes are not built yet. */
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
    return this.isView();
  }

  getStatus(): CourseStatus {
    return this.isCourseComplete() ? this.getViewedStatus() : 'incomplete';
  }

  getViewedStatus(): CourseStatus {
    return this.get(this.isPastViewThreshold() ? 'passStatus' : 'failStatus');
  }

  isPassed(): boolean {
    return this.prop('Status') === this.get('passStatus');
  }

  updateStatus(isSilent = false): void {
    this.prop('Status', this.getStatus());
    if (!isSilent) pubSub.trigger(events.status.UPDATED);
  }
}
