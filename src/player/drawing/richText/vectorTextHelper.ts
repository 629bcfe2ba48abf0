import type { RichTextTemplate } from '../../../course-data/index.ts';
import {
  isSameLine,
  type LineRecord,
  type Measure,
  placeLine,
  type TextLine,
} from './lineGeometry.ts';
import { createCounter } from './listMarkers.ts';
import { layOutParagraph, type PlacedRecord } from './paragraph.ts';
import { ruler } from './ruler.ts';

/** The box that a text is fitted into. */
export interface TextBox {
  width(): number;
  height(): number;
  valign(): 'top' | 'center' | 'bottom' | undefined;
}

/** A text that can be drawn. All measures are pixels. */
export interface VectorTextLayout {
  textLines: PlacedLine[];
  textHeight: number;
  /** From the top of the box to that of the text. */
  textTop: number;
}

export interface PlacedLine {
  /** What the line was made of. */
  record: LineRecord;
  textLine: TextLine;
  /** From the top of the text to the baseline. */
  y: number;
}

/**
 * Breaks a text into lines, makes it as small as its box asks, and places every line. Lines that
 * look as they did in the last layout are taken from there: they are not measured again, and who
 * has drawn them can keep them.
 */
export function parseVectorText(
  item: TextBox,
  template: RichTextTemplate,
  last?: VectorTextLayout,
): VectorTextLayout {
  const sides = [Math.abs(item.width()), Math.abs(item.height())];
  const [width = 0, height = 0] = template.direction === 'horizontal' ? sides : sides.reverse();
  const stack = fitted(
    (percent, isEstimate) => stackLines(template, width, percent, isEstimate),
    height,
  );
  const part = { top: 0, center: 0.5, bottom: 1 }[item.valign() ?? 'top'];
  return {
    textLines: placeLines(stack.lines, [...(last?.textLines ?? [])]),
    textHeight: stack.height,
    textTop: (height - stack.height) * part,
  };
}

interface Stack {
  lines: PlacedRecord[];
  height: number;
}

function stackLines(
  { blocks, defaultBlockStyle: defaults }: RichTextTemplate,
  width: number,
  percent: number,
  isEstimate: boolean,
): Stack {
  const scale = 1 - percent / 100;
  const pass = {
    defaults,
    base: defaults.baseSpanStyle,
    scale,
    width,
    isEstimate,
    count: createCounter(),
  };
  const stack: Stack = { lines: [], height: 0 };
  for (const block of blocks) {
    const { lines, height } = layOutParagraph(block, pass);
    for (const { line, y } of lines) stack.lines.push({ line, y: stack.height + y });
    stack.height += height;
  }
  return stack;
}

type LayOut<S> = (percent: number, isEstimate: boolean) => S;

/** Percent. Nothing would be left of a text that shrinks by more. */
const MOST = 99;

/**
 * Makes a text smaller until it fits its height, at first by estimated widths. What does not fit in
 * any size keeps its own.
 */
export function fitted<S extends { height: number }>(layOut: LayOut<S>, height: number): S {
  const fits = (stack: S) => Math.floor(stack.height) <= height;
  const authored = layOut(0, false);
  if (fits(authored)) return authored;

  const search = (from: number, isEstimate: boolean): { percent: number; stack: S } | undefined => {
    let step = 16;
    let percent = Math.min(MOST, from + step);
    for (;;) {
      const stack = layOut(percent, isEstimate);
      if (!fits(stack)) {
        if (percent === MOST) return undefined;
        percent = Math.min(MOST, percent + step);
      } else {
        if (step === 1) return { percent, stack };
        step /= 2;
        percent -= step;
      }
    }
  };
  const estimate = search(0, true);
  if (!estimate) return authored;
  const exact = layOut(estimate.percent, false);
  if (fits(exact)) return exact;
  return search(estimate.percent, false)?.stack ?? authored;
}

const measure: Measure = (text, style) => ruler.measure(text, style);

function placeLines(records: PlacedRecord[], last: PlacedLine[]): PlacedLine[] {
  return records.map(({ line: record, y }) => {
    const index = last.findIndex((line) => isSameLine(line.record, record));
    // Each can be taken once, for a line may stand in a text twice.
    const [kept] = index < 0 ? [] : last.splice(index, 1);
    return { record, textLine: kept?.textLine ?? placeLine(record, measure), y };
  });
}
