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
