import type { ImageEntry, PathLibrary } from '../../course-data/index.ts';
import { BaseModel } from '../base/BaseModel.ts';
import { backtick, nameOf, throwError } from '../base/errorManager.ts';
import { parseParams } from '../base/utils.ts';
import type { TextLib } from '../course/TextLib.ts';
import { resolveDataUrl } from '../device/courseFiles.ts';
import type { ComponentChildren } from '../view/view.ts';
import { decorateAdornables } from './adornableHelper.ts';
import { applySlideBackground } from './backgroundHelper.ts';
import { ensureIdsAreUnique } from './idHelper.ts';
import { applyImagelib } from './imageHelper.ts';
import { applyImagePatterns } from './patternHelper.ts';
import { translateOddWidths } from './strokeHelper.ts';
import { createSvg, type DrawingView } from './svgBuilder.ts';
import { type DrawingBounds, getFullSvgConfig, type NodeConfig, svgPrefix } from './svgUtils.ts';
import { applyTextLib } from './textHelper.ts';

/** Which drawing, and what the drawn object adds to it. */
export interface Drawing {
  libId: string;
  commandsetId: number | string;
  bounds: DrawingBounds;
  imagelib?: readonly ImageEntry[];
  textLib?: TextLib;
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
 * nodes. An object's drawing is a copy of such a tree, completed with the object's own pictures
 * and texts.
 */
class SvgManager extends BaseModel<Record<string, PathLibrary>> {
  override initialize(): void {
    this.url = () => resolveDataUrl(fileName());
  }

  /** A copy, for the caller to change. What the library lacks is reported and empty. */
  getDrawing(libId: string, key: string, model?: object): NodeConfig {
    const library = this.get(libId);
    const drawing = library?.[key as keyof PathLibrary];
    if (drawing) return copy(drawing);
    const missing = library ? `path id ${backtick(key)}` : `library ${backtick(libId)}`;
    const owner = model ? ` for ${nameOf(model)}` : '';
    report(`tried calling for an undefined ${missing}${owner}`);
    return { nodeType: 'g' };
  }

  /** Draws a slide object as it looks in its present state. */
  getSvgFromData(model: DrawnModel, view: DrawingView): ComponentChildren {
    const drawing: Drawing = {
      libId: model.getPathLib(),
      commandsetId: model.commandsetId(),
      bounds: model.getBounds(),
      imagelib: model.get('imagelib') as Drawing['imagelib'],
      textLib: model.get('textLib') as Drawing['textLib'],
    };
    return this.getSvgNode(drawing, view);
  }

  getSvgNode(drawing: Drawing, view: DrawingView): ComponentChildren {
    const { libId, commandsetId, bounds, imagelib, textLib } = drawing;
    const { winScale = 1, model } = view.props;
    const content = this.getDrawing(libId, svgPrefix(commandsetId), model as object | undefined);
    let tree = getFullSvgConfig(content, bounds, commandsetId, winScale);
    tree = ensureIdsAreUnique(tree);
    tree = decorateAdornables(tree);
    if (imagelib) {
      // Patterns are fitted to pictures that know their own size.
      tree = applyImagelib(tree, imagelib);
      tree = applyImagePatterns(tree, imagelib, bounds);
    }
    tree = translateOddWidths(tree);
    tree = applySlideBackground(tree, drawing, view);
    if (textLib?.length) tree = applyTextLib(tree, textLib);
    return createSvg(tree, winScale, view);
  }
}

function fileName(): string {
  const { svgfilename = '' } = parseParams();
  // The name comes with the page's address: it may choose a file of the data folder, no other.
  return /^[\w-]+(\.[\w-]+)*$/.test(svgfilename) ? svgfilename : 'paths';
}

/** Drawings are plain data. This is several times faster than by way of JSON text. */
function copy<T>(value: T): T {
  if (typeof value !== 'object' || value === null) return value;
  if (Array.isArray(value)) return value.map(copy) as T;
  const result: Record<string, unknown> = {};
  for (const name in value) result[name] = copy(value[name]);
  return result as T;
}

export const svgManager = new SvgManager({ id: 'paths' });
