/*
 * Holds timers as a collection whose items are made as Timer models.
 */
import { BaseCollection } from '../../base/BaseCollection.ts';
import { extend } from '../../base/extend.ts';
import { Timer } from './Timer.ts';

export class Timers extends BaseCollection<Timer> {
  static {
    extend(this, { model: Timer });
  }
}
