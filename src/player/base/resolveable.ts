/*
 * Lets an object resolve paths from where it stands: it finds the nearest `_this` among its
 * ancestors by their abilities and starts the resolver there. The resolver in turn asks the
 * objects that it passes for their own `_parent`, `_this` and `_children`.
 */
import type { Ancestor } from './ancestral.ts';
import { mixin } from './mixer.ts';
import { resolver } from './resolver.ts';

/** What the heads `_parent`, `_this` and `_children` of an object path mean for an object. */
export interface Resolveable {
  getClosestParentRef(): Ancestor | undefined;
  getClosestThisRef(): Ancestor | undefined;
  /** Where the triggers' context lies. */
  getClosestEventTarget(): Ancestor | undefined;
  getChildren(): Ancestor[];
  resolvePath<T = unknown>(path: string): T | undefined;
}

export const resolveable = mixin<Ancestor & Resolveable>({
  getClosestParentRef() {
    return this.getClosestAncestor(({ abilities }) => abilities.resolveAsParent);
  },

  getClosestThisRef() {
    return this.getClosestAncestor(({ abilities }) => abilities.resolveAsThis, true);
  },

  getClosestEventTarget() {
    return this.getClosestAncestor(({ abilities }) => abilities.beEventTarget, true);
  },

  getChildren() {
    // A fresh array, empty without `objects`; the resolver follows the rest of a path for each
    // entry of an array.
    return [...((this.get('objects') as Iterable<Ancestor> | undefined) ?? [])];
  },

  resolvePath(path: string) {
    return resolver.resolvePath(path, this.getClosestThisRef());
  },
});
