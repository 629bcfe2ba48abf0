import type { SlideObject } from './SlideObject.ts';

// Not built yet: which objects of a slide have triggers for touching each other.

/** Will note the collision triggers of an object, once. */
export function registerCollisions(_object: SlideObject): void {}

/** Will forget what touches what on a slide, so that its triggers run as at a first visit. */
export function clearHitStates(_slideId: string): void {}

/** Will forget the triggers of a slide whose objects are gone. */
export function clearSlideCache(_slideId: string): void {}
