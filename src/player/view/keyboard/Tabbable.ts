import type { SlideObject } from '../../course/objects/SlideObject.ts';
import type { BaseView } from '../BaseView.ts';
import type { PressedKeys } from './pressedKeys.ts';

/** Something that can hold the keyboard's focus: a view, or an element that a view offers. */
export interface Tabbable {
  /** Of a slide's object, as it is now: its layer from the base layer up, then its tab index. */
  getTabPlace?(): readonly number[];
  /** What Tab stops at inside an object of a slide, after the object itself. */
  getInnerStops?(): readonly Tabbable[];
  displayName?: string;
  /** The view that acts for the item. */
  vqFocusController?: FocusController;
  /** What Alt and M lead to from this item. */
  onJawsKey?(): Tabbable | undefined;
}

export interface FocusController {
  gainFocus(item: Tabbable, byClick?: boolean): void;
  loseFocus(item: Tabbable): void;
  /** Space or Enter; true when the key was of use. */
  onActionKey(item: Tabbable, isEnter: boolean): boolean;
  /** An arrow; true when the key was of use. `decrease` stands for Left and Down. */
  onTreeKey(item: Tabbable, decrease: boolean, pressed: PressedKeys): boolean;
  /** Home or End; true when the key was of use. */
  onEdgeKey(item: Tabbable, isEnd: boolean): boolean;
}

/** What the keyboard asks the innard of a slide's object, or a view of the frame. */
export interface TabTaker {
  isTabbable?(): boolean;
  /** Takes Tab to move among its own parts; false when it has come to their end. */
  stealTab?(isShift: boolean): boolean;
  /** What keys scroll while the object has the focus as a whole. */
  scroller?: Element;
}

/** Elements and views for which this one acts while they have the focus. Some may not be there. */
export const stopsOf = (controller: FocusController, parts: readonly unknown[]): Tabbable[] =>
  (parts.filter(Boolean) as Tabbable[]).map((part) =>
    Object.assign(part, { vqFocusController: controller }),
  );

/** An item without a controller acts for itself. */
export const controllerOf = (item: Tabbable): FocusController =>
  item.vqFocusController ?? (item as FocusController);

export const asView = (item?: Tabbable): BaseView | undefined =>
  item?.displayName ? (item as BaseView) : undefined;

/** The slide's object that the item is, or that it is a part of. */
export function objectOf(item?: Tabbable): SlideObject | undefined {
  const model = viewOf(item)?.props.model as SlideObject | undefined;
  return model?.isSlideObject ? model : undefined;
}

/** The view that the item is, or that acts for it. */
export const viewOf = (item?: Tabbable): BaseView | undefined =>
  item && asView(controllerOf(item) as Tabbable);

export const innardOf = (item?: Tabbable): (TabTaker & Tabbable) | undefined =>
  asView(item)?.refs.innard as TabTaker | undefined;

export const elementOf = (item: Tabbable): Element | undefined =>
  item instanceof Element ? item : asView(item)?.el;
