/*
 * Places single lines with `placeLine` and checks where their segments and bars end up. The helper
 * `place` builds the line from styled parts: it gives each letter a run of its own, measures with
 * `charactersOf`, and fills in a left-aligned line that a case can override. As letters have one
 * width, the expected places can be worked out by hand.
 */
import { beforeEach, expect, it, vi } from 'vitest';
import type { SpanStyle } from '../../../course-data/index.ts';
import { charactersOf } from './characters.ts';
import { type LineRecord, placeLine, type TextLine } from './lineGeometry.ts';
import { ruler } from './ruler.ts';

/**
 * Serves both the ruler and `placeLine`, so a stretch is as wide as the sum of its letters.
 */
const measure = (text: string) => text.length * 10;

beforeEach(() => {
  vi.spyOn(ruler, 'measure').mockImplementation((text, _style, start, end) =>
    measure(text.slice(start, end)),
  );
});

type Part = [text: string, style?: SpanStyle];

/** A line 100 pixels wide, with letters of 10 pixels. Capitals run from right to left. */
function place(parts: Part[], line: Partial<LineRecord> = {}): TextLine {
  const base = { fontSize: 10, foregroundColor: 'ink' };
  const spans = parts.map(([text, style]) => ({ text, style }));
  const text = parts.map(([each]) => each).join('');
  // Blanks and digits take the direction of the paragraph, as they have none of their own here.
  const runs = [...text].map((letter, idx) => ({
    idx,
    len: 1,
    flowDirection: /[ \d]/.test(letter)
      ? ownDirection(line)
      : /[A-Zא-ת]/.test(letter)
        ? RIGHT_TO_LEFT
        : LEFT_TO_RIGHT,
  }));
  const characters = charactersOf({ spans, runs }, { base, scale: 1 }, false);
  const metrics = { ascent: 8, descent: 2, underlinePosition: -1, underlineThickness: 1 };
  const flags = { isRtl: false, isBiDi: false, isLast: false, marginLeft: 0, width: 100 };
  // The case's own values come last and so replace the defaults.
  return placeLine({ characters, justification: 'left', ...metrics, ...flags, ...line }, measure);
}

const [LEFT_TO_RIGHT, RIGHT_TO_LEFT] = ['leftToRight', 'rightToLeft'] as const;
const ownDirection = ({ isRtl }: Partial<LineRecord>) => (isRtl ? RIGHT_TO_LEFT : LEFT_TO_RIGHT);

/**
 * In the order in which they are read, which need not be the order on the line. Each x is the
 * middle of its segment.
 */
const middles = ({ segments }: TextLine) => segments.map(({ content, x }) => [content, x]);

// Blanks at the end do not count for the alignment. "abcd  " is 60 pixels wide and 20 of them hang
// over, so 60 are free: centred, it starts at 30 and has its middle at 60. From right to left the
// blanks hang over the left edge, so the text aligned right starts at -20 and has its middle at
// 10.
it.each([
  ['left', 'abcd  ', {}, 30],
  ['center', 'abcd  ', {}, 60],
  ['right', 'abcd  ', {}, 90],
  ['trailing', 'abcd', { marginLeft: 20, width: 80 }, 80],
  // In a paragraph that runs from right to left, all is the other way round.
  ['left', 'ABCD  ', { isRtl: true }, 70],
  ['center', 'ABCD  ', { isRtl: true }, 40],
  ['right', 'ABCD  ', { isRtl: true }, 10],
  ['justify', 'ABCD', { isRtl: true, isLast: true }, 80],
] as const)('aligns %s: "%s" %j', (justification, text, line, middle) => {
  expect(middles(place([[text]], { justification, ...line }))).toEqual([[text, middle]]);
});

// "ab cd e " takes 70 pixels without its last blank, and the 30 that are left go to the two blanks
// within, 15 each. The last line, a line of mixed directions and one without blanks are not
// widened.
it.each([
  { text: 'ab cd e ', line: {}, wordSpacing: 15 },
  { text: 'ab cd e', line: { isLast: true }, wordSpacing: 0 },
  { text: 'ab cd E', line: { isBiDi: true }, wordSpacing: 0 },
  { text: 'abcdefg', line: {}, wordSpacing: 0 },
  { text: 'AB CD E ', line: { isRtl: true }, wordSpacing: 15 },
])('justifies "$text" $line by $wordSpacing pixels a blank', ({ text, line, wordSpacing }) => {
  const { segments, underlines } = place([[text, { fontIsUnderline: true }]], {
    justification: 'justify',
    ...line,
  });
  expect(segments[0]?.wordSpacing).toBe(wordSpacing);
  // The blank at the end hangs over the edge where the line ends.
  const [{ x1 = 0, x2 = 0 } = {}] = underlines;
  // The hanging blank is widened like the others, so it takes 10 + 15 pixels.
  const hanging = text.endsWith(' ') ? 10 + wordSpacing : 0;
  if (wordSpacing) expect([x1, x2]).toEqual(line.isRtl ? [-hanging, 100] : [0, 100 + hanging]);
});

it.each([
  ['the words of a justified line', 'אב גד 12', {}, ['אב', ' ', 'גד', ' ', '12']],
  ['letters with space between them', 'אב 12', { spacing: 3 }, ['א', 'ב', ' ', '12']],
] as const)('draws %s one by one in Hebrew', (_, text, style, pieces) => {
  const { segments } = place([[text, style]], { isRtl: true, justification: 'justify' });
  expect(segments.map(({ content }) => content)).toEqual(pieces);
  const places = segments.map(({ x }) => x);
  // The segments keep their reading order, so in Hebrew each must stand further left than the one
  // before.
  expect(places).toEqual([...places].sort((a, b) => b - a));
});

// The free 40 pixels go to four blanks, so each is 20 wide. The blank in "ab cd" has a word on
// both sides within its stretch and stays in it; the one before "e" begins a new look, so it
// stands alone.
it('justifies with all blanks alike, though Safari widens only those between two words', () => {
  const parts: Part[] = [['ab cd'], [' e  f ', { fontIsBold: true }]];
  expect(middles(place(parts, { justification: 'justify', width: 140 }))).toEqual([
    ['ab cd', 30],
    [' ', 70],
    ['e', 85],
    ['  ', 110],
    ['f', 135],
    [' ', 150],
  ]);
});

it('shows words of another direction in their own order', () => {
  const english = place([['ab '], ['CD ', { fontIsBold: true }], ['EF'], [' gh']], {
    isBiDi: true,
  });
  // The blank after "CD" has its style but runs with the paragraph, so it becomes a segment of its
  // own.
  expect(middles(english).map(([content]) => content)).toEqual(['ab ', 'CD', ' ', 'EF', ' gh']);
  const hebrew = place([['AB '], ['cd', { fontIsBold: true }], [' EF ']], {
    isRtl: true,
    isBiDi: true,
  });
  // The 80 pixels up to the last blank leave 20 free on the left, and that blank hangs back into
  // them, so the line starts at 10.
  expect(middles(hebrew)).toEqual([
    ['AB ', 85],
    ['cd', 60],
    [' EF ', 30],
  ]);
});

// The middle of the marker is 40 - 30 / 2 = 25 pixels away from where the text begins: 40 - 25 =
// 15 on the left, and 60 + 25 = 85 on the right.
it('puts the marker of a list outside of the text', () => {
  const domStyle = {} as never;
  const marker = { content: '12.', domStyle, fill: 'ink', width: 30, indent: 40 };
  const left = place([['ab']], { marker, marginLeft: 40, width: 60 });
  expect(middles(left)).toEqual([
    ['12.', 15],
    ['ab', 50],
  ]);
  const right = place([['AB']], { marker, isRtl: true, width: 60 });
  expect(middles(right)).toEqual([
    ['12.', 85],
    ['AB', 50],
  ]);
});

// Each kind of bar looks at its own paint only: a new link does not break the underline, nor a new
// text colour the background. The line break at the end is underlined by its style, yet adds no
// bar.
it('paints parts that look alike as one, and begins anew where the link or the colour changes', () => {
  const underlined = { fontIsUnderline: true };
  const { linkBackgrounds, underlines, backgrounds } = place([
    ['ab', { ...underlined, linkId: 'first' }],
    ['cd', { ...underlined, linkId: 'second', backgroundColor: 'sun' }],
    ['ef', { ...underlined, foregroundColor: 'sea', backgroundColor: 'sun' }],
    ['\n', { ...underlined, foregroundColor: 'sea' }],
  ]);
  expect(linkBackgrounds.map(({ linkId, x1, x2 }) => [linkId, x1, x2])).toEqual([
    ['first', 0, 20],
    ['second', 20, 40],
  ]);
  expect(underlines).toEqual([
    { x1: 0, x2: 40, y: 1, stroke: 'ink', strokeWidth: 1 },
    { x1: 40, x2: 60, y: 1, stroke: 'sea', strokeWidth: 1 },
  ]);
  expect(backgrounds).toEqual([{ x1: 20, x2: 60, y: -8, height: 10, fill: 'sun' }]);
});
