/*
 * A collection of slides that names Slide as its entries' model.
 */
import { BaseCollection } from '../../base/BaseCollection.ts';
import { extend } from '../../base/extend.ts';
import { Slide } from './Slide.ts';

export class Slides extends BaseCollection<Slide> {
  static {
    extend(this, { model: Slide });
  }
}
