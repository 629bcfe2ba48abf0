import type { AssociatedClass } from './extend.ts';
import type { Model } from './Model.ts';
import { mixin } from './mixer.ts';

/** Walks from an object of the course up to the presentation. */
export interface Ancestral {
  /** The owning model. For a member of a child collection that is the collection's owner. */
  parent?: Ancestor;
  createParentReference(options?: { parent?: unknown }): this;
  getClosestAncestor(
    test: (ancestor: Ancestor) => unknown,
    includeSelf?: boolean,
  ): Ancestor | undefined;
  getClosestAncestorByAttr(
    name: string,
    value: unknown,
    includeSelf?: boolean,
  ): Ancestor | undefined;
  getClosestAncestorByKind(kind: string, includeSelf?: boolean): Ancestor | undefined;
  /** Visits upwards, with the depth counted from 0; ends when the visitor answers false. */
  forEachAncestor(
    visit: (ancestor: Ancestor, depth: number) => unknown,
    includeSelf?: boolean,
  ): void;
}

/** What may own others: a model that takes part in the walk. */
export type Ancestor = Model &
  Ancestral & {
    abilities: Abilities;
    associations: Record<string, AssociatedClass>;
  };

/** How the paths of the course data treat an object, and whether it receives events. */
export interface Abilities {
  resolveAsThis?: boolean;
  resolveAsParent?: boolean;
  beEventTarget?: boolean;
  [ability: string]: boolean | undefined;
}

export const ancestral = mixin<Ancestor>({
  createParentReference(options?: { parent?: Ancestor }) {
    if (options?.parent) this.parent = options.parent;
    return this;
  },

  getClosestAncestor(test: (ancestor: Ancestor) => unknown, includeSelf = false) {
    let ancestor = includeSelf ? this : this.parent;
    while (ancestor && !test(ancestor)) ancestor = ancestor.parent;
    return ancestor;
  },

  getClosestAncestorByAttr(name: string, value: unknown, includeSelf?: boolean) {
    return this.getClosestAncestor((ancestor) => ancestor.get(name) === value, includeSelf);
  },

  getClosestAncestorByKind(kind: string, includeSelf?: boolean) {
    return this.getClosestAncestorByAttr('kind', kind, includeSelf);
  },

  forEachAncestor(visit: (ancestor: Ancestor, depth: number) => unknown, includeSelf = false) {
    let depth = 0;
    for (let ancestor = includeSelf ? this : this.parent; ancestor; ancestor = ancestor.parent) {
      if (visit(ancestor, depth) === false) return;
      depth += 1;
    }
  },
});
