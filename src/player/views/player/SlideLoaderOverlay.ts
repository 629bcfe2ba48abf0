import { DESKTOP_LOADER_DELAY } from '../../helpers/constants.ts';
import { extendView } from '../../helpers/viewOverride.ts';
import { detection } from '../../polyfills/detection.ts';
import { BaseView, type ViewProps } from '../BaseView.ts';

/** Covers the player while a slide loads, and shows a spinner when that takes its time. */
export class SlideLoaderOverlay extends BaseView<ViewProps, { showIndicator: boolean }> {
  static {
    extendView(this, { displayName: 'SlideLoaderOverlay' });
  }

  declare private timer: number;

  override getInitialState() {
    return { showIndicator: false };
  }

  override didMount(): void {
    const delay = detection.isMobileOrTouchableTheme ? 0 : DESKTOP_LOADER_DELAY;
    this.timer = window.setTimeout(() => this.setState({ showIndicator: true }), delay);
  }

  override willUnmount(): void {
    clearTimeout(this.timer);
  }
}
