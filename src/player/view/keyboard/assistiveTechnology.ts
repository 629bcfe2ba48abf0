import { resolver } from '../../base/resolver.ts';
import type { SlideObject } from '../../course/objects/SlideObject.ts';
import type { BaseView } from '../BaseView.ts';
import { isSpacebarClick } from '../dom/pointer.ts';
import { focus } from './focus.ts';
import { elementOf } from './Tabbable.ts';

// Screen readers and voice control do some things on the page without a key or a pointer.

/** A mouse or finger has pressed since the focus came to where it is, and so has brought it there. */
export let isFocusPointed = false;

/** They focus what they read out. Keys then belong to that. */
export function followFocus({ target }: FocusEvent): void {
  isFocusPointed = false;
  const current = focus.getCurrentItem();
  if (current && elementOf(current) === target) return;
  // A press that is under way focuses its object by itself.
  if ((target as Element).matches(':active')) return;
  const item = focus.findItem(target as Element);
  if (item && focus.isInReach(item)) focus.focusItem(item, true);
}

/** What the last press was meant for, when that is not what a pointer finds at its place. */
let pressed: EventTarget | null = null;

/** Browsers send the press to the object itself, with its middle as the place, or with none. */
export function followPress({ target, clientX, clientY }: MouseEvent): void {
  pressed = document.elementFromPoint(clientX, clientY) === target ? null : target;
}

/**
 * They press objects by the platform's default action, or by a click that has no place on the page.
 * Gestures begin at what is drawn in an object, so for the object itself it counts as the Enter key.
 */
export function pressByDefault(event: MouseEvent): void {
  const target = event.target as Element;
  const isAimed = target === pressed || isSpacebarClick(event);
  isFocusPointed ||= !isAimed;
  pressed = null;
  const path = target.getAttribute('data-model-abs-id');
  if (!path || !isAimed || !focus.isOnTop(target)) return;
  const view = resolver.resolvePath<SlideObject>(path)?.currView as BaseView | undefined;
  if (view && focus.isInReach(view)) view.onActionKey(view, true);
}
