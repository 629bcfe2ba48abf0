import type { ActionOf, PathRef } from '../../../course-data/index.ts';
import { type Accessor, extend } from '../../base/extend.ts';
import { resolver } from '../../base/resolver.ts';
import type { ActionContext } from '../actions/actionManager.ts';
import type { ObjectBackground, ShapeBounds } from './drawable.ts';
import { GroupingSlideObject } from './GroupingSlideObject.ts';
import { type SlideObjectContainer, slideObjectContainer } from './slideObjectContainer.ts';

export interface ScrollAreaSlideObject extends SlideObjectContainer {
  background: Accessor<ObjectBackground | undefined>;
  /** Slide pixels. */
  contentheight: Accessor<number>;
  contentwidth: Accessor<number>;
}

/** A box with more in it than it shows at once. */
export class ScrollAreaSlideObject extends GroupingSlideObject {
  static {
    extend(this, {
      mixins: [slideObjectContainer],
      isGroupingContainer: true,
      shorthand: ['background', 'contentheight', 'contentwidth'],
      answers: {
        updatescrollpos: 'updateScrollPos',
        updatescrollheight: 'updateScrollHeight',
      },
    });
  }

  updateScrollPos({ pos }: ActionOf<'updatescrollpos'>, data: ActionContext): void {
    this.trigger('updateScrollPos', resolver.getRef(pos, data.context, data));
  }

  updateScrollHeight({ height }: ActionOf<'updatescrollheight'>, data: ActionContext): void {
    this.contentheight(resolver.getRef(height, data.context, data));
    this.trigger('updateScrollHeight');
  }

  override getPathRef(): Partial<PathRef> {
    return this.background()?.vectorData?.pr ?? {};
  }

  /** Its box is that of its background. */
  override getBounds(): ShapeBounds & { right: number; bottom: number } {
    const { left, top, right, bottom } = this.background()?.vectorData ?? {
      left: 0,
      top: 0,
      right: this.width(),
      bottom: this.height(),
    };
    const width = Math.abs(right - left);
    const height = Math.abs(bottom - top);
    return {
      ...{ xPos: left, yPos: top, right, bottom, width, height, strokewidth: 0 },
      ...{ fullX: left, fullY: top, fullWidth: width, fullHeight: height },
    };
  }
}
