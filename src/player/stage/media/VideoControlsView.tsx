import { clamp, formatSecondsAsTime } from '../../base/utils.ts';
import { BaseView, type ViewProps } from '../../view/BaseView.ts';
import { IconView } from '../../view/icons/IconView.tsx';
import { extendView } from '../../view/viewOverride.ts';

interface Props extends ViewProps {
  winScale: number;
  /** Seconds. */
  currentTime: number;
  duration: number;
  isPlaying: boolean;
  /** What the video shows, for screen readers. */
  label?: string;
  onToggle(): void;
  onSeek(seconds: number): void;
}

interface State {
  i18nplay?: string;
  i18npause?: string;
}

/** The bar under a video: play and pause, the time, and a slider to move along. */
export class VideoControlsView extends BaseView<Props, State> {
  static {
    extendView(this, {
      displayName: 'VideoControls',
      template: markup,
      stringTitles: { play: 'acc_play', pause: 'acc_pause' },
    });
  }

  /** A finger is larger than the slider's thumb: wherever it touches the bar, the video goes. */
  onTouch(event: TouchEvent): void {
    const [touch, another] = event.targetTouches;
    if (!touch || another) return;
    event.stopPropagation();
    // The slider would go where its thumb was touched.
    event.preventDefault();
    const bar = this.refs.bar as HTMLElement;
    const input = this.refs.input as HTMLInputElement;
    const { left, width } = bar.getBoundingClientRect();
    input.value = String(clamp(0, 1, (touch.clientX - left) / width) * this.props.duration);
    this.onInput(input);
  }

  onInput({ value }: HTMLInputElement): void {
    this.props.onSeek(this.mirror(Number(value)));
  }

  /** The slider of a page that reads from right to left has the video's beginning at its end. */
  mirror(seconds: number): number {
    const isMirrored = document.documentElement.classList.contains('text-direction-rtl');
    return isMirrored ? this.props.duration - seconds : seconds;
  }
}

function markup(view: VideoControlsView) {
  const { winScale, currentTime = 0, duration = 0, isPlaying, onToggle } = view.props;
  const onTouch = (event: TouchEvent) => view.onTouch(event);
  // The click that would follow is kept back, here and by the slide's own gestures.
  const onTouchToggle = (event: TouchEvent) => {
    event.preventDefault();
    onToggle();
  };
  const played = duration > 0 ? (100 * currentTime) / duration : 0;
  // It keeps its size on the screen, however large the slide is.
  const scale = {
    transform: `scale(${winScale})`,
    fontSize: `${1 / winScale}em`,
    width: `${100 / winScale}%`,
    maxWidth: `${100 / winScale}%`,
  };
  return (
    <div class="video-controls" data-accepts="events" style={scale}>
      <div class="video-controls-toggle" onClick={onToggle} onTouchStart={onTouchToggle}>
        <button
          type="button"
          tabIndex={-1}
          aria-label={isPlaying ? view.state.i18npause : view.state.i18nplay}
        >
          <IconView type={isPlaying ? 'pauseLegacy' : 'playLegacy'} />
        </button>
      </div>
      <div class="video-controls-place">
        <div class="video-controls-progress" onTouchStart={onTouch} onTouchMove={onTouch}>
          <div class="video-controls-bar" ref={view.ref('bar')}>
            <div class="video-controls-fill" style={{ width: `${played}%` }} />
          </div>
          <input
            ref={view.ref('input')}
            type="range"
            tabIndex={-1}
            min={0}
            max={duration}
            step={1}
            value={view.mirror(currentTime)}
            aria-label={view.props.label}
            aria-valuetext={formatSecondsAsTime(currentTime)}
            onInput={({ currentTarget }) => view.onInput(currentTarget)}
          />
        </div>
        <div class="video-controls-time" translate={false}>
          <span>{formatSecondsAsTime(currentTime)}</span>
          <span>/ {formatSecondsAsTime(duration)}</span>
        </div>
      </div>
    </div>
  );
}
