/*
 * Checks where the focus frame lies, by plain boxes and without a page. `boxOnSlide` adds a margin
 * of 4 on each side and cuts at the slide, while `boxAround` only shifts and resizes.
 */
import { expect, it } from 'vitest';
import { type Box, boxAround, boxOnSlide } from './boxPlacement.ts';

const box = (left: number, top: number, width: number, height: number): Box => ({
  left,
  top,
  width,
  height,
});
const slide = box(200, 100, 1000, 500);
const none = box(0, 0, 0, 0);

it.each([
  ['inside the slide, with a margin', box(210, 110, 100, 40), box(6, 6, 108, 48)],
  ['cut at the right', box(1120, 110, 100, 40), box(916, 6, 85.2, 48)],
  ['cut at the bottom', box(210, 590, 100, 40), box(6, 486, 108, 15.2)],
  ['cut at the left', box(195, 110, 100, 40), box(-1.2, 6, 99, 48)],
  ['cut on all sides', box(100, 0, 1200, 700), box(-1.2, -1.2, 1001.2 - 0, 501.2)],
])('%s', (_place, item, expected) => {
  // Cut at the right: the left is 1120 - 200 - 4 = 916 and the width 108, which ends 24 beyond
  // 1000, so 108 - 24 + 1.2 = 85.2 remain.
  const placed = boxOnSlide(item, slide, none);
  for (const side of ['left', 'top', 'width', 'height'] as const) {
    expect(placed[side]).toBeCloseTo(expected[side]);
  }
});

it('lies close around a control of the frame, moved as its kind asks', () => {
  expect(boxAround(box(210, 110, 40, 40), box(10, 10, 0, 0), box(-1, -3, 0, -5))).toEqual(
    box(199, 97, 40, 35),
  );
});
