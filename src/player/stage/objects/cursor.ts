import type { SlideObject } from '../../course/objects/SlideObject.ts';

/** Triggers of a click, which the pointer announces by a hand. */
const CLICKS = ['onrelease', 'onpress', 'ondoubleclick', 'onrightrelease', 'onrightpress'];
/** Triggers of a pointer that only comes by. */
const HOVERS = ['onrollover', 'onrollout'];

/** Whether the object takes the pointer on areas without a fill too, and what the pointer looks like. */
export function pointerClassesOf(model: SlideObject, isEnabled: boolean): string[] {
  const isHandy =
    CLICKS.some((trigger) => model.hasEvent(trigger)) ||
    model.isDraggable() ||
    model.isZoomable() ||
    model.isWebObject() ||
    model.isSlideable();
  const classes = [];
  if (isHandy || HOVERS.some((trigger) => model.hasEvent(trigger))) classes.push('answers-pointer');
  if (!isEnabled) classes.push('cursor-default');
  else if (isHandy && !model.isCorrectIncorrectReview() && model.get('useHandCursor') !== false) {
    classes.push('cursor-hover');
  }
  return classes;
}
