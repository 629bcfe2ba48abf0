import type { SpanStyle } from '../../../course-data/index.ts';
import { ptify, pxify } from '../../base/utils.ts';
import type { LetterStyle } from './ruler.ts';
import { type Widths, widthsIn } from './widths.ts';

/** Points in a text's data, as pixels. */
export const toPixels = (points = 0): number => (points * 16) / 12;

/** Everything that the letters of a span have in common. */
export interface Look {
  /** The author's, with what the whole text has in common. */
  spanStyle: SpanStyle;
  domStyle: LetterStyle;
  fill: string;
  /** Points. */
  size: number;
  /** Pixels after each letter. */
  spacing: number;
  widths: Widths;
}

/** How a text is looked at in one layout. */
export interface Sight {
  /** What all spans of the text have in common. */
  base: SpanStyle;
  /** By which the letters are made smaller, to fit their box. */
  scale: number;
}

/** Each style has one look in each size, so that a line can be told from one that has changed. */
const looks = new WeakMap<SpanStyle, Map<string, Look>>();

export function lookOf(style: SpanStyle | undefined, sight: Sight, isJoining = false): Look {
  const { base, scale } = sight;
  const known = looks.get(style ?? base) ?? new Map<string, Look>();
  looks.set(style ?? base, known);
  const key = `${scale} ${isJoining}`;
  const look = known.get(key) ?? createLook({ ...base, ...style }, scale, isJoining);
  known.set(key, look);
  return look;
}

function createLook(spanStyle: SpanStyle, scale: number, isJoining: boolean): Look {
  const { fontSize = 12, elevation = 'normal', linkId, linkColor, foregroundColor } = spanStyle;
  const fullSize = Math.max(1, fontSize * scale);
  const size = elevation === 'normal' ? fullSize : fullSize * 0.6;
  const spacing = isJoining ? 0 : toPixels(spanStyle.spacing);
  const domStyle: LetterStyle = {
    fontFamily: familyOf(spanStyle.fontFamily),
    fontSize: ptify(size),
    fontStyle: spanStyle.fontIsItalic ? 'italic' : 'normal',
    fontWeight: spanStyle.fontIsBold ? 'bold' : 'normal',
    textTransform: spanStyle.displayCase === 'upper' ? 'uppercase' : 'none',
    letterSpacing: pxify(spacing),
  };
  const fill = (linkId && linkColor) || foregroundColor || '#000000';
  return { spanStyle, domStyle, fill, size, spacing, widths: widthsIn(domStyle) };
}

export const familyOf = (name = ''): string =>
  name ? `"${name.replaceAll('"', '')}", sans-serif` : 'sans-serif';
