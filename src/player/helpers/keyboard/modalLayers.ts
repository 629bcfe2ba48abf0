import type { SlideLayer } from '../../models/presentation/SlideLayer.ts';
import { displayFrames } from '../displayFrames.ts';
import { getChildAtLowestTabIndex } from '../slideObjectUtils.ts';
import { tabFocusBox } from '../tabFocusBox.ts';
import { focus } from './focus.ts';
import { releaseAllKeys } from './pressedKeys.ts';
import type { Tabbable } from './Tabbable.ts';

/** What held the focus when each of the open modal layers took it. */
let openers: Tabbable[] = [];

/** The keyboard leaves whatever lies below, and goes to the layer's first object. */
export function enterModalLayer(layer: SlideLayer): void {
  const opener = focus.getCurrentItem();
  if (opener) openers.push(opener);
  focus.drop();
  focus.resetPosition();
  releaseAllKeys();
  // The layer's timeline brings its objects in with its first frame.
  if (!focusFirstObject(layer)) displayFrames.request(() => focusFirstObject(layer));
}

/** Without a frame: the learner has not moved the focus. */
function focusFirstObject(layer: SlideLayer): boolean {
  const first = getChildAtLowestTabIndex(layer as never) as Tabbable | undefined;
  if (!first || focus.getCurrentItem()) return false;
  focus.focusItem(first);
  tabFocusBox.hide();
  return true;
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
