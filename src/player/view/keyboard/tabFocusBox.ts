import type { Ancestor } from '../../base/ancestral.ts';
import { events } from '../../base/events.ts';
import { ANIMATION_DURATION } from '../constants.ts';
import { findPlace } from './framing.ts';
import { reveal } from './reveal.ts';
import { objectOf, type Tabbable } from './Tabbable.ts';

let border: HTMLElement | undefined;
let stopWatching: (() => void) | undefined;
let resizeTimer: number | undefined;

/** The frame around whatever holds the keyboard's focus. */
export const tabFocusBox = {
  isShown: false,
  lastItemFocused: undefined as Tabbable | undefined,

  show(item?: Tabbable): void {
    if (!item) return;
    const isSliding = reveal(item);
    tabFocusBox.update(item);
    if (isSliding) setTimeout(() => tabFocusBox.updateLastFocusItem(), ANIMATION_DURATION);
    stopWatching?.();
    stopWatching = watchHiding(item);
    tabFocusBox.lastItemFocused = item;
  },

  /** Places the frame anew, around an item that has moved. */
  update(item: Tabbable): void {
    const place = findPlace(item);
    if (!place) {
      tabFocusBox.hide();
      return;
    }
    border ??= createBorder();
    place.holder.append(border);
    for (const [side, pixels] of Object.entries(place.box)) {
      border.style.setProperty(side, `${pixels}px`);
    }
    border.style.display = 'block';
    tabFocusBox.isShown = true;
  },

  updateLastFocusItem(): void {
    if (tabFocusBox.lastItemFocused) tabFocusBox.update(tabFocusBox.lastItemFocused);
  },

  hide(): void {
    if (border) border.style.display = 'none';
    tabFocusBox.isShown = false;
    tabFocusBox.lastItemFocused = undefined;
    stopWatching?.();
    stopWatching = undefined;
  },
};

function createBorder(): HTMLElement {
  const element = document.createElement('div');
  element.className = 'tab-focus-box';
  // Lists and panels rise into their places.
  document.addEventListener('animationend', () => tabFocusBox.updateLastFocusItem());
  return element;
}

/** The frame goes with an object, its group and its layer. */
function watchHiding(item: Tabbable): (() => void) | undefined {
  const model = objectOf(item);
  if (!model) return undefined;
  const watched: Ancestor[] = [];
  model.forEachAncestor((each) => {
    if ('isSlideObject' in each || 'isSlideLayer' in each) watched.push(each);
  }, true);
  const onHidden = () => {
    // By now the focus may have gone back to what had it before a layer came.
    if (tabFocusBox.lastItemFocused === item) tabFocusBox.hide();
  };
  for (const each of watched) each.on(events.layer.HIDDEN, onHidden);
  return () => {
    for (const each of watched) each.off(events.layer.HIDDEN, onHidden);
  };
}

function onResize(): void {
  clearTimeout(resizeTimer);
  if (!tabFocusBox.lastItemFocused) return;
  if (border) border.style.display = 'none';
  // The parts of the player have slid to their new places by then.
  resizeTimer = window.setTimeout(() => tabFocusBox.updateLastFocusItem(), ANIMATION_DURATION);
}

// Models are tested without a page.
if (globalThis.document) {
  addEventListener('resize', onResize);
  document.addEventListener('mousedown', () => {
    clearTimeout(resizeTimer);
    tabFocusBox.hide();
  });
}
