import type { SlideObject } from '../../course/objects/SlideObject.ts';
import type { Eventable } from '../../course/triggers/eventable.ts';

/** A key releases the object and all that it lies in, but not a label that it stands on. */
export function releasedByKey(object: SlideObject): Eventable[] {
  const released: Eventable[] = [];
  object.forEachAncestor((model) => {
    if (model.get('kind') === 'expandinglabel') return false;
    if (isEventable(model) && model.hasEvent('onrelease')) released.push(model);
    return true;
  }, true);
  return released;
}

/** False when there was nothing to release. What is locked answers a key as little as a pointer. */
export function releaseByKey(object: SlideObject): boolean {
  const released = releasedByKey(object);
  for (const model of released) if (!isLocked(model)) model.executePlayerEvent('onrelease');
  return released.length > 0;
}

/** What a press on the object is for: the object itself, or a group around it. */
export const pressTargetOf = (object: SlideObject): SlideObject =>
  releasedByKey(object).find(isObject) ?? object;

export const isLocked = (model: object): boolean => isObject(model) && !model.prop('Enabled');

const isObject = (model: object): model is SlideObject => 'isSlideObject' in model;

const isEventable = (model: object): model is Eventable => 'isEventable' in model;
