import type { SlideObject } from '../presentation/SlideObject.ts';
import { transformHelper } from './transformHelper.ts';

/** Tells what touches what on a slide. Objects count as their boxes, and none collides yet. */
export const collisionHelper = {
  /** Whether the point, in the view's own coordinates, lies on its shape. */
  containsPoint({ props }: SlideObject, x: number, y: number): boolean {
    const { fullX, fullY, fullWidth, fullHeight } = props.model.getBounds();
    return fullX <= x && x <= fullX + fullWidth && fullY <= y && y <= fullY + fullHeight;
  },

  /** The view has moved, turned, shown or hidden; unless `isImmediate`, the frame's end will do. */
  transformUpdated(view: SlideObject, _isImmediate?: boolean): void {
    transformHelper.setMatrixDirty(view);
  },
};
