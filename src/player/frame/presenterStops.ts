import { mixin } from '../base/mixer.ts';
import { detection } from '../device/detection.ts';
import type { BaseView } from '../view/BaseView.ts';
import type { Tabbable } from '../view/keyboard/keyManager.ts';
import { replaceTabStops } from './replaceTabStops.ts';

/**
 * Lets the keyboard reach what a view tells of the presenter. The elements come and go with the
 * presenter's record.
 */
export interface PresenterStops {
  /** Names in `refs`, in the order of Tab. */
  stopNames: readonly string[];
  /** Space or Enter on one of them. */
  pressStop(name: string): void;
  refreshStops(): void;
}

interface Self extends BaseView, PresenterStops {
  stops?: Tabbable[];
}

export const presenterStops = mixin<Self>({
  didMount() {
    this.refreshStops();
  },

  didUpdate() {
    this.refreshStops();
  },

  willUnmount() {
    replaceTabStops(this.stops ?? [], []);
  },

  refreshStops() {
    if (detection.isMobileOrTouchableTheme) return;
    const elements = this.stopNames.map((name) => this.refs[name]).filter(Boolean) as Tabbable[];
    const stops = elements.map((element, idx) =>
      Object.assign(element, { idx, indexGroupName: 'Presenter', vqFocusController: this }),
    );
    replaceTabStops(this.stops ?? [], stops);
    this.stops = stops;
  },

  stealFocus(item: Tabbable) {
    (item as HTMLElement).focus();
  },

  releaseFocus(item: Tabbable) {
    (item as HTMLElement).blur();
  },

  actionKeyCallback(item: Tabbable) {
    this.pressStop(this.stopNames.find((name) => this.refs[name] === item) ?? '');
    return true;
  },
});
