/*
 * Checks zoomPlaces by what would be seen on the page, not by its raw numbers. The helper seen
 * turns a place and its scale back into a rectangle, which is compared with the object or with the
 * container less its margin.
 */
import { expect, it } from 'vitest';
import { type Area, type ZoomPlace, zoomPlaces } from './zoomPlaces.ts';

const container = { left: 100, top: 50, width: 1000, height: 600 };
/**
 * At the origin of the page, so that places relative to it are page coordinates too.
 */
const parent = { left: 0, top: 0, width: 0, height: 0 };
const object = (left: number, top: number): Area => ({ left, top, width: 200, height: 100 });

/** What the learner sees of a picture that is scaled about its centre. */
function seen({ x, y, scaleX, scaleY }: ZoomPlace, width: number, height: number): Area {
  return {
    left: x + (width * (1 - scaleX)) / 2,
    top: y + (height * (1 - scaleY)) / 2,
    width: width * scaleX,
    height: height * scaleY,
  };
}

it('grows from the object to the size of the picture, about the same centre', () => {
  const { start, end } = zoomPlaces(
    { width: 400, height: 200 },
    { container, parent, object: object(400, 200), margin: 5 },
  );
  // The start is x 300 with a scale of 0.5, so 100 pixels are free on the left and the picture
  // shows at 400.
  expect(seen(start, 400, 200)).toEqual(object(400, 200));
  expect(seen(end, 400, 200)).toEqual({ left: 300, top: 150, width: 400, height: 200 });
});

it.each([
  ['at the right edge', object(880, 300)],
  ['at the top left corner', object(110, 60)],
  ['at the bottom', object(400, 540)],
])('stays inside the slide with its margin: %s', (_, place) => {
  for (const [width, height] of [
    [500, 300],
    [3000, 1000],
    [800, 2400],
  ] as const) {
    const { end } = zoomPlaces({ width, height }, { container, parent, object: place, margin: 5 });
    const { left, top, ...size } = seen(end, width, height);
    // The container begins at 100 and the margin is 5; the missing thousandth allows for rounding.
    expect(left).toBeGreaterThanOrEqual(104.999);
    expect(top).toBeGreaterThanOrEqual(54.999);
    expect(left + size.width).toBeLessThanOrEqual(1095.001);
    expect(top + size.height).toBeLessThanOrEqual(645.001);
  }
});
