// @vitest-environment happy-dom
import { beforeAll, expect, it } from 'vitest';
import { loadLayer } from '../testing/loadLayer.ts';

beforeAll(loadLayer);

// The first ASCII letter or digit makes the short form, so "_7x" gives 7 and "Ä" falls back to z.
// One "urn:" goes, after trimming. The emoji is two UTF-16 units, hence two underscores.
it.each([
  ['B', 'Blue sky', 'b', 'Blue_sky'],
  ['_7x', 'x', '7', 'x'],
  ['Ä', 'Ä', 'z', '_'],
  ['', '', 'z', ''],
  ['a', ' URN:x/y#z ', 'a', 'x_y_z'],
  ['a', 'urn:urn:x', 'a', 'urn:x'],
  ['a', "(a)+b=c@d;e$f!g*h'i%j", 'a', "(a)+b=c@d;e$f!g*h'i%j"],
  ['a', ' Äpfel, Birnen ', 'a', '_pfel__Birnen'],
  ['a', '😀', 'a', '__'],
])('makes of "%s" and "%s" the identifier %s, %s', (short, long, Short, Long) => {
  expect(CreateResponseIdentifier(short, long)).toEqual({ Short, Long });
});

it('reads the pairs that SCORM 2004 stores', () => {
  expect(String(CreateMatchingResponse('a[.]b'))).toBe(
    '[Matching Response [Response Identifier a, a], [Response Identifier b, b]]',
  );
  // Several pairs come as an array, and "2" without a target gets the empty one.
  expect(CreateMatchingResponse('1[.]a[,]2')).toEqual([
    new MatchingResponse('1', 'a'),
    new MatchingResponse('2', ''),
  ]);
});
