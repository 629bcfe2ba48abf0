import { frameStops } from './frameStops.ts';
import type { Tabbable } from './Tabbable.ts';

/** What Tab walks through in one window, in its order. */
export class TabOrder {
  /** As of the last `read`. */
  items: readonly Tabbable[] = [];
  /** Lies over the window: as long as it does, only what is in it is in reach. */
  cover?: Element;
  private readonly objects = new Set<Tabbable>();

  constructor(private readonly windowId: string) {}

  addObject(object: Tabbable): void {
    this.objects.add(object);
  }

  removeObject(object: Tabbable): void {
    this.objects.delete(object);
  }

  clearObjects(): void {
    this.objects.clear();
  }

  hasObject(item: Tabbable): boolean {
    return this.objects.has(item);
  }

  /** Asks for everything anew: objects trade places, panels are drawn late, tabs move. */
  read(): void {
    const placed = [...this.objects].map((item) => ({ item, place: item.getTabPlace?.() ?? [] }));
    placed.sort((a, b) => comparePlaces(a.place, b.place));
    const inOrder = placed.flatMap(({ item }) => [item, ...(item.getInnerStops?.() ?? [])]);
    this.items = [...inOrder, ...frameStops.read(this.windowId)];
  }
}

/** By the first number in which they differ. Items of one place stay in the order in which they came. */
function comparePlaces(a: readonly number[], b: readonly number[]): number {
  for (let level = 0; level < Math.max(a.length, b.length); level++) {
    const difference = (a[level] ?? -1) - (b[level] ?? -1);
    if (difference !== 0) return difference;
  }
  return 0;
}
