/*
 * Adds to a slide object what a group needs: its children can be reached through it, measured for
 * a layout, and ended together with it. Being slideable is asked of the children each time, so
 * nothing is stored here that could grow stale.
 */
import { type Accessor, extend } from '../../base/extend.ts';
import { SlideObject } from './SlideObject.ts';
import type { SlideObjects } from './SlideObjects.ts';
import type { SlotBounds } from './shuffleLayout.ts';

export interface GroupingSlideObject {
  objects: Accessor<SlideObjects>;
}

/** An object made of others. The class of its list gives it its `objects`. */
export class GroupingSlideObject extends SlideObject {
  static {
    extend(this, {
      isGroupingSlideObject: true,
      abilities: {
        resolveAsThis: true,
        resolveAsParent: true,
        beEventTarget: true,
        groupObjects: true,
      },
      resolveables: ['objects', 'variables', 'actionGroups'],
    });
  }

  /** Slide pixels inside the group. */
  getCorrectBounds(child: SlideObject, idx: number): SlotBounds {
    const { left, top } = child.getPosition();
    const { width, height } = child.getBounds();
    // A child at 10, 20 that is 100 by 40 ends at 110, 60. `idx` leads back to the child once the
    // bounds are sorted.
    return { left, top, right: left + width, bottom: top + height, width, height, idx };
  }

  getIsSlideableParent(): boolean {
    return this.objects().some((child) => child.isSlideable());
  }

  override killEverything(): void {
    super.killEverything();
    for (const child of this.objects()) child.killEverything();
  }
}
