import { displayFrames } from '../../time/displayFrames.ts';
import type { SlideObjectView } from '../objects/SlideObjectView.tsx';
import { transformHelper } from './transformHelper.ts';

/** Come or gone since the last frame. */
const toggled = new Set<SlideObjectView>();

/** Tells what touches what on a slide. Objects count as their boxes, and none collides yet. */
export const collisionHelper = {
  /** Whether the point, in the view's own coordinates, lies on its shape. */
  containsPoint({ props }: SlideObjectView, x: number, y: number): boolean {
    const { fullX, fullY, fullWidth, fullHeight } = props.model.getBounds();
    return fullX <= x && x <= fullX + fullWidth && fullY <= y && y <= fullY + fullHeight;
  },

  /** The view has moved, turned, shown or hidden; unless `isImmediate`, the frame's end will do. */
  transformUpdated(view: SlideObjectView, _isImmediate?: boolean): void {
    transformHelper.setMatrixDirty(view);
  },

  /** The view has been shown or hidden. It is tested one frame later, when the page has drawn it. */
  toggled(view: SlideObjectView): void {
    toggled.add(view);
    // A slide shows hundreds at once.
    if (toggled.size === 1) displayFrames.request(testToggled);
  },
};

function testToggled(): void {
  const views = [...toggled];
  toggled.clear();
  for (const view of views) if (view.isMounted) collisionHelper.transformUpdated(view, true);
}
