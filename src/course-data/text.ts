import type { Fill, VectorDrawing } from './colours.ts';

/** A hyperlink of a text. */
export interface TextLink {
  id: string;
  /** Its first colour lights the link. */
  fill: Fill;
  /** Where a laid-out text can be pointed at, in the drawing's pixels. */
  hotareas?: { xPos: number; yPos: number; width: number; height: number }[];
}

interface TextItemBase {
  kind?: 'textdata';
  uniqueId?: string;
  /** The drawing's placeholder names the text by it. */
  id?: string;
  linkId?: string;
  xPos?: number;
  yPos?: number;
  /** Pixels: the box that lines are broken in and fitted to. */
  width?: number;
  height?: number;
  shadowIndex?: number;
  linkdata?: TextLink[];
  /** Template of the accessible text. */
  altText?: string;
}

/** Text laid out in advance: its glyphs stand in the path library. */
export interface VectorText extends TextItemBase {
  type: 'vectortext';
  vectortext: VectorDrawing;
}

/** An HTML fragment with variable references. */
export interface VariableText extends TextItemBase {
  type: 'vartext';
  vartext: string;
  valign?: 'top' | 'center' | 'bottom';
}

/** Rich text with variable references, laid out by the player. */
export interface RichVariableText extends TextItemBase {
  type: 'richvartext';
  vartext: RichTextTemplate;
  valign?: 'top' | 'center' | 'bottom';
}

export type TextItem = VectorText | VariableText | RichVariableText;

export interface RichTextTemplate {
  blocks: TextBlock[];
  /** Any other value exchanges the box's width and height. */
  direction: 'horizontal' | 'vertical';
  defaultBlockStyle: BlockStyle & { baseSpanStyle: SpanStyle; listStyle?: ListStyle };
}

/** A paragraph. Its text is that of its spans; without runs it is left out. */
export interface TextBlock {
  style?: BlockStyle;
  spans: TextSpan[];
  runs: TextRun[];
}

export interface TextSpan {
  text: string;
  style?: SpanStyle;
}

/** A stretch of one writing direction, counted in UTF-16 units of the block's text. */
export interface TextRun {
  idx: number;
  len: number;
  flowDirection: FlowDirection;
  /** Letters join, so they take no letter spacing. */
  cursive?: boolean;
}

export type FlowDirection = 'leftToRight' | 'rightToLeft';

type LineSpacingRule =
  | 'single'
  | 'singlePt5'
  | 'double'
  | 'atLeast'
  | 'exactly'
  | 'multiple'
  | 'mulipleTopAligned'
  | 'percent';

export interface BlockStyle {
  flowDirection?: FlowDirection;
  justification?: 'left' | 'right' | 'center' | 'justify' | 'leading' | 'trailing';
  /** Margins: pixels = value × 16 / 12 × 0.5. */
  leadingMargin?: number;
  firstLineMargin?: number;
  trailingMargin?: number;
  /** Points. */
  spacingBefore?: number;
  /** Points. */
  spacingAfter?: number;
  lineSpacingRule?: LineSpacingRule;
  lineSpacing?: number;
  listLevel?: number;
  listStyle?: ListStyle;
}

export interface ListStyle {
  listType?:
    | 'none'
    | 'bullet'
    | 'listNumberedAsArabic'
    | 'listNumberAsUCRoman'
    | 'listNumberAsLCRoman'
    | 'listNumberAsUCLetter'
    | 'listNumberAsLCLetter';
  listTypeFormat?: 'plain' | 'parentheses' | 'minus' | 'period';
  start?: number;
  /** Character code. */
  bulletChar?: number;
  bulletFont?: string;
  color?: string;
  /** Percent of the first span's font size. */
  size?: number;
}

export interface SpanStyle {
  fontFamily?: string;
  /** Points. */
  fontSize?: number;
  fontIsBold?: boolean;
  fontIsItalic?: boolean;
  fontIsUnderline?: boolean;
  fontIsStrikeout?: boolean;
  foregroundColor?: string;
  linkId?: string;
  linkColor?: string;
  displayCase?: string;
  elevation?: 'normal' | 'subscript' | 'superscript';
  /** Points between letters. */
  spacing?: number;
  backgroundColor?: string;
  /** Any value gives the text a shadow. */
  shadow?: unknown;
  flowDirection?: FlowDirection;
  /** The font's own measures, in pixels. */
  ascent?: number;
  descent?: number;
  leading?: number;
  underlinePosition?: number;
  underlineThickness?: number;
  xHeight?: number;
}
