import type { QuizRecord } from '../../../course-data/index.ts';
import { BaseModel } from '../../base/BaseModel.ts';
import { extend } from '../../base/extend.ts';
import { type RecordHolder, recordHolder } from '../resume/recordHolder.ts';

export interface Quiz extends RecordHolder {}

/** A group of questions with one score. Not built yet: it keeps its record. */
export class Quiz extends BaseModel<QuizRecord> {
  static {
    // Neither evaluated nor complete.
    extend(this, { mixins: [recordHolder], emptyRecord: '00' });
  }

  /** The quiz decides the result of the course. */
  hasScoring(): boolean {
    return false;
  }

  /** A question has been answered. */
  attempted(): boolean {
    return false;
  }
}
