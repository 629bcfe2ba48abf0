import type { PathRef } from '../../../course-data/index.ts';
import { type Accessor, extend } from '../../base/extend.ts';
import type { ObjectBackground } from './drawable.ts';
import type { GroupingSlideObject } from './GroupingSlideObject.ts';
import { SlideObject } from './SlideObject.ts';

export interface SlideFrameSlideObject {
  background: Accessor<ObjectBackground | undefined>;
}

/** A frame on the slide in which another slide plays. */
export class SlideFrameSlideObject extends SlideObject {
  static {
    extend(this, { shorthand: ['background'] });
  }

  override initialize(): void {
    const group = this.getClosestParentRef() as GroupingSlideObject | undefined;
    if (group?.isGroupingSlideObject) this.listenTo(group, 'hide', this.leaveWithGroup);
  }

  /** The slide inside must not play on unseen. */
  leaveWithGroup(): void {
    this.prop('OnStage', false);
    this.trigger('hide');
  }

  override getPathRef(): Partial<PathRef> | undefined {
    return this.background()?.vectorData?.pr;
  }
}
