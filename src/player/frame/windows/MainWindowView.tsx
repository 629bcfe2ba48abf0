/*
 * Shows the course's current slide in the frame, with its background, captions and either a bottom
 * bar or the mobile controls. The state comes from two mixins, one for the window's slide and one
 * for the controls' values, next to the chromeless flag set at the start. Before an update with a
 * slide, the view mutes the loader and announces the slide; the markup then decides from state and
 * player options which parts to draw. Desktop and mobile have separate templates over the same
 * state.
 */
import type { SlideWindowBackground } from '../../../course-data/index.ts';
import { events } from '../../base/events.ts';
import { pubSub } from '../../base/pubSub.ts';
import type { Player } from '../../course/frame/Player.ts';
import { player as frameConstants } from '../../course/frame/playerConstants.ts';
import type { Timer } from '../../course/questions/Timer.ts';
import { detection } from '../../device/detection.ts';
import { type AppStateable, appStateable } from '../../stage/appStateable.ts';
import { CaptionsView } from '../../stage/media/CaptionsView.tsx';
import { SlideContainerView } from '../../stage/SlideContainerView.tsx';
import { SlideWindowBackgroundView } from '../../stage/SlideWindowBackgroundView.tsx';
import { BaseView, type ViewProps, type ViewState } from '../../view/BaseView.ts';
import { extendView } from '../../view/viewOverride.ts';
import { UiMobileView } from '../mobile/UiMobileView.tsx';
import { BottombarView } from '../playback/BottombarView.tsx';
import { type Windowed, type WindowedState, windowed } from './windowed.ts';

interface Props extends ViewProps {
  player: Player;
  /** The frame has parts of its own on a touch device. */
  hasUi: boolean;
  /** Of the mobile layout, as all that follows. */
  winScale?: number;
  /**
   * Left out, it counts as an empty list in the mobile markup.
   */
  timers?: Timer[];
  hasFsOnly?: boolean;
}

/**
 * Derived from the list below, so that a control added there gets its state field and its
 * stateable value without further changes.
 */
type Control = (typeof CONTROLS)[number];
type State = WindowedState & { isChromeless: boolean } & Partial<
    Record<`stateable_${Control}`, boolean>
  >;

/** Any of these makes the frame's bottom bar worth its place. */
const CONTROLS = [
  'submitall',
  'volume',
  'seekbar',
  'pauseplay',
  'replay',
  'previous',
  'next',
  'submit',
  'finish',
] as const;

/**
 * Gives the class the types of what its two mixins add; the names here and in the mixins list have
 * to agree.
 */
export interface MainWindowView extends Windowed, AppStateable {}

/** The lowest window, with the course's slides and the bar below them. */
export class MainWindowView extends BaseView<Props, State> {
  /**
   * Runs as the class is defined and reads CONTROLS, which must therefore stay above the class.
   * The two markup functions are hoisted and may follow it.
   */
  static {
    extendView(this, {
      displayName: 'MainWindow',
      template: markup,
      mobileTemplate: mobileMarkup,
      mixins: [windowed, appStateable],
      stateableValues: Object.fromEntries(CONTROLS.map((control) => [control, null])),
    });
  }

  override getInitialState() {
    return { isChromeless: Boolean(frameConstants.IS_CHROMELESS) };
  }

  override willMount(): void {
    // Sent before the first render, so a listener can't count on elements in the document.
    pubSub.trigger(events.window.MAIN_CREATED, this.window);
  }

  override willUpdate(_next: Props, { currentSlide }: State & ViewState): void {
    // No slide means nothing to announce. The slide is not compared with the former one, so
    // MAIN_CHANGED also goes out when something else in the state causes the update.
    if (!currentSlide) return;
    pubSub.trigger(events.loader.MUTE);
    pubSub.trigger(events.window.MAIN_CHANGED, currentSlide);
  }

  /**
   * Needs both the player's option and something to put in the bar. With next active but
   * bottomBarEnabled off the answer is false; with the option on and no control active, closed
   * captions alone are enough.
   */
  hasBottomBar(): boolean {
    const options = this.props.player.controlOptions();
    const hasControls =
      CONTROLS.some((control) => this.state[`stateable_${control}`]) ||
      options.controls().get('closed_captions') === true;
    return Boolean(options.bottomBarOptions().get('bottomBarEnabled')) && hasControls;
  }

  getBackground(): SlideWindowBackground | null {
    return this.state.currentSlide?.get('slidewindowbg') ?? null;
  }
}

function markup(view: MainWindowView) {
  const { currentSlide, isChromeless } = view.state;
  const background = view.getBackground();
  const hasBottomBar = view.hasBottomBar() && !isChromeless;
  const isInHost = detection.isOxby && detection.isTouchableTheme;
  // Keeps the bar for its full-screen button even if the frame is chromeless or no control is
  // active; a device preview needs enableFs for that.
  const hasFullScreen = isInHost && (!detection.isDevicePreview || detection.enableFs);
  return (
    <div id="main-window">
      <div class="main-window-slide-container cs-slide-container">
        {background && <SlideWindowBackgroundView bg={background} />}
        <SlideContainerView
          ref={view.ref('slideContainer')}
          currentSlide={currentSlide}
          window={view.window}
        />
      </div>
      {view.props.hasUi && detection.isTouchableThemeAndPhone && !isChromeless && (
        <>
          <div class="left-ui-bg" />
          <div class="right-ui-bg" />
        </>
      )}
      {currentSlide && (hasBottomBar || hasFullScreen) && (
        <BottombarView
          ref={view.ref('bb')}
          player={view.props.player}
          slide={currentSlide}
          chromeless={isChromeless}
          enableFullScreen={hasFullScreen}
        />
      )}
      <CaptionsView hasbb={hasBottomBar || hasFullScreen} />
    </div>
  );
}

/**
 * The controls sit in UiMobileView instead of a bottom bar, so hasBottomBar isn't asked, and the
 * captions get the player's font scale.
 */
function mobileMarkup(view: MainWindowView) {
  const { player, hasUi, winScale, timers = [], hasFsOnly = false } = view.props;
  return (
    <div id="main-window" ref={view.ref('primary')}>
      <SlideContainerView
        ref={view.ref('slideContainer')}
        currentSlide={view.state.currentSlide}
        winScale={winScale}
        window={view.window}
        hasUi={hasUi}
      />
      <CaptionsView fontscale={player.get('fontscale')} />
      {hasUi && (
        <UiMobileView
          model={player}
          currentSlide={view.state.currentSlide}
          timers={timers}
          hasFsOnly={hasFsOnly}
        />
      )}
    </div>
  );
}
