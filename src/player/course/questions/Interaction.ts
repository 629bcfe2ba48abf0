import type { InteractionRecord } from '../../../course-data/index.ts';
import { BaseModel } from '../../base/BaseModel.ts';
import { events } from '../../base/events.ts';
import { extend } from '../../base/extend.ts';
import { type Propertizable, propertizable } from '../propertizable.ts';
import { type RecordHolder, recordHolder } from '../resume/recordHolder.ts';

const playerPropNames = {
  AttemptCount: 0,
  Status: 'incomplete',
  Value: '',
  Description: '',
  Score: 0,
  LastScore: 0,
  AnswerIndex: -1,
  Answered: false,
  Unanswered: false,
  Viewed: false,
  Sent: false,
  QuestionIndex: -1,
};

export interface Interaction extends Propertizable<typeof playerPropNames>, RecordHolder {}

/**
 * A question of a slide. Its evaluation is not built yet: it keeps its record and its properties,
 * and collects no answers.
 */
export class Interaction extends BaseModel<InteractionRecord> {
  static {
    extend(this, {
      mixins: [propertizable, recordHolder],
      emptyRecord: '',
      playerPropNames,
    });
  }

  /** The attempts that had been made when the learner came to the slide. */
  declare initialAttemptCount?: number;
  /** The answers were collected as the learner left, and count as they are. */
  declare isBuiltOnExit?: boolean;

  setAsViewed(isViewed: boolean): void {
    this.prop('Viewed', isViewed);
    this.trigger(events.interaction.VIEWED, this.absoluteId, this.get('maxpoints'));
  }

  updateInitialAttemptCount(): void {
    this.initialAttemptCount = this.prop('AttemptCount');
    this.isBuiltOnExit = false;
  }

  /** Will collect what the learner has entered so far. */
  updateUserResponse(): void {}

  /** Will forget what the learner has entered. */
  resetResponses(): void {}

  resetResume(isAll = false): void {
    this.resetPropsExcept(isAll ? [] : ['LastScore']);
  }
}
