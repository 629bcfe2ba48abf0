/*
 * Lays a div over the player and adds the spinner only after a delay. The state starts without the
 * spinner, a timer started on mounting switches it on, and the template then mounts
 * `SlideLoaderIndicatorView`. An overlay that is unmounted before the timer fires never shows one.
 */
import { DESKTOP_LOADER_DELAY } from '../course/constants.ts';
import { detection } from '../device/detection.ts';
import { BaseView, type ViewProps } from '../view/BaseView.ts';
import { extendView } from '../view/viewOverride.ts';
import { SlideLoaderIndicatorView } from './SlideLoaderIndicatorView.tsx';

/** Covers the player while a slide loads, and shows a spinner when that takes its time. */
export class SlideLoaderOverlayView extends BaseView<ViewProps, { showIndicator: boolean }> {
  static {
    extendView(this, { displayName: 'SlideLoaderOverlay', template: markup });
  }

  declare private timer: number;

  override getInitialState() {
    return { showIndicator: false };
  }

  override didMount(): void {
    // Even a delay of 0 goes through the timer, so the first drawing is without the spinner.
    const delay = detection.isMobileOrTouchableTheme ? 0 : DESKTOP_LOADER_DELAY;
    this.timer = window.setTimeout(() => this.setState({ showIndicator: true }), delay);
  }

  override willUnmount(): void {
    // A timer still pending would otherwise call `setState` on an unmounted view; clearing one
    // that has fired does nothing.
    clearTimeout(this.timer);
  }
}

function markup({ state: { showIndicator } }: SlideLoaderOverlayView) {
  return (
    <div
      class={`slide-loader-overlay ${showIndicator ? 'with-indicator' : ''}`}
      onContextMenu={(event: Event) => event.preventDefault()}
    >
      {showIndicator && <SlideLoaderIndicatorView />}
    </div>
  );
}
