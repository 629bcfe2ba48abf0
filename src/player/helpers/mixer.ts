/** Steps of an object's making and unmaking that a mixin may take part in. */
const HOOKS = [
  'preInit',
  'init',
  'postInit',
  'getInitialState',
  'willMount',
  'didMount',
  'willUpdate',
  'didUpdate',
  'willUnmount',
] as const;

export type Hook = (typeof HOOKS)[number];

/**
 * Members that several classes share, and what to do at set-up. A mixin is written with `mixin`,
 * and its type is stated as an interface that the class takes on by declaration merging.
 */
export type Mixin = Partial<Record<Hook, () => unknown>> & object;

/** Gives the members of a mixin the type of the objects that they will belong to. */
export function mixin<Self>(members: object & ThisType<Self>): Mixin {
  return members;
}

export const isHook = (name: string): boolean => (HOOKS as readonly string[]).includes(name);

/**
 * Copies the members of the mixins into the target where it has none of that name, so its own win
 * over every mixin and the first mixin over the later ones.
 */
export function mixInto<T extends object>(target: T, mixins: readonly Mixin[]): T {
  for (const each of mixins) {
    for (const [name, member] of Object.entries(Object.getOwnPropertyDescriptors(each))) {
      if (isHook(name) || Object.hasOwn(target, name)) continue;
      Object.defineProperty(target, name, { ...member, enumerable: false });
    }
  }
  return target;
}

/** The hooks of that name, in the order of the mixins. */
export function hooksOf(mixins: readonly Mixin[], name: Hook): (() => unknown)[] {
  return mixins.flatMap((each) => each[name] ?? []);
}
