/*
 * Gives an object's view its keyboard behaviour. The focus goes to the first there is of a text
 * link, a slider or dial control, the innard's own handler and the wrapper's element, and
 * releaseFocus goes by the same order. Arrow-like steps and jumps to an edge are offered to the
 * control, or to the innard if there is no control; false means that the key was not used.
 */
import type { ActionOf } from '../../../course-data/index.ts';
import { mixin } from '../../base/mixer.ts';
import { keyManager, type Tabbable } from '../../view/keyboard/keyManager.ts';
import { releaseByKey } from './keyRelease.ts';
import type { SlideObjectView } from './SlideObjectView.tsx';
import { idOfLink, linkStopsOf, onlyLinkOf } from './textLinks.ts';

/** What the keyboard does with an object: takes it up, leaves it, and presses it. */
export interface ObjectFocusable {
  isFocusable(): boolean;
  onSetFocusAction(action: ActionOf<'setfocus'>): void;
}

interface Self extends SlideObjectView {
  parentLayer?: HTMLElement;
}

export const objectFocusable = mixin<Self>({
  stealFocus(item: Tabbable, byClick?: boolean) {
    const { onBeforeScrollFocus, onScrollFocus } = this.props;
    onBeforeScrollFocus?.();
    const control = controlOf(this);
    const link = linkOf(item);
    if (link) link.focus();
    else if (control) control.focus?.();
    else if (this.innard?.innardFocus) this.innard.innardFocus(item, byClick);
    else this.el?.focus();
    // A click leaves tabFocused as it was, while releaseFocus clears it however the focus came.
    if (!byClick) this.setState({ tabFocused: true });
    onScrollFocus?.(link ?? (this.el as HTMLElement), byClick);
    // Browsers scroll to what they focus, layers among it.
    for (const layer of document.querySelectorAll('.slide-layer')) layer.scrollTo(0, 0);
  },

  releaseFocus(item: Tabbable) {
    this.props.onElsoAction?.();
    const control = controlOf(this);
    const link = linkOf(item);
    if (link) link.blur();
    else if (control) control.blur?.();
    else if (this.innard?.innardRelease) this.innard.innardRelease(item);
    else this.el?.blur();
    this.setState({ tabFocused: false });
  },

  actionKeyCallback(item: Tabbable, isEnter: boolean) {
    const { model, checkElso, onElsoAction } = this.props;
    // A link that has the focus goes before the one found for the whole object. With either, Enter
    // is used up here, and another key returns false without reaching the label, the innard or
    // releaseByKey.
    const linkId = idOfLink(item) ?? onlyLinkOf(this);
    if (linkId) {
      if (isEnter) this.innardConfigs.textHit?.(linkId);
      return isEnter;
    }
    if (checkElso?.()) {
      // Space would pause the slide while the learner reads the label.
      if (!model.isKind('expandinglabel')) onElsoAction?.(model);
      return true;
    }
    // An innard with a handler of its own has the last word: even if it returns false,
    // releaseByKey is not tried.
    if (this.innard?.actionKeyCallback) return this.innard.actionKeyCallback(item, isEnter);
    return releaseByKey(model);
  },

  treeKeyCallback(item: Tabbable, decrease: boolean, keys: unknown) {
    const control = controlOf(this);
    // A control without this method answers false, and the innard is not asked in its place.
    if (control) return control.step?.(decrease) ?? false;
    return this.innard?.treeKeyCallback?.(item, decrease, keys) ?? false;
  },

  edgeKeyCallback(item: Tabbable, isEnd: boolean) {
    const control = controlOf(this);
    if (control) return control.goToEdge?.(isEnd) ?? false;
    return this.innard?.edgeKeyCallback?.(item, isEnd) ?? false;
  },

  getInnerStops() {
    return linkStopsOf(this);
  },

  // A tabIndex of 0 still counts; a negative one takes the object out.
  isFocusable() {
    const { model } = this.props;
    return Boolean(
      model.get('tabEnabled') && model.prop('tabIndex') >= 0 && model.get('kind') !== 'slideframe',
    );
  },

  getFocusTarget(event: Event) {
    // An object that can't take the focus itself lets its innard name a target inside it.
    return this.isFocusable() ? this : this.innard?.getFocusTarget?.(event);
  },

  onSetFocusAction({ showrect }: ActionOf<'setfocus'>) {
    keyManager.focusItem(this, !showrect);
    // Asked for again only if focusItem did make this object the current one; otherwise the focus
    // would be pulled from another item.
    if (showrect && keyManager.getCurrentItem() === this) keyManager.setCurrentItemAndFocus(this);
  },

  getLayer() {
    // Looked up once and kept. As long as no layer is found, the next call looks again.
    this.parentLayer ??= this.el?.closest<HTMLElement>('.slide-layer') ?? undefined;
    return this.parentLayer;
  },
});

/** What makes the object a slider or a dial. */
const controlOf = ({ decorators }: Self) => decorators.slideable ?? decorators.rotatable;

const linkOf = (item: Tabbable) => (idOfLink(item) ? (item as HTMLElement) : undefined);
