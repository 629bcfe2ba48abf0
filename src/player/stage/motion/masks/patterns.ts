/*
 * Builds the path data of masks made of many small rectangles. The layout is worked out from the
 * box, and the returned function turns a progress into a path. Cells and slats grow in size, bars
 * and grains appear one after another in a shuffled order, and strips lengthen as a staircase.
 * Exits put the full rectangle in front, which makes the parts holes, except for `strips`, which
 * shrinks its staircase.
 */
import { chance } from '../../../base/chance.ts';
import { shuffled } from '../../../base/shuffled.ts';
import { rectPath } from '../../../drawing/shapePaths.ts';
import type { MaskBox } from './MaskBox.ts';
import type { MaskShape } from './maskShapes.ts';

const range = (length: number): number[] => Array.from({ length }, (_, index) => index);

/** Every other row, or column, is shifted by half a cell; one more cell fills the gap. */
export const checkerboard = ({ width, height, direction, invertRect }: MaskBox): MaskShape => {
  const isAcross = direction === 'across';
  const [columns, rows] = isAcross ? [5, 14] : [10, 7];
  const [w, h] = [width / columns, height / rows];
  // In a box 100 wide, "across" makes cells 20 wide. Even rows start them at 0, odd rows at -10,
  // and there the sixth, at 90, covers the right edge.
  const corners = isAcross
    ? range(rows).flatMap((row) =>
        row % 2 === 0
          ? range(columns).map((column) => [column * w, row * h] as const)
          : range(columns + 1).map((column) => [(column - 0.5) * w, row * h] as const),
      )
    : range(columns).flatMap((column) =>
        column % 2 === 0
          ? range(rows).map((row) => [column * w, row * h] as const)
          : range(rows + 1).map((row) => [column * w, (row - 0.5) * h] as const),
      );
  return (progress) => {
    // A cell grows along one side only, from its left or its top edge, and fills its place at a
    // progress of 1.
    const [across, down] = isAcross ? [w * progress, h] : [w, h * progress];
    return invertRect + corners.map(([x, y]) => rectPath(x, y, across, down)).join('');
  };
};

const BLINDS = 6;

export const blinds =
  ({ width, height, direction, invertRect }: MaskBox): MaskShape =>
  (progress) => {
    // At 0.5 a width of 600 shows 0 to 50, 100 to 150 and so on.
    const [w, h] = [width / BLINDS, height / BLINDS];
    const slats = range(BLINDS).map((index) =>
      direction === 'horizontal'
        ? rectPath(0, index * h, width, progress * h)
        : rectPath(index * w, 0, progress * w, height),
    );
    return invertRect + slats.join('');
  };

/** Enough for a pixel each on most slides. */
const MOST_BARS = 1000;

export const randombars = ({ width, height, direction, invertRect }: MaskBox): MaskShape => {
  const isHorizontal = direction === 'horizontal';
  const length = isHorizontal ? height : width;
  // A length of 722 gives 722 bars of 1 pixel, and one of 2000 gives 1000 bars of 2. Dividing the
  // length by the rounded count makes the bars fill it exactly.
  const count = Math.ceil(length / Math.max(1, Math.ceil(length) / MOST_BARS));
  const thickness = length / count;
  const bars = range(count).map((index) =>
    isHorizontal
      ? rectPath(0, index * thickness, width, thickness)
      : rectPath(index * thickness, 0, thickness, height),
  );
  return revealed(bars, invertRect);
};

const SMALLEST_GRAIN = 9;
const MOST_GRAINS = 255;

export const dissolve = ({ width, height, invertRect }: MaskBox): MaskShape => {
  // Grains stay at 9 pixels up to a length of 2295 and grow beyond that, which bounds the number
  // of rectangles in the path. Width and height are measured apart, so a grain need not be square.
  const grain = (length: number) => Math.max(SMALLEST_GRAIN, Math.ceil(length / MOST_GRAINS));
  const [w, h] = [grain(width), grain(height)];
  const grains = range(Math.ceil(height / h)).flatMap((row) =>
    range(Math.ceil(width / w)).map((column) => rectPath(column * w, row * h, w, h)),
  );
  return revealed(grains, invertRect);
};

/** The same order each time: a timeline that is dragged back shows what it showed before. */
const SEED = 20;

/** Shows one part after the other, in no order that the eye could follow. */
function revealed(parts: string[], invertRect: string): MaskShape {
  const order = shuffled(parts, chance(SEED));
  // The visible parts are the tail of the order: of 8 parts, 0.25 shows the last 2. The tail only
  // gets longer as progress rises, so a part once revealed stays. At 0 it is empty, at 1 it holds
  // them all.
  return (progress) => invertRect + order.slice(Math.round((1 - progress) * order.length)).join('');
}

const SMALLEST_STRIP = 10;
const LARGEST_STRIP = 30;

/** A staircase that sweeps away from one corner. */
export const strips = ({ width, height, direction = '', isExit }: MaskBox): MaskShape => {
  const isFromTop = ['leftdown', 'rightdown'].includes(direction);
  const isFromLeft = ['rightdown', 'rightup'].includes(direction);
  // A height of 100 gives steps of 10, one of 400 gives 20 and one of 1000 gives 30.
  const step = Math.max(SMALLEST_STRIP, Math.min(LARGEST_STRIP, height, Math.ceil(height / 20)));
  // The last row starts latest and still has to reach the full width. With 400 by 600 and steps of
  // 20 that takes 1000.
  const reach = (Math.ceil(height / step) + Math.ceil(width / step)) * step;
  return (progress) => {
    const swept = reach * (isExit ? 1 - progress : progress);
    const rows = range(Math.ceil(swept / step)).map((row) => {
      // From the bottom, row 0 lies just below the box and row 1 is the first inside it.
      const y = isFromTop ? row * step : height - row * step;
      // Each row trails the one before by a step: 100 swept with steps of 20 gives 100, 80, 60, 40
      // and 20.
      const length = Math.min(swept - row * step, width);
      return y > -step && y <= height
        ? rectPath(isFromLeft ? 0 : width - length, y, length, step)
        : '';
    });
    return rows.join('');
  };
};
