/*
 * A list of `Timer` models, registered on the class itself and not per instance.
 */
import { extend } from '../../../helpers/extend.ts';
import { Timer } from '../../../models/presentation/interactions/Timer.ts';
import { BaseCollection } from '../../BaseCollection.ts';

export class Timers extends BaseCollection<Timer> {
  static {
    extend(this, { model: Timer });
  }
}
