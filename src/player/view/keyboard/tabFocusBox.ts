import type { Ancestor } from '../../base/ancestral.ts';
import { events } from '../../base/events.ts';
import { pubSub } from '../../base/pubSub.ts';
import { animationClock } from '../../time/animationClock.ts';
import { findPlace, type Place } from './framing.ts';
import { reveal } from './reveal.ts';
import { objectOf, type Tabbable } from './Tabbable.ts';

let border: HTMLElement | undefined;
let stopWatching: (() => void) | undefined;

/** The frame around whatever holds the keyboard's focus. */
export const tabFocusBox = {
  lastItemFocused: undefined as Tabbable | undefined,

  show(item?: Tabbable): void {
    if (!item) return;
    reveal(item);
    stopWatching?.();
    stopWatching = watchHiding(item);
    tabFocusBox.lastItemFocused = item;
    tabFocusBox.follow();
  },

  /** Places the frame anew, where the item is by now. While that is out of sight, so is the frame. */
  follow(): void {
    const { lastItemFocused: item } = tabFocusBox;
    if (item) draw(findPlace(item));
  },

  hide(): void {
    tabFocusBox.lastItemFocused = undefined;
    stopWatching?.();
    stopWatching = undefined;
    draw();
  },
};

function draw(place?: Place): void {
  if (!place) {
    if (border) border.style.display = 'none';
    return;
  }
  border ??= createBorder();
  if (border.parentElement !== place.holder) place.holder.append(border);
  for (const [side, pixels] of Object.entries(place.box)) {
    border.style.setProperty(side, `${pixels}px`);
  }
  border.style.display = 'block';
}

function createBorder(): HTMLElement {
  const element = document.createElement('div');
  element.className = 'tab-focus-box';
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

// Models are tested without a page.
if (globalThis.document) {
  const { follow } = tabFocusBox;
  // At rest none of these comes, and the frame costs nothing.
  animationClock.followers.push(follow);
  pubSub.on({ [events.slideContainer.POSITIONED]: follow, [events.sidebar.RESIZING]: follow });
  addEventListener('resize', follow);
  document.addEventListener('scroll', follow, true);
  // Lists and panels rise into their places.
  document.addEventListener('animationend', follow);
  document.addEventListener('mousedown', tabFocusBox.hide);
}
