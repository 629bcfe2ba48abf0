import type { PathLibrary } from '../../course-data/index.ts';
import { BaseModel } from '../base/BaseModel.ts';
import { backtick, nameOf, throwError } from '../base/errorManager.ts';
import { rawParams } from '../base/utils.ts';
import { resolveDataUrl } from '../device/courseFiles.ts';
import { decorateAdornable } from './adornableHelper.ts';
import { applySlideBackground } from './backgroundHelper.ts';
import { type DrawnObject, draw, type Step } from './draw.ts';
import { ensureIdIsUnique } from './idHelper.ts';
import { applyImage } from './imageHelper.ts';
import { applyImagePattern } from './patternHelper.ts';
import { translateOddWidth } from './strokeHelper.ts';
import { type DrawingBounds, getFullSvgConfig, type NodeConfig, svgPrefix } from './svgUtils.ts';
import { renderText } from './textHelper.ts';
import { GLYPH_STEPS } from './vectorText.ts';

/** What each node of an object's drawing goes through, in this order. */
const OBJECT_STEPS: readonly Step[] = [
  ensureIdIsUnique,
  decorateAdornable,
  applyImage,
  applyImagePattern,
  translateOddWidth,
  applySlideBackground,
  renderText,
];

/** Which drawing, and what the drawn object adds to it. */
interface ObjectDrawing extends DrawnObject {
  libId: string;
  commandsetId: number | string;
  bounds: DrawingBounds;
}

/** A slide object, as far as its drawing goes. */
interface DrawnModel {
  get(name: string): unknown;
  getPathLib(): string;
  commandsetId(): number | string;
  getBounds(): DrawingBounds;
}

const report = throwError('SvgManager')('get');

/**
 * The course's path library: every shape, picture frame and laid-out text, as trees of plain
 * nodes. An object is drawn from such a tree, completed with the object's own pictures and texts.
 */
class SvgManager extends BaseModel<Record<string, PathLibrary>> {
  override initialize(): void {
    this.url = () => resolveDataUrl(fileName());
  }

  /** The library's own, not to be changed. What the library lacks is reported and empty. */
  getDrawing(libId: string, key: string, model?: object): NodeConfig {
    const library = this.get(libId);
    const drawing = library?.[key as keyof PathLibrary];
    if (drawing) return drawing;
    const missing = library ? `path id ${backtick(key)}` : `library ${backtick(libId)}`;
    const owner = model ? ` for ${nameOf(model)}` : '';
    report(`tried calling for an undefined ${missing}${owner}`);
    return { nodeType: 'g' };
  }

  /**
   * Draws a slide object as it looks in its present state, into an element of its view. Like each
   * of these, it gives the function that ends the drawing, to be called before the next one.
   */
  getSvgFromData(
    model: DrawnModel,
    element: Element,
    view: Pick<DrawnObject, 'winScale' | 'onLink' | 'isLink' | 'slideBehind'>,
  ): () => void {
    const drawing: ObjectDrawing = {
      ...view,
      model,
      libId: model.getPathLib(),
      commandsetId: model.commandsetId(),
      bounds: model.getBounds(),
      imagelib: model.get('imagelib') as DrawnObject['imagelib'],
      textLib: model.get('textLib') as DrawnObject['textLib'],
    };
    return this.getSvgNode(drawing, element);
  }

  getSvgNode(drawing: ObjectDrawing, element: Element): () => void {
    const { libId, commandsetId, bounds, winScale, textLib, model } = drawing;
    const content = this.getDrawing(libId, svgPrefix(commandsetId), model);
    const box = getFullSvgConfig(content, bounds, commandsetId, winScale);
    const hasPageText = textLib?.some((item) => item.type() === 'vartext');
    const tree = hasPageText
      ? { nodeType: 'div', className: 'textlib-wrapper', children: [box] }
      : box;
    const glyphsOf = (lib: string, id: number) => this.getDrawing(lib, svgPrefix(id), model);
    return draw(tree, element, OBJECT_STEPS, { ...drawing, glyphsOf });
  }

  /** Draws a text that was laid out in advance. */
  drawGlyphs(libId: string, commandsetId: number, element: Element): () => void {
    const glyphs = this.getDrawing(libId, svgPrefix(commandsetId));
    const tree = { nodeType: 'g', children: [glyphs] };
    return draw(tree, element, GLYPH_STEPS, { winScale: 1 });
  }
}

function fileName(): string {
  const { svgfilename = '' } = rawParams();
  // The name comes with the page's address: it may choose a file of the data folder, no other.
  return /^[\w-]+(\.[\w-]+)*$/.test(svgfilename) ? svgfilename : 'paths';
}

export const svgManager = new SvgManager({ id: 'paths' });
