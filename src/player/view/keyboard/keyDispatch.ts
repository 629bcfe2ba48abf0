import { events } from '../../base/events.ts';
import { pubSub } from '../../base/pubSub.ts';
import type { Slide } from '../../course/slide/Slide.ts';
import { displayFrames } from '../../time/displayFrames.ts';
import { isFocusPointed } from './assistiveTechnology.ts';
import {
  clickFocused,
  hasLeftField,
  isForControl,
  isForSetting,
  isOnBar,
  isOnBoxOrList,
  isOnOpenList,
  isTyped,
  isTyping,
} from './browserFocus.ts';
import { closeLatest, closeWindow } from './escape.ts';
import { focus } from './focus.ts';
import { ACTION_KEYS, ARROWS, EDGES } from './keys.ts';
import { awaitsKey, forgetLastKey, type KeyTarget, runKeyTriggers } from './keyTriggers.ts';
import { leavePlayer } from './leavePlayer.ts';
import {
  isBrowserShortcut,
  nameOf,
  type PressedKeys,
  pressedKeys,
  pressKey,
} from './pressedKeys.ts';
import { scrollByKey, textAround, textIn } from './scrolling.ts';
import { controllerOf, elementOf, innardOf, objectOf, type Tabbable } from './Tabbable.ts';
import { tabFocusBox } from './tabFocusBox.ts';

export type KeyIntercept = (event: KeyboardEvent, pressed: PressedKeys) => void;

let intercept: KeyIntercept | undefined;
let hasFrameKeys = false;
/** The key that the frame has been offered since the last display frame. */
let offeredKey: string | undefined;
/** The last key was for the slide, though a control of the frame has the focus. */
let isAwaited = false;

/** Brings each key to whom it is meant for: the focused item, the frame, the course's triggers. */
export const keyDispatch = {
  /** Shift was held with the last key. */
  lastShift: false,

  start(): void {
    const { body } = document;
    // Before the views' own handlers: these ask which keys are pressed.
    body.addEventListener('keydown', ({ keyCode }) => pressKey(keyCode), true);
    body.addEventListener('keydown', onKeyDown);
    body.addEventListener('keyup', onKeyUp);
  },

  /** Every key goes to the handler alone, until there is none. */
  setIntercept(handler?: KeyIntercept): void {
    intercept = handler;
  },

  enableFrameKeys(isEnabled: boolean): void {
    hasFrameKeys = isEnabled;
  },

  /** Runs the key triggers of a model and of all that it lies in; true when one is for this key. */
  runTriggers(model: KeyTarget, event: KeyboardEvent): boolean {
    return runKeyTriggers(model, event, openLayers());
  },
};

function onKeyDown(event: KeyboardEvent): void {
  displayFrames.request(() => {
    offeredKey = undefined;
    forgetLastKey();
  });
  const key = nameOf(event.keyCode);
  if (isForStartButton(event, key)) return;
  if (intercept) {
    intercept(event, pressedKeys);
    return;
  }
  if (hasLeftField(event)) {
    // Or the browser presses what has the focus now.
    event.preventDefault();
    return;
  }
  if (key === 'ESCAPE' && closeLatest()) return;
  if (key === 'TAB') focus.readOrder();
  isAwaited = isAwaitedBySlide(event, key);
  if (isForBrowser(key)) return;
  if (isBrowserShortcut(event)) {
    if (deliverShortcut(event, key)) event.preventDefault();
    return;
  }
  if (key === 'TAB' && innardOf(focus.getActiveItem())?.stealTab?.(event.shiftKey)) {
    event.preventDefault();
    return;
  }
  if (key === 'TAB' && focus.isAtEnd()) {
    leave(event.shiftKey);
    return;
  }
  keyDispatch.lastShift = event.shiftKey;
  if (!isTyping()) event.preventDefault();
  if (key === 'TAB') moveFocus(event);
  deliver(event, key);
}

/** Before the first slide there may be nothing to do but to start. The button hears keys itself. */
function isForStartButton(event: KeyboardEvent, key: string): boolean {
  if (focus.getSlide()) return false;
  const button = document.querySelector<HTMLElement>('.mobile-start-overlay.shown .play-icon');
  if (button && key === 'TAB') {
    button.focus();
    event.preventDefault();
  }
  return button !== null;
}

/** The browser presses buttons at the release of Space; ours have acted by then. */
function onKeyUp(event: KeyboardEvent): void {
  const key = nameOf(event.keyCode);
  if (key === 'SPACE' && !isForBrowser(key)) event.preventDefault();
}

function moveFocus(event: KeyboardEvent): void {
  focus.move(!event.shiftKey);
  tabFocusBox.show(focus.getCurrentItem());
  event.preventDefault();
}

function deliver(event: KeyboardEvent, key: string): void {
  const item = isAwaited ? undefined : focus.getActiveItem();
  if (item && ACTION_KEYS.includes(key) && focus.isLedOn() && clickFocused()) return;
  if (item && key === 'ENTER' && isOnOpenList()) {
    // It closes, and keeps what is chosen. That hands nothing in yet.
    isUsedBy(item, key);
    return;
  }
  const isUsed =
    isForTriggers(event, key, item) ||
    (item !== undefined && isUsedBy(item, key)) ||
    isUsedByText(item, key);
  // It has handed in an answer, say, and the feedback has the focus now. That is all it was for.
  if (isUsed && ACTION_KEYS.includes(key) && focus.getActiveItem() !== item) return;
  if (!isUsed && isFrameKey(event, key)) {
    // Others that were pressed within this display frame have been used already.
    pubSub.trigger(events.keyManager.FRAME_CONTROL_KEY, { [key]: true });
  }
  const isForCourse = isUsedByCourse(event, item, !isUsed);
  if (key === 'ESCAPE' && !isForCourse && !isTyping()) closeWindow();
}

/** A mouse or finger leaves the focus on what it has pressed. Who has led it there presses by keys. */
function isAwaitedBySlide(event: KeyboardEvent, key: string): boolean {
  if (!ACTION_KEYS.includes(key) || !isFocusPointed || !isOnBar()) return false;
  if (tabFocusBox.lastItemFocused || focus.getOrder().cover) return false;
  return isAwaitedBy(topTarget(focus.getSlide()), event);
}

/** Where the course waits for Enter, only Space ticks a box or opens a list. */
const isForTriggers = (event: KeyboardEvent, key: string, item?: Tabbable): boolean =>
  key === 'ENTER' && isOnBoxOrList() && isAwaitedBy(objectOf(item), event);

const isAwaitedBy = (target: KeyTarget | undefined, event: KeyboardEvent): boolean =>
  target !== undefined && awaitsKey(target, event, openLayers());

/** True when the player or the course has a use for it. Else it stays the browser's. */
function deliverShortcut(event: KeyboardEvent, key: string): boolean {
  const item = focus.getActiveItem();
  const linked = event.altKey && key === 'M' && item?.onJawsKey?.();
  if (!linked) return isUsedByCourse(event, item);
  focus.focusItem(linked);
  tabFocusBox.show(focus.getCurrentItem());
  return true;
}

/** Runs the triggers for the key: those of the focused object, else those of the slide. */
function isUsedByCourse(event: KeyboardEvent, item?: Tabbable, isForSlide = true): boolean {
  // Text fields hand their keys to the triggers themselves.
  if (isTyping()) return false;
  const isSlideFree = isForSlide && !focus.getOrder().cover;
  const target = objectOf(item) ?? (isSlideFree ? topTarget(focus.getSlide()) : undefined);
  return target !== undefined && keyDispatch.runTriggers(target, event);
}

function isUsedBy(item: Tabbable, key: string): boolean {
  const controller = controllerOf(item);
  if (ACTION_KEYS.includes(key) && !isTyped(key)) {
    return controller.onActionKey(item, key === 'ENTER');
  }
  if (EDGES.includes(key)) return controller.onEdgeKey(item, key === 'END');
  if (!ARROWS.includes(key)) return false;
  // Fast fingers press two within a display frame: this is about the last one.
  const isUsed = controller.onTreeKey(item, key === 'LEFT' || key === 'DOWN', { [key]: true });
  return isUsed || moveAmongRadios(item, key === 'RIGHT' || key === 'DOWN');
}

/** Chooses nothing: an answer may count at once. */
function moveAmongRadios(item: Tabbable, isForward: boolean): boolean {
  if (!isRadio(item)) return false;
  focus.readOrder();
  focus.move(isForward, isRadio);
  tabFocusBox.show(focus.getCurrentItem());
  return true;
}

const isRadio = (item: Tabbable): boolean => elementOf(item)?.matches('[role=radio]') ?? false;

/** Under what covers the window, no other text is there to be read. */
function isUsedByText(item: Tabbable | undefined, key: string): boolean {
  if (isTyping()) return false;
  const { cover } = focus.getOrder();
  const text = cover
    ? textIn(cover)
    : (innardOf(item)?.scroller ?? textAround(document.activeElement));
  return text !== undefined && scrollByKey(text, key);
}

/** A key that is held counts once a display frame, one that is pressed again each time. */
function isFrameKey(event: KeyboardEvent, key: string): boolean {
  if (!hasFrameKeys || isTyping() || event.shiftKey) return false;
  if (isForSetting(key)) return false;
  const isAnswered = event.repeat && key === offeredKey;
  offeredKey = key;
  return !isAnswered;
}

const openLayers = () => focus.getSlide()?.slideLayers().activeLayers ?? [];

/** Without a focused object the triggers of the open layers and the slide hear the key. */
function topTarget(slide: Slide | undefined): KeyTarget | undefined {
  return slide?.slideLayers().getTopMostLayer() ?? slide;
}

/** The next Tab that reaches the player finds the first item. */
function leave(isBackwards: boolean): void {
  const item = focus.getCurrentItem();
  // A field may open a window as it is left, and is not to get the focus back after that.
  focus.forget();
  if (item) controllerOf(item).loseFocus(item);
  leavePlayer(isBackwards);
}

/** Where the player has no focus of its own, as in the older mobile frame, the browser's serves. */
function isForBrowser(key: string): boolean {
  if (key === 'TAB') return !focus.hasStops();
  return !isAwaited && !focus.getActiveItem() && isForControl(key);
}
