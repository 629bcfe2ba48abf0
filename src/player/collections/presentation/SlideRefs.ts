/*
 * Names `SlideRef` as the list's model while the class is being defined, before any instance.
 */
import { extend } from '../../helpers/extend.ts';
import { SlideRef } from '../../models/presentation/SlideRef.ts';
import { BaseCollection } from '../BaseCollection.ts';

export class SlideRefs extends BaseCollection<SlideRef> {
  static {
    extend(this, { model: SlideRef });
  }
}
