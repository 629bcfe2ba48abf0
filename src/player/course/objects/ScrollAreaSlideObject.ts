/*
 * Keeps the size of a scrolling box's content and takes its outline from the background drawing.
 * Actions arrive through the `answers` table, have their references resolved in the context of the
 * trigger, and go on to listeners as events.
 */
import type { ActionOf, PathRef, SlideObjectOf } from '../../../course-data/index.ts';
import { type Accessors, extend } from '../../base/extend.ts';
import { resolver } from '../../base/resolver.ts';
import type { ActionContext } from '../actions/ActionContext.ts';
import type { AnswersOf } from '../actions/actions.ts';
import { drawingOf, type ShapeBounds } from './drawable.ts';
import { GroupingSlideObject } from './GroupingSlideObject.ts';
import { type SlideObjectContainer, slideObjectContainer } from './slideObjectContainer.ts';

const shorthand = ['background', 'contentheight', 'contentwidth'] as const;

export interface ScrollAreaSlideObject
  extends Accessors<SlideObjectOf<'scrollarea'>, typeof shorthand>,
    SlideObjectContainer {}

/** A box with more in it than it shows at once. */
export class ScrollAreaSlideObject extends GroupingSlideObject {
  static {
    extend(this, {
      mixins: [slideObjectContainer],
      isGroupingContainer: true,
      shorthand,
      answers: {
        updatescrollpos: 'updateScrollPos',
        updatescrollheight: 'updateScrollHeight',
      } satisfies AnswersOf<'scrollArea', ScrollAreaSlideObject>,
    });
  }

  updateScrollPos({ pos }: ActionOf<'updatescrollpos'>, data: ActionContext): void {
    // The position travels with the event and is not kept here, so a listener that comes later
    // does not learn of it.
    this.trigger('updateScrollPos', resolver.getRef(pos, data.context, data));
  }

  updateScrollHeight({ height }: ActionOf<'updatescrollheight'>, data: ActionContext): void {
    // The event carries no number, so the height has to be stored before it is sent.
    this.contentheight(resolver.getRef(height, data.context, data));
    this.trigger('updateScrollHeight');
  }

  override getPathRef(): Partial<PathRef> {
    return drawingOf(this.background())?.pr ?? {};
  }

  /** Its box is that of its background. */
  override getBounds(): ShapeBounds & { right: number; bottom: number } {
    // Without a drawing the box starts at 0, 0 and has the object's own width and height.
    const { left, top, right, bottom } = drawingOf(this.background()) ?? {
      left: 0,
      top: 0,
      right: this.width(),
      bottom: this.height(),
    };
    // Edges may be given in reverse: left 90 and right 10 still make a width of 80.
    const width = Math.abs(right - left);
    const height = Math.abs(bottom - top);
    return {
      ...{ xPos: left, yPos: top, right, bottom, width, height, strokewidth: 0 },
      ...{ fullX: left, fullY: top, fullWidth: width, fullHeight: height },
    };
  }
}
