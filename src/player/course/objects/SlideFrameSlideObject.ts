/*
 * Ties a slide frame to the group around it, so that hiding the group also takes the frame off
 * stage. Its path comes from the background drawing, and is undefined when there is none.
 */
import type { PathRef, SlideObjectOf } from '../../../course-data/index.ts';
import { type Accessors, extend } from '../../base/extend.ts';
import { drawingOf } from './drawable.ts';
import type { GroupingSlideObject } from './GroupingSlideObject.ts';
import { SlideObject } from './SlideObject.ts';

const shorthand = ['background', 'startingslide', 'scalecontents'] as const;

export interface SlideFrameSlideObject
  extends Accessors<SlideObjectOf<'slideframe'>, typeof shorthand> {}

/** A frame on the slide in which another slide plays. */
export class SlideFrameSlideObject extends SlideObject {
  static {
    extend(this, { shorthand });
  }

  override initialize(): void {
    const group = this.getClosestParentRef() as GroupingSlideObject | undefined;
    if (group?.isGroupingSlideObject) this.listenTo(group, 'hide', this.leaveWithGroup);
  }

  /** The slide inside must not play on unseen. */
  leaveWithGroup(): void {
    // Set before the event, so that whoever hears `hide` already finds the frame off stage.
    this.prop('OnStage', false);
    this.trigger('hide');
  }

  override getPathRef(): Partial<PathRef> | undefined {
    return drawingOf(this.background())?.pr;
  }
}
