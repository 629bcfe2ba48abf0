/*
 * Pairs `Quiz` with its list; type argument and `model` must change together.
 */
import { extend } from '../../../helpers/extend.ts';
import { Quiz } from '../../../models/presentation/interactions/Quiz.ts';
import { BaseCollection } from '../../BaseCollection.ts';

export class Quizzes extends BaseCollection<Quiz> {
  static {
    extend(this, { model: Quiz });
  }
}
