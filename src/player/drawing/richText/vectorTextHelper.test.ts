/*
 * Checks how a text is broken into lines, shrunk to its box and placed, without a browser that
 * draws. A spy stands in for `ruler.measure` and gives every character the same width for its font
 * size, so that each expected position can be worked out by hand. The helpers build templates and
 * boxes with just the properties that the layout reads, and most tests pass them to
 * `parseVectorText`, while `fitted` is also tried alone with made-up heights.
 */
import { beforeEach, expect, it, vi } from 'vitest';
import type { BlockStyle, RichTextTemplate, TextBlock } from '../../../course-data/index.ts';
import { ruler } from './ruler.ts';
import { fitted, parseVectorText, type VectorTextLayout } from './vectorTextHelper.ts';

/**
 * This works because the layout calls `measure` as a property of `ruler`. A copy of the function
 * taken at import would escape the spy.
 */
const measure = vi.spyOn(ruler, 'measure');

beforeEach(() => {
  // At the font size of 7.5 used below, a character is 7.5 * 16 / 12 = 10 pixels wide.
  measure
    .mockReset()
    .mockImplementation(
      (text, { fontSize }, start = 0, end = text.length) =>
        ((end - start) * Number.parseFloat(fontSize) * 16) / 12,
    );
});

/**
 * A bar in the text begins a new span, so "one |noe" is one paragraph of two spans.
 */
const paragraph = (text: string, style?: BlockStyle): TextBlock => ({
  style,
  spans: text.split('|').map((each) => ({ text: each })),
  runs: [{ idx: 0, len: text.length, flowDirection: 'leftToRight' }],
});

const baseSpanStyle = { fontSize: 7.5, ascent: 8, descent: 2 };

const template = (...blocks: TextBlock[]): RichTextTemplate => ({
  direction: 'horizontal',
  defaultBlockStyle: { baseSpanStyle },
  blocks,
});

/**
 * Without a `valign` the layout takes the top.
 */
const box = (width: number, height: number, valign?: 'center') => ({
  width: () => width,
  height: () => height,
  valign: () => valign,
});

/**
 * The segments of a line are joined by a blank, so a list marker and its text read as "5 bread".
 */
const texts = ({ textLines }: VectorTextLayout) =>
  textLines.map(({ textLine }) => textLine.segments.map(({ content }) => content).join(' '));

it('tries the sizes between 100 % and 1 %, and only the last one exactly', () => {
  const tried: string[] = [];
  // The heights are compared after rounding down, so 100.9 still fits into 100 and 101 does not.
  const needs = (fitting: number) => (percent: number, isEstimate: boolean) => {
    tried.push(`${percent}${isEstimate ? '?' : ''}`);
    return { height: percent >= fitting ? 100.9 : 101 };
  };
  fitted(needs(0), 100);
  expect(tried.splice(0)).toEqual(['0']);
  fitted(needs(12), 100);
  // The steps are 16, 8, 4, 2 and 1. After a size that fits, the step is halved and taken back: 16
  // fits, 8 does not, 16 fits again, then 12, and so on until 12 fits with a step of 1. The
  // question marks are estimates; the last 12 is laid out exactly.
  expect(tried.splice(0).join(' ')).toBe('0 16? 8? 16? 12? 10? 12? 11? 12? 12');
  // What no size makes fit is readable at least.
  expect(fitted((percent) => ({ height: 200, percent }), 100).percent).toBe(0);
  // The search goes up by 16 as far as 96 and is then held at 99, the most that it may take off.
  expect(fitted((percent) => ({ height: percent < 99 ? 200 : 0, percent }), 100).percent).toBe(99);
});

it('goes on with a list after a plain paragraph, in every size that it tries', () => {
  const item: BlockStyle = {
    leadingMargin: 60,
    listStyle: { listType: 'listNumberedAsArabic', start: 5 },
  };
  // The lines are higher than 30 at full size, so the text is laid out several times. Each pass
  // has a counter of its own; a shared one would not begin at 5 again. The paragraph with only a
  // line break takes no number.
  const text = template(
    paragraph('bread', item),
    paragraph('and'),
    paragraph('cheese', item),
    paragraph('\n', item),
    paragraph('tea', item),
  );
  expect(texts(parseVectorText(box(200, 30), text))).toEqual([
    '5 bread',
    'and',
    '6 cheese',
    ' ',
    '7 tea',
  ]);
});

it('draws the marker of a list in the colour of its text, unless it has its own', () => {
  // An empty colour counts as none, just like a missing one. The marker is the first segment of
  // its line.
  const fills = ['', undefined, '#cc0000'].map((color) => {
    const block = paragraph('tea', { listStyle: { listType: 'bullet', color } });
    for (const span of block.spans) span.style = { foregroundColor: '#0000cc' };
    const [line] = parseVectorText(box(200, 30), template(block)).textLines;
    return line?.textLine.segments[0]?.fill;
  });
  expect(fills).toEqual(['#0000cc', '#0000cc', '#cc0000']);
});

it.each<[BlockStyle, number[]]>([
  [{}, [8, 18]],
  [{ lineSpacingRule: 'double', spacingBefore: 3 }, [20, 40]],
  [{ lineSpacingRule: 'exactly', lineSpacing: 15 }, [16, 36]],
  [{ lineSpacingRule: 'atLeast', lineSpacing: 30 }, [24, 54]],
  [{ lineSpacingRule: 'atLeast', lineSpacing: 5 }, [8, 18]],
  [{ lineSpacingRule: 'multiple', lineSpacing: 30 }, [12, 27]],
])('spaces lines by %j', (style, baselines) => {
  // "one two" takes 70 pixels and breaks in a box of 60. The distance between the baselines is the
  // line height, and the first baseline lies at four fifths of it, as 8 does in 10. With `double`
  // that makes 16, and the 3 before the paragraph add 4 pixels.
  const { textLines } = parseVectorText(box(60, 500), template(paragraph('one two', style)));
  expect(textLines.map(({ y }) => y)).toEqual(baselines);
});

it('keeps inside both margins and in the middle of the height', () => {
  const style = { leadingMargin: 15, firstLineMargin: 30, trailingMargin: 15 } as const;
  const layout = parseVectorText(
    box(100, 100, 'center'),
    template(paragraph('a bcd efghijkl', style)),
  );
  expect(texts(layout)).toEqual(['a bcd ', 'efghijkl']);
  expect(layout.textLines.map(({ textLine }) => textLine.segments[0]?.x)).toEqual([50, 50]);
  // Two lines of 10 leave 80 of the 100 pixels, and half of that lies above the text.
  expect(layout.textTop).toBe(40);
  expect(parseVectorText(box(100, 100), template())).toEqual({
    textLines: [],
    textHeight: 0,
    textTop: 0,
  });
});

it('measures and places only the lines that have changed', () => {
  const words = (first: string) =>
    template(paragraph(first), paragraph('the same'), paragraph('the same'), paragraph('the end'));
  const before = parseVectorText(box(200, 200), words('one'));
  // Forgets the calls of the first layout but keeps the made-up widths.
  measure.mockClear();
  const after = parseVectorText(box(200, 200), words('one |noe'), before);
  expect(measure).toHaveBeenCalledTimes(1);
  const lines = ({ textLines }: VectorTextLayout) => textLines.map(({ textLine }) => textLine);
  expect(lines(after)[0]).not.toBe(lines(before)[0]);
  expect(lines(after).slice(1)).toEqual(lines(before).slice(1));
  // The two equal paragraphs must not share one kept line, so four different objects are expected.
  expect(new Set(lines(after)).size).toBe(4);
});
