import type { Player } from '../../course/frame/Player.ts';
import type { Timer } from '../../course/questions/Timer.ts';
import type { Slide } from '../../course/Slide.ts';
import { BaseView, type ViewProps } from '../../view/BaseView.ts';
import { extendView } from '../../view/viewOverride.ts';
import { BottombarView } from '../playback/BottombarView.tsx';

interface Props extends ViewProps {
  model: Player;
  currentSlide?: Slide;
  timers: Timer[];
  /** Of all controls only the one for full screen is wanted. */
  hasFsOnly: boolean;
}

/** The frame of a mobile device: menu, panels, and the controls of the slide. */
export class UiMobileView extends BaseView<Props> {
  static {
    extendView(this, { displayName: 'UiMobile', template: markup });
  }
}

function markup(view: UiMobileView) {
  const { model, currentSlide, timers } = view.props;
  return (
    <div class="option-pane">
      {currentSlide && (
        <BottombarView ref={view.ref('bb')} player={model} slide={currentSlide} timers={timers} />
      )}
    </div>
  );
}
