import { refs } from '../../base/constants.ts';
import { warn } from '../../base/errorManager.ts';
import type { Slide } from '../../course/slide/Slide.ts';
import { presses } from '../../course/triggers/presses.ts';
import type { BaseView } from '../BaseView.ts';
import { windowIdOf } from '../dom/dom.ts';
import { isInReach, wantsFocus } from './reach.ts';
import { controllerOf, elementOf, type Tabbable } from './Tabbable.ts';
import { TabOrder } from './TabOrder.ts';
import { tabFocusBox } from './tabFocusBox.ts';
import { nextStop } from './walk.ts';

/** What the keyboard asks of the course's windows. */
export interface CourseWindows {
  getCurrentWindowId(): string | undefined;
  getCurrentWindowSlide(): Slide | undefined;
}

let windows: CourseWindows | undefined;
let orders = new Map<string, TabOrder>();
/** That of the window on top. */
let order = new TabOrder(refs.FRAME);
/** Where Tab goes on from; -1 before the first item. */
let position = -1;
let current: Tabbable | undefined;
/** The item that the focus is on its way to, while the former one hears that it loses it. */
let coming: Tabbable | undefined;
/** What the browser has focused as the current item got the focus. */
let reached: Element | null = null;
let isLastStepForward = false;

/** Which item holds the keyboard's focus, and which one Tab leads to. */
export const focus = {
  initialize(courseWindows: CourseWindows): void {
    windows = courseWindows;
    orders = new Map();
    current = undefined;
    focus.enterWindow();
  },

  getSlide: (): Slide | undefined => windows?.getCurrentWindowSlide(),
  getOrder: (): TabOrder => order,

  /** In the window on top. Others can still be pressed without a pointer. */
  isOnTop: (element: Element): boolean => orders.get(windowIdOf(element)) === order,

  /** Each window has a tab order of its own, and the keyboard stays in the one on top. */
  enterWindow(id = windows?.getCurrentWindowId() ?? refs.FRAME): void {
    const next = orderOf(id);
    if (next === order) return;
    focus.drop();
    order = next;
    position = -1;
  },

  leaveWindow(id: string): void {
    orders.delete(id);
    focus.enterWindow();
  },

  /** Of a slide, in whichever window that is. */
  addObject(object: BaseView): void {
    if (object.el) orderOf(windowIdOf(object.el)).addObject(object);
  },

  removeObject(object: BaseView): void {
    for (const each of orders.values()) each.removeObject(object);
  },

  /**
   * What Tab walks through, as it is now. Items may have come and gone: Tab still goes on from the
   * focused one, or from the last before it that is left.
   */
  readOrder(): readonly Tabbable[] {
    const passed = order.items.slice(0, position + 1);
    order.read();
    const last = passed.findLast((item) => order.items.includes(item));
    position = last ? order.items.indexOf(last) : -1;
    return order.items;
  },

  findItem: (element: Element | null): Tabbable | undefined =>
    focus.readOrder().find((item) => elementOf(item) === element),

  /** What Tab reaches first in a part of the page. */
  firstIn: (part: Element): Tabbable | undefined =>
    focus.readOrder().find((item) => part.contains(elementOf(item) ?? null)),

  getCurrentTabbable: (): Tabbable | undefined => order.items[position],

  getCurrentItem: (): Tabbable | undefined => current,

  getComingItem: (): Tabbable | undefined => coming,

  /** The item that keys act on: one that has been hidden meanwhile takes none. */
  getActiveItem: (): Tabbable | undefined =>
    current && focus.isInReach(current) ? current : undefined,

  /** A screen reader has led the browser's focus on from the current item. */
  isLedOn: (): boolean => document.activeElement !== reached,

  isInReach(item: Tabbable): boolean {
    const isCovered = order.cover && !order.cover.contains(elementOf(item) ?? null);
    return !isCovered && isInReach(item, focus.getSlide());
  },

  /** The keyboard stays in what lies over the main window, until nothing does. */
  coverMainWindow(cover?: Element): void {
    const main = orders.get(refs.FRAME);
    if (main) main.cover = cover;
  },

  setCurrentItem(item?: Tabbable): void {
    current = item;
    if (item !== tabFocusBox.lastItemFocused) tabFocusBox.hide();
  },

  /** To the next item, or to the next one that is meant. */
  move(isForward: boolean, isMeant: (item: Tabbable) => boolean = () => true): void {
    isLastStepForward = isForward;
    const isStop = (at: number) => isStopAt(at) && isMeant(order.items[at] as Tabbable);
    const next = nextStop(order.items.length, position, isForward, isStop);
    if (next !== undefined) focusAt(next);
  },

  hasStops: (): boolean => findLastStop() !== undefined,

  /** From here Tab leads out of the player. */
  isAtEnd: (): boolean => isLastStepForward && position === findLastStop(),

  focusItem(item: Tabbable, byClick?: boolean): void {
    if (item === current || !focus.isInReach(item)) return;
    const items = focus.readOrder();
    if (items.length === 0) return;
    const place = items.indexOf(item);
    // A press that opens a window ends in a click on what now lies below it.
    if (place >= 0 || !byClick) focusAt(place, byClick);
  },

  /** Also when it has the focus already, and only the browser has forgotten. */
  refocus(item: Tabbable): void {
    if (item === current) controllerOf(item).gainFocus(item);
    else focus.focusItem(item);
  },

  /** The item is told that it loses the focus. */
  drop(): void {
    if (current) controllerOf(current).loseFocus(current);
    focus.setCurrentItem();
  },

  /** The next Tab goes on from there. */
  standAt(item: Tabbable): void {
    position = focus.readOrder().indexOf(item);
  },

  /** The next Tab leads to the first item. */
  resetPosition(): void {
    position = -1;
  },

  /** The item has gone with its slide. */
  forget(): void {
    focus.setCurrentItem();
    focus.resetPosition();
  },
};

function orderOf(windowId: string): TabOrder {
  const known = orders.get(windowId) ?? new TabOrder(windowId);
  orders.set(windowId, known);
  return known;
}

/** Tab stops at what is in reach and wants the focus now. */
function isStopAt(index: number): boolean {
  const item = order.items[index];
  return item !== undefined && focus.isInReach(item) && wantsFocus(item);
}

const findLastStop = (): number | undefined => nextStop(order.items.length, -1, false, isStopAt);

function focusAt(index: number, byClick?: boolean): void {
  const from = order;
  coming = order.items[index];
  // Known before the former item is told: a group asks whether the focus stays inside it.
  position = index;
  if (current) controllerOf(current).loseFocus(current);
  const item = coming;
  coming = undefined;
  // That may have led to another slide, or opened a window.
  if (order !== from) return;
  if (position !== index) position = item ? focus.readOrder().indexOf(item) : -1;
  focus.setCurrentItem(order.items[position]);
  presses.noteFocus();
  if (current) controllerOf(current).gainFocus(current, byClick);
  else warn('keyManager')('implementFocus')('Tried to focus on non-focusable item');
  reached = document.activeElement;
}
