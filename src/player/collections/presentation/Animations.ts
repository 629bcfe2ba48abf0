/*
 * A collection with `Animation` as its model; all other behaviour is inherited from
 * `BaseCollection`.
 */
import { extend } from '../../helpers/extend.ts';
import { Animation } from '../../models/presentation/Animation.ts';
import { BaseCollection } from '../BaseCollection.ts';

export class Animations extends BaseCollection<Animation> {
  static {
    extend(this, { model: Animation });
  }
}
