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

/** False when there was nothing to release. */
export function releaseByKey(object: SlideObject): boolean {
  const released = releasedByKey(object);
  for (const model of released) model.executePlayerEvent('onrelease');
  return released.length > 0;
}

const isEventable = (model: object): model is Eventable => 'isEventable' in model;
