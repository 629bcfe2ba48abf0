import { events } from '../../base/events.ts';
import { clamp, decToPct, formatSecondsAsTime, toSeconds } from '../../base/utils.ts';
import type { Timeline } from '../../course/slide/Timeline.ts';
import { detection } from '../../device/detection.ts';
import { BaseView, type ViewProps } from '../../view/BaseView.ts';
import * as dom from '../../view/dom/dom.ts';
import { keyManager, type Tabbable } from '../../view/keyboard/keyManager.ts';
import { extendView } from '../../view/viewOverride.ts';
import { tabStop } from '../tabStop.ts';

interface Props extends ViewProps {
  timeline: Timeline;
  /** Shows the progress and takes no hand. */
  readonly: boolean;
}

interface State {
  /** 0 to 1. */
  progress: number;
  /** Pixels from the start to the pointer that hovers, and from there on to the progress. */
  previewWidth: number;
  prevProgWidth: number;
}

/** The smallest part of the slide that the bar tells apart. */
const STEP = 0.001;

/** Milliseconds that an arrow key moves. */
const KEY_STEP = 5000;

const MOVING_KEYS = /^(Arrow|Home|End|Page)/;

/** Shows how far the slide has played, and takes the learner to any other moment. */
export class SeekBarView extends BaseView<Props, State> {
  static {
    extendView(this, {
      displayName: 'PlaybackProgress',
      template: markup,
      mixins: [tabStop],
      shortEvents: { timeline: { [events.timeline.TICK]: 'onTick' } },
      subscriptions: { [events.slide.STARTED]: 'clearPreview' },
    });
  }

  /** Let go since the last seek. */
  declare private isUp: boolean;
  declare private hoverFrame?: number;
  declare private stopTouch: (() => void)[];
  declare private stopWaiting?: () => void;

  override getInitialState(): State {
    return { progress: this.props.timeline.progress(), previewWidth: 0, prevProgWidth: 0 };
  }

  override didMount(): void {
    const bar = this.el;
    this.isUp = false;
    this.stopTouch = bar
      ? [
          dom.on(bar, 'touchstart', (event) => this.onTouch(event, true)),
          dom.on(bar, 'touchmove', (event) => this.onTouch(event)),
          dom.on(bar, 'touchend', () => this.endSeek()),
          dom.on(bar, 'touchcancel', () => this.endSeek()),
        ]
      : [];
  }

  override didUpdate({ timeline }: Props): void {
    if (timeline === this.props.timeline) return;
    this.rebindShortEvents();
    this.onTick(this.props.timeline.progress());
  }

  override willUnmount(): void {
    for (const stop of this.stopTouch) stop();
    this.stopWaiting?.();
    this.stopPreview();
  }

  /** In steps of the range input: most frames of a long slide then leave the bar as it is. */
  onTick(exactProgress: number): void {
    const progress = Math.round(exactProgress / STEP) * STEP;
    if (progress !== this.state.progress) this.setState({ progress });
  }

  // The learner moves the dot

  startSeek(): void {
    if (this.props.readonly) return;
    this.isUp = false;
    this.props.timeline.onSeekStart();
  }

  endSeek(): void {
    if (this.props.readonly) return;
    this.isUp = true;
    this.props.timeline.onSeekEnd();
  }

  grab(): void {
    // Safari makes no click of a drag that ends beside the bar.
    this.hold('mouseup', () => keyManager.focusItem(this, true));
  }

  /** A key that is held moves the dot as a drag does. */
  grabByKey({ key }: KeyboardEvent): void {
    if (MOVING_KEYS.test(key)) this.hold('keyup');
  }

  /** Mouse and focus may be anywhere when the learner lets go. */
  private hold(end: 'mouseup' | 'keyup', whenOver?: () => void): void {
    this.startSeek();
    this.stopWaiting?.();
    this.stopWaiting = dom.on(document, end, () => {
      this.stopWaiting?.();
      this.endSeek();
      whenOver?.();
    });
  }

  /**
   * By mouse or key, or by a screen reader, which never takes hold of the dot. Unless the mouse does,
   * the smallest step means as much as an arrow.
   */
  onInput(): void {
    const input = this.input();
    const steps = Math.round((Number(input.value) - this.toldProgress) / STEP);
    if (Math.abs(steps) === 1 && !input.matches(':active')) this.treeKeyCallback(this, steps < 0);
    else this.seek();
  }

  private seek(): void {
    const { timeline } = this.props;
    if (!this.isUp && timeline.isPlaying()) {
      timeline.pause(true);
      this.listenToOnce(timeline, events.timeline.AFTER_SEEK_UPDATE, () => timeline.play());
    }
    timeline.progress(Number(this.input().value));
    this.isUp = false;
  }

  private onTouch(event: TouchEvent, isStart = false): void {
    event.preventDefault();
    event.stopPropagation();
    const [touch, another] = event.targetTouches;
    if (this.props.readonly || !touch || another) return;
    if (isStart) this.startSeek();
    const { left, width } = this.track().getBoundingClientRect();
    this.input().value = String(clamp(0, 1, (touch.pageX - left) / width));
    this.seek();
  }

  // Keyboard

  isTabbable(): boolean {
    return !this.props.readonly;
  }

  override stealFocus(_item: Tabbable, byClick?: boolean): void {
    if (!byClick) this.setState({ tabFocused: true });
    this.input().focus();
  }

  override releaseFocus(): void {
    this.setState({ tabFocused: false });
    this.input().blur();
  }

  /** Who has clicked into the bar goes on there with the arrows. */
  override getFocusTarget(): Tabbable | undefined {
    return this.props.readonly ? undefined : this;
  }

  override treeKeyCallback(_item: Tabbable, decrease: boolean): boolean {
    const step = KEY_STEP / (this.props.timeline.duration() || KEY_STEP);
    return this.seekTo(this.props.timeline.progress() + (decrease ? -step : step));
  }

  override edgeKeyCallback(_item: Tabbable, isEnd: boolean): boolean {
    return this.seekTo(Number(isEnd));
  }

  private seekTo(progress: number): boolean {
    if (this.props.readonly) return false;
    this.input().value = String(progress);
    this.seek();
    return true;
  }

  // What a click would lead to

  startPreview(): void {
    this.stopPreview();
    const follow = () => {
      const { left, width } = this.track().getBoundingClientRect();
      const pointer = dom.mouseX - left;
      const played = this.state.progress * width;
      this.setState({ previewWidth: pointer, prevProgWidth: Math.max(0, played - pointer) });
      this.hoverFrame = requestAnimationFrame(follow);
    };
    this.hoverFrame = requestAnimationFrame(follow);
  }

  stopPreview(): void {
    if (this.hoverFrame) cancelAnimationFrame(this.hoverFrame);
    this.hoverFrame = undefined;
  }

  /**
   * Screen readers speak whenever the input moves: it does so by whole seconds. Under the mouse it
   * follows, since a press on the browser's own dot would not seek.
   */
  get toldProgress(): number {
    const { progress } = this.state;
    const seconds = toSeconds(this.props.timeline.duration() ?? 0);
    if (this.hoverFrame || progress === 1 || !seconds) return progress;
    return Number((Math.floor(progress * seconds) / seconds).toFixed(3));
  }

  clearPreview(): void {
    this.setState({ previewWidth: 0, prevProgWidth: 0 });
  }

  private input(): HTMLInputElement {
    return this.find('input') as HTMLInputElement;
  }

  private track(): HTMLElement {
    return this.find('.progress-bar-seek') as HTMLElement;
  }
}

function markup(view: SeekBarView) {
  const { readonly, timeline } = view.props;
  const { progress, previewWidth, prevProgWidth, tabFocused } = view.state;
  const { isDesktop } = detection;
  const classes = [
    tabFocused && 'focused',
    readonly && 'read-only-mobile read-only-progress-bar',
  ].filter(Boolean);
  return (
    <div
      class={`progress-bar cs-seekbar ${classes.join(' ')}`}
      onMouseDown={readonly ? undefined : () => view.grab()}
      onMouseEnter={readonly ? undefined : () => view.startPreview()}
      onMouseLeave={readonly ? undefined : () => view.stopPreview()}
    >
      <div class="cs-seekbar-inner progress-bar-inner slide-lockable">
        <div class="cs-seek progress-bar-seek">
          {isDesktop && (
            <div class="progress-bar-fill-preview cs-fill" style={{ width: `${previewWidth}px` }} />
          )}
          <div
            class="cs-brandhighlight-bg progress-bar-fill"
            style={{ width: decToPct(progress, true) }}
          />
          {isDesktop && (
            <div
              class="prev-progress-bar-fill-preview cs-fill"
              style={{ right: decToPct(1 - progress, true), width: `${prevProgWidth}px` }}
            />
          )}
        </div>
        <input
          type="range"
          min="0"
          max="1"
          step={STEP}
          value={view.toldProgress}
          disabled={readonly}
          aria-label="Seekbar"
          aria-valuetext={formatSecondsAsTime(toSeconds(progress * (timeline.duration() ?? 0)))}
          tabIndex={-1}
          style={{ pointerEvents: readonly ? 'none' : 'auto' }}
          onFocus={() => keyManager.focusItem(view, true)}
          onInput={() => view.onInput()}
          onKeyDown={(event) => view.grabByKey(event)}
        />
      </div>
    </div>
  );
}
