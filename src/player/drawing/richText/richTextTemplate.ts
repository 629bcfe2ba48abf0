import type {
  BlockStyle,
  FlowDirection,
  RichTextTemplate,
  TextBlock,
  TextRun,
  TextSpan,
} from '../../../course-data/index.ts';
import { parseTemplate, splitTemplateOnTokens, type TextTemplate } from '../variableTextHelper.ts';
import { JOINING, RIGHT_TO_LEFT } from './scripts.ts';
import { readMarkup } from './valueMarkup.ts';

/** A rich text whose values can be filled in, again and again. */
export interface FillableText {
  fill(): RichTextTemplate;
  /** Tells of every change that can alter the text, until the returned function is called. */
  addListeners(callback: () => void): () => void;
}

/** A stretch of a paragraph that runs in one direction. */
interface Piece {
  spans(): TextSpan[];
  /** What is known of the direction beforehand. Otherwise the value decides. */
  run?: Pick<TextRun, 'flowDirection' | 'cursive'>;
}

/** @param context Where references such as `_this.$Text` are seen from. */
export function prepareTemplate(template: RichTextTemplate, context: unknown): FillableText {
  // A value that stands in several places is followed once.
  const values = new Map<string, TextTemplate>();
  const templateOf = (reference: string): TextTemplate => {
    const value = values.get(reference) ?? parseTemplate(reference);
    values.set(reference, value);
    return value;
  };

  const blocks = (template.blocks ?? [])
    .filter(({ runs }) => runs?.length)
    .map((block) => ({ style: block.style, pieces: piecesOf(block, templateOf, context) }));
  const defaultBlockStyle = Object.assign({ baseSpanStyle: {} }, template.defaultBlockStyle);
  return {
    fill: () => ({ ...template, defaultBlockStyle, blocks: blocks.map(fillBlock) }),
    addListeners(callback) {
      const endings = [...values.values()].map((value) => value.addListeners(context, callback));
      return () => {
        for (const end of endings) end();
      };
    },
  };
}

function piecesOf(
  { spans, runs }: TextBlock,
  templateOf: (reference: string) => TextTemplate,
  context: unknown,
): Piece[] {
  let offset = 0;
  return spans.flatMap(({ text, style }) =>
    splitTemplateOnTokens(text).flatMap((piece = '') => {
      const start = offset;
      offset += piece.length;
      const value = templateOf(piece);
      if (!value.hasVars) return plainPieces(piece, start, runs, style);
      const read = () => value.updateString(context);
      return { spans: remembered(read, (present) => readMarkup(present, style)) };
    }),
  );
}

/** Cuts a text where its direction changes. */
function plainPieces(
  text: string,
  offset: number,
  runs: TextRun[],
  style: TextSpan['style'],
): Piece[] {
  const cuts = runs.map(({ idx }) => idx - offset).filter((cut) => cut > 0 && cut < text.length);
  return [0, ...cuts].map((start, index) => {
    const run = runs.findLast(({ idx }) => idx <= offset + start) ?? runs[0];
    const stretch = text.slice(start, cuts[index]);
    const spans = [{ text: parseTemplate(stretch).updateString(), style }];
    return { spans: () => spans, run };
  });
}

/** The same spans for the same value, so that its line is not drawn anew. */
function remembered(read: () => string, spansOf: (value: string) => TextSpan[]): () => TextSpan[] {
  let value: string | undefined;
  let spans: TextSpan[] = [];
  return () => {
    const next = read();
    if (next !== value) spans = spansOf(next);
    value = next;
    return spans;
  };
}

function fillBlock({ style, pieces }: { style?: BlockStyle; pieces: Piece[] }): TextBlock {
  const block: TextBlock = { style, spans: [], runs: [] };
  let idx = 0;
  for (const piece of pieces) {
    const spans = piece.spans();
    const text = spans.map((span) => span.text).join('');
    if (!text) continue;
    block.spans.push(...spans);
    block.runs.push({
      idx,
      len: text.length,
      ...(piece.run ? directionOf(piece.run) : read(text)),
    });
    idx += text.length;
  }
  return block;
}

const directionOf = ({ flowDirection, cursive }: Pick<TextRun, 'flowDirection' | 'cursive'>) => ({
  flowDirection,
  cursive,
});

const read = (text: string): { flowDirection: FlowDirection; cursive: boolean } => ({
  flowDirection: RIGHT_TO_LEFT.test(text) ? 'rightToLeft' : 'leftToRight',
  cursive: JOINING.test(text),
});
