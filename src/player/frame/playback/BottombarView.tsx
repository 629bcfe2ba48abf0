/*
 * Draws the bar that plays the slide and moves through the course, with one markup for the desktop
 * and one for mobile devices. The layout in force reaches the state as the `stateable_` values,
 * and events tell whether the caption button shows; with the control settings of the player these
 * decide what is drawn. The parts get the slide and do their own work, asking back here whether
 * seeking is locked. After mounting and after each update the view also tells the page, by a class
 * on the body, whether there is a seek area.
 */
import type { ControlSettings } from '../../../course-data/index.ts';
import type { BaseModel } from '../../base/BaseModel.ts';
import { events } from '../../base/events.ts';
import { pubSub } from '../../base/pubSub.ts';
import type { Player } from '../../course/frame/Player.ts';
import type { Timer } from '../../course/questions/Timer.ts';
import type { Slide } from '../../course/slide/Slide.ts';
import { windowManager } from '../../course/windows/windowManager.ts';
import { detection } from '../../device/detection.ts';
import { type AppStateable, appStateable } from '../../stage/appStateable.ts';
import { BaseView, type ViewProps } from '../../view/BaseView.ts';
import { extendView } from '../../view/viewOverride.ts';
import { MobileSearchButtonView } from '../sidebar/MobileSearchButtonView.tsx';
import { CaptionControl } from './CaptionButtonView.tsx';
import { FullscreenButton, hasFullscreenButton } from './FullscreenButton.tsx';
import { type FullScreenable, fullScreenable } from './fullScreenable.ts';
import { PlaybackControlsView } from './PlaybackControlsView.tsx';
import { SlideActions } from './SlideActions.tsx';
import { SubmitAllButton } from './SubmitAllButton.tsx';
import { stackButtons } from './stackButtons.ts';
import { VolumeControlsView } from './VolumeControlsView.tsx';

interface Props extends ViewProps {
  player: Player;
  slide: Slide;
  /** The frame shows nothing but, if at all, the button for full screen. */
  chromeless?: boolean;
  /**
   * Read by the desktop markup; the mobile one asks hasFullscreenButton instead.
   */
  enableFullScreen?: boolean;
  /** Of the mobile shell, as all that follows. */
  timers?: Timer[];
  hasSearch?: boolean;
  toggleSearchUi?(): void;
}

interface State {
  /** The button for captions shows. */
  caption: boolean;
  /**
   * These three belong to the keys of `stateableValues` below. A value that is missing counts as
   * not shown.
   */
  stateable_seekbar?: boolean;
  stateable_volume?: boolean;
  stateable_pauseplay?: boolean;
}

export interface BottombarView extends AppStateable, FullScreenable {}

/** What moves the slide and the course: sound, captions, seek bar, previous and next. */
export class BottombarView extends BaseView<Props, State> {
  static {
    extendView(this, {
      displayName: 'Bottombar',
      template: markup,
      mobileTemplate: mobileMarkup,
      mixins: [appStateable, fullScreenable],
      stateableValues: { seekbar: null, volume: null, pauseplay: null },
    });
  }

  declare private controls: BaseModel<ControlSettings>;

  override getInitialState(): State {
    return { caption: false };
  }

  override willMount(): void {
    this.controls = this.props.player.controlOptions().controls();
    // Captions are off only if the setting is exactly false; a missing setting leaves them on.
    // When they are off nothing is listened to, so the flag keeps its initial false.
    if (this.controls.get('closed_captions') === false) return;
    this.listenTo(pubSub, events.captions.SHOW_BUTTON, () => this.offerCaptions(true));
    this.listenTo(pubSub, events.captions.HIDE_BUTTON, () => this.offerCaptions(false));
  }

  override didMount(): void {
    this.markSeekArea();
  }

  override didUpdate(): void {
    // The seek area comes and goes with the layout, so the class is set again after every update.
    this.markSeekArea();
    stackButtons();
  }

  /** A lightbox has a button of its own. */
  private offerCaptions(caption: boolean): void {
    // The events do not say which window they are for, so they are ignored while a lightbox is
    // active, and the flag keeps its last value.
    if (!windowManager.isLightBoxActive()) this.setState({ caption });
  }

  hasSeekArea(): boolean {
    // Either part is enough: a layout with just the play button still has a seek area.
    return Boolean(this.state.stateable_seekbar || this.state.stateable_pauseplay);
  }

  /** Only what has played to its end once may be sought, or nothing at all. */
  isSeekingLocked(): boolean {
    if (this.controls.get('readonly') !== true) return false;
    const isFreeLater = this.controls.get('readonlyOnce') === true;
    // With both settings true, a slide not yet played through is locked, and completing it once
    // frees it. With `readonly` alone the lock stays for good.
    return !(isFreeLater && this.props.slide.currentTimelineCompletedOnce());
  }

  isRtl(): boolean {
    // A missing direction counts as left to right, and `RTL` is taken as well as `rtl`.
    return this.props.player.get('textdirection')?.toLowerCase() === 'rtl';
  }

  private markSeekArea(): void {
    document.body.classList.toggle('no-seek', !this.hasSeekArea());
  }
}

function markup(view: BottombarView) {
  // A chromeless frame skips everything but the button for full screen. The lock is passed as a
  // function, so the answer is current when it is asked for: the end of a slide does not change
  // the state of this view. `playOnly` holds when the layout has the play button but no seek bar.
  const { slide, chromeless, enableFullScreen } = view.props;
  const { caption, stateable_volume, stateable_seekbar, stateable_pauseplay } = view.state;
  return (
    <div class="controls grid-row inflexible" data-tab-group="playback">
      {!chromeless && (
        <>
          {detection.isTouchableTheme && <div class="bottom-ui-bg" />}
          <SubmitAllButton slide={slide} />
          {stateable_volume && <VolumeControlsView />}
          {caption && <CaptionControl />}
          {view.hasSeekArea() && (
            <PlaybackControlsView
              slide={slide}
              playOnly={Boolean(!stateable_seekbar && stateable_pauseplay)}
              readonly={() => view.isSeekingLocked()}
            />
          )}
        </>
      )}
      {enableFullScreen && <FullscreenButton onPress={() => view.handleFullScreen()} />}
      {!chromeless && <SlideActions slide={slide} isRtl={view.isRtl()} handledSubmitAll={true} />}
    </div>
  );
}

function mobileMarkup(view: BottombarView) {
  // With a seek area the playback controls are told about the captions; without one this markup
  // draws the buttons for captions and full screen itself. The search button needs both its flag
  // and its callback, since either may be missing.
  const { slide, player, timers, hasSearch, toggleSearchUi } = view.props;
  const { caption } = view.state;
  return (
    <div class="slide-controls">
      {view.hasSeekArea() ? (
        <PlaybackControlsView
          slide={slide}
          hasCaption={caption}
          readonly={() => view.isSeekingLocked()}
        />
      ) : (
        <div class="playback-controls">
          {hasFullscreenButton() && <FullscreenButton onPress={() => view.handleFullScreen()} />}
          {caption && <CaptionControl />}
        </div>
      )}
      <SlideActions slide={slide} isRtl={view.isRtl()} player={player} timers={timers} />
      {hasSearch && toggleSearchUi && <MobileSearchButtonView toggleSearchUi={toggleSearchUi} />}
    </div>
  );
}
