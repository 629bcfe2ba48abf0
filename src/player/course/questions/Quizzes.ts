/*
 * A collection of quizzes, which names the model that its members have.
 */
import { BaseCollection } from '../../base/BaseCollection.ts';
import { extend } from '../../base/extend.ts';
import { Quiz } from './Quiz.ts';

export class Quizzes extends BaseCollection<Quiz> {
  static {
    extend(this, { model: Quiz });
  }
}
