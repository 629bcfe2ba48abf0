import { expect, it } from 'vitest';
import { wordsUnder } from './linkWords.ts';

/** Two lines of letters that are 10 pixels wide and 20 high, the first in two colours. */
const glyphs = {
  nodeType: 'g',
  children: [
    { text: 'See the', x: 0, y: 15 },
    { text: ' red', x: 70, y: 15 },
    { text: 'glove here', x: 0, y: 35 },
  ].map(({ text, x, y }) => {
    const places = [...text].map((_, index) => x + 10 * index).join(' ');
    return { nodeType: 'text', children: [{ nodeType: 'tspan', x: places, y, children: [text] }] };
  }),
};

it.each([
  { rotDeg: 0, first: [45, 5, 70, 20], second: [5, 25, 50, 20] },
  // Written downwards, from the top right.
  { rotDeg: 90, first: [-15, 45, 20, 70], second: [-35, 5, 20, 50] },
])('reads what stands under a link, turned by $rotDeg degrees', ({ rotDeg, first, second }) => {
  const areas = [first, second].map(([xPos = 0, yPos = 0, width = 0, height = 0]) => ({
    xPos,
    yPos,
    width,
    height,
  }));
  const place = { originX: 5, originY: 5, rotDeg, hasShadow: false };
  expect(wordsUnder(areas, glyphs, place)).toBe('the red glove');
});
