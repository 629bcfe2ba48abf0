import type { Slide } from '../slide/Slide.ts';
import { actionManager } from '../triggers/actionManager.ts';
import { windowManager } from './windowManager.ts';

/** What a slide's own trigger would do now, were it run. */
export interface JumpAhead {
  /** It holds a jump of this window. One to nowhere counts too. */
  willJump: boolean;
  /** The slide would stay. */
  isCancelled: boolean;
}

/** Looks into the actions that lead to the slide's neighbours. None of them runs. */
export function lookAhead(slide: Slide, trigger?: 'onnextslide' | 'onprevslide'): JumpAhead {
  const outcome: JumpAhead = { willJump: true, isCancelled: true };
  for (const action of trigger ? slide.tracePlayerEvent(trigger) : []) {
    const window = action.kind === 'gotoplay' ? (action.window ?? '_current') : '_current';
    const isHere = window === '_current' || window === windowManager.getCurrentWindowId();
    outcome.willJump = actionManager.isJumpAction(action) && isHere;
    const isAtStart =
      action.kind === 'history_prev' && !windowManager.getCurrentWindow()?.getPrevSlide();
    outcome.isCancelled = !outcome.willJump || isAtStart;
    if (!outcome.isCancelled) break;
  }
  return outcome;
}
