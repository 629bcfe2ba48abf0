import { extend } from '../../../helpers/extend.ts';
import { BaseModel } from '../../BaseModel.ts';
import { type RecordHolder, recordHolder } from '../mixins/resumables/recordHolder.ts';

export interface Timer extends RecordHolder {}

/** A timer of the course. Not built yet: it keeps its record. */
export class Timer extends BaseModel {
  static {
    // It has not started.
    extend(this, { mixins: [recordHolder], emptyRecord: '0000' });
  }
}
