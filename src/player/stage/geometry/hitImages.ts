import type { SlideObject } from '../../course/objects/SlideObject.ts';
import type { StateGroupSlideObject } from '../../course/objects/StateGroupSlideObject.ts';
import type { SlideObjectView } from '../objects/SlideObjectView.tsx';
import type { BoundingBox, Bounds } from './BoundingBox.ts';
import { buildImage } from './bitmaskHelper.ts';
import { createSurface, type Surface } from './surface.ts';
import { TransMatrix } from './TransMatrix.ts';
import { fastVorlit } from './vorlit/fastVorlit.ts';

/** An object in red, one pixel for a pixel of the slide. */
export interface HitImage {
  getCanvas(): HTMLCanvasElement;
  /** Where the image's corner is in the object's own space. */
  x: number;
  y: number;
}

/** The image of a shape, and how far the shape reaches however it is turned. */
export interface ShapeImage extends HitImage {
  bb: BoundingBox;
  /** The widest line of the drawing: half of it lies outside the geometry. */
  sw: number;
  /** A text, or a place that only waits for the pointer, paints nothing. It counts as its box. */
  isPainted: boolean;
}

/** Of each slide, by object and state. */
const images = new Map<string, Map<string, ShapeImage>>();

/** Each state of an object is read and painted once, until its slide is left. */
export const hitImages = {
  /** Nothing as long as the present state is not drawn. */
  get(view: SlideObjectView): ShapeImage | undefined {
    const { model } = view.props;
    const slideId = model.getSlide().id ?? '';
    const key = `${model.absoluteId}${model.prop('ObjectState')}`;
    const known = images.get(slideId)?.get(key);
    if (known) return known;
    const image = read(view);
    if (!image) return undefined;
    const ofSlide = images.get(slideId) ?? new Map<string, ShapeImage>();
    images.set(slideId, ofSlide.set(key, image));
    return image;
  },

  clear(slideId: string): void {
    images.delete(slideId);
  },
};

function read(view: SlideObjectView): ShapeImage | undefined {
  const { model, winScale } = view.props;
  const drawing = model.getCurrentStateData()?.html5data;
  if (drawing?.mask) {
    const { canvas, bb } = buildImage(drawing.mask, drawing);
    return {
      getCanvas: () => canvas,
      bb,
      x: drawing.xPos,
      y: drawing.yPos,
      sw: 0,
      isPainted: true,
    };
  }
  // Where states take turns, that of the last one is on the page too.
  const svg = view.find<SVGSVGElement>(`svg[data-commandset-id="${model.commandsetId()}"]`);
  if (!svg) return undefined;
  const markup = svg.cloneNode(true) as SVGSVGElement;
  // A reflection refers to the shape that it reflects. It is no part of the shape.
  for (const each of markup.querySelectorAll('[href]')) each.removeAttribute('href');
  const { fullX, fullY } = model.getBounds();
  const flat = fastVorlit(markup, { col: '#ff0000', winScale });
  return { ...flat, x: fullX, y: fullY };
}

/** The parts of a group in one image, which counts each pixel once. */
export function paintGroup(
  [left, top, right, bottom]: Bounds,
  paintParts: (context: Surface['context'], matrix: TransMatrix) => void,
): HitImage {
  const { canvas, context } = createSurface(Math.ceil(right - left), Math.ceil(bottom - top));
  if (canvas.width && canvas.height) paintParts(context, new TransMatrix().translate(-left, -top));
  return { getCanvas: () => canvas, x: left, y: top };
}

/** What stands for a group. What an expanding label opens to is no part of its marker. */
export function partsOf({ props, allRefs }: SlideObjectView): SlideObjectView[] {
  const { model } = props;
  const isLabel =
    model.isKind('stategroup') && (model as StateGroupSlideObject).getIsExpandingLabel();
  const counts = (part: SlideObject) =>
    !isLabel || !part.getClosestAncestorByKind('expandinglabel');
  return allRefs.filter(counts).flatMap(({ currView }) => (currView as SlideObjectView) ?? []);
}
