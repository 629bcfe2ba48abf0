/*
 * Makes SlideDraw the model of the collection that a scene holds as `slidedraws`.
 */
import { BaseCollection } from '../../base/BaseCollection.ts';
import { extend } from '../../base/extend.ts';
import { SlideDraw } from './SlideDraw.ts';

export class SlideDraws extends BaseCollection<SlideDraw> {
  static {
    extend(this, { model: SlideDraw });
  }
}
