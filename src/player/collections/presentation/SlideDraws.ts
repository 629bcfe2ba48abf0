/*
 * A collection with `SlideDraw` as its model; all other behaviour is inherited from
 * `BaseCollection`.
 */
import { extend } from '../../helpers/extend.ts';
import { SlideDraw } from '../../models/presentation/SlideDraw.ts';
import { BaseCollection } from '../BaseCollection.ts';

export class SlideDraws extends BaseCollection<SlideDraw> {
  static {
    extend(this, { model: SlideDraw });
  }
}
