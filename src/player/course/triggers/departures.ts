import type { ActionRecord } from '../../../course-data/index.ts';
import type { BaseModel } from '../../base/BaseModel.ts';
import { refs } from '../../base/constants.ts';
import type { ActionContext } from '../actions/ActionContext.ts';
import { hasEffect } from '../actions/actions.ts';
import { findTarget } from '../actions/actionTarget.ts';
import type { Slide } from '../slide/Slide.ts';
import { slidesController } from '../windows/slidesController.ts';
import { windowStack } from '../windows/windowStack.ts';

/** After such an action of the slide it is gone, or starts afresh. */
export function isDeparture(action: ActionRecord, slide: Slide): boolean {
  if (action.kind === 'close_window') {
    return slide.prop('WindowId') !== refs.FRAME && isOwnWindow(action.id, slide);
  }
  return hasEffect(action.kind, 'departure', 'jump') && !opensWindow(action, slide);
}

/** The slide to which a departure leads. One that leaves that to further actions names none. */
export function destinationOf(action: ActionRecord, data: ActionContext): Slide | undefined {
  const window = windowStack.getCurrentWindow();
  if (action.kind === 'history_prev') return window?.getPrevSlide();
  if (action.kind === 'history_prev_group') return window?.getPrevHistoryGroup();
  const slide = window?.getCurrentSlide();
  const path =
    action.kind === 'playnextdrawslide'
      ? slide?.getSlideDraw()?.getNextSlideId(slide)
      : (findTarget(action, data) as BaseModel | undefined)?.absoluteId;
  return path ? slidesController.getSlide(path) : undefined;
}

/** It hands in the slide or leads on from it, and names no window. */
export function leadsOn(action: ActionRecord, slide: Slide): boolean {
  if (action.kind === 'close_window') return false;
  if (action.kind === 'gotoplay' && action.window === refs.FRAME) return false;
  return hasEffect(action.kind, 'submission') || isDeparture(action, slide);
}

/** A lightbox or a message appears over the slide, which stays. */
export const opensWindow = (action: ActionRecord, slide: Slide): boolean =>
  action.kind === 'gotoplay' && action.window !== refs.FRAME && !isOwnWindow(action.window, slide);

const isOwnWindow = (id: string | undefined, slide: Slide): boolean =>
  !id || id === '_current' || id === slide.prop('WindowId');
