import { BaseModel } from '../../BaseModel.ts';

/** A group of questions with one score. Not built yet: it keeps its record. */
export class Quiz extends BaseModel {
  /** The quiz decides the result of the course. */
  hasScoring(): boolean {
    return false;
  }

  /** Neither evaluated nor complete. */
  getResumeData(): string {
    return '00';
  }

  setResumeData(_text: string): void {}

  /** A question has been answered. */
  attempted(): boolean {
    return false;
  }
}
