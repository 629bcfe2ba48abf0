import type { SlideLayer } from '../../models/presentation/SlideLayer.ts';
import { getChildAtLowestTabIndex } from '../slideObjectUtils.ts';
import { tabFocusBox } from '../tabFocusBox.ts';
import { focus } from './focus.ts';
import { releaseAllKeys } from './pressedKeys.ts';
import type { Tabbable } from './Tabbable.ts';

/** What held the focus when each of the open modal layers took it. */
let openers: Tabbable[] = [];

/** The focus goes to the layer's first object, without a frame: the learner has not moved it. */
export function enterModalLayer(layer: SlideLayer): void {
  const first = getChildAtLowestTabIndex(layer as never) as Tabbable | undefined;
  if (!first) return;
  const opener = focus.getCurrentItem();
  if (opener) openers.push(opener);
  focus.drop();
  focus.resetPosition();
  releaseAllKeys();
  focus.focusItem(first);
  tabFocusBox.hide();
}

/** When the layer that had the focus is gone, whatever opened it gets it back. */
export function leaveModalLayer(): void {
  if (focus.getActiveItem()) return;
  const last = openers.findLastIndex(focus.isInReach);
  const opener = openers[last];
  if (!opener) return;
  openers = openers.slice(0, last);
  focus.focusItem(opener, true);
}

export function forgetOpeners(): void {
  openers = [];
}
