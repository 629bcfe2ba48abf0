import type { ActionContext } from '../../course/actions/actionManager.ts';
import type { Slide } from '../../course/slide/Slide.ts';
import { windowManager } from '../../course/windows/windowManager.ts';

/**
 * Whether an action of the course that changes a control means the one of this slide, in this
 * window. Only the window on top changes.
 */
export function isMeantForSlide(slide: Slide, windowId: string, data?: ActionContext): boolean {
  const window = windowManager.getCurrentWindow();
  if (window?.getId() !== windowId) return false;
  const isCurrent = window.getCurrentSlide() === slide;
  const source = data?.context;
  if (!source || 'isScene' in source) return isCurrent;
  return source.getClosestAncestor((each) => 'isSlide' in each, true) === slide;
}
