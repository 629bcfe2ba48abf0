import type { SlideObject } from '../../course/objects/SlideObject.ts';
import { keyManager, stopsOf, type Tabbable } from '../../view/keyboard/keyManager.ts';
import { releasedByKey } from './keyRelease.ts';
import type { SlideObjectView } from './SlideObjectView.tsx';

// Links in an object's text, for who follows them without a pointer.

/** Enter on the object follows its only link, unless the key has something else to do there. */
export function onlyLinkOf({ props }: SlideObjectView): string | undefined {
  const { model, checkElso } = props;
  const [first, second] = linkIdsOf(model);
  if (!first || second || checkElso?.() || releasedByKey(model).length > 0) return undefined;
  return first;
}

/** Otherwise each link is a stop of its own. */
export function linkStopsOf(view: SlideObjectView): Tabbable[] {
  const ids = linkIdsOf(view.props.model);
  if (ids.length === 0 || onlyLinkOf(view)) return [];
  const links = view.findAll<Element & Tabbable>('[data-linkid][role=link]');
  return stopsOf(
    view,
    links.filter((link) => ids.includes(idOfLink(link) as string)),
  );
}

/** A new drawing brings its links anew. The one that has the focus keeps it. */
export function keepLinkFocus(view: SlideObjectView): void {
  const held = keyManager.getCurrentItem();
  if (!(held instanceof Element) || held.isConnected || held.vqFocusController !== view) return;
  const next = linkStopsOf(view).find((link) => idOfLink(link) === idOfLink(held));
  if (next) keyManager.leadTo(next);
}

/** Nothing for an object as a whole. */
export const idOfLink = (item: Tabbable): string | undefined =>
  item instanceof Element ? (item.getAttribute('data-linkid') ?? undefined) : undefined;

/** Of the links that lead somewhere. */
function linkIdsOf(model: SlideObject): string[] {
  const triggers = model.isVectorShape() ? model.getEvents('onlinkrelease') : [];
  return [...new Set(triggers.flatMap((each) => ('triggerid' in each ? [each.triggerid] : [])))];
}
