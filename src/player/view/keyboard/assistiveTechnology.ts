import { resolver } from '../../base/resolver.ts';
import type { SlideObject } from '../../course/objects/SlideObject.ts';
import type { BaseView } from '../BaseView.ts';
import { isSpacebarClick } from '../dom/pointer.ts';
import { focus } from './focus.ts';
import { elementOf } from './Tabbable.ts';

// Screen readers and voice control do some things on the page without a key or a pointer.

/** They focus what they read out. Keys then belong to that. */
export function followFocus({ target }: FocusEvent): void {
  const current = focus.getCurrentItem();
  if (current && elementOf(current) === target) return;
  // A press that is under way focuses its object by itself.
  if ((target as Element).matches(':active')) return;
  const item = focus.findItem(target as Element);
  if (item && focus.isInReach(item)) focus.focusItem(item, true);
}

/**
 * They press objects by a click that has no place on the page. The gestures of an object need a
 * place, so here it counts as the Enter key.
 */
export function pressWithoutPlace(event: MouseEvent): void {
  const path = (event.target as Element).getAttribute('data-model-abs-id');
  if (!path || !isSpacebarClick(event)) return;
  const view = resolver.resolvePath<SlideObject>(path)?.currView as BaseView | undefined;
  if (view && focus.isInReach(view)) view.onActionKey(view, true);
}
