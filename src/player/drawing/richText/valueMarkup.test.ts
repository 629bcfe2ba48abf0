/*
 * Checks which styled spans of text `readMarkup` makes of a value with tags, and that damaged
 * markup stays plain text without costing much time.
 */
import { expect, it } from 'vitest';
import { readMarkup } from './valueMarkup.ts';

const italic = { fontIsItalic: true };
const bold = { fontIsBold: true };
const red = { foregroundColor: '#f00' };

// A bare string among the expected spans stands for text with an empty style, a pair for text with
// the style beside it.
it.each([
  ['<b>x</b>y', [['x', bold], 'y']],
  ['<I>a<b>b</I>c</b></b>d', [['a', italic], ['b', { ...italic, ...bold }], ['c', bold], 'd']],
  ['a<br/>b<BR>c', ['a\r', 'b\r', 'c']],
  ['<u>x</u><br />', ['x', '\r']],
  [`<font size="3" color='#f00'>a<font>b</font></font>c`, [['a', red], ['b', red], 'c']],
  // Whatever a colour may not hold stays out of the style.
  ['<font color="url(#x)">a</font>', ['a']],
  // No tags, or damaged ones.
  ['1 < 2 and 3>2, <5 and >', ['1 < 2 and 3>2, <5 and >']],
  ['a <b and c', ['a <b and c']],
  ['\ud83d alone', ['\ud83d alone']],
])('reads %j', (value, spans) => {
  expect(readMarkup(value)).toEqual(
    spans.map((span) =>
      typeof span === 'string' ? { text: span, style: {} } : { text: span[0], style: span[1] },
    ),
  );
});

// No piece closes its tag, so the value must come back as one span. `cpuUsage` counts
// microseconds, hence the division to compare with 500 milliseconds.
it.each(['<b', '<baaaa', '<font '])('reads a hundred thousand of "%s" at once', (piece) => {
  const value = piece + piece.slice(1).repeat(100_000 / piece.length);
  const start = process.cpuUsage();
  expect(readMarkup(value)).toHaveLength(1);
  expect(process.cpuUsage(start).user / 1000).toBeLessThan(500);
});
