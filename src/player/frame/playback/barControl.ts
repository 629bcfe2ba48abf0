import { mixin } from '../../base/mixer.ts';
import type { BaseView } from '../../view/BaseView.ts';

/** A control of the bottom bar. Tab reaches it at the place that its `idx` says. */
export interface BarControl {
  idx: number;
}

export const barControl = mixin<BaseView & BarControl>({
  indexGroupName: 'PlayerControlButton',

  getTabbableItems() {
    return [this];
  },
});
