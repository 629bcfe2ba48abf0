import { backtick, throwError } from '../base/errorManager.ts';
import type { TextLibItem } from '../course/variables/TextLibItem.ts';
import type { Drawing, Step } from './draw.ts';
import { drawRichVariableText } from './richText/richVariableText.ts';
import { drawVariableText } from './variableText.ts';
import { drawVectorText } from './vectorText.ts';

/** Where a text stands in its drawing. */
export interface TextPlace {
  originX: number;
  originY: number;
  hasShadow: boolean;
  /** Degrees, about the origin. */
  rotDeg: number;
}

/** Puts a text of the object at the place that the drawing keeps for it. */
export const renderText: Step = (node, drawing) => {
  if (!drawing.textLib?.length || node['data-reference-type'] !== 'text') return node;
  const id = node['data-reference-id'];
  const item = drawing.textLib.get(id);
  if (!item) {
    throwError('textHelper', 'renderText', 'No text lib item with id of', backtick(id));
    return undefined;
  }
  const place: TextPlace = {
    originX: node.x ?? 0,
    originY: node.y ?? 0,
    hasShadow: node['data-shadow'] === true,
    rotDeg: node['data-rotation'] ?? 0,
  };
  const draw = drawText[item.type()];
  // A kind of text that is not known here shows nothing, and its shape stays.
  return draw ? draw(item, place, drawing) : node;
};

const drawText: Partial<
  Record<
    ReturnType<TextLibItem['type']>,
    (item: TextLibItem, place: TextPlace, drawing: Drawing) => Element | undefined
  >
> = {
  vectortext: drawVectorText,
  vartext(item, place, drawing) {
    drawing.pageTexts.push(drawVariableText(item, place, drawing));
    return undefined;
  },
  richvartext: drawRichVariableText,
};
