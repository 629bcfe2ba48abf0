/*
 * Checks the arithmetic of a two-finger zoom on plain numbers: how far it goes, what stays under
 * the fingers, and which way a slide is brought back. No page or touch is needed, since the
 * functions take matrices, points and boxes.
 */
import { expect, it } from 'vitest';
import { TransMatrix } from '../geometry/TransMatrix.ts';
import { type Fingers, panned, pinched, wayBack } from './pinch.ts';

const fingers = (x: number, y: number, distance: number): Fingers => ({
  center: { x, y },
  distance,
});
const zoomed = pinched(new TransMatrix(), fingers(100, 50, 40), fingers(100, 50, 160));

it.each([
  ['four times as far apart', 160, 4],
  ['ever further', 900, 6],
  ['closer together', 10, 1],
])('zooms between 1 and 6 with the fingers %s', (_how, distance, zoom) => {
  // The distances start at 40, so 160 gives 4, while 900 would give 22.5 and 10 would give 0.25,
  // which the limits turn into 6 and 1.
  const matrix = pinched(new TransMatrix(), fingers(100, 50, 40), fingers(100, 50, distance));
  expect(matrix.getScale()).toEqual({ x: zoom, y: zoom });
});

it('is whole again, exactly', () => {
  const third = pinched(new TransMatrix(), fingers(0, 0, 30), fingers(0, 0, 100));
  // The zoom of 100 / 30 shrinks to a fifth, about 0.67, and is held at 1.
  expect(pinched(third, fingers(0, 0, 100), fingers(0, 0, 20)).a).toBe(1);
});

it('keeps what is under the fingers there, while they wander', () => {
  const seen = zoomed.unTransformPoint(30, 70);
  const further = pinched(zoomed, fingers(30, 70, 100), fingers(80, 20, 120));
  expect(further.transformPoint(seen.x, seen.y)).toEqual({
    x: expect.closeTo(80),
    y: expect.closeTo(20),
  });
  const aside = panned(zoomed, { x: 30, y: 70 }, { x: 35, y: 60 });
  expect(aside.transformPoint(seen.x, seen.y)).toEqual({
    x: expect.closeTo(35),
    y: expect.closeTo(60),
  });
});

const area = { left: 58, top: 0, width: 800, height: 400 };

it.each([
  ['covers the area', { left: 0, top: -300, width: 1600, height: 900 }, { x: 0, y: 0 }],
  ['leaves gaps', { left: 90, top: -550, width: 1600, height: 900 }, { x: -32, y: 50 }],
  ['is smaller', { left: 0, top: 0, width: 700, height: 300 }, { x: 108, y: 50 }],
])('brings back a slide that %s', (_how, slide, way) => {
  // With gaps, the left edge goes from 90 to 58, and the bottom from 350 to 400. The smaller slide
  // gets margins of 50, so its left edge belongs at 58 + 50 = 108.
  expect(wayBack(slide, area)).toEqual(way);
});
