// @vitest-environment happy-dom
import { expect, it } from 'vitest';
import * as svg from './svgUtils.ts';

// For wheelPath the large-arc flag turns from 0 to 1 past 180 degrees, as the cases 180 and 181
// show. A full turn ends at 16.9998 and not at 17, because SVG leaves out an arc whose two ends
// coincide. An end angle before the start, 90 to 0, gives an empty path.
it.each([
  [svg.rectPath(0.5, 1, 2, 3), 'M 0.5 1 L 2.5 1 2.5 4 0.5 4'],
  [svg.ellipsePath(10, 20, 3, 4), 'M 10 20 m -3 0 a 3 4 0 1 0 6 0 a 3 4 0 1 0 -6 0'],
  [svg.diamondPath(0, 0, 4, 2), 'M 2 0 L 4 1 2 2 0 1'],
  [
    svg.rightRoundedRectPath(1, 2, 30, 20, 5),
    'M 1 2 h 25 a 5 5 0 0 1 5 5 v 10 a 5 5 0 0 1 -5 5 h -25 z',
  ],
  [svg.wheelPath(17, 17, 17, 0, 90), 'M 17 17 l 17 0 A 17 17 0 0 1 17 34 z'],
  [svg.wheelPath(17, 17, 17, 0, 180), 'M 17 17 l 17 0 A 17 17 0 0 1 0 17 z'],
  [svg.wheelPath(17, 17, 17, 0, 181), 'M 17 17 l 17 0 A 17 17 0 1 1 0.0026 16.7033 z'],
  [svg.wheelPath(17, 17, 17, 0, 360), 'M 17 17 l 17 0 A 17 17 0 1 1 34 16.9998 z'],
  [svg.wheelPath(17, 17, 17, 90, 0), ''],
  [svg.buildTransformFromConfigFn(svg.buildRotateConfig(45, 10, 20)), 'rotate(45, 10, 20)'],
])('writes %s', (text, expected) => {
  expect(text).toBe(expected);
});

it('tells records and elements of one type alike', () => {
  // The type is matched without regard to case.
  expect(svg.isNodeOfType('IMAGE', { nodeType: 'image' })).toBe(true);
  expect(svg.isImageNode(svg.createElement('image'))).toBe(true);
  expect([svg.isImageNode(null), svg.isImageNode({}), svg.isImageNode('image')]).not.toContain(
    true,
  );
});

it('gives a drawing a box that holds its stroke', () => {
  const bounds = { fullX: 1, fullY: 2, fullWidth: 30, fullHeight: 20, strokewidth: 3 };
  // Half of the stroke of 3 is rounded up to 2, so the box measures (30 + 2) * 2 = 64 by (20 + 2)
  // * 2 = 44, while the SVG inside keeps 60 by 40.
  const box = svg.getFullSvgConfig({ nodeType: 'g' }, bounds, 7, 2);
  expect(box.style).toEqual({ width: '64px', height: '44px', transform: 'translate(2px, 4px)' });
  expect(box.children?.[0]).toMatchObject({
    nodeType: 'svg',
    width: 60,
    height: 40,
    viewBox: '1 2 30 20',
    'data-commandset-id': 7,
    children: [{ nodeType: 'g' }],
  });
});
