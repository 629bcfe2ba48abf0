/*
 * Gives `Animation` records their list; importing the module is enough to register the model.
 */
import { BaseCollection } from '../base/BaseCollection.ts';
import { extend } from '../base/extend.ts';
import { Animation } from './Animation.ts';

export class Animations extends BaseCollection<Animation> {
  static {
    extend(this, { model: Animation });
  }
}
