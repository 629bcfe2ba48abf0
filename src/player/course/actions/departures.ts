import type { ActionKind, ActionRecord } from '../../../course-data/index.ts';
import { refs } from '../../base/constants.ts';
import type { Slide } from '../slide/Slide.ts';

const DEPARTURES = new Set<ActionKind>([
  'close_player',
  'closewndgotoslide',
  'gotoplay',
  'history_prev',
  'history_prev_group',
  'nextviewedslide',
  'playnextdrawslide',
  'reset_player',
  'resetslide',
  'trigger_next_slide',
  'trigger_prev_slide',
]);

/** After such an action of the slide it is gone, or starts afresh. */
export function isDeparture(action: ActionRecord, slide: Slide): boolean {
  if (action.kind === 'close_window') {
    return slide.prop('WindowId') !== refs.FRAME && isOwnWindow(action.id, slide);
  }
  return DEPARTURES.has(action.kind) && !opensWindow(action, slide);
}

const SUBMISSIONS = new Set<ActionKind>([
  'trigger_slide_finish',
  'trigger_submit_slide',
  'trigger_submitall_slide',
]);

/** It hands in the slide or leads on from it, and names no window. */
export function leadsOn(action: ActionRecord, slide: Slide): boolean {
  if (action.kind === 'close_window') return false;
  if (action.kind === 'gotoplay' && action.window === refs.FRAME) return false;
  return SUBMISSIONS.has(action.kind) || isDeparture(action, slide);
}

/** A lightbox or a message appears over the slide, which stays. */
export const opensWindow = (action: ActionRecord, slide: Slide): boolean =>
  action.kind === 'gotoplay' && action.window !== refs.FRAME && !isOwnWindow(action.window, slide);

const isOwnWindow = (id: string | undefined, slide: Slide): boolean =>
  !id || id === '_current' || id === slide.prop('WindowId');
