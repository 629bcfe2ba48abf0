import type { Player } from '../../course/frame/Player.ts';
import type { Timer } from '../../course/questions/Timer.ts';
import type { Slide } from '../../course/Slide.ts';
import { BaseView, type ViewProps } from '../../view/BaseView.ts';
import { extendView } from '../../view/viewOverride.ts';

interface Props extends ViewProps {
  player: Player;
  slide: Slide;
  /** The frame shows nothing but, if at all, the button for full screen. */
  chromeless?: boolean;
  enableFullScreen?: boolean;
  /** Of the mobile shell, as all that follows. */
  timers?: Timer[];
  hasSearch?: boolean;
  toggleSearchUi?(): void;
}

/** What moves the slide and the course: sound, captions, seek bar, previous and next. */
export class BottombarView extends BaseView<Props> {
  static {
    extendView(this, { displayName: 'Bottombar', template: markup, mobileTemplate: mobileMarkup });
  }
}

function markup(_view: BottombarView) {
  return <div class="controls grid-row inflexible" />;
}

function mobileMarkup(_view: BottombarView) {
  return <div class="slide-controls" />;
}
