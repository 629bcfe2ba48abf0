/*
 * Checks the layout and the draw behind shuffling on bare boxes, without slide objects. Boxes
 * become slots in reading order, and the objects are then laid out over them. The table passes in
 * a fixed order, so it can name exact places, while the random draw is repeated and checked for
 * what holds each time.
 */
import { describe, expect, it } from 'vitest';
import { drawOrder, inReadingOrder, layOut, type SlotBounds, spacingOf } from './shuffleLayout.ts';

type Box = [left: number, top: number, width: number, height: number];

const slotsOf = (boxes: Box[]): SlotBounds[] => {
  const slots = boxes.map(([left, top, width, height], idx) => {
    return { left, top, right: left + width, bottom: top + height, width, height, idx };
  });
  return inReadingOrder(slots, spacingOf(slots));
};

/** Where the objects come to lie when the slots receive them in this order. */
const place = (boxes: Box[], order: number[]) => {
  const slots = slotsOf(boxes);
  // The order names boxes by their authored index, which can differ from their place once the
  // slots are sorted.
  const objects = order.map((idx) => slots.find((slot) => slot.idx === idx) as SlotBounds);
  return layOut(slots, objects, spacingOf(slots)).map(({ left, top }) => [left, top]);
};

// In the first case box 1 ends at 60 and the gap of 10 puts box 2 at 70. That ends at 100, and the
// gap of 20 puts box 0 at 120.
it.each<{ what: string; boxes: Box[]; order: number[]; places: number[][] }>([
  {
    what: 'a column keeps its gaps, whatever the heights',
    boxes: [
      [10, 0, 100, 30],
      [10, 40, 100, 60],
      [10, 120, 100, 30],
    ],
    order: [1, 2, 0],
    places: [
      [10, 0],
      [10, 70],
      [10, 120],
    ],
  },
  {
    what: 'a column that ends at one edge goes on to do so',
    boxes: [
      [60, 0, 40, 30],
      [20, 40, 80, 30],
    ],
    order: [1, 0],
    places: [
      [20, 0],
      [60, 40],
    ],
  },
  {
    what: 'a row keeps its gaps, whatever the widths',
    boxes: [
      [0, 5, 50, 80],
      [60, 5, 100, 80],
    ],
    order: [1, 0],
    places: [
      [0, 5],
      [110, 5],
    ],
  },
  {
    what: 'objects that lie about trade places',
    boxes: [
      [0, 0, 100, 100],
      [30, 30, 100, 100],
      [60, 10, 20, 20],
    ],
    order: [2, 0, 1],
    places: [
      [0, 0],
      [30, 30],
      [60, 10],
    ],
  },
])('$what', ({ boxes, order, places }) => {
  expect(place(boxes, order)).toEqual(places);
});

describe('a drawn order', () => {
  const slots = slotsOf([
    [0, 80, 10, 10],
    [0, 0, 10, 10],
    [0, 40, 10, 10],
    [0, 120, 10, 10],
  ]);

  it('leaves locked objects in their own slots', () => {
    const isLocked = (idx: number) => idx === 0 || idx === 3;
    for (let draw = 0; draw < 50; draw += 1) {
      const order = drawOrder(slots, isLocked).map(({ idx }) => idx);
      // Box 0 has its top at 80, third from above, so its own slot is place 2.
      expect([order[2], order[3]]).toEqual([0, 3]);
      expect([...order].sort()).toEqual([0, 1, 2, 3]);
    }
  });
});
