/*
 * Checks how a list style and a number become marker text, how items are numbered on each level,
 * and which list style a paragraph ends up with.
 */
import { expect, it } from 'vitest';
import type { ListStyle } from '../../../course-data/index.ts';
import { createCounter, listOf, markerText } from './listMarkers.ts';

// Letters repeat instead of counting on as in a spreadsheet: 53 gives remainder 0, so A, repeated
// floor(52 / 26) + 1 = 3 times.
it.each<[ListStyle, number, string]>([
  [{ listType: 'bullet', bulletChar: 0x2013 }, 3, '–'],
  [{ listType: 'listNumberedAsArabic', listTypeFormat: 'period' }, 12, '12.'],
  [{ listType: 'listNumberAsUCRoman', listTypeFormat: 'parentheses' }, 1994, 'MCMXCIV)'],
  [{ listType: 'listNumberAsLCRoman', listTypeFormat: 'minus' }, 48, 'xlviii -'],
  [{ listType: 'listNumberAsUCLetter' }, 26, 'Z'],
  [{ listType: 'listNumberAsUCLetter' }, 27, 'AA'],
  [{ listType: 'listNumberAsLCLetter' }, 53, 'aaa'],
])('marks %j, item %i, with "%s"', (list, number, marker) => {
  expect(markerText(list, number)).toBe(marker);
});

// A start matters only on a level's first call: the 9 is ignored because level 0 already stands at
// 5.
it('counts each level for itself, from its first start', () => {
  const count = createCounter();
  expect([count(0, 5), count(1), count(0, 9), count(1), count(0)]).toEqual([5, 1, 6, 2, 7]);
});

it('gives a bullet what the list of the whole text says, but no number', () => {
  const defaults = { listStyle: { listType: 'bullet', color: '#123456' } } as const;
  const item = (listStyle?: ListStyle, text = 'bread') => ({
    spans: [{ text }],
    runs: [],
    ...(listStyle && { style: { listStyle } }),
  });
  // The item gives only a size, so the bullet type and colour must come from the defaults.
  expect(listOf(item({ size: 80 }), defaults)).toMatchObject({ color: '#123456', size: 80 });
  const numbered = { listType: 'listNumberedAsArabic' } as const;
  expect(listOf(item(numbered), defaults)).toEqual(numbered);
  expect(listOf(item({ listType: 'none' }), defaults)).toBeUndefined();
  expect(listOf(item(undefined, '\n'), defaults)).toBeUndefined();
});
