/*
 * Breaks short texts with `breakLines` after `charactersOf` has measured them, with the ruler
 * replaced so that widths are round numbers. The cases cover where a line may end, what hangs over
 * its end, and how marks, line breaks and joined letters are counted.
 */
import { beforeEach, expect, it, vi } from 'vitest';
import { breakLines } from './breakLines.ts';
import { charactersOf } from './characters.ts';
import { ruler } from './ruler.ts';

/** Every letter takes 10 pixels, and marks take none. */
beforeEach(() => {
  vi.spyOn(ruler, 'measure').mockImplementation(
    (text, _style, start, end) => text.slice(start, end).replace(/\p{M}/gu, '').length && 10,
  );
});

const sight = { base: { fontFamily: 'Typewriter', fontSize: 10 }, scale: 1 };

/**
 * The text is one span without runs, so no letter is joined, and the first line has as much room
 * as the others.
 */
const broken = (text: string, width: number, spacing = 0) => {
  const spans = [{ text, style: { spacing } }];
  return breakLines(charactersOf({ spans, runs: [] }, sight, false), () => width);
};

// In the third case "wonder" fills 60 pixels exactly and still fits; only the "f" at 70 breaks the
// word. A lone "\n" at the end of a span breaks nothing, while "\r" leaves an empty line after it.
it.each([
  ['one two three', 70, ['one two ', 'three']],
  // Blanks hang over the end, however many there are.
  ['three    two', 50, ['three    ', 'two']],
  ['a wonderfully long word', 60, ['a ', 'wonder', 'fully ', 'long ', 'word']],
  // Not even a letter fits.
  ['abc', 5, ['a', 'b', 'c']],
  ['a\r\nb', 99, ['a  ', 'b']],
  ['a\nb', 99, ['a ', 'b']],
  ['a\r\n\r\nb', 99, ['a  ', '  ', 'b']],
  ['a\n', 99, ['a ']],
  ['a\r', 99, ['a ', '']],
  ['a\r\n', 99, ['a  ', '']],
  ['😀😀😀', 20, ['😀😀', '😀']],
  ['e\u0301e\u0301e\u0301', 20, ['e\u0301e\u0301', 'e\u0301']],
  ['', 99, ['']],
])('breaks %j at %i pixels into %j', (text, width, lines) => {
  const contents = broken(text, width).map(({ characters }) =>
    characters.map(({ content }) => content).join(''),
  );
  expect(contents).toEqual(lines);
});

// Two letters need 20 pixels and one space, because the space after the second is taken off before
// the comparison with the room.
it('needs no space between letters after the last one of a line', () => {
  const SIX_POINTS = 6;
  expect(broken('abab', 28, SIX_POINTS).map(({ characters }) => characters.length)).toEqual([2, 2]);
});

it('measures letters that join between their neighbours, and sets them without spacing', () => {
  const spans = [{ text: 'بسم ا', style: { spacing: 6 } }];
  const runs = [{ idx: 0, len: 5, flowDirection: 'rightToLeft' as const, cursive: true }];
  const characters = charactersOf({ spans, runs }, sight, false);
  const measured = vi.mocked(ruler.measure).mock.calls.map(([text]) => text);
  // A zero-width space stands in for a neighbour that is a blank or does not exist, so the last
  // letter has one on both sides.
  expect(measured.slice(-4)).toEqual(['\u200bبس', 'بسم', 'سم\u200b', '\u200bا\u200b']);
  expect(characters.map(({ width }) => width)).toEqual([10, 10, 10, 10, 10]);
});
