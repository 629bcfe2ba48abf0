/*
 * Answers yes-or-no questions about a slide object and picks its hit type, all worked out anew
 * from the record, the kind or the id at each call. The mixin keeps no state; `this` is the slide
 * object that it is mixed into.
 */
import { mixin } from '../../base/mixer.ts';
import { GROUP_HIT, RECT_HIT, SVG_HIT } from '../constants.ts';
import type { SlideObject } from './SlideObject.ts';

/** Says what kind of thing it is, by its record and, for some, by its id. */
export interface Classifiable {
  isDraggable(): boolean;
  isDroppable(): boolean;
  isSlideable(): boolean;
  isRotatable(): boolean;
  isZoomable(): boolean;
  isTweenable(): boolean;
  isWebObject(): boolean;
  isVectorShape(): boolean;
  isHotSpotMarker(): boolean;
  isToolTip(): boolean;
  isCorrectIncorrectReview(): boolean;
  isObscurableBySelf(): boolean;
  getHitType(): string;
}

export const classifiable = mixin<SlideObject>({
  isDraggable() {
    return this.dragdrop()?.dragenabled === true;
  },

  // Either flag will do, and an object without `dragdrop` is no target.
  isDroppable() {
    const { dropenabled, dragoverenabled } = this.dragdrop() ?? {};
    return dropenabled === true || dragoverenabled === true;
  },

  isSlideable() {
    return this.has('dragpath');
  },

  isRotatable() {
    return this.has('dragrotation');
  },

  isZoomable() {
    return this.has('zoomdata');
  },

  isTweenable() {
    return this.has('animations') && this.animations().length > 0;
  },

  isWebObject() {
    return this.isKind('webobject');
  },

  isVectorShape() {
    return this.isKind('vectorshape');
  },

  isHotSpotMarker() {
    // Case counts, and the match may lie anywhere in the id; an object without an id never
    // matches.
    return /hotspot.*marker/.test(this.id ?? '');
  },

  isToolTip() {
    return /tooltip/.test(this.id ?? '');
  },

  isCorrectIncorrectReview() {
    return /(Correct|Incorrect)Review/.test(this.id ?? '');
  },

  /** What it shows under the pointer may cover it: its view can't rely on the pointer leaving it. */
  isObscurableBySelf() {
    // Only the first rollover trigger is looked at.
    const [trigger] = this.getEvents('onrollover');
    if (!trigger || this.isKind('stategroup')) return false;
    const text = JSON.stringify(trigger.actions ?? []);
    // Searched as text, so nested actions count too. Any kind that begins with "show" matches, but
    // a single string ending in `_tooltip` makes the answer false.
    return text.includes('"kind":"show') && !text.includes('_tooltip"');
  },

  getHitType() {
    if (this.isVectorShape()) return SVG_HIT;
    // A scroll area is a grouping object too, yet it is hit as a rectangle.
    return this.isGroupingSlideObject && !this.isKind('scrollarea') ? GROUP_HIT : RECT_HIT;
  },
});
