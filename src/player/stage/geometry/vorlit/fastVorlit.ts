import { BoundingBox } from '../BoundingBox.ts';
import { createSurface } from '../surface.ts';
import { FlatPainter } from './FlatPainter.ts';
import { outlineOf } from './outlines.ts';
import {
  isContainer,
  isDefinition,
  isFilled,
  isShown,
  lineWidthOf,
  toPixels,
  type ViewPort,
} from './values.ts';

export interface FlatDrawing {
  /** The geometry of the whole drawing. */
  bb: BoundingBox;
  /** The widest line that is painted. */
  sw: number;
  /** Without it, the drawing is a text or nothing but a place. */
  isPainted: boolean;
  /**
   * Paints the drawing: at the first call, and then gives the same picture. It has the drawing's
   * size at scale 1, and a pixel more.
   */
  getCanvas(): HTMLCanvasElement;
}

interface Options {
  /** The one colour of all that is painted, whatever the drawing is filled with. */
  col: string;
  /** The drawing's pixels for one of the picture's. */
  winScale?: number;
}

/** Finds out what an SVG drawing covers. */
export function fastVorlit(svg: Element | string, { col, winScale = 1 }: Options): FlatDrawing {
  const root = typeof svg === 'string' ? parse(svg) : svg;
  const measure = (side: 'width' | 'height') => toPixels(root.getAttribute(side), 0) / winScale;
  const [width, height] = [measure('width'), measure('height')];
  const viewPort = { width: Math.floor(width + 1), height: Math.floor(height + 1) };
  const drawing: Geometry = { bb: new BoundingBox(), sw: 0, isPainted: false };
  collect(root, viewPort, drawing);
  if (Number.isNaN(drawing.bb.left) && width && height) {
    drawing.bb.addPoint(0, 0);
    drawing.bb.addPoint(width, height);
  }
  let canvas: HTMLCanvasElement | undefined;
  const paint = (): HTMLCanvasElement => {
    const surface = createSurface(viewPort.width, viewPort.height);
    new FlatPainter({ root, colour: col }, surface, viewPort).paint(root);
    return surface.canvas;
  };
  return {
    ...drawing,
    getCanvas() {
      canvas ??= paint();
      return canvas;
    },
  };
}

const parse = (text: string): Element =>
  new DOMParser().parseFromString(text.trim(), 'image/svg+xml').documentElement;

type Geometry = Pick<FlatDrawing, 'bb' | 'sw' | 'isPainted'>;

/** The geometry counts in definitions too, and without any transform but a picture's. */
function collect(element: Element, viewPort: ViewPort, drawing: Geometry, isInSight = true): void {
  const isSeen = isInSight && isShown(element) && !isDefinition(element);
  const outline = outlineOf(element, viewPort);
  if (outline) drawing.bb.addOutline(outline);
  if (isSeen && outline) {
    const lineWidth = lineWidthOf(element, viewPort);
    drawing.sw = Math.max(drawing.sw, lineWidth);
    drawing.isPainted ||= lineWidth > 0 || isFilled(element);
  }
  if (!isContainer(element)) return;
  for (const child of element.children) collect(child, viewPort, drawing, isSeen);
}
