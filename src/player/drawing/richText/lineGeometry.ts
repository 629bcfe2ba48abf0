import type { BlockStyle } from '../../../course-data/index.ts';
import { shallowEqual } from '../../base/utils.ts';
import { type Character, widthOf } from './characters.ts';
import { type Decorated, type Decorations, decorate, type LineMetrics } from './decorations.ts';
import type { Look } from './look.ts';
import type { LetterStyle } from './ruler.ts';
import { RIGHT_TO_LEFT } from './scripts.ts';

/** A line that has been broken, and where it may stand. All measures are pixels. */
export interface LineRecord extends LineMetrics {
  /** In the order in which they are read. */
  characters: readonly Character[];
  marker?: Marker;
  justification: BlockStyle['justification'];
  /** The paragraph runs from right to left. */
  isRtl: boolean;
  /** Some of the paragraph runs the other way. */
  isBiDi: boolean;
  /** The paragraph's last. */
  isLast: boolean;
  width: number;
  marginLeft: number;
}

/** What marks an item of a list. */
export interface Marker {
  content: string;
  domStyle: LetterStyle;
  fill: string;
  width: number;
  /** From where the marker begins to where the text does. */
  indent: number;
}

/** Letters that look the same and are drawn as one, around their middle. */
export interface Segment {
  content: string;
  x: number;
  y: number;
  isRtl: boolean;
  domStyle: LetterStyle;
  fill: string;
  hasShadow: boolean;
  /** Pixels that each blank is wider than the font has it. */
  wordSpacing: number;
}

/** A line that can be drawn. All that is in it is measured from the start of its baseline. */
export interface TextLine extends Decorations {
  segments: Segment[];
}

/** Whether the two lines would be drawn alike. */
export function isSameLine(
  { characters, marker, ...place }: LineRecord,
  { characters: others, marker: otherMarker, ...otherPlace }: LineRecord,
): boolean {
  return (
    characters.length === others.length &&
    characters.every((character, index) => isSameCharacter(character, others[index])) &&
    marker?.content === otherMarker?.content &&
    marker?.width === otherMarker?.width &&
    shallowEqual(place, otherPlace)
  );
}

const isSameCharacter = (one: Character, other?: Character): boolean =>
  one.content === other?.content && one.look === other.look && one.isRtl === other.isRtl;

export type Measure = (text: string, style: LetterStyle) => number;

/** Aligns a line, puts its parts in the order in which they are seen, and paints behind them. */
export function placeLine(line: LineRecord, measure: Measure): TextLine {
  const { characters, isRtl, marker } = line;
  const end = endOfText(characters);
  const stretches = stretchesOf(line, end).flatMap((each) => piecesOf(each, isJustified(line)));
  // As a whole, letters may stand closer than one by one.
  for (const each of stretches) each.width = measure(each.content, each.look.domStyle);
  // Blanks at the end hang over the margin, and so does the space after the last letter.
  let hanging = widthOf(characters.slice(end)) + (characters[end - 1]?.look.spacing ?? 0);
  let free = line.width - sumOf(stretches) + hanging;

  if (isJustified(line)) {
    const blanks = characters.slice(0, end).filter(isBlank).length;
    const wordSpacing = blanks > 0 ? free / blanks : 0;
    for (const stretch of stretches) widen(stretch, wordSpacing);
    hanging += wordSpacing * characters.slice(end).filter(isBlank).length;
    if (blanks > 0) free = 0;
  }

  const left = line.marginLeft + free * alignment(line) - (isRtl ? hanging : 0);
  let x = left;
  const seen = inDisplayOrder(stretches, isRtl);
  for (const stretch of seen) {
    stretch.x = x;
    x += stretch.width;
  }
  const segments = stretches.map(toSegment);
  if (marker) segments.unshift(placeMarker(marker, isRtl, isRtl ? x : left));
  return { segments, ...decorate(seen, line) };
}

/** A segment on its way to its place. */
interface Stretch extends Decorated {
  characters: Character[];
  content: string;
  isRtl: boolean;
  wordSpacing: number;
}

/** The index after the last character that is seen. */
function endOfText(characters: readonly Character[]): number {
  let end = characters.length;
  while (end > 0 && characters[end - 1]?.isWhitespace) end -= 1;
  return end;
}

function stretchesOf({ characters, ...line }: LineRecord, end: number): Stretch[] {
  const stretches: Stretch[] = [];
  characters.forEach((character, index) => {
    const { look, isNewLine, content } = character;
    // Blanks at the end stand where the line ends, whatever they follow.
    const isRtl = index < end ? character.isRtl : line.isRtl;
    const last = stretches.at(-1);
    if (last?.look === look && last.isRtl === isRtl && last.isNewLine === isNewLine) {
      last.content += content;
      last.characters.push(character);
    } else {
      const place = { x: 0, y: elevationOf(look, line.ascent), width: 0, wordSpacing: 0 };
      stretches.push({ characters: [character], content, look, isRtl, isNewLine, ...place });
    }
  });
  return stretches;
}

/**
 * Of a justified text Safari widens only the blanks between two words, so others stand alone. Once
 * words or letters are spaced, it shows those of a text that runs from right to left in the wrong
 * order, so each stands alone there. Letters that run the other way, and numbers, hold together.
 */
function piecesOf(stretch: Stretch, isJustified: boolean): Stretch[] {
  const { characters, isRtl, look } = stretch;
  const isSpaced = isRtl && look.spacing !== 0;
  if (!isSpaced && !isJustified) return [stretch];
  if (isRtl && characters.some(({ content }) => LETTER.test(content) && !isHebrew(content)))
    return [stretch];
  const isInWord = (place: number): boolean => {
    const character = characters[place];
    return character !== undefined && !isBlank(character);
  };
  const isGap = (place: number): boolean =>
    !isInWord(place) && (isRtl || !isInWord(place - 1) || !isInWord(place + 1));
  const pieces: Character[][] = [];
  characters.forEach((character, index) => {
    const before = characters[index - 1];
    const isApart =
      !before ||
      isGap(index - 1) !== isGap(index) ||
      (isSpaced && [before, character].some(({ content }) => isHebrew(content)));
    if (isApart) pieces.push([]);
    pieces.at(-1)?.push(character);
  });
  return pieces.map((own) => ({
    ...stretch,
    characters: own,
    content: own.map(({ content }) => content).join(''),
  }));
}

const LETTER = /\p{L}/u;
const isHebrew = (content: string): boolean => RIGHT_TO_LEFT.test(content);

function elevationOf({ spanStyle, size }: Look, ascent: number): number {
  if (spanStyle.elevation === 'subscript') return size / 2;
  return spanStyle.elevation === 'superscript' ? size - ascent : 0;
}

const isJustified = ({ justification, isLast, isBiDi }: LineRecord): boolean =>
  justification === 'justify' && !isLast && !isBiDi;

/** Those that browsers widen. */
const isBlank = ({ content }: Character): boolean => content === ' ' || content === '\u00a0';

function widen(stretch: Stretch, wordSpacing: number): void {
  stretch.wordSpacing = wordSpacing;
  stretch.width += wordSpacing * stretch.characters.filter(isBlank).length;
}

/** The part of the free width that stands on the left. */
function alignment({ justification = 'left', isRtl }: LineRecord): number {
  const part = { left: 0, leading: 0, justify: 0, center: 0.5, right: 1, trailing: 1 }[
    justification
  ];
  return isRtl ? 1 - part : part;
}

/** From left to right. What runs against the line keeps its own order. */
function inDisplayOrder(stretches: readonly Stretch[], isRtl: boolean): Stretch[] {
  const ordered: Stretch[] = [];
  let startOfRun = 0;
  for (const stretch of stretches) {
    if (stretch.isRtl === isRtl) startOfRun = ordered.length + 1;
    ordered.splice(stretch.isRtl === isRtl ? ordered.length : startOfRun, 0, stretch);
  }
  return isRtl ? ordered.reverse() : ordered;
}

const sumOf = (stretches: readonly Stretch[]): number =>
  stretches.reduce((sum, { width }) => sum + width, 0);

const toSegment = ({ look, ...stretch }: Stretch): Segment => ({
  content: stretch.content,
  x: stretch.x + stretch.width / 2,
  y: stretch.y,
  isRtl: stretch.isRtl,
  domStyle: look.domStyle,
  fill: look.fill,
  hasShadow: Boolean(look.spanStyle.shadow),
  wordSpacing: stretch.wordSpacing,
});

/** @param edge Where the text begins. */
function placeMarker({ indent, width, ...marker }: Marker, isRtl: boolean, edge: number): Segment {
  const middle = indent - width / 2;
  const x = isRtl ? edge + middle : edge - middle;
  return { ...marker, x, y: 0, isRtl, hasShadow: false, wordSpacing: 0 };
}
