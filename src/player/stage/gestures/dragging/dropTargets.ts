import { type Rectangle, unionArea } from '../../geometry/rectangles.ts';
import type { DroppableHelper } from './DroppableHelper.ts';

/**
 * The highest comes first. What has no depth of its own comes last, and among equals the one that
 * the dragged element covers more.
 */
export function sortByZIndexReverse<T>(
  candidates: readonly T[],
  helperOf: (candidate: T) => DroppableHelper,
  coveredArea: (candidate: T) => number,
): T[] {
  const depthOf = (candidate: T) => helperOf(candidate).getZIndex() ?? Number.NEGATIVE_INFINITY;
  return [...candidates].sort((a, b) =>
    depthOf(b) === depthOf(a) ? coveredArea(b) - coveredArea(a) : depthOf(b) - depthOf(a),
  );
}

/**
 * The best score above 0 wins, and the higher candidate where two have the same. Scores may be
 * costly: none is asked for where the limit says that it can't win.
 */
export function bestOf<T>(
  ranking: readonly T[],
  score: (candidate: T, place: number) => number,
  limit: (candidate: T) => number = () => Number.POSITIVE_INFINITY,
): T | undefined {
  let best: T | undefined;
  let bestScore = 0;
  ranking.forEach((candidate, place) => {
    if (limit(candidate) <= bestScore) return;
    const reached = score(candidate, place);
    if (reached <= bestScore) return;
    bestScore = reached;
    best = candidate;
  });
  return best;
}

/** Chooses by the boxes on the screen. What lies on higher targets does not count for a lower one. */
export function getDropTargetByOverlap(
  dragged: Rectangle,
  droppables: readonly DroppableHelper[],
): DroppableHelper | undefined {
  const candidates = droppables
    .map((helper) => ({ helper, area: unionArea(dragged, helper.getBounds()) }))
    .filter(({ area }) => area > 0);
  const ranking = sortByZIndexReverse(
    candidates,
    ({ helper }) => helper,
    ({ area }) => area,
  );
  return bestOf(ranking, ({ area }, place) =>
    ranking.slice(0, place).reduce((rest, higher) => rest - higher.area, area),
  )?.helper;
}
