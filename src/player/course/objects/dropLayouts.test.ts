/*
 * Checks the drop layouts by tables: first where `reflow` puts the items, then which place in the
 * order a held item gets. Both use the same target, so the expected numbers can be worked out by
 * hand from its corner at (100, 50).
 */
import { expect, it } from 'vitest';
import type { DragDrop } from '../../../course-data/index.ts';
import { type DropSpace, dropLayouts, type ItemBox } from './dropLayouts.ts';

/** A target at (100, 50) that is 200 wide. */
const space = (data: DragDrop): DropSpace => ({
  x: 100,
  y: 50,
  width: 200,
  data,
  takeQuadrant: () => [-1, 1],
});

/**
 * Only the layouts that bring snap points together read snapx and snapy: 100 + 5 - 3 and 50 + 5 -
 * 4 give the 102,51 below.
 */
const item = (width: number, height = 40) => ({ width, height, snapx: 3, snapy: 4 });
const held = (left: number, top: number): ItemBox => ({ left, top, width: 20, height: 20 });
/**
 * Left edges at 100, 130 and 160, all with their top at 50.
 */
const row: ItemBox[] = [0, 1, 2].map((place) => ({ ...held(100 + place * 30, 50) }));

const offsets = { snapx: 5, snapy: 5, dropoffsetx: 10, dropoffsety: 10 };

// A tile row ends at 105 + 200 - 10 = 295. The third item would reach 355, so it wraps to 95 + 10
// = 105. The heap of two has no drop offsets, which keeps its random shift at zero.
it.each<[DragDrop, widths: number[], added: number | undefined, places: string]>([
  [{ droptype: 'stackoffset', ...offsets }, [40, 40, 40], undefined, '105,55 115,65 125,75'],
  // The last one does not fit into the row.
  [{ droptype: 'tile', ...offsets }, [90, 80, 60], undefined, '105,55 205,55 105,105'],
  [{ droptype: 'tile', ...offsets }, [250, 50], undefined, '105,65 105,115'],
  [{ droptype: 'snap', ...offsets }, [40, 40], 1, '102,51'],
  [{ droptype: 'snap', ...offsets }, [40, 40], undefined, ''],
  [{ droptype: 'stackrandom', ...offsets }, [40], undefined, '102,51'],
  [{ droptype: 'stackrandom', snapx: 5, snapy: 5 }, [40, 40], 1, '102,51'],
  [{ droptype: 'free', ...offsets }, [40, 40], 1, ''],
])('lays out %o with items %j', (data, widths, added, expected) => {
  const layout = dropLayouts[data.droptype as 'snap'];
  const items = widths.map((width) => item(width));
  const places = layout.reflow(space(data), items, added);
  expect(places.map(({ x, y }) => `${x},${y}`).join(' ')).toBe(expected);
});

// At (112, 90) the pile counts 2 steps across and 5 down, and the smaller wins. Tiles go by the
// middle of the held box, here (135, 62), which falls within the second item.
it.each<[DragDrop, ItemBox, index: number]>([
  [{ droptype: 'stackoffset', dropoffsetx: 10, dropoffsety: 10 }, held(90, 90), 0],
  [{ droptype: 'stackoffset', dropoffsetx: 10, dropoffsety: 10 }, held(112, 90), 2],
  [{ droptype: 'stackoffset', dropoffsetx: 10, dropoffsety: 10 }, held(190, 190), 3],
  // Piled straight down.
  [{ droptype: 'stackoffset', dropoffsetx: 0, dropoffsety: 10 }, held(90, 62), 2],
  [{ droptype: 'tile' }, held(125, 52), 1],
  [{ droptype: 'tile' }, held(125, 90), 3],
  [{ droptype: 'snap' }, held(90, 50), 3],
])('finds in %o the place of what is held at %o', (data, box, index) => {
  const layout = dropLayouts[data.droptype as 'snap'];
  expect(layout.getPlacementIndex(space(data), box, row)).toBe(index);
});
