/*
 * Builds the markup of the whole page from the state and `parts` of one `AppView`, in a full form
 * with sidebar and top bar and in a smaller mobile form. Both are functions of the view that keep
 * nothing between drawings, so a redraw is enough to bring the page up to date. Child views are
 * fetched by id through `viewClass` while drawing, so their classes are not imported here. The
 * overlay elements are also changed from outside, which is why their classes go through
 * `keepClass` and not through a `class` attribute.
 */
import { player as frameConstants } from '../base/constants.ts';
import { detection } from '../device/detection.ts';
import type { BaseView } from '../view/BaseView.ts';
import { viewClass } from '../view/registry.ts';
import type { AppView } from './AppView.ts';

/**
 * Draws the full form. The font size is a percentage taken from the view's state: a `fontScale` of
 * 110 gives `110%`, which serves as line height too.
 */
export function App(view: AppView) {
  const { player, state } = view.props;
  const scheme = state.currentScheme();
  const position = `sidebar-${view.parts.sidebarPos()}`;
  const fontSize = `${view.state.fontScale}%`;
  // Asked for during the drawing and not when the module loads, so the classes need not be
  // registered before this module is imported.
  const SvgLibrary = viewClass('views/SvgLibrary');
  const PopupWindow = viewClass('views/presentation/PopupWindow');
  const SlideLockCursor = viewClass('views/presentation/SlideLockCursor');
  const SlideLoaderOverlay = viewClass('views/player/SlideLoaderOverlay');
  return (
    <div id="presentation-container" class={containerClass(view)}>
      <div
        id="presentation"
        class={`presentation-wrapper cs-base opaque cs-custom-theme cs-${scheme} fn-${scheme} ${position}`}
        style={{ width: '100%', height: '100%', fontSize, lineHeight: fontSize }}
      >
        <div class="cs-brandhighlight-bg" style={{ display: 'none' }} />
        <SvgLibrary />
        {player.has('presenters') && <PopupWindow presenters={player.get('presenters')} />}
        <Sidebar view={view} />
        <PrimaryArea view={view} />
        <div id="app-top-container" style={TOP_CONTAINER} />
        <div id="app-top-overlay" />
      </div>
      <SlideLockCursor />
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
      {view.state.showLoader && <SlideLoaderOverlay />}
      {detection.isTouchableTheme && !detection.isBrenn && !detection.isOxby && (
        <div class={`is-mobile ${detection.isPhone ? 'is-phone' : 'is-tablet'}`}>
          <DisabledOrientation view={view} />
        </div>
      )}
    </div>
  );
}

/**
 * Draws the mobile form, which has neither sidebar nor top bar. The timers therefore go straight
 * to the main window, and the loader shows itself through the class of the container alone.
 */
export function AppMobile(view: AppView) {
  const { presentation, player } = view.props;
  const MainWindow = viewClass('views/presentation/MainWindow');
  const SvgLibrary = viewClass('views/SvgLibrary');
  const PopupWindow = viewClass('views/presentation/PopupWindow');
  const SlideLockCursor = viewClass('views/presentation/SlideLockCursor');
  // Also decides `hasFsOnly` below: that holds when `hasMobileUi()` says yes and
  // `hasMobileUi(true)` says no. Without any mobile controls it is false, whatever the second
  // answer.
  const hasUi = view.parts.hasMobileUi();
  return (
    <div id="presentation-container" class={containerClass(view)}>
      <div id="presentation" class="opaque">
        <MainWindow
          player={player}
          timers={presentation.timers()}
          hasUi={hasUi}
          hasFsOnly={hasUi && !view.parts.hasMobileUi(true)}
        />
        <div id="zoomimage-container" />
        <div id="presentation-canvas" />
      </div>
      <SlideLockCursor />
      <div id="overlay-container-controls" ref={keepClass('non-eventable')} />
      <div id="overlay-container" ref={keepClass('non-eventable')} />
      <div id="overlay" />
      <StartOverlay view={view} />
      <Libraries />
      <SvgLibrary />
      <div id="app-top-container" style={TOP_CONTAINER} />
      <div id="app-top-overlay" />
      {player.has('presenters') && <PopupWindow presenters={player.get('presenters')} />}
      {!detection.isBrenn && !detection.isOxby && <DisabledOrientation view={view} />}
    </div>
  );
}

/**
 * Shared by both forms. Scaling starts from the top left corner, so the container keeps its place
 * there. It lets presses through to what lies below, and its children inherit that unless they set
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
 * The extra class marks the usual state, in which no loader shows. A `showLoader` that was not set
 * yet counts as not showing.
 */
function containerClass(view: AppView): string {
  return `non-eventable ${view.state.showLoader ? '' : 'hide-slide-loader'}`;
}

function Sidebar({ view }: { view: AppView }) {
  // A chromeless frame draws no sidebar even where the parts name one. The class is looked up
  // after this check, so it is not asked for in vain.
  if (!view.parts.hasSidebar() || frameConstants.IS_CHROMELESS) return null;
  const SidebarView = viewClass('views/player/Sidebar');
  return (
    <>
      <SidebarView player={view.props.player} />
      <div class="sidebar-overlay" />
    </>
  );
}

/**
 * Draws the main window with what stands around it, and settles where the timers go: into the top
 * bar, or one by one in a chromeless frame, which has no top bar. A sidebar alone is reason enough
 * for a top bar.
 */
function PrimaryArea({ view }: { view: AppView }) {
  const { presentation, player } = view.props;
  const Topbar = viewClass('views/player/Topbar');
  const Timer = viewClass('views/player/Timer');
  const MainWindow = viewClass('views/presentation/MainWindow');
  // Worked out once, so that the pads before and after the main window come and go together.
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
      {(view.parts.hasTopBar() || view.parts.hasSidebar()) && !frameConstants.IS_CHROMELESS && (
        <Topbar
          player={player}
          timers={presentation.timers()}
          presentation={presentation}
          sidebarPos={view.parts.sidebarPos()}
          sidebarClosed={view.parts.sidebarOptions().get('closed')}
        />
      )}
      {frameConstants.IS_CHROMELESS &&
        presentation
          .timers()
          .map((timer, index) => (
            <Timer
              key={timer.id}
              ref={view.ref(`timer${index}`)}
              model={timer}
              options={view.parts.sidebarOptions()}
              onTimerShow={(shown: BaseView) => view.onTimerShow(shown)}
            />
          ))}
      {hasPads && <div class="main-window-pad" />}
      <MainWindow player={player} hasUi={view.parts.hasMobileUi()} />
      {hasPads && <div class="main-window-pad" />}
    </div>
  );
}

/**
 * The mobile form passes no scheme. `class` is then undefined and the attribute is left out.
 */
function StartOverlay({ view, scheme }: { view: AppView; scheme?: string }) {
  const MobileStartOverlay = viewClass('views/player/MobileStartOverlay');
  return (
    <div id="overlay-mobile" class={scheme && `fn-${scheme}`}>
      <MobileStartOverlay title={view.parts.sidebarOptions().get('titleText')} />
    </div>
  );
}

/**
 * The orientations come from the view's state, which follows `change:orientations` of the player,
 * so a change there redraws this.
 */
function DisabledOrientation({ view }: { view: AppView }) {
  const MobileDisabledOrientation = viewClass('views/player/MobileDisabledOrientation');
  return <MobileDisabledOrientation orientations={view.state.orientations} />;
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
  // Empty parts have to go, since `classList.add` throws on an empty string. The classes of
  // `#overlay` end in a blank when there is no sidebar, which would yield one.
  const names = classes.split(' ').filter(Boolean);
  // Each drawing makes a new function, and a ref that has changed is called again, so the classes
  // follow the scheme. The call with null comes when the element or the old ref is let go.
  return (element: HTMLElement | null) => {
    if (!element) return;
    // Without this step the old scheme would stay beside the new one. Going from `cs-day` to
    // `cs-night`, the first matches the pattern and is removed, while a class such as `opaque`
    // from elsewhere does not match and stays.
    const stale = [...element.classList].filter((name) => /^(cs-|fn-|sidebar-)/.test(name));
    element.classList.remove(...stale);
    element.classList.add(...names);
  };
}
