import { mixin } from '../base/mixer.ts';
import type { BaseView } from '../view/BaseView.ts';

/** A control of the frame that Tab stops at as a whole. */
export const tabStop = mixin<BaseView>({
  getTabbableItems() {
    return [this];
  },
});
