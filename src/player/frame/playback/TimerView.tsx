/*
 * Counts down or up for one `Timer` of the course and shows the time as text and, except on
 * mobile, as a wheel. Events of the model start, pause, reset, show and hide it. The time itself
 * comes from a tween that moves nothing: each of its updates recomputes the text and the share
 * that has gone, and its end pauses the timer and tells the model. While slides change the count
 * stands still, and `started` and `resumeOnSlideReady` together decide whether it goes on
 * afterwards.
 */
import { events } from '../../base/events.ts';
import { pubSub } from '../../base/pubSub.ts';
import { toSeconds } from '../../base/utils.ts';
import type { SidebarOptions } from '../../course/frame/ControlOptions.ts';
import type { Timer } from '../../course/questions/Timer.ts';
import { detection } from '../../device/detection.ts';
import { type Tween, tweenEngine } from '../../time/tweenEngine.ts';
import { BaseView, type ViewProps } from '../../view/BaseView.ts';
import { extendView } from '../../view/viewOverride.ts';
import { tabStop } from '../tabStop.ts';
import { pieSlice } from './pieSlice.ts';
import { formatTimer } from './timeFormats.ts';

interface Props extends ViewProps {
  model: Timer;
  options: SidebarOptions;
  /** Told when the timer shows, so that another one can hide. */
  onTimerShow?(timer: BaseView): void;
}

interface State {
  timerVisible: boolean;
  /** What has gone, 0 to 1. */
  timeScale: number;
  timeText: string;
}

/** Counts the time that a timer of the course gives. */
export class TimerView extends BaseView<Props, State> {
  static {
    extendView(this, {
      displayName: 'Timer',
      template: markup,
      mixins: [tabStop],
      shortEvents: {
        model: {
          show: 'onShow',
          hide: 'onHide',
          start: 'onStart',
          pause: 'onPause',
          reset: 'onReset',
        },
      },
      subscriptions: {
        [events.slide.WILL_CHANGE]: 'standStill',
        [events.slide.STARTED]: 'goOn',
        // The slide stays when the course refuses the jump, or the next one cannot be loaded.
        [events.loader.HIDE]: 'goOn',
      },
    });
  }

  /**
   * What the course last asked for, by start or pause. A slide change leaves it alone, which lets
   * `standStill` work out whether to go on later.
   */
  declare started: boolean;
  /** It runs, or will again once the next slide is there. */
  declare resumeOnSlideReady: boolean;
  /** Nothing moves but the time. */
  declare private count: Tween;

  override getInitialState(): State {
    return { timerVisible: false, timeScale: 0, timeText: '' };
  }

  override willMount(): void {
    this.started = false;
    this.resumeOnSlideReady = false;
    const seconds = toSeconds(this.props.model.get('duration'));
    const options = {
      paused: true,
      onUpdate: () => this.update(),
      onComplete: () => this.onTimeUp(),
    };
    // The tween is created paused, so a mounted timer stands at 0 until `onStart` or `goOn` plays
    // it. The model gives its duration in another unit, hence `toSeconds`: 90,000 becomes 90.
    this.count = tweenEngine.to({}, seconds, {}, options);
    // Fills in the text before the first render, which would otherwise show an empty string.
    this.update();
  }

  override didMount(): void {
    this.props.model.performDeferredResume();
  }

  override willUnmount(): void {
    this.count.pause();
    // The class on the body is shared by all timers, so one that is not showing must leave it for
    // the one that is.
    if (this.state.timerVisible) document.body.classList.remove('timer-shown');
  }

  /** Seconds. Silently, what shows stays as it is until the next frame. */
  elapsed(): number;
  elapsed(seconds: number, isSilent?: boolean): void;
  /**
   * Without an argument it reads the time, never below 0; with one it moves the count there and
   * returns nothing.
   */
  elapsed(seconds?: number, isSilent?: boolean): number | undefined {
    if (seconds === undefined) return Math.max(0, this.count.time);
    this.count.seek(seconds, isSilent);
    return undefined;
  }

  onShow(): void {
    // This goes first because a timer that hides in response takes `timer-shown` off the body, and
    // the line further down then puts it back.
    this.props.onTimerShow?.(this);
    this.update();
    this.setState({ timerVisible: true });
    document.body.classList.add('timer-shown');
    this.htmlReady(() => pubSub.trigger(events.timer.SHOWN));
  }

  /** Also when another timer shows. */
  onHide(): void {
    this.setState({ timerVisible: false });
    document.body.classList.remove('timer-shown');
    this.htmlReady(() => pubSub.trigger(events.timer.HIDDEN));
  }

  onStart(): void {
    this.started = true;
    this.resumeOnSlideReady = true;
    this.count.play();
  }

  onPause(): void {
    this.started = false;
    this.resumeOnSlideReady = false;
    this.count.pause();
  }

  /** One that runs goes on from the start. */
  onReset(): void {
    // Neither flag changes: a running count carries on from 0, and a paused one waits there.
    this.elapsed(0);
  }

  /** The learner loses no time while a slide loads. */
  standStill(): void {
    // Copied from `started` and not simply set to true, or a timer that the course has paused
    // would run after the next slide change.
    this.resumeOnSlideReady = this.started;
    this.count.pause();
  }

  goOn(): void {
    if (this.resumeOnSlideReady) this.count.play();
  }

  override stealFocus(): void {
    this.find('.timer-text')?.focus();
  }

  override releaseFocus(): void {
    this.find('.timer-text')?.blur();
  }

  private onTimeUp(): void {
    // Clearing both flags before the model is told keeps a later slide change from playing a count
    // that is over.
    this.onPause();
    this.props.model.executePlayerEvent('timercomplete');
  }

  private update(): void {
    const { duration } = this.count;
    const elapsed = this.elapsed();
    const format = detection.isMobileOrTouchableTheme
      ? 'remaining'
      : this.props.options.get('timeFormat');
    // With 22.5 of 90 s gone the scale is 0.25, and the wheel draws the remaining 0.75. A duration
    // of 0 counts as all gone, which avoids dividing 0 by 0.
    this.setState({
      timeText: formatTimer(format, elapsed, duration),
      timeScale: duration > 0 ? elapsed / duration : 1,
    });
  }
}

function markup(view: TimerView) {
  const { timerVisible, timeText, timeScale } = view.state;
  return (
    <div class={`timer ${timerVisible ? 'shown' : 'hidden'}`} data-tab-group="topbar">
      <div class="timer-text" tabIndex={-1} translate={false}>
        {timeText}
      </div>
      {!detection.isMobile && (
        <div class="timer-wheel" style={{ width: '18px', height: '18px' }}>
          <svg width="18" height="18" viewBox="0 0 18 18" aria-hidden="true">
            <circle class="cs-brandhighlight-fill" cx="9" cy="9" r="8.5" />
            <path class="circle-progress-well" d={pieSlice(9, 9, 1 - timeScale)} />
            <circle class="circle-progress-bg" cx="9" cy="9" r="6" />
          </svg>
        </div>
      )}
    </div>
  );
}
