import { mixin } from '../../base/mixer.ts';
import type { BaseView } from '../../view/BaseView.ts';
import { type Gesture, mouseEvents, type Removal } from './mouseEvents.ts';

/** Installs pointer gestures by name, and removes them when the view goes. */
export interface Mouseable {
  /** On the view's root element unless another is given, so call it once the view is mounted. */
  registerEvent(name: string, handler: (gesture: Gesture) => void, element?: HTMLElement): void;
}

interface Self extends BaseView, Mouseable {
  offs: Removal[];
}

export const mouseable = mixin<Self>({
  willMount() {
    this.offs = [];
  },

  willUnmount() {
    for (const removal of this.offs.splice(0)) removal.teardown();
  },

  registerEvent(name: string, handler: (gesture: Gesture) => void, given?: HTMLElement) {
    const install = mouseEvents[name];
    const element = given ?? this.el;
    if (install && element) this.offs.push(...[install(element, handler, this)].flat());
  },
});
