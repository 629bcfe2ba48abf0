import type { SidebarOptions } from '../../course/frame/ControlOptions.ts';
import type { Timer } from '../../course/questions/Timer.ts';
import { BaseView, type ViewProps } from '../../view/BaseView.ts';
import { extendView } from '../../view/viewOverride.ts';

interface Props extends ViewProps {
  model: Timer;
  options: SidebarOptions;
  /** Told when the timer shows, so that another one can hide. */
  onTimerShow?(timer: BaseView): void;
}

/** Counts the time that a timer of the course gives. */
export class TimerView extends BaseView<Props> {
  static {
    extendView(this, { displayName: 'Timer', template: markup });
  }

  /** Another timer shows. */
  onHide(): void {}
}

function markup(_view: TimerView) {
  return <div class="timer hidden" />;
}
