import { featuresHelper } from '../device/featuresHelper.ts';
import type { viewMap } from '../frame/viewMap.ts';

type ViewMap = typeof viewMap;

let views: ViewMap | undefined;

/** Called once by the module that knows every view, before the first one is drawn. */
export function setViewMap(map: ViewMap): void {
  views = map;
}

/**
 * The class that answers a view's module id: the theme's variant where there is one, or what a
 * feature of this page puts in its place. Templates ask for their child views here while they
 * draw, so views and templates load without a cycle.
 */
export function viewClass<Id extends keyof ViewMap>(id: Id): ViewMap[Id] {
  if (!views) throw new Error('The view map is not set yet.');
  return views[(featuresHelper.substitutions[id] as Id | undefined) ?? id];
}
