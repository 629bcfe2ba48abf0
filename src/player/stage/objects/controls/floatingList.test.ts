/*
 * Checks which way a list opens and when its height is limited, for a box of 30, rows of 38 and
 * 190 for all five.
 */
import { expect, it } from 'vitest';
import { placeList } from './floatingList.ts';

it.each([
  ['below its box', { above: 300, below: 300 }, { opensUpwards: false }],
  [
    'below as far as the player goes',
    { above: 500, below: 100 },
    { opensUpwards: false, maxHeight: 96 },
  ],
  ['above where no row fits below', { above: 500, below: 60 }, { opensUpwards: true }],
  [
    'above as far as the player goes',
    { above: 90, below: 60 },
    { opensUpwards: true, maxHeight: 116 },
  ],
  [
    'below where there is no more room above',
    { above: 10, below: 60 },
    { opensUpwards: false, maxHeight: 56 },
  ],
])('opens a list of five rows %s', (_, room, place) => {
  // Below needs 30 + 38 + 4 = 72. toEqual passes over a maxHeight that is undefined, so unlimited
  // cases leave it out.
  expect(placeList(room, { box: 30, row: 38, all: 190 })).toEqual(place);
});
