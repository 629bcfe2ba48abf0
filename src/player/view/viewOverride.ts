import type { ClassTable } from '../base/extend.ts';
import { isHook, type Mixin } from '../base/mixer.ts';

// biome-ignore lint/suspicious/noExplicitAny: classes differ in what their constructors take
type AnyClass = abstract new (...args: any[]) => object;

/**
 * Completes a view class with what it declares. A variant of a view is its subclass: what its
 * table states replaces the base's whole, lists and tables too, and the rest stays, its
 * name and its markup among it.
 */
export function extendView<C extends AnyClass>(
  target: C,
  table: Omit<ClassTable<InstanceType<C>>, 'associations' | 'shorthand'>,
): void {
  const own = target.prototype as object;
  for (const [name, value] of Object.entries(table)) {
    Object.defineProperty(own, name, { value, writable: true, configurable: true });
  }
  // Only where nothing of that name is inherited either: a base's own members win.
  for (const each of (table.mixins ?? []) as Mixin[]) {
    for (const [name, member] of Object.entries(each)) {
      if (isHook(name) || name in own) continue;
      Object.defineProperty(own, name, { value: member, writable: true, configurable: true });
    }
  }
}
