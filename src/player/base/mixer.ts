/** Steps of an object's making and unmaking that a mixin may take part in. */
const HOOKS = [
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
 * Gives the target the members of the mixins where it has none of that name, so its own win over
 * every mixin and the first mixin over the later ones.
 */
export function mixInto<T extends object>(target: T, mixins: readonly Mixin[]): T {
  const inherited = Object.getPrototypeOf(target) as Record<string, unknown>;
  const settled = new Set<string>([...HOOKS, ...Object.getOwnPropertyNames(target)]);
  for (const each of mixins) {
    for (const name of Object.getOwnPropertyNames(each)) {
      if (settled.has(name)) continue;
      settled.add(name);
      const member = Object.getOwnPropertyDescriptor(each, name) as PropertyDescriptor;
      // Most classes have most of their mixins from the class that they extend.
      if (member.value === undefined || inherited[name] !== member.value) {
        Object.defineProperty(target, name, { ...member, enumerable: false });
      }
    }
  }
  return target;
}

type HookLists = Partial<Record<Hook, (() => unknown)[]>>;

/** By the list of mixins that a class states once. A slide makes a thousand views of few classes. */
const known = new WeakMap<readonly Mixin[], HookLists>();

/** The hooks of that name, in the order of the mixins. */
export function hooksOf(mixins: readonly Mixin[], name: Hook): readonly (() => unknown)[] {
  let lists = known.get(mixins);
  if (!lists) {
    lists = {};
    known.set(mixins, lists);
  }
  lists[name] ??= mixins.flatMap((each) => each[name] ?? []);
  return lists[name];
}
