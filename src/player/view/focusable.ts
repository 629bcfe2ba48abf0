import { mixin } from '../base/mixer.ts';
import { detection } from '../device/detection.ts';
import type { BaseView, ViewedModel } from './BaseView.ts';
import { type FocusController, keyManager, type Tabbable } from './keyboard/keyManager.ts';

/** Enters a view in the tab order and lets it hold the keyboard's focus. */
export interface Focusable extends FocusController {
  /** Enters the view and the frame items that it offers in the tab order, or takes them out. */
  setOrRemoveTabManagement(isAdding: boolean): void;
  /** To another place in the slide's tab order, whoever stands there. */
  moveTabStop(tabIndex: number): void;
  onFocusClick(event: Event): void;
  setLayerScroll(): void;
}

export const focusable = mixin<BaseView>({
  setOrRemoveTabManagement(isAdding: boolean) {
    if (detection.isTouchableTheme) return;
    listenForFocusClick(this, isAdding);
    const model = this.props.model as ViewedModel | undefined;
    if (detection.isMobile || (model && !mayHoldFocus(model))) return;

    const change = isAdding ? keyManager.addItem : keyManager.removeItem;
    const tabIndex = (model?.prop?.('tabIndex') as number | undefined) ?? -1;
    if (tabIndex >= 0 && !this.props.isInnard && model?.get('kind') !== 'slideframe') {
      this.idx = tabIndex;
      change(this, false, tabIndexOf(this.props.slideFrame));
    }
    for (const item of this.getTabbableItems?.() ?? []) change(item, true);
  },

  moveTabStop(tabIndex: number) {
    if (this.idx === undefined) return;
    this.idx = tabIndex;
    keyManager.addItem(this, false, tabIndexOf(this.props.slideFrame), true);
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
    const { ObjectState } = this.state as { ObjectState?: string };
    if (ObjectState?.includes('_Disabled')) return false;
    return this.actionKeyCallback?.(item, isEnter) ?? false;
  },

  onTreeKey(item: Tabbable, decrease: boolean, keys: unknown) {
    return this.treeKeyCallback?.(item, decrease, keys) ?? false;
  },

  onFocusClick(event: Event) {
    const target = this.getFocusTarget?.(event);
    if (target) keyManager.focusItem(target, true);
  },

  setLayerScroll() {
    const layer = this.getLayer?.();
    if (layer) layer.scrollTop = 0;
  },
});

function listenForFocusClick(view: BaseView, isAdding: boolean): void {
  if (!view.el) return;
  const event = detection.isMobile ? 'touchstart' : 'click';
  view.focusClickListener ??= (click) => view.onFocusClick(click);
  // Before the view's own handlers, which may stop the event.
  if (isAdding) view.el.addEventListener(event, view.focusClickListener, true);
  else view.el.removeEventListener(event, view.focusClickListener, true);
}

function mayHoldFocus(model: ViewedModel): boolean {
  return typeof model.get === 'function' && model.get('tabEnabled') !== false;
}

function tabIndexOf(slideFrame: BaseView | undefined): number | undefined {
  const model = slideFrame?.props.model as ViewedModel | undefined;
  return model?.prop?.('tabIndex') as number | undefined;
}
