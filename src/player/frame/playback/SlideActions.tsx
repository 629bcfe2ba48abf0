import { refs } from '../../base/constants.ts';
import type { Player } from '../../course/frame/Player.ts';
import type { Timer } from '../../course/questions/Timer.ts';
import type { Slide } from '../../course/slide/Slide.ts';
import { NavigationView } from './NavigationView.tsx';

export interface SlideActionsProps {
  slide: Slide;
  /** The window that the buttons belong to; without one, the main window. */
  windowId?: string;
  isRtl: boolean;
  /** In a lightbox. */
  lightboxed?: boolean;
  /** The button for all answers has a place of its own. */
  handledSubmitAll?: boolean;
  /** Of the mobile shell: timers stand beside the buttons. */
  player?: Player;
  timers?: Timer[];
}

/** Takes the learner through the slides of one window. */
export function SlideActions({ windowId = refs.FRAME, ...props }: SlideActionsProps) {
  return (
    <div class="controls-group grid-row control-actions">
      <NavigationView windowId={windowId} {...props} />
    </div>
  );
}
