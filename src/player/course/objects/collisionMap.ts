import type { TriggerRecord } from '../../../course-data/index.ts';
import type { Slide } from '../slide/Slide.ts';
import type { SlideObject } from './SlideObject.ts';

/** An object may watch others, or whether it is on the slide at all. */
export type Collideable = SlideObject | Slide;

/** One object watches another, for however many triggers. */
export interface CollisionPair {
  eventableModel: SlideObject;
  targetModel: Collideable;
  lastCollision: boolean;
  currCollision: boolean;
}

/** A trigger, and whether its object touched any of the targets when it was last asked. */
interface EventState {
  event: TriggerRecord;
  isStart: boolean;
  pairs: CollisionPair[];
  lastHit: boolean;
}

/** Who watches whom on one slide. */
interface SlideCollisions {
  pairs: CollisionPair[];
  eventStates: Map<SlideObject, EventState[]>;
  /** The pairs that an object's move concerns, once someone has asked. */
  concerned: Map<SlideObject, CollisionPair[]>;
  dirty: Set<CollisionPair>;
}

/** By the slide itself: ids repeat from scene to scene, and a new draw brings its slides anew. */
const slides = new Map<Slide, SlideCollisions>();

/** Being on the slide is touching it. */
const KINDS: Record<string, 'start' | 'end'> = {
  oncollisionstart: 'start',
  ononscreen: 'start',
  oncollisionend: 'end',
  onoffscreen: 'end',
};

/** Notes what an object watches, once. */
export function registerCollisions(model: SlideObject): void {
  const triggers = model.events()?.filter(({ kind }) => kind in KINDS) ?? [];
  if (triggers.length === 0) return;
  const collisions = collisionsOf(model) ?? beginSlide(model);
  if (collisions.eventStates.has(model)) return;
  collisions.concerned.clear();
  const own = new Map<Collideable, CollisionPair>();
  const pairWith = (targetModel: Collideable): CollisionPair => {
    const known = own.get(targetModel);
    if (known) return known;
    const pair = { eventableModel: model, targetModel, lastCollision: false, currCollision: false };
    own.set(targetModel, pair);
    collisions.pairs.push(pair);
    return pair;
  };
  const states = triggers.map((event) => ({
    event,
    isStart: KINDS[event.kind] === 'start',
    pairs: targetsOf(model, event).map(pairWith),
    lastHit: false,
  }));
  collisions.eventStates.set(model, states);
}

function targetsOf(model: SlideObject, event: TriggerRecord): Collideable[] {
  if (!('targets' in event)) return [model.getSlide()];
  const targets = event.targets?.map((path) => model.resolvePath<Collideable>(path)) ?? [];
  return targets.filter(
    (target) => target !== undefined && 'getHitType' in target,
  ) as Collideable[];
}

function beginSlide(model: SlideObject): SlideCollisions {
  const collisions = {
    pairs: [],
    eventStates: new Map(),
    concerned: new Map(),
    dirty: new Set<CollisionPair>(),
  };
  slides.set(model.getSlide(), collisions);
  return collisions;
}

/** Cheap where nobody watches anything. */
const collisionsOf = (model: SlideObject): SlideCollisions | undefined =>
  slides.size > 0 ? slides.get(model.getSlide()) : undefined;

/**
 * The pairs that are to be tested when the object has moved: its own, those of the groups that it
 * lies in, and those of what lies in it. They count as tested.
 */
export function getCollisionSets(model: SlideObject): CollisionPair[] {
  const collisions = collisionsOf(model);
  if (!collisions) return [];
  const pairs = concernedBy(model, collisions);
  for (const pair of pairs) collisions.dirty.delete(pair);
  return pairs;
}

/** The object has moved. Tells whether anyone watches it. */
export function markCollisionsDirty(model: SlideObject): boolean {
  const collisions = collisionsOf(model);
  if (!collisions) return false;
  const pairs = concernedBy(model, collisions);
  for (const pair of pairs) collisions.dirty.add(pair);
  return pairs.length > 0;
}

/** All that has moved on a slide since the last test. What has moved on others is let be. */
export function getDirtyCollisionSets(slide?: Slide): CollisionPair[] {
  const current = slide && slides.get(slide);
  const pairs = [...(current?.dirty ?? [])];
  for (const { dirty } of slides.values()) dirty.clear();
  return pairs;
}

function concernedBy(model: SlideObject, { pairs, concerned }: SlideCollisions): CollisionPair[] {
  const known = concerned.get(model);
  if (known) return known;
  const isRelative = (other: Collideable) => isWithin(other, model) || isWithin(model, other);
  const found = pairs.filter(
    ({ eventableModel, targetModel }) => isRelative(eventableModel) || isRelative(targetModel),
  );
  concerned.set(model, found);
  return found;
}

/** Everything lies on the slide: that does not move. */
const isWithin = (inner: Collideable, outer: Collideable): boolean =>
  'isSlideObject' in outer &&
  (inner === outer || Boolean(inner.getClosestAncestor((ancestor) => ancestor === outer)));

/**
 * The triggers that run now that the object's pairs have been tested: at its first touch of any
 * target, or when it touches none of them any more.
 */
export function takeDueTriggers(model: SlideObject): TriggerRecord[] {
  const due: TriggerRecord[] = [];
  for (const state of collisionsOf(model)?.eventStates.get(model) ?? []) {
    const isHit = state.pairs.some(({ currCollision }) => currCollision);
    if (isHit !== state.lastHit && isHit === state.isStart) due.push(state.event);
    state.lastHit = isHit;
  }
  return due;
}

/** Nothing has touched anything yet, as at a first visit of the slide. */
export function clearHitStates(slide: Slide): void {
  const collisions = slides.get(slide);
  for (const pair of collisions?.pairs ?? []) {
    pair.lastCollision = false;
    pair.currCollision = false;
  }
  for (const states of collisions?.eventStates.values() ?? []) {
    for (const state of states) state.lastHit = false;
  }
}

/** The slide's objects are gone. */
export function clearSlideCache(slide: Slide): void {
  slides.delete(slide);
}
