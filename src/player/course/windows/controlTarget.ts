import type { ActionContext } from '../actions/ActionContext.ts';
import type { Slide } from '../slide/Slide.ts';
import { windowManager } from './windowManager.ts';

/**
 * Whether an action of the course that changes a control means the one of this slide, in this
 * window. A slide changes its own, also while another window lies over it; a scene, those on top.
 */
export function isMeantForSlide(slide: Slide, windowId: string, data?: ActionContext): boolean {
  const source = data?.context;
  if (source && !('isScene' in source)) {
    const acting = source.getClosestAncestor((each) => 'isSlide' in each, true);
    return acting === slide && slide.prop('WindowId') === windowId;
  }
  const window = windowManager.getCurrentWindow();
  return window?.getId() === windowId && window.getCurrentSlide() === slide;
}
