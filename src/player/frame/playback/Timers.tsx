/*
 * Draws a `TimerView` for each timer and registers it with the holding view as `timer0`, `timer1`
 * and so on, by its place in the list. A timer that shows reports itself, and `showTimer` gets it
 * together with that view.
 */
import { showTimer } from '../../base/utils.ts';
import type { SidebarOptions } from '../../course/frame/ControlOptions.ts';
import type { Timer } from '../../course/questions/Timer.ts';
import type { BaseView } from '../../view/BaseView.ts';
import { TimerView } from './TimerView.tsx';

interface Props {
  /** The view that holds them: of its timers, one shows at a time. */
  view: BaseView;
  timers: readonly Timer[];
  options: SidebarOptions;
}

export function Timers({ view, timers, options }: Props) {
  return (
    <>
      {timers.map((timer, index) => (
        <TimerView
          key={timer.id}
          ref={view.ref(`timer${index}`)}
          model={timer}
          options={options}
          onTimerShow={(shown) => showTimer(view, shown)}
        />
      ))}
    </>
  );
}
