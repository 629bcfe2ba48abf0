import type { SlideObject } from '../../course/objects/SlideObject.ts';

/** Triggers of a click, which the pointer announces by a hand. */
const CLICKS = ['onrelease', 'onpress', 'ondoubleclick', 'onrightrelease', 'onrightpress'];

/** Triggers of a pointer that only comes by. */
const HOVERS = ['onrollover', 'onrollout'];

/** Whether the learner's pointer does something here. */
export const answersPointer = (model: SlideObject): boolean =>
  isHandy(model) || HOVERS.some((trigger) => model.hasEvent(trigger));

const isHandy = (model: SlideObject): boolean =>
  CLICKS.some((trigger) => model.hasEvent(trigger)) ||
  model.isDraggable() ||
  model.isZoomable() ||
  model.isWebObject() ||
  model.isSlideable();

export function cursorOf(
  model: SlideObject,
  isEnabled: boolean,
): 'cursor-default' | 'cursor-hover' | undefined {
  if (!isEnabled) return 'cursor-default';
  if (model.isCorrectIncorrectReview() || model.get('useHandCursor') === false) return undefined;
  return isHandy(model) ? 'cursor-hover' : undefined;
}
