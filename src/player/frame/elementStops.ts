import { mixin } from '../base/mixer.ts';
import type { BaseView } from '../view/BaseView.ts';
import { stopsOf, type Tabbable } from '../view/keyboard/keyManager.ts';

/** Lets the keyboard reach single elements of a view. They may come and go. */
export interface ElementStops {
  /** Names in `refs`, in the order of Tab. */
  stopNames: readonly string[];
  /** Space or Enter on one of them. */
  pressStop(name: string): void;
}

interface Self extends BaseView, ElementStops {}

export const elementStops = mixin<Self>({
  getTabbableItems() {
    return stopsOf(
      this,
      this.stopNames.map((name) => this.refs[name]),
    );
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
