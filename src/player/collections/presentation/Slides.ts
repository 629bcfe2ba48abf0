/*
 * A typed list of slides; the type argument vanishes at runtime, so `model` repeats it.
 */
import { extend } from '../../helpers/extend.ts';
import { Slide } from '../../models/presentation/Slide.ts';
import { BaseCollection } from '../BaseCollection.ts';

export class Slides extends BaseCollection<Slide> {
  static {
    extend(this, { model: Slide });
  }
}
