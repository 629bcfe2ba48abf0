import type { DragDrop } from '../../../course-data/index.ts';
import { clamp } from '../../base/utils.ts';

/*
 * How the objects that lie on one drop target are arranged. All is measured in slide pixels, on
 * the slide.
 */

export interface ItemBox {
  left: number;
  top: number;
  width: number;
  height: number;
}

/** What an author says of a target, with the target's own corner and width. */
export interface DropSpace {
  x: number;
  y: number;
  width: number;
  data: DragDrop;
  /** To which side of the snap point the next item of a heap comes. */
  takeQuadrant(): Quadrant;
}

export type Quadrant = readonly [x: 1 | -1, y: 1 | -1];

export interface DroppedItem {
  width: number;
  height: number;
  snapx: number;
  snapy: number;
}

/** One item's new position, and its place in the order. */
interface DropPlace {
  item: number;
  x: number;
  y: number;
  index: number;
}

export interface DropLayout {
  /** Where in the order an item comes that is held over the others. */
  getPlacementIndex(space: DropSpace, held: ItemBox, others: readonly ItemBox[]): number;
  /** What has to move. `added` is the place of an item that has just been dropped. */
  reflow(space: DropSpace, items: readonly DroppedItem[], added?: number): DropPlace[];
}

const atEnd = (_space: DropSpace, _held: ItemBox, others: readonly ItemBox[]) => others.length;

/** A pile of cards, each a little beside the one below it. */
const stackoffset: DropLayout = {
  getPlacementIndex(space, held, others) {
    const { dropoffsetx = 0, dropoffsety = 0 } = space.data;
    const origin = originOf(space);
    const steps = (distance: number, offset: number) =>
      offset ? Math.floor(distance / offset) + 1 : Number.POSITIVE_INFINITY;
    const across = steps(held.left - origin.x, dropoffsetx);
    const down = steps(held.top - origin.y, dropoffsety);
    return clamp(0, others.length, Math.min(across, down));
  },

  reflow(space, items) {
    const { dropoffsetx = 0, dropoffsety = 0 } = space.data;
    const { x, y } = originOf(space);
    return items.map((_, index) => ({
      item: index,
      x: x + index * dropoffsetx,
      y: y + index * dropoffsety,
      index,
    }));
  },
};

/** Rows, as in a text. */
const tile: DropLayout = {
  getPlacementIndex(space, held, others) {
    const x = Math.max(space.x, held.left + held.width / 2);
    const y = Math.max(space.y, held.top + held.height / 2);
    const next = others.findIndex(
      ({ left, top, width, height }) => (x < left + width && y < top + height) || y < top,
    );
    return next < 0 ? others.length : next;
  },

  reflow(space, items) {
    const { dropoffsetx = 0, dropoffsety = 0 } = space.data;
    const start = originOf(space);
    const end = start.x + space.width - dropoffsetx;
    let [right, bottom, y] = [start.x, start.y, start.y];
    return items.map(({ width, height }, index) => {
      let x = index ? right + dropoffsetx : start.x;
      if (x + width > end) {
        x = start.x;
        y = bottom + dropoffsety;
      }
      right = x + width;
      bottom = Math.max(bottom, y + height);
      return { item: index, x, y, index };
    });
  },
};

/** All on one point. */
const snap: DropLayout = {
  getPlacementIndex: atEnd,
  reflow: (space, items, added) => placeLast(space, items, added),
};

/** A heap around one point. */
const stackrandom: DropLayout = {
  getPlacementIndex: atEnd,

  reflow(space, items, added) {
    if (items.length === 1) return placeLast(space, items, added ?? 0);
    const { dropoffsetx = 0, dropoffsety = 0 } = space.data;
    if (added === undefined) return [];
    const [toRight, toBottom] = space.takeQuadrant();
    const shift = { x: toRight * randomUpTo(dropoffsetx), y: toBottom * randomUpTo(dropoffsety) };
    return placeLast(space, items, added, shift);
  },
};

/** Where the learner lets go. */
const free: DropLayout = { getPlacementIndex: atEnd, reflow: () => [] };

export const dropLayouts: Record<NonNullable<DragDrop['droptype']>, DropLayout> = {
  stackoffset,
  tile,
  stackrandom,
  snap,
  free,
};

const originOf = ({ x, y, data }: DropSpace) => ({
  x: x + (data.snapx ?? 0),
  y: y + (data.snapy ?? 0),
});

/** Its own snap point comes onto that of the target. */
function placeLast(
  space: DropSpace,
  items: readonly DroppedItem[],
  index: number | undefined,
  shift = { x: 0, y: 0 },
): DropPlace[] {
  const last = items.at(-1);
  if (!last || index === undefined) return [];
  const { x, y } = originOf(space);
  const place = { x: x + shift.x - last.snapx, y: y + shift.y - last.snapy };
  return [{ item: items.length - 1, ...place, index }];
}

const randomUpTo = (limit: number): number =>
  Number.isInteger(limit) ? Math.floor(Math.random() * (limit + 1)) : Math.random() * limit;
