/*
 * Draws the button that plays or pauses the timeline given in props. Clicks, the action key and
 * the space bar all end in toggle(), which acts on the timeline; its PLAYING, PAUSED and ENDED
 * events then lead to update(), which decides the icon and label. The view also keeps the class
 * timeline-playing on the body in step with its state. On phones with the touch theme, ticks feed
 * a progress ring that shows in landscape.
 */
import { events } from '../../base/events.ts';
import type { Timeline } from '../../course/slide/Timeline.ts';
import type { Orientation } from '../../device/detect.ts';
import { detection } from '../../device/detection.ts';
import { BaseView, type ViewProps } from '../../view/BaseView.ts';
import * as dom from '../../view/dom/dom.ts';
import { IconView } from '../../view/icons/IconView.tsx';
import { keyManager } from '../../view/keyboard/keyManager.ts';
import { extendView } from '../../view/viewOverride.ts';
import { isInFront } from '../isInFront.ts';
import { tabStop } from '../tabStop.ts';
import { pieSlice } from './pieSlice.ts';

interface Props extends ViewProps {
  timeline: Timeline;
  shown: boolean;
}

interface State {
  isPlaying: boolean;
  /** 0 to 1; kept on touch phones only. */
  progress: number;
  orientation: Orientation;
  i18nplay: string;
  i18npause: string;
}

const { PLAYING, PAUSED, ENDED, TICK } = events.timeline;

/** Plays and pauses, and begins again what has come to its end. */
export class PlayPauseButtonView extends BaseView<Props, State> {
  static {
    extendView(this, {
      displayName: 'PlayPauseButton',
      template: markup,
      mixins: [tabStop],
      stringTitles: { play: 'acc_play', pause: 'acc_pause' },
      shortEvents: {
        timeline: { [PLAYING]: 'update', [PAUSED]: 'update', [ENDED]: 'update', [TICK]: 'onTick' },
      },
      subscriptions: {
        [events.keyManager.FRAME_CONTROL_KEY]: 'onFrameKey',
        [events.detection.ORIENTATION_CHANGE]: 'onTurn',
      },
    });
  }

  override getInitialState() {
    const { timeline } = this.props;
    const { orientation } = detection;
    return { isPlaying: timeline.isPlaying(), progress: timeline.progress(), orientation };
  }

  override didMount(): void {
    this.markPage();
  }

  override didUpdate({ timeline }: Props): void {
    // Runs before the early return below, because a mere change between playing and paused must
    // reach the page too.
    this.markPage();
    if (timeline === this.props.timeline) return;
    // The short events are still bound to the former timeline. The setState that follows causes
    // another update, in which the timelines match, so this does not go round in circles.
    this.rebindShortEvents();
    this.setState({ isPlaying: this.props.timeline.isPlaying() });
  }

  override willUnmount(): void {
    document.body.classList.remove('timeline-playing');
  }

  update(): void {
    // All three events lead here and the timeline itself is asked, so it does not matter which of
    // them came.
    this.setState({ isPlaying: this.props.timeline.playbackState() === 'playing' });
  }

  onTick(progress: number): void {
    // Elsewhere no ring is drawn, and storing each tick would redraw the button for nothing.
    if (detection.isTouchableThemeAndPhone) this.setState({ progress });
  }

  onTurn({ orientation }: { orientation: Orientation }): void {
    this.setState({ orientation });
  }

  toggle(): void {
    const { timeline } = this.props;
    timeline.togglePlayback();
    const onlyToggles = detection.isClassic && !detection.isMobile;
    // hasFinished() is asked after the toggle. A classic player off mobile stops here; in the
    // others a finished timeline is reset, and the state is then read afresh.
    if (onlyToggles || !timeline.hasFinished()) return;
    timeline.reset();
    this.update();
  }

  override actionKeyCallback(): boolean {
    this.toggle();
    return true;
  }

  onFrameKey(heldKeys: Record<string, unknown>): void {
    if (!heldKeys.SPACE || !isInFront()) return;
    const isLocked = document.body.classList.contains('curr-slide-locked');
    // On a locked slide the space bar is left to the menu panel if that has the focus. With the
    // focus elsewhere, or the slide unlocked, it still toggles.
    if (isLocked && isMenuFocused()) return;
    this.toggle();
  }

  private markPage(): void {
    // The second argument sets or removes the class outright, so calling this repeatedly does no
    // harm.
    document.body.classList.toggle('timeline-playing', this.state.isPlaying);
  }
}

function isMenuFocused(): boolean {
  const item = keyManager.getCurrentItem() as { id?: string; el?: Element } | undefined;
  // The current item may be a view that holds its element in el, or something that carries the id
  // itself. With no current item the result is false.
  return (item?.el ?? item)?.id === 'panel-outline';
}

function markup(view: PlayPauseButtonView) {
  const { isPlaying, i18nplay, i18npause, orientation, tabFocused } = view.state;
  // The label names what a press will do, not what is going on: while playing it is the text for
  // pause.
  const label = isPlaying ? i18npause : i18nplay;
  const flash = ({ currentTarget }: { currentTarget: Element }) => dom.tappedClass(currentTarget);
  return (
    <button
      type="button"
      class={`cs-button btn-unstyled force-unstyled inflexible frame-button play-pause ${
        view.props.shown ? 'shown' : 'hidden'
      } ${tabFocused ? 'focused' : ''}`}
      tabIndex={-1}
      onClick={() => view.toggle()}
      onTouchStart={flash}
      onMouseDown={view.previewMouseEvent(flash)}
    >
      {detection.isTouchableThemeAndPhone && orientation === 'landscape' && <Ring view={view} />}
      <IconView type={isPlaying ? 'pause' : 'play'} />
      <span key={label} class="accessibility">
        {label}
      </span>
    </button>
  );
}

/** Stands in for the seek bar, for which a phone held sideways has no room. */
function Ring({ view }: { view: PlayPauseButtonView }) {
  const { isPlaying, progress } = view.state;
  // While paused the ring turns transparent instead of being taken out, so its element stays in
  // the button.
  return (
    <svg
      class="circle-progress"
      width="38"
      height="38"
      viewBox="0 0 38 38"
      aria-hidden="true"
      opacity={isPlaying ? 1 : 0}
    >
      <circle class="circle-progress-well" cx="17" cy="17" r="17" />
      <path class="circle-progress-done" d={pieSlice(17, 17, progress)} />
      <circle class="circle-progress-bg" cx="17" cy="17" r="14.5" />
    </svg>
  );
}
