// biome-ignore lint/suspicious/noExplicitAny: these take functions of every kind
type AnyFunction<T = unknown> = (...args: any[]) => T;

/** The opposite test. */
export function not<F extends AnyFunction>(test: F) {
  return function opposite(this: ThisParameterType<F>, ...args: Parameters<F>): boolean {
    return !test.apply(this, args);
  };
}

/** One function that calls them all and lists their results. */
export const juxt =
  <A extends unknown[], T>(functions: readonly ((...args: A) => T)[]) =>
  (...args: A): T[] =>
    functions.map((each) => each(...args));

export const alwaysTrue = (): true => true;
export const isTrue = (value: unknown): value is true => value === true;

/** Calls the named method on one target or on each of several that have it. */
export function applyMethod<T extends object>(
  name: keyof T,
  targets: T | readonly T[],
  ...args: unknown[]
): unknown[] {
  const list = Array.isArray(targets) ? (targets as T[]) : [targets as T];
  return list.map((target) => (target[name] as AnyFunction | undefined)?.apply(target, args));
}

/** A copy of plain data, all the way down. */
export const cloneDeeply = <T>(value: T): T =>
  value === undefined ? value : JSON.parse(JSON.stringify(value));

/** The same thing, or the same members with the same values. */
export function shallowEqual(a: unknown, b: unknown): boolean {
  if (a === b) return true;
  if (!isObject(a) || !isObject(b)) return false;
  const names = Object.keys(a);
  return (
    names.length === Object.keys(b).length &&
    names.every((name) => Object.hasOwn(b, name) && a[name] === b[name])
  );
}

const isObject = (value: unknown): value is Record<string, unknown> =>
  typeof value === 'object' && value !== null;

/** One timer of a view shows at a time: hides all others. */
export function showTimer(view: { refs: Record<string, unknown> }, keep: unknown): void {
  for (const [name, child] of Object.entries(view.refs)) {
    if (!name.startsWith('timer') || !child || child === keep) continue;
    (child as { onHide(): void }).onHide();
  }
}
