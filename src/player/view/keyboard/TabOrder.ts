import type { Tabbable } from './Tabbable.ts';

/** The items of the frame follow those of the slide, group by group. */
const GROUPS = [
  'SlideControlButton',
  'Presenter',
  'SidebarTab',
  'TopTabsItem',
  'PlayerControlButton',
];

/** What Tab walks through in one window, in its order. */
export class TabOrder {
  /** As of the last `rebuild`. */
  items: readonly Tabbable[] = [];
  /** Lies over the window: as long as it does, only what is in it is in reach. */
  cover?: Element;
  private readonly slideItems = new Set<Tabbable>();
  private readonly groups = new Map(GROUPS.map((name) => [name, [] as Tabbable[]]));

  addSlideItem(item: Tabbable): void {
    this.slideItems.add(item);
  }

  removeSlideItem(item: Tabbable): void {
    this.slideItems.delete(item);
  }

  clearSlideItems(): void {
    this.slideItems.clear();
  }

  hasSlideItem(item: Tabbable): boolean {
    return this.slideItems.has(item);
  }

  addFrameItem(item: Tabbable): void {
    this.groupOf(item)?.push(item);
  }

  /** False when the item is not in this window. */
  removeFrameItem(item: Tabbable): boolean {
    const group = this.groupOf(item);
    const position = group?.indexOf(item) ?? -1;
    if (position < 0) return false;
    group?.splice(position, 1);
    return true;
  }

  /** To just before the first of its group that has the index, or before the last when none has. */
  moveFrameItem(item: Tabbable, index: number): void {
    if (!this.removeFrameItem(item)) return;
    const group = this.groupOf(item) ?? [];
    const position = group.findIndex(({ idx }) => idx === index);
    group.splice(position, 0, item);
  }

  rebuild(): void {
    const placed = [...this.slideItems].map((item) => ({
      item,
      place: item.getTabPlace?.() ?? [],
    }));
    placed.sort((a, b) => comparePlaces(a.place, b.place));
    this.groups.get('PlayerControlButton')?.sort((a, b) => (a.idx ?? 0) - (b.idx ?? 0));
    this.items = [...placed.map(({ item }) => item), ...[...this.groups.values()].flat()];
  }

  private groupOf(item: Tabbable): Tabbable[] | undefined {
    return this.groups.get(item.indexGroupName ?? item.displayName ?? '');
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
