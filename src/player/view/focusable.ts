import { mixin } from '../base/mixer.ts';
import type { SlideObject } from '../course/objects/SlideObject.ts';
import { presses } from '../course/triggers/presses.ts';
import { detection } from '../device/detection.ts';
import type { BaseView, ViewedModel } from './BaseView.ts';
import { frameStops } from './keyboard/frameStops.ts';
import { type FocusController, keyManager, type Tabbable } from './keyboard/keyManager.ts';

/** Enters a view in the tab order and lets it hold the keyboard's focus. */
export interface Focusable extends FocusController {
  /** Lets Tab find the view, or what it offers, or takes it out of the way again. */
  setOrRemoveTabManagement(isAdding: boolean): void;
  getTabPlace(): number[];
  onFocusClick(event: Event): void;
  setLayerScroll(): void;
}

export const focusable = mixin<BaseView>({
  setOrRemoveTabManagement(isAdding: boolean) {
    // A finger may have opened a field's own keyboard or list, which another focus would close.
    if (!detection.isTouchableTheme) listenForFocusClick(this, isAdding);
    const model = this.props.model as ViewedModel | undefined;
    if (detection.isMobile || (model && !mayHoldFocus(model))) return;

    const isStop = tabIndexOf(model) >= 0 && model?.get('kind') !== 'slideframe';
    if (isStop && !this.props.isInnard) {
      if (isAdding) keyManager.addObject(this);
      else keyManager.removeObject(this);
    }
    if (!this.getTabbableItems) return;
    if (isAdding) frameStops.addView(this);
    else frameStops.removeView(this);
  },

  getTabPlace() {
    const { model, slideFrame } = this.props;
    const layer = (model as SlideObject).getLayer();
    // What a slide frame shows stands in the frame's place.
    return [
      ...(slideFrame?.getTabPlace() ?? []),
      layer.depth() ?? 0,
      tabIndexOf(model as ViewedModel),
    ];
  },

  gainFocus(item: Tabbable, byClick?: boolean) {
    if (this.isMounted) {
      if (this.stealFocus) this.stealFocus(item, byClick);
      else {
        if (!byClick) this.setState({ tabFocused: true });
        this.el?.focus();
      }
    }
    this.setLayerScroll();
  },

  loseFocus(item: Tabbable) {
    if (!this.isMounted) return;
    if (this.releaseFocus) {
      this.releaseFocus(item);
      return;
    }
    this.setState({ tabFocused: false });
    this.el?.blur();
  },

  onActionKey(item: Tabbable, isEnter: boolean) {
    const { Enabled, ObjectState } = this.state as { Enabled?: boolean; ObjectState?: string };
    // What the author has locked takes the key all the same, or Space would pause the slide.
    if (Enabled === false || ObjectState?.includes('_Disabled')) return true;
    return this.actionKeyCallback?.(item, isEnter) ?? false;
  },

  onTreeKey(item: Tabbable, decrease: boolean, keys: unknown) {
    return this.treeKeyCallback?.(item, decrease, keys) ?? false;
  },

  onEdgeKey(item: Tabbable, isEnd: boolean) {
    return this.edgeKeyCallback?.(item, isEnd) ?? false;
  },

  onFocusClick(event: Event) {
    const target = this.getFocusTarget?.(event);
    if (target && !presses.hasLedFocus()) keyManager.focusItem(target, true);
  },

  setLayerScroll() {
    const layer = this.getLayer?.();
    if (layer) layer.scrollTop = 0;
  },
});

function listenForFocusClick(view: BaseView, isAdding: boolean): void {
  // Most of a slide's thousand views offer nothing to focus.
  if (!view.el || !view.getFocusTarget) return;
  const event = detection.isMobile ? 'touchstart' : 'click';
  view.focusClickListener ??= (click) => view.onFocusClick(click);
  // Before the view's own handlers, which may stop the event.
  if (isAdding) view.el.addEventListener(event, view.focusClickListener, true);
  else view.el.removeEventListener(event, view.focusClickListener, true);
}

function mayHoldFocus(model: ViewedModel): boolean {
  return typeof model.get === 'function' && model.get('tabEnabled') !== false;
}

const tabIndexOf = (model: ViewedModel | undefined): number =>
  (model?.prop?.('tabIndex') as number | undefined) ?? -1;
