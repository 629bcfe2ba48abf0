import { PATH_DELIMITER, refs } from '../constants.ts';

/** A step of the way: a model, a view, a list or a plain record. */
interface Place {
  get?(name: string | number): unknown;
  prop?(name: string): unknown;
  [member: string | number]: unknown;
}

/**
 * Walks from the root along a path such as `currView.getLayer.children[0]` and gives what it
 * reaches. Operations on the way are called, so accessors count as steps; what an object doesn't
 * have itself is sought among its attributes, or, with a leading `$`, its player properties.
 */
export function getPath<T = unknown>(
  root: unknown,
  path: string | readonly (string | number)[] | null | undefined,
): T | undefined;
export function getPath<T>(
  root: unknown,
  path: string | readonly (string | number)[] | null | undefined,
  fallback: T,
): T;
export function getPath<T>(
  root: unknown,
  path: string | readonly (string | number)[] | null | undefined,
  fallback?: T,
): T | undefined {
  if (path == null) return fallback;
  const segments = typeof path === 'string' ? path.split(PATH_DELIMITER) : path;
  let place = root;
  for (const segment of segments.flatMap(withoutBrackets)) {
    if (place == null) return fallback;
    place = step(place as Place, segment);
  }
  return (place as T | null | undefined) ?? fallback;
}

/** `children[0]` is two steps. */
function withoutBrackets(segment: string | number): (string | number)[] {
  if (typeof segment === 'number' || !segment.includes('[')) return [segment];
  const [name = '', ...places] = segment.split('[');
  return [name, ...places.map((place) => Number.parseInt(place, 10))];
}

function step(place: Place, segment: string | number): unknown {
  const member = place[segment];
  if (typeof member === 'function') return member.call(place);
  if (member !== undefined) return member;
  if (typeof segment === 'string' && segment.startsWith('$')) return place.prop?.(segment.slice(1));
  return place.get?.(segment);
}

/** Of an entry that lacks its path, nothing is left. */
const without =
  (head: string) =>
  (path: string | undefined): string =>
    path?.replace(head + PATH_DELIMITER, '') ?? '';

export const stripPlayer = without(refs.PLAYER);
export const stripChoice = without(refs.CHOICES);
export const stripStatement = without(refs.STMTS);

/** With the player's own head, once. */
export const prefixWithPlayer = (path: string | undefined): string =>
  refs.PLAYER + PATH_DELIMITER + stripPlayer(path);
