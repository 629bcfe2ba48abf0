/*
 * Checks the bounds that `BoundingBox` gives for points and curves under several matrices. The
 * shapes are built through `boxOf` and asked through `getBounds`, which either measures afresh or
 * shifts its last result. Both ways are covered, as is the empty box.
 */
import { expect, it } from 'vitest';
import { BoundingBox, NO_BOUNDS } from './BoundingBox.ts';
import { TransMatrix } from './TransMatrix.ts';

function boxOf(build: (box: BoundingBox) => void): BoundingBox {
  const box = new BoundingBox();
  build(box);
  return box;
}

const close = (bounds: number[]) => bounds.map((value) => expect.closeTo(value, 6));

/**
 * Its control points reach y = 10, but the curve itself turns back halfway, at 0.75 · 10 = 7.5.
 */
const arch = boxOf((box) => box.addBezierCurve(0, 0, 0, 10, 10, 10, 10, 0));

// In the last row the cubic term almost vanishes along y: one root is then huge and is dropped,
// the other is 0.5 and still gives 7.5.
it.each<[string, BoundingBox, TransMatrix | undefined, number[]]>([
  ['a curve', arch, undefined, [0, 0, 10, 7.5]],
  ['a turned curve', arch, new TransMatrix().rotate(90, 0, 0), [-7.5, 0, 0, 10]],
  [
    'a quadratic curve',
    boxOf((box) => box.addQuadraticCurve(0, 0, 5, 10, 10, 0)),
    undefined,
    [0, 0, 10, 5],
  ],
  [
    'a curve that is hardly cubic',
    boxOf((box) => box.addBezierCurve(0, 0, 0, 10, 10, 10 + 1e-14, 10, 0)),
    undefined,
    [0, 0, 10, 7.5],
  ],
])('bounds %s', (_, box, matrix, expected) => {
  expect(box.getBounds(matrix)).toEqual(close(expected));
});

it('has no bounds without content', () => {
  // `toEqual` takes NaN as equal to NaN, which `===` would not.
  expect(new BoundingBox().getBounds()).toEqual(NO_BOUNDS);
});

it('moves along with its shape, and grows with what is added to it', () => {
  const box = boxOf((each) => each.addPoint(0, 0));
  const matrix = new TransMatrix().rotate(90, 0, 0);
  box.addPoint(10, 10);
  expect(box.getBounds(matrix)).toEqual(close([-10, 0, 0, 10]));
  // Moving the caller's matrix must not move what the box remembers of it.
  matrix.tx += 5;
  // Only tx and ty have changed, so the box shifts its last bounds by (5, -2) instead of
  // measuring.
  matrix.ty -= 2;
  expect(box.getBounds(matrix)).toEqual(close([-5, -2, 5, 8]));

  // A new point makes the remembered bounds stale, so all points are measured again, here without
  // a turn.
  box.addPoint(20, 5);
  expect(box.getBounds()).toEqual([0, 0, 20, 10]);
});

it('keeps the bounds of a circle while it turns', () => {
  // The usual control length for a quarter of a unit circle drawn as one cubic curve.
  const k = (4 * (Math.SQRT2 - 1)) / 3;
  const circle = boxOf((box) => {
    box.addBezierCurve(0, -1, k, -1, 1, -k, 1, 0);
    box.addBezierCurve(1, 0, 1, k, k, 1, 0, 1);
    box.addBezierCurve(0, 1, -k, 1, -1, k, -1, 0);
    box.addBezierCurve(-1, 0, -1, -k, -k, -1, 0, -1);
  });
  for (const angle of [10, 45, 77]) {
    const bounds = circle.getBounds(new TransMatrix().rotate(angle, 0, 0));
    // Four such curves stray from a true circle by less than 0.0003, hence three digits and not
    // six.
    expect(bounds).toEqual([-1, -1, 1, 1].map((value) => expect.closeTo(value, 3)));
  }
});
