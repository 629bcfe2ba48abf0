/*
 * Builds the path data of masks that open as one shape or a few large ones. Each shape takes the
 * box once and returns a function that draws it for a progress. The path is filled by the even-odd
 * rule, so a full rectangle in front of a shape turns it into a hole. Most exits rely on that
 * rectangle, while `split` and `wedge` run their progress backwards instead.
 */
import { throwError } from '../../../base/errorManager.ts';
import { diamondPath, ellipsePath, rectPath, wheelPath } from '../../../drawing/shapePaths.ts';
import type { MaskBox } from './MaskBox.ts';
import type { MaskShape } from './maskShapes.ts';

const report = throwError('Mask');

/** Grows from the middle, or closes towards it: a shape drawn for the part that is open. */
const opening =
  (draw: (box: MaskBox, open: number) => string) =>
  (box: MaskBox): MaskShape =>
  (progress) => {
    // At a progress of 0.25 an entrance "out" draws a shape that is 0.25 open. An entrance "in"
    // cuts one that is 0.75 open out of the full rectangle, and the hole closes. For an exit "in"
    // the two rectangles cancel each other, which leaves a shape that shrinks.
    const open = box.direction === 'out' ? progress : 1 - progress;
    return box.invertRect + box.inRect + draw(box, open);
  };

/**
 * The factor makes the ellipse pass through the corners of the box when fully open; without it
 * they would stay hidden.
 */
export const circle = opening(({ halfWidth, halfHeight }, open) =>
  ellipsePath(halfWidth, halfHeight, halfWidth * open * Math.SQRT2, halfHeight * open * Math.SQRT2),
);

export const box = opening(({ width, height, halfWidth, halfHeight }, open) =>
  rectPath(halfWidth * (1 - open), halfHeight * (1 - open), width * open, height * open),
);

/**
 * It has to grow to twice the box to reach the corners. With a width of 100 it starts at 50
 * without any size, spans 0 to 100 half open, and -50 to 150 in the end.
 */
export const diamond = opening(({ width, height, halfWidth, halfHeight }, open) =>
  diamondPath(
    width * (1 - open) - halfWidth,
    height * (1 - open) - halfHeight,
    2 * width * open,
    2 * height * open,
  ),
);

/** The corners are cut out of the full rectangle. */
export const plus = opening(({ width, height, halfWidth, halfHeight, fullRect }, open) => {
  // Half open, a box of 100 by 60 loses corners of 25 by 15, which leaves a cross with arms 50 and
  // 30 thick. Closed, the corners meet and cover everything.
  const [across, down] = [halfWidth * (1 - open), halfHeight * (1 - open)];
  return [
    fullRect,
    rectPath(0, 0, across, down),
    rectPath(width - across, 0, across, down),
    rectPath(0, height - down, across, down),
    rectPath(width - across, height - down, across, down),
  ].join('');
});

/** Stays where the object will be, while the object moves in. */
export const full =
  ({ width, height, invertRect, inRect }: MaskBox): MaskShape =>
  (_progress, final, now) =>
    invertRect + inRect + rectPath(final.x - now.x, final.y - now.y, width, height);

type Sweep = (box: MaskBox, progress: number) => string;

const fromLeft: Sweep = ({ width, height }, progress) => rectPath(0, 0, width * progress, height);
const sweeps: Record<string, Sweep | undefined> = {
  fromleft: fromLeft,
  horizontal: fromLeft,
  // The left edge moves as the width grows: at 0.3 of a width of 100 it shows 70 to 100.
  fromright: ({ width, height }, progress) =>
    rectPath(width * (1 - progress), 0, width * progress, height),
  fromtop: ({ width, height }, progress) => rectPath(0, 0, width, height * progress),
  frombottom: ({ width, height }, progress) =>
    rectPath(0, height * (1 - progress), width, height * progress),
};

export const wipe = (box: MaskBox): MaskShape => {
  const sweep = sweeps[box.direction ?? ''];
  // Checked while the mask is built, so an unknown direction is reported once and not in every
  // frame.
  if (!sweep) report('wipe', `no direction \`${box.direction}\`, wiped from the left`);
  return (progress) => box.invertRect + (sweep ?? fromLeft)(box, progress);
};

/** One band from the middle, or two from the edges. */
export const split = ({ width, height, direction = '', isExit }: MaskBox): MaskShape => {
  // An exit swaps the two forms, because what is drawn is the part still visible. An exit "out" at
  // 0.5 keeps 0 to 0.25 and 0.75 to 1, so the gap has grown from the middle.
  const isOutwards = ['verticalout', 'horizontalout', 'horizontal'].includes(direction) !== isExit;
  const isVertical = direction.startsWith('vertical');
  const band = (from: number, to: number) =>
    isVertical
      ? rectPath(from * width, 0, (to - from) * width, height)
      : rectPath(0, from * height, width, (to - from) * height);
  return (progress) => {
    const half = (isExit ? 1 - progress : progress) / 2;
    return isOutwards ? band(0.5 - half, 0.5 + half) : band(0, half) + band(1 - half, 1);
  };
};

const UP = 270;
const DOWN = 90;

export const wedge =
  ({ halfWidth, halfHeight, fullRect, isExit }: MaskBox): MaskShape =>
  (progress) => {
    const middle = isExit ? DOWN : UP;
    // An entrance at 0.25 shows 225 to 315 degrees, around the top. An exit at 0.25 still shows
    // -45 to 225, around the bottom, so the gap opens at the top.
    const half = 180 * (isExit ? 1 - progress : progress);
    // A slice of a whole turn would begin and end at the same angle, so the rectangle stands in
    // for it.
    if (half === 180) return fullRect;
    const radius = Math.ceil(Math.hypot(halfWidth, halfHeight));
    return wheelPath(halfWidth, halfHeight, radius, middle - half, middle + half);
  };

/** Each spoke is the slice of a pie that opens from its own start. */
export const wheel =
  ({ halfWidth, halfHeight, fullRect, invertRect, direction, spokes }: MaskBox): MaskShape =>
  (progress) => {
    // The slices would now touch all round; the finished state is given outright, empty for an
    // exit.
    if (progress === 1) return invertRect ? '' : fullRect;
    const radius = Math.hypot(halfWidth, halfHeight);
    const turn = 360 / spokes;
    const slices = Array.from({ length: spokes }, (_, spoke) => {
      // With 4 spokes at 0.5, the slices run from 0 to 45, 90 to 135 and so on, counted from the
      // top. The other direction mirrors these angles.
      const [from, to] = [spoke * turn, (spoke + progress) * turn];
      return direction === 'clockwise'
        ? wheelPath(halfWidth, halfHeight, radius, UP + from, UP + to)
        : wheelPath(halfWidth, halfHeight, radius, UP + 360 - to, UP + 360 - from);
    });
    return invertRect + slices.join('');
  };
