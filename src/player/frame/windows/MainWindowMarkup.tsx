/*
 * Builds the main window's elements for the desktop and the mobile layout from a view's props and
 * state. Both take their parts from the view registry by id while rendering, and import the view
 * as a type only, so this module doesn't load it. The refs they set give the view access to the
 * parts.
 */
import { refs } from '../../base/constants.ts';
import { detection } from '../../device/detection.ts';
import { viewClass } from '../../view/registry.ts';
import type { MainWindowView } from './MainWindowView.ts';

export function MainWindow(view: MainWindowView) {
  const { player, hasUi } = view.props;
  const { currentSlide, isChromeless } = view.state;
  const background = view.getBackground();
  const SlideWindowBackground = viewClass('views/presentation/SlideWindowBackground');
  const SlideContainer = viewClass('views/presentation/SlideContainer');
  const Bottombar = viewClass('views/player/Bottombar');
  const Captions = viewClass('views/player/Captions');
  // Full screen needs a slide and, in a device preview, enableFs as well. It brings the bar up
  // even when the frame is chromeless.
  const enableFullScreen =
    Boolean(currentSlide && detection.isTouchableTheme && detection.isOxby) &&
    (!detection.isDevicePreview || detection.enableFs);
  // Without a slide this is falsy before the view is asked for its controls.
  const hasBottomBar = currentSlide && view.hasBottomBar() && !isChromeless;
  return (
    <div id="main-window">
      <div class="main-window-slide-container cs-slide-container">
        {background && <SlideWindowBackground bg={background} />}
        <SlideContainer
          ref={view.ref('slideContainer')}
          currentSlide={currentSlide}
          windowId={refs.FRAME}
        />
      </div>
      {hasUi && detection.isTouchableThemeAndPhone && !isChromeless && (
        <>
          <div class="left-ui-bg" />
          <div class="right-ui-bg" />
        </>
      )}
      {(hasBottomBar || enableFullScreen) && (
        <Bottombar
          ref={view.ref('bb')}
          player={player}
          currentSlide={currentSlide}
          enableFullScreen={enableFullScreen}
          chromeless={isChromeless}
        />
      )}
      <Captions />
    </div>
  );
}

/**
 * Has no window background and no bottom bar; UiMobile is added if the frame has parts of its own.
 * The window's root is itself a ref here, named primary.
 */
export function MainWindowMobile(view: MainWindowView) {
  const { player, hasUi, winScale, timers, hasFsOnly } = view.props;
  const { currentSlide } = view.state;
  const SlideContainer = viewClass('views/presentation/SlideContainer');
  const Captions = viewClass('views/player/Captions');
  const UiMobile = viewClass('views/player/UiMobile');
  return (
    <div id="main-window" ref={view.ref('primary')}>
      <SlideContainer
        ref={view.ref('slideContainer')}
        currentSlide={currentSlide}
        winScale={winScale}
        windowId={refs.FRAME}
        hasUi={hasUi}
      />
      <Captions fontscale={player.get('fontscale')} />
      {hasUi && (
        <UiMobile
          player={player}
          currentSlide={currentSlide}
          timers={timers}
          hasFsOnly={hasFsOnly}
        />
      )}
    </div>
  );
}
