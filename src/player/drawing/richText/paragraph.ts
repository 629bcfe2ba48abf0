/*
 * Lays out one paragraph: merges its style with the defaults of the pass, works out marker and
 * margins, has the characters broken into lines, then stacks those lines downwards. The first line
 * has its own margin, so the breaking step is given a function for the room instead of one width.
 * Each line's metrics come from the looks of its own letters, or from earlier ones if it is empty.
 * List numbers live in the pass and move on with each marker made, so paragraphs must be laid out
 * once per pass and in reading order.
 */
import type { BlockStyle, RichTextTemplate, TextBlock } from '../../../course-data/index.ts';
import { type BrokenLine, breakLines } from './breakLines.ts';
import { type Character, charactersOf } from './characters.ts';
import type { LineMetrics } from './decorations.ts';
import type { LineRecord, Marker } from './lineGeometry.ts';
import { listOf, markerText } from './listMarkers.ts';
import { familyOf, type Look, lookOf, type Sight, toPixels } from './look.ts';
import type { LetterStyle } from './ruler.ts';
import { widthsIn } from './widths.ts';

/** One layout of a whole text, from the first paragraph to the last. */
export interface Pass extends Sight {
  defaults: RichTextTemplate['defaultBlockStyle'];
  /** Pixels that the text is wide. */
  width: number;
  /** Widths need not be exact. */
  isEstimate: boolean;
  /** Gives an item of a list its number. */
  count(level: number, start?: number): number;
}

/** A line, and how far its baseline is from the paragraph's top. */
export interface PlacedRecord {
  line: LineRecord;
  y: number;
}

/** Breaks a paragraph into lines and stacks them. */
export function layOutParagraph(
  block: TextBlock,
  pass: Pass,
): { lines: PlacedRecord[]; height: number } {
  // The merge is shallow: a paragraph's own listStyle replaces the default one whole. That is why
  // listOf is given the block and the defaults, not this result.
  const style: BlockStyle = { ...pass.defaults, ...block.style };
  // Must run once per paragraph, as it takes the next number of the list. The margins need its
  // result, because a wide marker moves the first line.
  const marker = markerOf(block, style, pass);
  const margins = marginsOf(style, marker);
  const trailing = toMargin(style.trailingMargin);
  const room = (isFirst: boolean) =>
    pass.width - trailing - (isFirst ? margins.first : margins.others);

  const isRtl = style.flowDirection === 'rightToLeft';
  const direction = isRtl ? 'rightToLeft' : 'leftToRight';
  // One run against the paragraph's direction is enough. A style without a direction counts as
  // left to right.
  const isBiDi = block.runs.some((run) => run.flowDirection !== direction);
  let height = toPixels(style.spacingBefore);
  // Without spans there are no lines, and the height is just the spacing before and after.
  const broken =
    block.spans.length > 0 ? breakLines(charactersOf(block, pass, pass.isEstimate), room) : [];
  const lines = broken.map(({ characters, isFirst }, index): PlacedRecord => {
    const metrics = metricsOf(looksOf(broken, index, block, pass), pass.scale);
    const { ascent, descent, leading } = metrics;
    const factor = spacingFactor(style, ascent + descent, pass.scale);
    // Only the baseline is rounded down. The running height keeps its fraction, so rounding errors
    // do not add up from line to line. With ascent 8, descent 2, no leading and factor 1.5, the
    // baseline lies 12 below the line's top and the next line starts 15 below it.
    const y = height + Math.floor(ascent * factor);
    height += (ascent + descent + leading) * factor;
    const margin = isFirst ? margins.first : margins.others;
    return {
      y,
      line: {
        characters,
        marker: index === 0 && characters.length > 0 ? marker : undefined,
        justification: style.justification,
        isRtl,
        isBiDi,
        isLast: index === broken.length - 1,
        width: room(isFirst),
        marginLeft: isRtl ? trailing : margin,
        ...metrics,
      },
    };
  });
  return { lines, height: height + toPixels(style.spacingAfter) };
}

/**
 * Half of what toPixels gives: 12 becomes 8.
 */
const toMargin = (value?: number): number => toPixels(value) / 2;

/** Pixels before the first line, and any line after a break, and before the others. */
const marginsOf = (style: BlockStyle, marker?: Marker): { first: number; others: number } => ({
  first: marker ? listMargins(style)[0] + marker.indent : toMargin(style.firstLineMargin),
  others: toMargin(style.leadingMargin),
});

/** Where the marker of a list begins, and where its text. */
function listMargins(style: BlockStyle): [outer: number, inner: number] {
  // A negative first margin puts the marker at 0 and moves the text in by the same amount: leading
  // 20 and first -10 give [0, 30]. Otherwise the smaller margin is the marker's and the larger the
  // text's: leading 20 and first 8 give [8, 20].
  const leading = toMargin(style.leadingMargin);
  const first = toMargin(style.firstLineMargin);
  return first < 0 ? [0, leading - first] : [Math.min(leading, first), Math.max(leading, first)];
}

function markerOf(block: TextBlock, style: BlockStyle, pass: Pass): Marker | undefined {
  const list = listOf(block, pass.defaults);
  // Leaving before the count means that empty paragraphs and those outside a list use up no
  // number.
  if (!list) return undefined;
  // The first span sets the marker's size, font and fallback colour. The size is already scaled,
  // and list.size is a percentage of it: 10 points at 80 give 8pt.
  const { spanStyle, size } = lookOf(block.spans[0]?.style, pass);
  const font = list.listType === 'bullet' ? list.bulletFont : undefined;
  const domStyle: LetterStyle = {
    fontFamily: familyOf(font ?? spanStyle.fontFamily),
    fontSize: `${(size * (list.size ?? 100)) / 100}pt`,
    fontStyle: 'normal',
    fontWeight: 'normal',
    textTransform: 'none',
    letterSpacing: '0',
  };
  // Bullets move the count on as well, although their text ignores the number.
  const content = markerText(list, pass.count(style.listLevel ?? 0, list.start));
  const { exact, estimated } = widthsIn(domStyle);
  const width = (pass.isEstimate ? estimated : exact)(['', content, '']);
  const [outer, inner] = listMargins(style);
  const fill = list.color || spanStyle.foregroundColor || '#000000';
  // A wide marker pushes the text aside.
  return { content, domStyle, fill, width, indent: Math.max(inner - outer, width) };
}

/** An empty line is as high as the letters before it. */
function looksOf(lines: BrokenLine[], index: number, block: TextBlock, pass: Pass): Look[] {
  // Walks back to the nearest line that has letters and takes just the last of them. If there is
  // none, the first span's look decides, so the result is never empty.
  for (let at = index; at >= 0; at -= 1) {
    const characters = lines[at]?.characters ?? [];
    if (characters.length > 0) return distinct(at === index ? characters : characters.slice(-1));
  }
  return [lookOf(block.spans[0]?.style, pass)];
}

/**
 * Comparing by identity is enough, since lookOf returns the same object for the same style and
 * size.
 */
const distinct = (characters: readonly Character[]): Look[] => [
  ...new Set(characters.map(({ look }) => look)),
];

type Metrics = LineMetrics & { leading: number };

function metricsOf(looks: Look[], scale: number): Metrics {
  // A metric that a style leaves out counts as 0, also where the smallest value is sought.
  const all = (name: keyof Metrics) => looks.map(({ spanStyle }) => spanStyle[name] ?? 0);
  const largest = (name: keyof Metrics) => Math.max(...all(name)) * scale;
  return {
    ascent: largest('ascent'),
    descent: largest('descent'),
    leading: largest('leading'),
    underlinePosition: Math.min(...all('underlinePosition')) * scale,
    underlineThickness: largest('underlineThickness'),
  };
}

/** How many times as high as its letters a line is. */
function spacingFactor(style: BlockStyle, height: number, scale: number): number {
  const { lineSpacingRule = 'single', lineSpacing = 0 } = style;
  // Some of the rules below divide by the height, so letters without any must be caught first.
  if (height === 0) return 1;
  switch (lineSpacingRule) {
    case 'singlePt5':
      return 1.5;
    case 'double':
      return 2;
    case 'atLeast':
      return Math.max(height, lineSpacing * scale) / height;
    case 'exactly':
      return toPixels(lineSpacing) / height;
    case 'multiple':
    case 'mulipleTopAligned':
      // Twenty stands for single spacing: 30 gives 1.5.
      return lineSpacing / 20;
    case 'percent':
      return lineSpacing;
    default:
      return 1;
  }
}
