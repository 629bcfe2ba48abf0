/*
 * Runs and draws the root of the page: one view class with its event handlers, followed by a full
 * and a mobile template. Before the first drawing the class works out `FrameParts`, marks the
 * device and applies the colours of the scheme. Once mounted it takes over from the launch page,
 * announces that the app is complete and sets up what needs real elements. From then on events
 * reach the handlers through the subscriptions, the handlers set state or ask for a redraw, and
 * the templates read state and parts afresh.
 */
import type { ControlLayout, FrameRecord, TriggerKind } from '../../course-data/index.ts';
import { events } from '../base/events.ts';
import { pubSub } from '../base/pubSub.ts';
import { appState } from '../course/appState.ts';
import type { Player } from '../course/frame/Player.ts';
import { player as frameConstants } from '../course/frame/playerConstants.ts';
import type { Timer } from '../course/questions/Timer.ts';
import type { Presentation } from '../course/scenes/Presentation.ts';
import { windowManager } from '../course/windows/windowManager.ts';
import { detection } from '../device/detection.ts';
import { SvgLibraryView } from '../drawing/SvgLibraryView.tsx';
import { SlideLockCursorView } from '../stage/SlideLockCursorView.tsx';
import { whenFirstSlideShows } from '../time/firstSlide.ts';
import { BaseView, type ViewProps } from '../view/BaseView.ts';
import { scaler } from '../view/scaler.ts';
import { extendView } from '../view/viewOverride.ts';
import { FrameParts } from './FrameParts.ts';
import { muteWhileHidden } from './hiddenPage.ts';
import { isInFront } from './isInFront.ts';
import { takeOverFromLaunchPage } from './launchPage.ts';
import { applyCourseColours } from './look/courseColours.ts';
import { MobileDisabledOrientationView } from './mobile/MobileDisabledOrientationView.tsx';
import { MobileStartOverlayView } from './mobile/MobileStartOverlayView.tsx';
import { followDirection, markDevice, markFrame, watchScrollbar } from './pageClasses.ts';
import { Timers } from './playback/Timers.tsx';
import { SlideLoaderOverlayView } from './SlideLoaderOverlayView.tsx';
import { SidebarView } from './sidebar/SidebarView.tsx';
import { TryAgainView } from './TryAgainView.tsx';
import { setThemeConstant } from './theme.ts';
import { TopbarView } from './topbar/TopbarView.tsx';
import { MainWindowView } from './windows/MainWindowView.tsx';
import { PopupWindowView } from './windows/PopupWindowView.tsx';

interface Props extends ViewProps {
  presentation: Presentation;
  player: Player;
  /**
   * The shared state of the course, which is not the view's own `state` described below.
   */
  state: typeof appState;
  needsOverlay: boolean;
}

interface State {
  /** A fault has been reported in debug mode. */
  hasError?: boolean;
  /** Percent. */
  fontScale?: number;
  /**
   * Unset until the loader is first shown or hidden, which the templates treat like false.
   */
  showLoader?: boolean;
  orientations?: FrameRecord['orientations'];
}

const PHONE_FONT_FACTOR = 1.1;

/**
 * The root view: the whole page with the frame, the slides and the places for what floats above
 * them.
 */
export class AppView extends BaseView<Props, State> {
  static {
    // Runs while the module is being evaluated. `markup` and `mobileMarkup` stand further down and
    // can be named here because function declarations are hoisted; as arrow functions in constants
    // they would throw at this point. The handlers are strings, so renaming a method means
    // renaming it here too.
    extendView(this, {
      displayName: 'App',
      template: markup,
      mobileTemplate: mobileMarkup,
      subscriptions: {
        [events.loader.SHOW]: 'onShowLoader',
        [events.loader.HIDE]: 'onHideLoader',
        [events.loader.GAVE_UP]: 'onHideLoader',
        [events.keyManager.FRAME_CONTROL_KEY]: 'onFrameKey',
        [events.scheme.CHANGED]: 'onSchemeChanged',
        [events.controlOptions.CHANGED]: 'redraw',
        [events.topbar.CLOSED_SIDEBAR]: 'updateFontScale',
      },
    });
  }

  /** What the frame consists of. */
  declare parts: FrameParts;
  /**
   * The wait for the loader that was begun last. Clearing it while undefined, or after it has run
   * out, does nothing. `declare` emits no field, so nothing resets the value when an instance is
   * built.
   */
  declare private loaderTimer?: number;

  override getInitialState(): State {
    // Uses the same calculation as later updates, so the first drawing already has the phone
    // factor in it.
    return { hasError: false, fontScale: this.fontScale() };
  }

  /**
   * Prepares what the first drawing reads. The parts come before `markDevice`, which is handed
   * them, and the colours are applied before anything is drawn in them.
   */
  override willMount(): void {
    const { player, presentation } = this.props;
    // The first fault is enough, since `hasError` is not set back afterwards.
    pubSub.once(events.player.ERROR, () => this.setState({ hasError: true }));
    this.parts = new FrameParts(player, presentation);
    markDevice(player, this.parts);
    applyCourseColours(this.props.state.currentScheme());
    this.setState({ orientations: player.get('orientations') });
    // The listener hears of later changes alone, so the value of this moment is put into the state
    // just before.
    this.listenTo(player, 'change:orientations', (_player, orientations) =>
      this.setState({ orientations }),
    );
  }

  /**
   * Holds the steps that need the page to be there: `publishBranding`, for one, looks for an
   * element that the full template draws.
   */
  override didMount(): void {
    takeOverFromLaunchPage();
    this.watchViewport();
    pubSub.trigger(events.app.COMPLETE);
    // Watching for a scrollbar waits for the first slide, and is left out where the scaler shows
    // everything.
    if (!scaler.isShowAll()) whenFirstSlideShows(watchScrollbar);
    markFrame(this.props.player, this.parts);
    this.updateFontScale();
    this.listenTo(appState, events.layout.CHANGED, this.onLayoutChanged);
    setThemeConstant('COMMON_PADDING', 15);
    this.publishBranding();
    followDirection();
    muteWhileHidden();
  }

  /** Once the course starts: until then, keys are for the question how to start. */
  initKeyboardShortcuts(): void {
    // Missing or unset options count as off because of the comparison with true. The event goes
    // out either way, so listeners are told of "off" too.
    const controls = this.props.player.controlOptions().controls();
    pubSub.trigger(
      events.player.ENABLE_KEYBOARD_SHORTCUTS,
      controls.get('enableKeyboardShortcuts') === true,
    );
  }

  /**
   * The colours are applied first, so that the redraw with the new `cs-` and `fn-` classes finds
   * them in place.
   */
  onSchemeChanged(scheme: string): void {
    applyCourseColours(scheme);
    this.redraw();
  }

  redraw(): void {
    this.forceUpdate();
  }

  /** A sidebar that starts closed tells so while the page around it is still being mounted. */
  updateFontScale(): void {
    // Nothing is lost by skipping the update before mounting: the initial state was worked out by
    // the same method, and `didMount` asks again.
    if (this.isMounted) this.setState({ fontScale: this.fontScale() });
  }

  private fontScale(): number {
    // Without an authored scale this gives 100, or about 110 on a phone. An authored 80 becomes
    // about 88 there.
    const authored = this.props.player.get('fontscale') ?? 100;
    return authored * (detection.isPhone ? PHONE_FONT_FACTOR : 1);
  }

  /** A second request starts the wait anew. */
  onShowLoader(delay = 0): void {
    clearTimeout(this.loaderTimer);
    const show = () => this.setState({ showLoader: true });
    // With a delay of 200, a second request after 150 ms moves the loader to 350 ms after the
    // first. A delay of 0 shows it within this call.
    if (delay > 0) this.loaderTimer = window.setTimeout(show, delay);
    else show();
  }

  onHideLoader(): void {
    // Stops a wait that has not run out yet; otherwise the loader would appear after the slide is
    // already there. `GAVE_UP` ends here as well as `HIDE`.
    clearTimeout(this.loaderTimer);
    this.setState({ showLoader: false });
  }

  /**
   * Takes one action for each call, in the order HOME, END, M. The two jumps go through
   * `leaveFor`, while the volume may be toggled on a locked slide too.
   */
  onFrameKey(heldKeys: Record<string, unknown>): void {
    if (heldKeys.HOME) this.leaveFor('first_slide_triggered');
    else if (heldKeys.END) this.leaveFor('last_slide_triggered');
    else if (heldKeys.M) pubSub.trigger(events.volume.TOGGLE);
  }

  private leaveFor(trigger: TriggerKind): void {
    // Where no slide is current the lock is undefined, which counts as not locked.
    const isLocked = windowManager.getCurrentWindowSlide()?.get('slideLock');
    // Both conditions have to hold, or the key is passed over in silence: the frame has to be in
    // front, and the slide of the current window must not be locked.
    if (isInFront() && !isLocked) this.props.presentation.executePlayerEvent(trigger);
  }

  onLayoutChanged(_source: unknown, layout?: ControlLayout): void {
    // The second argument of `toggle` sets the class outright, so repeated events cannot flip it.
    // A missing layout counts as having no seekbar.
    document.body.classList.toggle('no-seekbar-animation', !layout?.seekbar);
  }

  timers(): Timer[] {
    // Turns the presentation's timers into a plain array for the templates. The cast tells the
    // compiler the type and checks nothing at run time.
    return this.props.presentation.timers().map((timer) => timer as Timer);
  }

  private watchViewport(): void {
    const display = this.props.presentation.display();
    // For a display of 720 by 540 these ask for at least 720px of width and at least 540px of
    // height. Each reports when the window crosses its limit, not at each step of a resize.
    const queries = [`(min-width: ${display.width()}px)`, `(min-height: ${display.height()}px)`];
    for (const query of queries) {
      globalThis.matchMedia?.(query).addEventListener('change', () => this.updateFontScale());
    }
  }

  /**
   * Reads the branding colour from the page, as it is set by styles and not known to the code. The
   * mobile template draws no such element, so nothing is published there. `display: none` does not
   * keep the computed background from being read.
   */
  private publishBranding(): void {
    const probe = this.find('.cs-brandhighlight-bg');
    if (!probe) return;
    const colour = getComputedStyle(probe).backgroundColor;
    setThemeConstant('brandingHighlight', colour);
    pubSub.trigger(events.app.BRANDING_COLOR, colour);
  }
}

/**
 * Draws the full form. The scale appears in two shapes: a `fontScale` of 110 gives `110%` for font
 * size and line height, and 1.1 for `--font-scale`, which falls back to 1 where no scale is set.
 */
function markup(view: AppView) {
  const scheme = view.props.state.currentScheme();
  const position = `sidebar-${view.parts.sidebarPos()}`;
  const fontSize = `${view.state.fontScale}%`;
  return (
    <div
      id="presentation-container"
      class={containerClass(view)}
      style={{ '--font-scale': (view.state.fontScale ?? 100) / 100 }}
    >
      <div
        id="presentation"
        class={`presentation-wrapper cs-base opaque cs-custom-theme cs-${scheme} fn-${scheme} ${position}`}
        style={{ width: '100%', height: '100%', fontSize, lineHeight: fontSize }}
      >
        <div class="cs-brandhighlight-bg" style={{ display: 'none' }} />
        <SvgLibraryView />
        <Popup view={view} />
        {view.parts.hasSidebar() && !frameConstants.IS_CHROMELESS && (
          <>
            <SidebarView model={view.props.player} />
            <div class="sidebar-overlay" />
          </>
        )}
        <PrimaryArea view={view} />
        <div id="app-top-container" style={TOP_CONTAINER} />
        <div id="app-top-overlay" />
      </div>
      <SlideLockCursorView />
      {/* Lightboxes and message windows are drawn here from outside: their classes are merged. */}
      <div
        id="overlay-container-controls"
        ref={keepClass(`non-eventable cs-${scheme} fn-${scheme}`)}
      />
      <div id="overlay-container" ref={keepClass('non-eventable')} />
      <div
        id="overlay"
        style={{ position: 'absolute', left: 0, top: 0, width: '100%', height: '100%' }}
        ref={keepClass(
          `cs-${scheme} fn-${scheme} non-eventable ${view.parts.hasSidebar() ? position : ''}`,
        )}
      />
      <StartOverlay view={view} scheme={scheme} />
      <div id="zoomimage-container" />
      <div id="presentation-canvas" />
      <Libraries />
      {view.state.showLoader && <SlideLoaderOverlayView />}
      <TryAgainView />
      {detection.isTouchableTheme && !detection.isBrenn && !detection.isOxby && (
        <div class={`is-mobile ${detection.isPhone ? 'is-phone' : 'is-tablet'}`}>
          <DisabledOrientation view={view} />
        </div>
      )}
    </div>
  );
}

/**
 * Draws the mobile form without sidebar, top bar or loader overlay. The main window gets the
 * timers directly, and the scheme is reduced to its `fn-` class on the container.
 */
function mobileMarkup(view: AppView) {
  const font = `fn-${view.props.state.currentScheme()}`;
  return (
    <div id="presentation-container" class={`${containerClass(view)} ${font}`}>
      <div id="presentation" class="opaque">
        <MainWindowView
          player={view.props.player}
          timers={view.timers()}
          hasUi={view.parts.hasMobileUi()}
          hasFsOnly={view.parts.hasMobileUi() && !view.parts.hasMobileUi(true)}
        />
        <div id="zoomimage-container" />
        <div id="presentation-canvas" />
      </div>
      <SlideLockCursorView />
      <div id="overlay-container-controls" ref={keepClass('non-eventable')} />
      <div id="overlay-container" ref={keepClass('non-eventable')} />
      <div id="overlay" />
      <StartOverlay view={view} />
      <Libraries />
      <SvgLibraryView />
      <div id="app-top-container" style={TOP_CONTAINER} />
      <div id="app-top-overlay" />
      <TryAgainView />
      <Popup view={view} />
      {!detection.isBrenn && !detection.isOxby && <DisabledOrientation view={view} />}
    </div>
  );
}

/**
 * Read while drawing, when the module has long been evaluated, so it may stand below the class.
 * Presses pass through the container, and its children inherit that unless they set
 * `pointer-events` themselves.
 */
const TOP_CONTAINER = {
  position: 'absolute',
  left: 0,
  top: 0,
  transformOrigin: '0 0',
  pointerEvents: 'none',
} as const;

/**
 * Both templates use this, so styles can tell from the container whether a loader shows, even in
 * the mobile form, which draws no loader overlay.
 */
function containerClass(view: AppView): string {
  return `non-eventable ${view.state.showLoader ? '' : 'hide-slide-loader'}`;
}

/**
 * Draws the main window and what surrounds it. Timers go into the top bar, or stand by themselves
 * in a chromeless frame, so the two places exclude each other.
 */
function PrimaryArea({ view }: { view: AppView }) {
  const { presentation, player } = view.props;
  const { parts } = view;
  // Made a real boolean because it stands before `&&` in the markup, where a falsy number such as
  // 0 would be drawn as text.
  const isChromeless = Boolean(frameConstants.IS_CHROMELESS);
  const hasPads = detection.isBrenn && detection.isTouchableTheme;
  return (
    <div class="area-primary cs-area-primary">
      {presentation.get('debugMode') && (
        <img
          class={`error-icon ${view.state.hasError ? 'shown' : 'hidden'}`}
          src="html5/lib/img/icon_error.png"
          title="open dev tools for more information"
          alt=""
        />
      )}
      {(parts.hasTopBar() || parts.hasSidebar()) && !isChromeless && (
        <TopbarView
          model={player}
          presentation={presentation}
          timers={view.timers()}
          sidebarPos={parts.sidebarPos()}
          sidebarClosed={Boolean(parts.sidebarOptions().get('closed'))}
        />
      )}
      {isChromeless && (
        <Timers view={view} timers={view.timers()} options={parts.sidebarOptions()} />
      )}
      {hasPads && <div class="main-window-pad" />}
      <MainWindowView player={player} hasUi={parts.hasMobileUi()} />
      {hasPads && <div class="main-window-pad" />}
    </div>
  );
}

function Popup({ view }: { view: AppView }) {
  // Read once and tested for being there, so that the window gets a value that is present.
  const presenters = view.props.player.get('presenters');
  return presenters ? <PopupWindowView presenters={presenters} /> : null;
}

/**
 * The mobile form gives no scheme, which leaves `class` undefined and the attribute out; there the
 * container carries the `fn-` class.
 */
function StartOverlay({ view, scheme }: { view: AppView; scheme?: string }) {
  return (
    <div id="overlay-mobile" class={scheme && `fn-${scheme}`}>
      <MobileStartOverlayView title={view.parts.sidebarOptions().get('titleText')} />
    </div>
  );
}

/**
 * Gets its orientations from the state, so a change on the player leads to a new drawing.
 */
function DisabledOrientation({ view }: { view: AppView }) {
  return <MobileDisabledOrientationView orientations={view.state.orientations} />;
}

/** Where masks and hit maps are drawn, out of sight. */
function Libraries() {
  return (
    <>
      <div id="mask-library" />
      <div id="collision-library">
        <canvas />
      </div>
    </>
  );
}

/**
 * Sets these classes and leaves others alone: the window manager adds its own to the same
 * elements, which a changed class attribute would wipe.
 */
function keepClass(classes: string) {
  // Drops the empty string that a trailing blank leaves, as with `#overlay` when there is no
  // sidebar. `classList.add` would throw on it.
  const names = classes.split(' ').filter(Boolean);
  // A new function at each drawing is a changed ref, which is why it is called again and the
  // classes can follow the scheme. It is called with null when an element or an old ref is let go.
  return (element: HTMLElement | null) => {
    if (!element) return;
    // Copied into an array first, since the live list shrinks while names are removed. An element
    // with `opaque cs-day fn-day` that is to get `cs-night fn-night` loses the two old names and
    // keeps `opaque`.
    const stale = [...element.classList].filter((name) => /^(cs-|fn-|sidebar-)/.test(name));
    element.classList.remove(...stale);
    // Names that are there already are not added twice, so repeated drawings leave the list as it
    // is.
    element.classList.add(...names);
  };
}
