import type { MenuOptions } from '../../../course-data/index.ts';
import type { Trail } from './Trail.ts';

/** An entry of the menu that the learner has chosen. */
export interface Choice {
  /** The path of a scene or slide, or the id of an action link. */
  id: string;
  isActionLink: boolean;
}

export const isScene = (id: string): boolean => id.split('.').length === 2;

export const isVisited = ({ id, isActionLink }: Choice, trail: Trail): boolean =>
  isActionLink ? trail.places().has(id) : trail.hasSlide(id);

/** How far the author lets the learner jump in the menu decides whether this entry can be chosen. */
export function isClosed(
  { id, isActionLink }: Choice,
  flow: MenuOptions['flow'],
  trail: Trail,
): boolean {
  if (flow === 'free') return false;
  // An action link is open as soon as the learner has been where it belongs.
  if (isActionLink) return !trail.hasSlide(id) && (id.includes('.') || !trail.hasPart(id));
  return flow === 'locked' || !trail.hasSlide(id);
}
