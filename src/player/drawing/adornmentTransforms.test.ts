/*
 * Checks the geometry that keeps shadows and reflections falling downwards when their shape is
 * turned. The cases go from the lowest point of an outline, through the offset of a shadow, to
 * whole transform lists, compared as text. Points are in the shape's own space, with y growing
 * downwards.
 */
import { expect, it } from 'vitest';
import { fix, type Point } from '../base/utils.ts';
import { lowestRotatedPoint, shadowOffset, turnAdornment } from './adornmentTransforms.ts';
import { buildTransformConfig as transform, transformText } from './transforms.ts';

/**
 * Adding 0 turns -0 into 0, which toEqual would tell apart.
 */
const rounded = (point?: Point) => point && [fix(point.x, 3) + 0, fix(point.y, 3) + 0];

const box = [
  { x: 0, y: 0 },
  { x: 100, y: 0 },
  { x: 100, y: 50 },
  { x: 0, y: 50 },
];
/**
 * At 270 degrees this point rises to a depth of -20, while the box's left edge lies at 0 and wins.
 */
const lower = [{ x: 20, y: 80 }];

it.each([
  ['the middle of its lower edge', [box], 0, [50, 50]],
  ['what was its right edge', [box], 90, [100, 25]],
  ['a corner', [box], 30, [100, 50]],
  ['the part that hangs lowest', [box, lower], 0, [20, 80]],
  ['the other part, once both are turned', [box, lower], 270, [0, 25]],
  ['nothing without an outline', [], 0, undefined],
])('finds where a shape touches the floor: %s', (_, outlines, rotation, expected) => {
  expect(rounded(lowestRotatedPoint(outlines, rotation))).toEqual(expected);
});

it('keeps a shadow on its side of the screen, in turned groups too', () => {
  // The distance is divided by the scale, 20 / 2 = 10, and the angle 45 - 45 leaves it along x; an
  // outer turn of 90 is then undone.
  const authored = { distance: 20, angle: 45, scale: 2 };
  expect(rounded(shadowOffset(authored, 45, []))).toEqual([10, 0]);
  expect(rounded(shadowOffset(authored, 45, [90]))).toEqual([0, -10]);
});

it('hangs a reflection from the lowest point', () => {
  // The move before the mirror has to be 50 * (1 - -1) = 100 to keep the pivot in place, so it
  // stays as it is.
  const list = [
    transform('translate', 0, 4),
    transform('translate', 0, 100),
    transform('scale', 1, -1),
  ];
  const turn = { rotation: 30, pivot: { x: 100, y: 50 } };
  expect(transformText(turnAdornment('reflection', list, turn))).toBe(
    'rotate(-30, 100, 50) translate(0, 4) rotate(-30, 100, 50) translate(0, 100) scale(1, -1)',
  );
});

it('lays a shadow on the floor below the lowest point', () => {
  const list = [
    transform('translate', 1, 1),
    transform('scale', 1, 0.5),
    transform('skewX', 45),
    transform('translate', 1, 7),
  ];
  const turn = { rotation: 30, pivot: { x: 100, y: 50 } };
  // Scaling by 0.5 needs a move of 50 * (1 - 0.5) = 25, and the skew one of -50 * tan 45, which
  // may fall just short of -50.
  expect(transformText(turnAdornment('perspective-shadow', list, turn))).toMatch(
    /^rotate\(-30, 100, 50\) translate\(0, 25\) scale\(1, 0.5\) skewX\(45\) translate\(-(50|49\.9+\d*), 7\) rotate\(30, 100, 50\)$/,
  );
  // Nothing beside the scale makes up for it: it stays as its author has set it.
  expect(transformText(turnAdornment('perspective-shadow', [transform('scale', 2, 2)], turn))).toBe(
    'rotate(-30, 100, 50) scale(2, 2) rotate(30, 100, 50)',
  );
});
