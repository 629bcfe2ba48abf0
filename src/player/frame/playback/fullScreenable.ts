import { events } from '../../base/events.ts';
import { mixin } from '../../base/mixer.ts';
import { pubSub } from '../../base/pubSub.ts';
import { detection } from '../../device/detection.ts';
import type { BaseView } from '../../view/BaseView.ts';

/** Asks the host app for the whole screen, or gives it back. */
export interface FullScreenable {
  /** The next press enters. */
  toggleFullScreen: boolean;
  handleFullScreen(): void;
}

/** Milliseconds. */
const EXIT_DELAY = 300;

const isTabletInHost = (): boolean => detection.isOxby && detection.isTablet;

export const fullScreenable = mixin<BaseView & FullScreenable>({
  didMount() {
    if (!isTabletInHost() && !detection.isDevicePreview) return;
    this.toggleFullScreen = detection.dataOxby.toggleFullScreen;
    markPage();
  },

  // Two bars may hold a button each.
  willUpdate() {
    if (isTabletInHost()) this.toggleFullScreen = detection.dataOxby.toggleFullScreen;
  },

  handleFullScreen() {
    if (this.toggleFullScreen) pubSub.trigger(events.presentation.ENTER_FULLSCREEN);
    else setTimeout(() => pubSub.trigger(events.presentation.EXIT_FULLSCREEN), EXIT_DELAY);
    // Phones are in full screen from the start: there the button only leaves it.
    if (!isTabletInHost()) return;
    this.toggleFullScreen = !this.toggleFullScreen;
    detection.dataOxby.toggleFullScreen = this.toggleFullScreen;
    markPage();
  },
});

function markPage(): void {
  document.body.classList.toggle('fullscreen-oxby', detection.dataOxby.toggleFullScreen);
}
