import type { TimerRecord } from '../../../course-data/index.ts';
import { BaseModel } from '../../base/BaseModel.ts';
import { extend } from '../../base/extend.ts';
import { type RecordHolder, recordHolder } from '../resume/recordHolder.ts';

export interface Timer extends RecordHolder {}

/** A timer of the course. Not built yet: it keeps its record. */
export class Timer extends BaseModel<TimerRecord> {
  static {
    // It has not started.
    extend(this, { mixins: [recordHolder], emptyRecord: '0000' });
  }
}
