/**
 * Lays text out as the published course holds it: broken into lines, with a place for every
 * character, so that it looks the same in every browser.
 */

import type { PathNode } from '../../src/course-data/index.ts';
import { CourseFault } from './courseFault.ts';
import { ascent, type FontFace, measure, naturalHeight, widthOf } from './fonts.ts';

export interface TextStyle {
  font: FontFace;
  /** Pixels. */
  size: number;
  /** "#RRGGBB". */
  colour: string;
  /** In font sizes, from baseline to baseline. */
  lineHeight: number;
}

/** A piece of text with something of its own. */
export interface Span {
  text: string;
  style?: Partial<TextStyle>;
  /** The piece is a link: the id that its triggers name. */
  link?: string;
}

/** Plain text, or a list of pieces. Line breaks begin a new paragraph. */
export type Text = string | (string | Span)[];

export interface TextBox {
  width: number;
  height: number;
  align?: 'left' | 'center' | 'right';
  valign?: 'top' | 'center' | 'bottom';
  /** Pixels from every edge, or from the left and right edges and from the top and bottom ones. */
  padding?: number | [sides: number, ends: number];
}

export interface Laid {
  drawing: PathNode;
  /** Pixels, without padding. */
  height: number;
  links: { id: string; x: number; y: number; width: number; height: number }[];
}

export const plainText = (text: Text): string =>
  typeof text === 'string'
    ? text
    : text.map((span) => (typeof span === 'string' ? span : span.text)).join('');

export function layOut(text: Text, style: TextStyle, box: TextBox): Laid {
  const { align = 'left', valign = 'top', padding = 0 } = box;
  const [sides, ends] = typeof padding === 'number' ? [padding, padding] : padding;
  const room = box.width - 2 * sides;
  const lines = paragraphs(piecesOf(text, style)).flatMap((pieces) => breakLines(pieces, room));
  const lineHeight = style.size * style.lineHeight;
  const height = lines.length * lineHeight;

  const free = box.height - 2 * ends - height;
  if (free < -0.5) {
    throw new CourseFault(`the text "${plainText(text)}" is ${Math.ceil(-free)} pixels too high`);
  }
  const top = ends + free * { top: 0, center: 0.5, bottom: 1 }[valign];
  // Half of the space that the line height adds stands above the letters.
  const firstBaseline =
    top + (lineHeight - naturalHeight(style.font, style.size)) / 2 + ascent(style.font, style.size);

  const children: PathNode[] = [];
  const links: Laid['links'] = [];
  lines.forEach((line, index) => {
    let x = sides + (room - lineWidth(line)) * { left: 0, center: 0.5, right: 1 }[align];
    for (const piece of line) {
      const { positions, width } = measurePiece(piece);
      children.push(textNode(piece, positions, x, firstBaseline + index * lineHeight));
      if (piece.link) {
        links.push({ id: piece.link, x, y: top + index * lineHeight, width, height: lineHeight });
      }
      x += width;
    }
  });
  return { drawing: { nodeType: 'g', children }, height, links };
}

/** Pixels that a text needs in a box of this width. */
export function heightOf(text: Text, style: TextStyle, width: number): number {
  const { height } = layOut(text, style, { width, height: Number.POSITIVE_INFINITY });
  // Where lines stand closer than the font asks, the last one still reaches below itself.
  const overhang = (naturalHeight(style.font, style.size) - style.size * style.lineHeight) / 2;
  return Math.ceil(height + Math.max(0, overhang));
}

interface Piece {
  text: string;
  style: TextStyle;
  link?: string;
}

function piecesOf(text: Text, style: TextStyle): Piece[] {
  const spans = typeof text === 'string' ? [text] : text;
  return spans.map((span) =>
    typeof span === 'string'
      ? { text: span, style }
      : { text: span.text, style: { ...style, ...span.style }, link: span.link },
  );
}

function paragraphs(pieces: Piece[]): Piece[][] {
  const found: Piece[][] = [[]];
  for (const piece of pieces) {
    piece.text.split('\n').forEach((text, index) => {
      if (index > 0) found.push([]);
      if (text) found.at(-1)?.push({ ...piece, text });
    });
  }
  return found;
}

/** Fills each line with as many words as fit. A word may change its style on the way. */
function breakLines(paragraph: Piece[], room: number): Piece[][] {
  const words: Piece[][] = [[]];
  for (const piece of paragraph) {
    for (const text of piece.text.match(/ +|[^ ]+/g) ?? []) {
      words.at(-1)?.push({ ...piece, text });
      if (text.startsWith(' ')) words.push([]);
    }
  }

  const lines: Piece[][] = [[]];
  for (const word of words) {
    const line = lines.at(-1) ?? [];
    const longer = join([...line, ...word]);
    if (line.length > 0 && lineWidth(withoutLastBlank(longer)) > room) lines.push(join(word));
    else lines[lines.length - 1] = longer;
  }
  return lines.map(withoutLastBlank);
}

/** Neighbours of one style become one piece again, so that kerning knows both sides. */
function join(pieces: Piece[]): Piece[] {
  const joined: Piece[] = [];
  for (const piece of pieces) {
    const last = joined.at(-1);
    if (last && last.style === piece.style && last.link === piece.link) {
      joined[joined.length - 1] = { ...last, text: last.text + piece.text };
    } else {
      joined.push(piece);
    }
  }
  return joined;
}

function withoutLastBlank(line: Piece[]): Piece[] {
  const last = line.at(-1);
  return last ? [...line.slice(0, -1), { ...last, text: last.text.trimEnd() }] : line;
}

const measurePiece = ({ text, style }: Piece) => measure(text, style.font, style.size);

const lineWidth = (line: Piece[]) =>
  line.reduce((width, { text, style }) => width + widthOf(text, style.font, style.size), 0);

function textNode(piece: Piece, positions: number[], x: number, baseline: number): PathNode {
  const { font, size, colour } = piece.style;
  return {
    nodeType: 'text',
    'font-family': font.family,
    'font-size': `${size}px`,
    fill: colour,
    'fill-opacity': 1,
    children: [
      {
        nodeType: 'tspan',
        x: positions.map((position) => round(x + position)).join(' '),
        y: round(baseline),
        children: [piece.text],
      },
    ],
  };
}

const round = (pixels: number) => Math.round(pixels * 100) / 100;
