import type {
  BlockStyle,
  Fill,
  FlowDirection,
  RichTextTemplate,
  SpanStyle,
  TextItem,
  TextRun,
  TriggerRecord,
} from '../../src/course-data/index.ts';
import { ascent, naturalHeight } from './fonts.ts';
import type { Extras, Place, StageObject } from './stageObject.ts';
import { plainText, type Span, type TextStyle } from './textLayout.ts';
import { textObject } from './textObject.ts';

/** A piece of text with something of its own. */
interface RichSpan extends Span {
  /** Anything that the data can say of a span, such as `fontIsUnderline`. */
  extras?: SpanStyle;
}

type Paragraph = BlockStyle & { text: string | (string | RichSpan)[] };

export interface RichText extends Place {
  /** With variables, such as "%@score% points", and HTML for bold and italics in their values. */
  paragraphs: Paragraph[];
  style: TextStyle;
  valign?: 'top' | 'center' | 'bottom';
  /** What its links do, by their ids. */
  links?: Record<string, TriggerRecord['actions']>;
  extras?: Extras;
}

const LINK_FILL: Fill = {
  type: 'linear',
  rotation: 0,
  colors: [{ kind: 'color', rgb: '0xFFE9B8', alpha: 100, stop: 0 }],
};

/** A text that follows variables. The player lays it out as it is set here, and makes it fit. */
export function richText(options: RichText): StageObject {
  const { paragraphs, style, valign = 'top', links = {}, extras = {} } = options;
  const vartext: RichTextTemplate = {
    direction: 'horizontal',
    defaultBlockStyle: {
      flowDirection: 'leftToRight',
      justification: 'left',
      lineSpacingRule: 'percent',
      lineSpacing: (style.size * style.lineHeight) / naturalHeight(style.font, style.size),
      baseSpanStyle: spanStyle(style),
    },
    blocks: paragraphs.map(({ text, ...block }) => ({
      style: block,
      spans: (typeof text === 'string' ? [text] : text).map((span) => toSpan(span, style)),
      // They are found once the variables have their paths.
      runs: [],
    })),
  };
  const linkdata = Object.keys(links).map((id) => ({ id, fill: LINK_FILL }));
  const altText = paragraphs.map(({ text }) => plainText(text)).join('\n');
  const linkEvents = Object.entries(links).map(([triggerid, actions]) => ({
    kind: 'onlinkrelease' as const,
    triggerid,
    actions,
  }));
  const events = [...linkEvents, ...(extras.events ?? [])];
  const content = { type: 'richvartext', valign, vartext, linkdata } as const;
  return textObject(options, content, altText, { ...extras, events });
}

function toSpan(span: string | RichSpan, base: TextStyle) {
  if (typeof span === 'string') return { text: span };
  const { text, style, link, extras } = span;
  const linkStyle = link && { linkId: link, linkColor: style?.colour ?? base.colour };
  return {
    text,
    style: { ...(style && spanStyle({ ...base, ...style })), ...linkStyle, ...extras },
  };
}

/** The data give sizes in points and the font's own measures in pixels. */
function spanStyle({ font, size, colour }: TextStyle): SpanStyle {
  const above = ascent(font, size);
  return {
    fontFamily: font.family,
    fontSize: size * 0.75,
    foregroundColor: colour,
    ascent: above,
    descent: naturalHeight(font, size) - above,
    leading: 0,
    underlinePosition: -size * 0.12,
    underlineThickness: size * 0.06,
    xHeight: size * 0.5,
  };
}

/** Finds which way each stretch of a published text runs. */
export function withRuns(item: TextItem): TextItem {
  if (item.type !== 'richvartext') return item;
  const { blocks, defaultBlockStyle } = item.vartext;
  const directed = blocks.map((block) => ({
    ...block,
    runs: runsOf(
      block.spans.map(({ text }) => text).join(''),
      block.style?.flowDirection ?? defaultBlockStyle.flowDirection ?? 'leftToRight',
    ),
  }));
  return { ...item, vartext: { ...item.vartext, blocks: directed } };
}

/** What runs against the paragraph, with the blanks between its words. */
const AGAINST: Record<FlowDirection, RegExp> = {
  leftToRight: /[\u0590-\u07ff]+(?:[^\p{L}\p{N}%]+[\u0590-\u07ff]+)*/gu,
  rightToLeft: /%[^%^\s]+%|[a-z\d]+(?:[^\p{L}\p{N}%]+[a-z\d]+)*/giu,
};

function runsOf(text: string, flowDirection: FlowDirection): TextRun[] {
  const runs: TextRun[] = [];
  const opposite = flowDirection === 'leftToRight' ? 'rightToLeft' : 'leftToRight';
  let idx = 0;
  const add = (end: number, direction: FlowDirection): void => {
    if (end > idx) runs.push({ idx, len: end - idx, flowDirection: direction, cursive: false });
    idx = end;
  };
  for (const { index, 0: stretch } of text.matchAll(AGAINST[flowDirection])) {
    add(index, flowDirection);
    add(index + stretch.length, opposite);
  }
  add(text.length, flowDirection);
  return runs;
}
