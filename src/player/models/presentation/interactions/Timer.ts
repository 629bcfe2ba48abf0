import { BaseModel } from '../../BaseModel.ts';

/** A timer of the course. Not built yet: it keeps its record. */
export class Timer extends BaseModel {
  /** It has not started. */
  getResumeData(): string {
    return '0000';
  }

  setResumeData(_text: string): void {}
}
