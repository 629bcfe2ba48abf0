import type { SlideObject } from '../../course/objects/SlideObject.ts';

/** Triggers of a click, which the pointer announces by a hand. */
const CLICKS = ['onrelease', 'onpress', 'ondoubleclick', 'onrightrelease', 'onrightpress'];

export function cursorOf(
  model: SlideObject,
  isEnabled: boolean,
): 'cursor-default' | 'cursor-hover' | undefined {
  if (!isEnabled) return 'cursor-default';
  if (model.isCorrectIncorrectReview() || model.get('useHandCursor') === false) return undefined;
  const isHandy =
    CLICKS.some((trigger) => model.hasEvent(trigger)) ||
    model.isDraggable() ||
    model.isZoomable() ||
    model.isWebObject() ||
    model.isSlideable();
  return isHandy ? 'cursor-hover' : undefined;
}
