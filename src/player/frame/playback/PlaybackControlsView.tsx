/*
 * Groups the play button, seek bar and replay button around one timeline, with a separate markup
 * for mobile. The timeline is held in state and follows both the slide in props and
 * events.timeline.CURRENT_TIMELINE, except while a lightbox is active. Which controls appear
 * depends on the stateable values. Since readonly() is asked only while drawing, changes of
 * timeline and the end of one force another drawing. Listeners for a slide or timeline must be
 * moved whenever that object is replaced, which didUpdate() takes care of.
 */
import { events } from '../../base/events.ts';
import { pubSub } from '../../base/pubSub.ts';
import type { Slide } from '../../course/slide/Slide.ts';
import type { Timeline } from '../../course/slide/Timeline.ts';
import { windowManager } from '../../course/windows/windowManager.ts';
import { detection } from '../../device/detection.ts';
import { MOBILE_UI_SIZE } from '../../device/uiSizes.ts';
import { type AppStateable, appStateable } from '../../stage/appStateable.ts';
import { BaseView, type ViewProps } from '../../view/BaseView.ts';
import * as dom from '../../view/dom/dom.ts';
import { extendView } from '../../view/viewOverride.ts';
import { CaptionControl } from './CaptionButtonView.tsx';
import { FullscreenButton, hasFullscreenButton } from './FullscreenButton.tsx';
import { type FullScreenable, fullScreenable } from './fullScreenable.ts';
import { PlayPauseButtonView } from './PlayPauseButtonView.tsx';
import { ReplayButtonView } from './ReplayButtonView.tsx';
import { SeekBarView } from './SeekBarView.tsx';

interface Props extends ViewProps {
  slide: Slide;
  /** There is no seek bar beside the button. */
  playOnly?: boolean;
  /** Asked at every drawing: a bar may be free once the slide has played to its end. */
  readonly(): boolean;
  /** Of the mobile shell: the button for captions stands here. */
  hasCaption?: boolean;
}

interface State {
  /** What the controls play and seek. */
  timeline?: Timeline;
  stateable_replay?: boolean;
  stateable_pauseplay?: boolean;
  stateable_seekbar?: boolean;
}

/**
 * Gives the class the types of the members that its two mixins add, such as handleFullScreen().
 */
export interface PlaybackControlsView extends AppStateable, FullScreenable {}

/** Plays, pauses, seeks and replays the slide of the main window, also while another lies above. */
export class PlaybackControlsView extends BaseView<Props, State> {
  static {
    extendView(this, {
      displayName: 'PlaybackControls',
      template: markup,
      mobileTemplate: mobileMarkup,
      mixins: [appStateable, fullScreenable],
      stateableValues: { replay: null, pauseplay: null, seekbar: null },
    });
  }

  declare private stopWatching: () => void;

  override getInitialState(): State {
    return { timeline: this.props.slide.currentTimeline() };
  }

  override willMount(): void {
    this.listenTo(pubSub, events.timeline.CURRENT_TIMELINE, this.onTimeline);
    this.listenTo(this.props.slide, 'change:currentTimeline', this.onSlidesTimeline);
  }

  override didMount(): void {
    // There is no former timeline yet, so this only adds the first COMPLETE listener.
    this.followEnd(undefined, this.state.timeline);
    // Measuring has to wait until the bar is on the page; before that its width would say nothing.
    this.htmlReady(() => this.fitSeekBar());
    this.stopWatching = dom.on(window, 'resize', () => this.fitSeekBar());
  }

  override didUpdate({ slide: former }: Props, { timeline }: State): void {
    const { slide } = this.props;
    this.fitSeekBar();
    // Compares the timeline in the former state with the present one, so it must run on every
    // update and not only when the slide changes.
    this.followEnd(timeline, this.state.timeline);
    if (slide === former) return;
    this.stopListening(former, 'change:currentTimeline', this.onSlidesTimeline);
    this.listenTo(slide, 'change:currentTimeline', this.onSlidesTimeline);
    // When slide A gives way to B, this update moves the slide listener and sets B's timeline.
    // That causes a second update, in which followEnd() moves the COMPLETE listener and the slide
    // test returns early.
    this.setState({ timeline: slide.currentTimeline() });
  }

  override willUnmount(): void {
    this.stopWatching();
  }

  onSlidesTimeline(_slide: unknown, timeline: Timeline): void {
    this.onTimeline(timeline);
  }

  onTimeline(timeline: Timeline): void {
    // The timeline of a lightbox must not take over these controls. The redraw happens all the
    // same, as readonly() may now answer differently.
    if (!windowManager.isLightBoxActive()) this.setState({ timeline });
    this.redrawSoon();
  }

  private followEnd(former: Timeline | undefined, timeline: Timeline | undefined): void {
    // Most updates leave the timeline alone; without this test the listener would be removed and
    // added again each time.
    if (former === timeline) return;
    if (former) this.stopListening(former, events.timeline.COMPLETE, this.redrawSoon);
    if (timeline) this.listenTo(timeline, events.timeline.COMPLETE, this.redrawSoon);
  }

  /** Beside the other controls, a phone held upright may have no room for the seek bar. */
  private fitSeekBar(): void {
    // SeekBarView draws this element. It is absent when there is no timeline or the layout has no
    // seek bar.
    const bar = this.find('.progress-bar');
    if (!bar || !(detection.isMobile || detection.isTouchableThemeAndPhone)) return;
    // Only what shows has a width.
    bar.style.display = '';
    // Measured afresh each time, so a bar hidden in portrait comes back once the phone is turned
    // or there is width enough.
    const isNarrow = bar.offsetWidth < MOBILE_UI_SIZE;
    if (detection.orientation === 'portrait' && isNarrow) bar.style.display = 'none';
  }

  private redrawSoon(): void {
    // forceUpdate() is needed because the end of a timeline changes no state here. By the time the
    // page is ready the view may have been unmounted.
    this.htmlReady(() => {
      if (this.isMounted) this.forceUpdate();
    });
  }
}

function markup(view: PlaybackControlsView) {
  const { playOnly, readonly } = view.props;
  // The play button is mounted whenever there is a timeline, and stateable_pauseplay only sets its
  // shown flag. The seek bar and replay button are left out altogether when their values are not
  // set.
  const { timeline, stateable_pauseplay, stateable_seekbar, stateable_replay } = view.state;
  return (
    <div
      class={`controls-group control-bar cs-seekcontrol progress-control ${playOnly ? 'play-only' : ''}`}
    >
      {timeline && (
        <div class="grid-row">
          <PlayPauseButtonView timeline={timeline} shown={Boolean(stateable_pauseplay)} />
          {stateable_seekbar && <SeekBarView timeline={timeline} readonly={readonly()} />}
          {stateable_replay && <ReplayButtonView timeline={timeline} />}
        </div>
      )}
    </div>
  );
}

function mobileMarkup(view: PlaybackControlsView) {
  const { hasCaption, readonly } = view.props;
  const { timeline, stateable_pauseplay, stateable_seekbar } = view.state;
  // Unlike the markup above, this leaves out the play button when the layout does not want it, and
  // it has no replay button. Full screen and captions do not depend on the timeline.
  return (
    <div class="playback-controls">
      {timeline && stateable_pauseplay && <PlayPauseButtonView timeline={timeline} shown={true} />}
      {timeline && stateable_seekbar && <SeekBarView timeline={timeline} readonly={readonly()} />}
      {hasFullscreenButton() && <FullscreenButton onPress={() => view.handleFullScreen()} />}
      {hasCaption && <CaptionControl />}
    </div>
  );
}
