/*
 * Checks the outline of a callout for tips inside, beside and far from a box of 100 by 50. A
 * helper derives direction and arrow length from the same tip, so that the two agree, and lets a
 * case override single values. Near tips are compared as path text, where order and spacing count;
 * far ones are read back as segments.
 */
import { expect, it } from 'vitest';
import {
  type Callout,
  calcArrowLength,
  calcTranslate,
  calloutDirection,
  labelPath,
} from './expandingLabelHelper.ts';
import { readPath } from './pathData.ts';

const box = { width: 100, height: 50 };

/** The outline with its arrow where that points from. */
const outline = (arrowX: number, arrowY: number, more: Partial<Callout> = {}) =>
  labelPath({
    ...{ ...box, top: 0, radius: 10, arrowX, arrowY },
    dir: calloutDirection(box, arrowX, arrowY),
    arrowLength: calcArrowLength(box.width, box.height, arrowX, arrowY),
    ...more,
  });

it('draws a box with round corners around a tip inside it', () => {
  expect(outline(50, 25)).toBe(
    'M100 10 Q100 0 90 0 L10 0 Q0 0 0 10 L0 40 Q0 50 10 50 L90 50 Q100 50 100 40 Z',
  );
  expect(outline(50, 25, { top: 20 })).toBe(
    'M100 30 Q100 20 90 20 L10 20 Q0 20 0 30 L0 60 Q0 70 10 70 L90 70 Q100 70 100 60 Z',
  );
});

// For the tip (50, -15) the length is 15, so the base reaches 7.5 to either side of 50.
it.each([
  ['bottom', 50, -15, 'L57.5 0 50 -15 42.5 0 10 0'],
  ['top', 50, 65, 'L42.5 50 50 65 57.5 50 90 50'],
  ['right', -10, 25, 'L0 20 -10 25 0 30 0 39'],
  ['left', 110, 25, 'L100 30 110 25 100 20 Z'],
  ['bottom-left', 100, -15, 'L100 0 100 -15 85 0'],
  ['bottom-right', 0, -15, 'L15 0 0 -15'],
  ['left-bottom', 120, -15, 'M100 15 L120 0'],
  ['right-bottom', -20, -15, 'L-20 0 0 15'],
  ['right-top', -20, 65, 'L0 35 L-20 50'],
  ['top-right', 0, 65, 'L0 65 15 50'],
  ['top-left', 100, 65, 'L85 50 100 65'],
  ['left-top', 120, 65, 'L120 50 100 35'],
])('points from a box that lies %s of its tip', (dir, x, y, arrow) => {
  // At x = 100 the vertical word leads, as in bottom-left; only beyond the edge, at 120, does it
  // become left-bottom.
  expect(calloutDirection(box, x, y)).toBe(dir);
  expect(outline(x, y)).toContain(arrow);
});

// Unclamped, a length of 300 would spread the base 150 to either side.
it.each([
  [-300, 2],
  [3, -300],
  [99, 350],
  [400, 48],
  [0, -300],
])('keeps to its box, however long the arrow to (%i, %i) is', (x, y) => {
  const { segments } = readPath(outline(x, y));
  for (const segment of segments) {
    // The tip alone may lie outside.
    if (segment.x === x && segment.y === y) continue;
    expect(segment.x).toBeGreaterThanOrEqual(0);
    expect(segment.x).toBeLessThanOrEqual(100);
    expect(segment.y).toBeGreaterThanOrEqual(0);
    expect(segment.y).toBeLessThanOrEqual(50);
  }
});

it('measures its arrow by the vertical way first', () => {
  const lengths = [
    [-30, -10],
    [120, 20],
    [50, 25],
  ].map(([x = 0, y = 0]) => calcArrowLength(100, 50, x, y));
  // For (-30, -10) the 10 above wins over the 30 beside.
  expect(lengths).toEqual([10, 20, 0]);
  expect(calcTranslate(-30, 5)).toEqual({ x: 30, y: 0, offX: -30, offY: 0 });
});
