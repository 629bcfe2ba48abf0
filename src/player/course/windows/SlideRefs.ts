/*
 * A collection whose members are `SlideRef` models, found by their slide's id.
 */
import { BaseCollection } from '../../base/BaseCollection.ts';
import { extend } from '../../base/extend.ts';
import { SlideRef } from './SlideRef.ts';

export class SlideRefs extends BaseCollection<SlideRef> {
  static {
    extend(this, { model: SlideRef });
  }
}
