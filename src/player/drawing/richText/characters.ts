import type { TextBlock, TextRun } from '../../../course-data/index.ts';
import { type Look, lookOf, type Sight } from './look.ts';
import type { Joined } from './widths.ts';

/** What stands in a line as one: a character with the marks on it. */
export interface Character {
  content: string;
  /** Pixels, with the space between letters that follows. */
  width: number;
  look: Look;
  isRtl: boolean;
  /** Lets a line end after it, and may itself hang over the end. */
  isWhitespace: boolean;
  /** A line break of the text. It is laid out as a blank. */
  isNewLine: boolean;
  /** The next character begins a line. */
  endsLine: boolean;
}

export const widthOf = (characters: readonly Character[]): number =>
  characters.reduce((sum, { width }) => sum + width, 0);

const WHITESPACE = /^[ \u00a0\u1680\u180e\u2000-\u200b\u202f\u205f\u3000\ufeff]/;
const NO_NEIGHBOUR = '\u200b';

/** Measures the characters of a paragraph. */
export function charactersOf(
  { spans, runs }: TextBlock,
  sight: Sight,
  isEstimate: boolean,
): Character[] {
  const characters: Character[] = [];
  let position = 0;
  let runIndex = 0;
  for (const { text, style } of spans) {
    const own = lookOf(style, sight);
    // Letters that join stand as close as their font has them.
    const joining = lookOf(style, sight, true);
    const points = [...text];
    points.forEach((point, index) => {
      while (isPast(position, runs[runIndex])) runIndex += 1;
      position += point.length;
      const run = runs[runIndex];
      const look = run?.cursive ? joining : own;
      const isNewLine = point === '\r' || point === '\n';
      const isWhitespace = isNewLine || WHITESPACE.test(point);
      const content = isNewLine ? ' ' : point;
      const isJoined = run?.cursive && !isWhitespace;
      const joined = isJoined ? withNeighbours(points, index) : alone(content);
      const width = isEstimate ? look.widths.estimated(joined) : look.widths.exact(joined);

      const last = characters.at(-1);
      if (width === 0 && !isWhitespace && last && !last.endsLine) {
        last.content += point;
        return;
      }
      characters.push({
        content,
        width: width + look.spacing,
        look,
        isRtl: run?.flowDirection === 'rightToLeft',
        isWhitespace,
        isNewLine,
        endsLine: isNewLine && endsLine(points, index),
      });
    });
  }
  return characters;
}

const isPast = (position: number, run?: TextRun): boolean =>
  run !== undefined && position >= run.idx + run.len;

const alone = (content: string): Joined => ['', content, ''];

/** The shape of a letter that joins depends on those beside it. */
const withNeighbours = (points: readonly string[], index: number): Joined => [
  neighbour(points[index - 1]),
  points[index] ?? '',
  neighbour(points[index + 1]),
];

const neighbour = (point = ' '): string => (/\s/.test(point) ? NO_NEIGHBOUR : point);

/** "\r\n" is one break, and a "\n" at the end of a span is none. */
function endsLine(points: readonly string[], index: number): boolean {
  if (points[index] === '\r') return points[index + 1] !== '\n';
  if (points[index - 1] === '\r') return true;
  let before = index - 1;
  while (before >= 0 && WHITESPACE.test(points[before] as string)) before -= 1;
  return points[before] !== '\r' && index < points.length - 1;
}
