import type { SlideLayer } from '../../course/slide/SlideLayer.ts';
import { displayFrames } from '../../time/displayFrames.ts';
import type { BaseView } from '../BaseView.ts';
import { getChildAtLowestTabIndex } from '../dom/slideObjectUtils.ts';
import { focus } from './focus.ts';
import { currentHolder, giveBack, type Holder } from './holder.ts';
import { releaseAllKeys } from './pressedKeys.ts';
import { isUnderModalLayer } from './reach.ts';
import type { Tabbable } from './Tabbable.ts';
import { tabFocusBox } from './tabFocusBox.ts';

/** What had the focus when layers came and went, the latest last. */
let holders: Holder[] = [];

/** The keyboard leaves whatever lies below, and goes to the layer's first object. */
export function enterModalLayer(layer: SlideLayer): void {
  rememberHolder();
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

/** When the focused object has gone with its layer, whatever had the focus before gets it back. */
export function followLayers(): void {
  const item = focus.getCurrentItem();
  if (!item) return;
  if (focus.isInReach(item)) {
    rememberHolder();
    return;
  }
  const holder = holders.findLast((each) => focus.isInReach(each.item));
  if (holder) giveBack(holder);
}

function rememberHolder(): void {
  const current = currentHolder();
  if (!current) return;
  const others = holders.filter(({ item }) => item !== current.item);
  holders = [...others, current];
}

export function forgetHolders(): void {
  holders = [];
}

/** Screen readers pass over what Tab can't reach. */
export function hideCoveredLayers(): void {
  const slide = focus.getSlide();
  for (const layer of slide?.slideLayers() ?? []) {
    const isCovered = isUnderModalLayer(layer, slide);
    const view = layer.currView as BaseView | null | undefined;
    view?.el?.setAttribute('aria-hidden', String(isCovered));
  }
}
