import type { Tabbable } from './Tabbable.ts';

/** The items of the frame follow those of the slide, group by group. */
const GROUPS = [
  'SlideControlButton',
  'Presenter',
  'SidebarTab',
  'TopTabsItem',
  'PlayerControlButton',
];

/** The place of a slide's item: its tab index, or a slide frame's and then its own inside that. */
type Place = [index: number, nestedIndex?: number];

/** What Tab walks through in one window, in its order. */
export class TabOrder {
  /** As of the last `rebuild`. */
  items: readonly Tabbable[] = [];
  private readonly slideItems = new Map<string, { place: Place; item: Tabbable }>();
  private readonly groups = new Map(GROUPS.map((name) => [name, [] as Tabbable[]]));

  /** The first item at a place stays there. False when another one was there. */
  addSlideItem(item: Tabbable, frameIndex?: number, isReplacing = false): boolean {
    const place = placeOf(item, frameIndex);
    if (this.slideItems.has(String(place)) && !isReplacing) return false;
    this.slideItems.set(String(place), { place, item });
    return true;
  }

  removeSlideItem(item: Tabbable, frameIndex?: number): void {
    const key = String(placeOf(item, frameIndex));
    if (this.slideItems.get(key)?.item === item) this.slideItems.delete(key);
  }

  clearSlideItems(): void {
    this.slideItems.clear();
  }

  hasSlideItem(sought: Tabbable): boolean {
    return [...this.slideItems.values()].some(({ item }) => item === sought);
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
    const slideItems = [...this.slideItems.values()].sort(
      ({ place: a }, { place: b }) => a[0] - b[0] || (a[1] ?? -1) - (b[1] ?? -1),
    );
    this.groups.get('PlayerControlButton')?.sort((a, b) => (a.idx ?? 0) - (b.idx ?? 0));
    this.items = [...slideItems.map(({ item }) => item), ...[...this.groups.values()].flat()];
  }

  private groupOf(item: Tabbable): Tabbable[] | undefined {
    return this.groups.get(item.indexGroupName ?? item.displayName ?? '');
  }
}

function placeOf({ idx = 0 }: Tabbable, frameIndex?: number): Place {
  return frameIndex === undefined ? [idx] : [frameIndex, idx];
}
