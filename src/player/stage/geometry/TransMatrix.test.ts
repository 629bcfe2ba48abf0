/*
 * Checks `TransMatrix` by where it takes points, and by its scale, CSS text and comparisons.
 * Operations chain on one changing matrix, so their order is part of what is tested.
 */
import { expect, it } from 'vitest';
import { TransMatrix } from './TransMatrix.ts';

/**
 * Sines and cosines leave tiny remainders, such as about 6e-17 for the cosine of 90 degrees, so
 * exact equality would fail.
 */
const at = (x: number, y: number) => ({ x: expect.closeTo(x, 9), y: expect.closeTo(y, 9) });

// Each row holds a point and its image. In the nested case (1, 0) turns to (0, 1), moves to (3, 1)
// and doubles to (6, 2).
it.each<[string, (matrix: TransMatrix) => TransMatrix, [number, number], [number, number]]>([
  ['a new matrix moves nothing', (m) => m, [3, 4], [3, 4]],
  ['a positive angle turns clockwise', (m) => m.rotate(90, 0, 0), [1, 0], [0, 1]],
  ['about its pivot', (m) => m.rotate(90, 10, 0), [20, 0], [10, 10]],
  ['what comes later acts first', (m) => m.translate(5, 0).rotate(90, 0, 0), [1, 0], [5, 1]],
  ['a scale about its pivot', (m) => m.scale(2, 2, 10, 10), [11, 10], [12, 10]],
  ['a scale about a pivot on an axis', (m) => m.scale(2, 3, 0, 5), [1, 6], [2, 8]],
  ['a skew along x', (m) => m.skew(45, 0), [0, 1], [1, 1]],
  ['a skew along y', (m) => m.skew(0, 45), [1, 0], [1, 1]],
  [
    'a matrix in a matrix',
    (m) => m.scale(2, 2).append(new TransMatrix().translate(3, 0).rotate(90, 0, 0)),
    [1, 0],
    [6, 2],
  ],
])('%s', (_what, build, [x, y], [toX, toY]) => {
  const matrix = build(new TransMatrix());
  expect(matrix.transformPoint(x, y)).toEqual(at(toX, toY));
  // The same row read backwards tests the inverse too, so every matrix in the table needs one.
  expect(matrix.unTransformPoint(toX, toY)).toEqual(at(x, y));
});

it('turns a scaled slide object about its own pivot', () => {
  const matrix = new TransMatrix().adjustByViewProps({
    RawXPos: 100,
    RawYPos: 50,
    ScaleX: 2,
    ScaleY: 1,
    Rotation: 90,
    rotateXPos: 10,
    rotateYPos: 10,
  });
  expect(matrix.transformPoint(10, 10)).toEqual(at(110, 60));
  // The turn comes first and takes (10, 0) to (20, 10); doubling x about 10 gives (30, 10), and
  // the position adds (100, 50).
  expect(matrix.transformPoint(10, 0)).toEqual(at(130, 60));
  // The scales belong to the object's own axes: after the quarter turn its x axis lies along the
  // unscaled direction.
  expect(matrix.getScale()).toEqual(at(1, 2));
});

it('writes itself in the order that CSS has', () => {
  // Six different values, so that any two swapped in the text would show.
  const matrix = Object.assign(new TransMatrix(), { a: 2, b: 3, c: 4, d: 5, tx: 6, ty: 7 });
  expect(matrix.toCssTransform()).toBe('matrix(2, 4, 3, 5, 6, 7)');
  matrix.tx = 0.1234567;
  matrix.ty = -1e-9;
  expect(matrix.toCssTransform()).toBe('matrix(2, 4, 3, 5, 0.123457, 0)');
});

it('tells a mere move from any other change', () => {
  const matrix = new TransMatrix().rotate(30, 0, 0);
  // The step runs along the turned axis and changes both tx and ty, but leaves a to d untouched,
  // so that they stay exactly equal.
  const moved = matrix.copy().translate(1, 0);
  expect([moved.isOnlyTranslated(matrix), moved.isEqual(matrix)]).toEqual([true, false]);
  expect(moved.reset().isEqual(new TransMatrix())).toBe(true);
});
