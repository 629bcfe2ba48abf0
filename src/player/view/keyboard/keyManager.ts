import { events } from '../../base/events.ts';
import { pubSub } from '../../base/pubSub.ts';
import type { SlideLayer } from '../../course/slide/SlideLayer.ts';
import { presses } from '../../course/triggers/presses.ts';
import { isSpacebarClick } from '../dom/pointer.ts';
import { followFocus, followPress, pressByDefault } from './assistiveTechnology.ts';
import { closeByEscape } from './escape.ts';
import { type CourseWindows, focus } from './focus.ts';
import { type KeyIntercept, keyDispatch } from './keyDispatch.ts';
import { enterModalLayer, followLayers, forgetHolders, hideCoveredLayers } from './layerChange.ts';
import { pressedKeys, releaseAllKeys } from './pressedKeys.ts';
import { holdFocus, releaseBrowserFocus } from './slideChange.ts';
import type { Tabbable } from './Tabbable.ts';
import { tabFocusBox } from './tabFocusBox.ts';
import { enterWindow, forgetWindowHolder, leaveWindow, rememberHolder } from './windowChange.ts';

export { type FocusController, stopsOf, type Tabbable, type TabTaker } from './Tabbable.ts';

/**
 * What the rest of the player may ask of the keyboard: to take an item into the tab order, to
 * focus it, to tell what is pressed. How this is done stands in the files beside this one.
 */
export const keyManager = {
  /** By name, such as "TAB", "ENTER" or "A": what was pressed since the last display frame. */
  keys: pressedKeys,

  /** Shift was held with the last key. */
  get lastShift(): boolean {
    return keyDispatch.lastShift;
  },

  initialize(windows: CourseWindows): void {
    focus.initialize(windows);
    releaseAllKeys();
    pubSub.on({
      [events.app.COMPLETE]: listen,
      [events.player.ENABLE_KEYBOARD_SHORTCUTS]: keyDispatch.enableFrameKeys,
      [events.window.CREATED]: ({ props }) => enterWindow(props.model?.id),
      [events.window.CLOSED]: (window) => leaveWindow(window.getId()),
      [events.slide.WILL_CHANGE]: releaseBrowserFocus,
      [events.slide.STARTED]: holdFocus,
    });
  },

  // The tab order

  addObject: focus.addObject,
  removeObject: focus.removeObject,

  /** The window on top is about to draw another slide. */
  clearSlide(): void {
    focus.enterWindow();
    keyManager.clearCurrentItem();
    focus.getOrder().clearObjects();
    forgetHolders();
    forgetWindowHolder();
    releaseAllKeys();
  },

  /** The slide on top is about to go or to start anew, or a window to open over it. */
  leaveSlide(): void {
    rememberHolder();
    keyManager.clearCurrentItem();
  },

  /** After every showing and hiding of a layer; with the layer when it is modal and was shown. */
  setCurrentModal(layer?: SlideLayer): void {
    if (layer) enterModalLayer(layer);
    else followLayers();
    hideCoveredLayers();
  },

  // The focus

  coverMainWindow: focus.coverMainWindow,
  /** Something lies over the window on top, and keys are for that. */
  isCovered: (): boolean => focus.getOrder().cover !== undefined,
  getCurrentItem: focus.getCurrentItem,
  getCurrentTabbable: focus.getCurrentTabbable,
  focusItem: focus.focusItem,
  firstIn: focus.firstIn,
  setCurrentItem: focus.setCurrentItem,

  setCurrentItemAndFocus(item: Tabbable): void {
    focus.setCurrentItem(item);
    tabFocusBox.show(item);
  },

  /** The focus goes there as if Tab had led to it. */
  leadTo(item: Tabbable): void {
    focus.focusItem(item);
    keyManager.setCurrentItemAndFocus(item);
  },

  /** From a page in a frame of its own, where the keyboard's focus was out of sight. */
  goOnFrom(item: Tabbable, isBackwards: boolean): void {
    focus.standAt(item);
    focus.move(!isBackwards);
    tabFocusBox.show(focus.getCurrentItem());
  },

  /** From here Tab leads out of the player. */
  isAtEnd: focus.isAtEnd,

  /** The next Tab starts at the first item. A control of the frame keeps the focus unless forced. */
  clearCurrentItem(isForced = false): void {
    const item = focus.getCurrentItem();
    if (item && (isForced || focus.getOrder().hasObject(item))) focus.drop();
    focus.resetPosition();
  },

  onHideFocusBox(event?: MouseEvent): void {
    if (!event || !isSpacebarClick(event)) tabFocusBox.hide();
  },

  // Keys

  /** Runs the key triggers of a model and of all that it lies in. */
  executeKeypressEvent: keyDispatch.runTriggers,

  closeByEscape,

  /** Every key goes to the handler alone, until it is unset. */
  setKeyIntercept(handler: KeyIntercept): void {
    keyDispatch.setIntercept(handler);
  },

  unsetKeyIntercept(): void {
    keyDispatch.setIntercept(undefined);
  },
};

function listen(): void {
  keyDispatch.start();
  addEventListener('focus', onReturn);
  document.body.addEventListener('mousedown', (event) => {
    if (presses.hasLedFocus()) event.preventDefault();
    // A press takes the focus by itself, so the item that had it isn't told.
    else focus.setCurrentItem();
  });
  document.body.addEventListener('click', keyManager.onHideFocusBox);
  document.body.addEventListener('mousedown', followPress, true);
  document.body.addEventListener('click', pressByDefault);
  document.body.addEventListener('focusin', followFocus);
}

/** Back from another window everything is as it was. Tab from outside puts the focus nowhere yet. */
function onReturn(): void {
  if (document.activeElement === document.body) focus.forget();
}
