/*
 * Walks through an SVG tree and draws the fills and lines of its shapes on a canvas, all in one
 * colour. Each element passes through `paint`, which keeps the canvas state and the view port for
 * the time after it, and then gets its transform, its clip and its view port in this order before
 * its children or its outline are drawn. A masked element takes a detour over two surfaces of its
 * own, with a new painter for each. The outlines come as segments, which `trace` adds to the
 * current path.
 */
import type { Segment } from '../../../drawing/pathData.ts';
import { BoundingBox } from '../BoundingBox.ts';
import { createSurface, isEmpty, type Surface } from '../surface.ts';
import type { TransMatrix } from '../TransMatrix.ts';
import { outlineOf } from './outlines.ts';
import {
  findDefinition,
  isContainer,
  isDefinition,
  isFilled,
  isShown,
  lineWidthOf,
  numbersIn,
  ownStyle,
  readTransform,
  toPixels,
  type ViewPort,
} from './values.ts';
import { fitViewBox } from './viewBox.ts';

/** What all surfaces of one drawing share. */
export interface Painting {
  /**
   * References are looked up below it, and it is the one `svg` that is neither moved nor clipped.
   */
  root: Element;
  colour: string;
}

/** Paints a drawing in one colour. Each element goes by its own attributes alone. */
export class FlatPainter {
  /**
   * `viewPort` is the size that percentages are taken of. It changes on the way down the tree.
   */
  constructor(
    private readonly painting: Painting,
    private readonly surface: Surface,
    private viewPort: ViewPort,
  ) {}

  /**
   * `isMasked` says that the element's mask is being dealt with already. Without it, `paintMasked`
   * and this method would call each other without end.
   */
  paint(element: Element, isMasked = false): void {
    const { context } = this.surface;
    if (isDefinition(element) || !isShown(element)) return;
    const mask = isMasked ? undefined : ownStyle(element, 'mask');
    // The canvas state does not include the view port, so it is put back by hand. Otherwise what
    // follows a nested `svg` would be measured by the size of that one.
    const { viewPort } = this;
    context.save();
    if (mask) this.paintMasked(element, findDefinition(mask, this.painting.root));
    else this.paintPlain(element);
    context.restore();
    this.viewPort = viewPort;
  }

  private paintPlain(element: Element): void {
    const { context } = this.surface;
    const type = element.localName;
    if (type === 'svg' && element === this.painting.root) {
      // A canvas starts with a miter limit of 10, SVG with 4.
      Object.assign(context, { lineCap: 'butt', lineJoin: 'miter', miterLimit: 4 });
    }
    // The transform comes before the clip, whose outlines are given in the element's own space.
    // The view port comes after it, as it concerns the content alone.
    apply(context, readTransform(element.getAttribute('transform')));
    const clip = ownStyle(element, 'clip-path');
    if (clip) this.clip(findDefinition(clip, this.painting.root));
    if (type === 'svg') this.enterViewPort(element);
    if (type === 'use') this.paintReferred(element);
    else if (isContainer(element)) this.paintChildren(element);
    else this.paintShape(element);
  }

  private paintChildren(element: Element): void {
    for (const child of element.children) this.paint(child);
  }

  private paintShape(element: Element): void {
    const { context } = this.surface;
    const { painting } = this;
    // `paintPlain` has applied the transform to the canvas, and the outline of a picture contains
    // it as well. Unless it is undone once, a picture moved by 10 would land at 20.
    const isPicture = element.localName === 'image';
    const outline = outlineOf(element, this.viewPort);
    if (!outline) return;
    context.fillStyle = painting.colour;
    context.strokeStyle = painting.colour;
    // Saving and restoring leave the current path as it is, so the previous shape would be painted
    // again without this.
    context.beginPath();
    // The box of a picture has been brought to its place already.
    if (isPicture) apply(context, readTransform(element.getAttribute('transform')).invert());
    trace(context, outline);
    // A ring of two outlines that run the same way keeps its hole under `evenodd` only.
    const rule = ownStyle(element, 'fill-rule') === 'evenodd' ? 'evenodd' : 'nonzero';
    if (isFilled(element)) context.fill(rule);
    const lineWidth = lineWidthOf(element, this.viewPort);
    // A canvas ignores a line width of 0 and would draw with the width it had before.
    if (!lineWidth) return;
    context.lineWidth = lineWidth;
    takeLineStyle(element, context);
    context.stroke();
  }

  private enterViewPort(element: Element): void {
    const { context } = this.surface;
    const isRoot = element === this.painting.root;
    // Taken before the view port is replaced: position and size both refer to the surrounding one.
    const { width, height } = this.viewPort;
    const measure = (name: string, whole: number, absent = '0') =>
      toPixels(element.getAttribute(name) ?? absent, whole);
    if (!isRoot) {
      context.translate(measure('x', width), measure('y', height));
      this.viewPort = {
        width: measure('width', width, '100%'),
        height: measure('height', height, '100%'),
      };
      // This precedes the `viewBox`, so the frame is still in the units of the surroundings.
      if (ownStyle(element, 'overflow') !== 'visible') {
        context.beginPath();
        context.rect(0, 0, this.viewPort.width, this.viewPort.height);
        context.clip();
      }
    }
    const [x = 0, y = 0, boxWidth = 0, boxHeight = 0] = numbersIn(element.getAttribute('viewBox'));
    // Without a usable `viewBox`, the units stay those of the view port.
    if (!boxWidth || !boxHeight) return;
    // The surface has one pixel more than the drawing.
    const extra = isRoot ? 1 : 0;
    // A root `viewBox` of 100 by 50 counts as 101 by 51, so it keeps its scale on a view port of
    // 101 by 51.
    const box = { x, y, width: boxWidth + extra, height: boxHeight + extra };
    apply(context, fitViewBox(box, this.viewPort, element.getAttribute('preserveAspectRatio')));
    // From here on percentages are in units of the `viewBox`, without the extra pixel: 50% of a
    // width of 100 is 50.
    this.viewPort = { width: boxWidth, height: boxHeight };
  }

  /** Only what stands before the reference can be meant. */
  private paintReferred(element: Element): void {
    const reference = element.getAttribute('href') ?? element.getAttribute('xlink:href');
    const target = reference && findDefinition(reference, this.painting.root);
    if (!target) return;
    const isBefore = target.compareDocumentPosition(element) & Node.DOCUMENT_POSITION_FOLLOWING;
    // An element around the reference stands before it too, but painting it would lead back here
    // without end.
    if (!isBefore || target.contains(element)) return;
    const { width, height } = this.viewPort;
    const x = toPixels(element.getAttribute('x'), width);
    this.surface.context.translate(x, toPixels(element.getAttribute('y'), height));
    if (target.localName !== 'symbol') {
      this.paint(target);
      return;
    }
    // A `symbol` is entered directly and brings a view port of its own. The `paint` call for the
    // referring element puts the old one back.
    this.enterViewPort(target);
    this.paintChildren(target);
  }

  private clip(definition: Element | undefined): void {
    const { context } = this.surface;
    // All outlines go into one path, which is clipped to once. Clipping to one after the other
    // would leave only what they have in common.
    context.beginPath();
    for (const child of definition?.children ?? []) {
      const outline = outlineOf(child, this.viewPort);
      if (outline) trace(context, outline, readTransform(child.getAttribute('transform')));
    }
    context.clip();
  }

  /** Keeps of the element what lies under the mask's own shapes. */
  private paintMasked(element: Element, mask: Element | undefined): void {
    if (!mask) return;
    const { painting, viewPort } = this;
    // Both surfaces begin at the origin of the present space, so the result goes back to (0, 0)
    // without an offset.
    const { right, bottom } = reachOf(mask, viewPort);
    const layers = [createSurface(right, bottom), createSurface(right, bottom)] as const;
    const [shape, masked] = layers;
    if (isEmpty(masked.canvas)) return;
    // With a single colour, it counts where the mask's shapes are opaque, not how bright they are.
    new FlatPainter(painting, shape, viewPort).paintChildren(mask);
    new FlatPainter(painting, masked, viewPort).paint(element, true);
    // Set only once the element is painted: from now on drawing keeps the existing pixels where
    // the new image is opaque and removes the others.
    masked.context.globalCompositeOperation = 'destination-in';
    masked.context.drawImage(shape.canvas, 0, 0);
    this.surface.context.drawImage(masked.canvas, 0, 0);
  }
}

/**
 * What the element doesn't state keeps the value that the canvas has at this point.
 */
function takeLineStyle(element: Element, context: CanvasRenderingContext2D): void {
  const cap = ownStyle(element, 'stroke-linecap');
  const join = ownStyle(element, 'stroke-linejoin');
  const limit = ownStyle(element, 'stroke-miterlimit');
  if (cap) context.lineCap = cap as CanvasLineCap;
  if (join) context.lineJoin = join as CanvasLineJoin;
  if (limit) context.miterLimit = Number(limit);
}

function reachOf(mask: Element, viewPort: ViewPort): { right: number; bottom: number } {
  const measure = (name: string, whole: number) => toPixels(mask.getAttribute(name), whole);
  const [width, height] = [measure('width', viewPort.width), measure('height', viewPort.height)];
  // With `x` 10 and `width` 50 the mask reaches to 60. Without any size, the outlines of its
  // children decide.
  if (width || height) {
    const right = measure('x', viewPort.width) + width;
    return { right, bottom: measure('y', viewPort.height) + height };
  }
  const box = new BoundingBox();
  for (const child of mask.children) box.addOutline(outlineOf(child, viewPort) ?? []);
  const [, , right, bottom] = box.getBounds();
  return { right: Math.floor(right), bottom: Math.floor(bottom) };
}

/**
 * Starts no path itself, so that several outlines can be gathered in one. The caller has to call
 * `beginPath` first.
 */
function trace(
  context: CanvasRenderingContext2D,
  outline: readonly Segment[],
  matrix?: TransMatrix,
): void {
  context.save();
  if (matrix) apply(context, matrix);
  for (const segment of outline) {
    const { type, x, y } = segment;
    if (type === 'M') context.moveTo(x, y);
    if (type === 'L') context.lineTo(x, y);
    if (type === 'Z') context.closePath();
    if (type === 'Q') context.quadraticCurveTo(segment.x1, segment.y1, x, y);
    if (type === 'C') {
      context.bezierCurveTo(segment.x1, segment.y1, segment.x2, segment.y2, x, y);
    }
  }
  // Takes back the matrix but not the points, which were transformed as they were added.
  context.restore();
}

/** On top of the transforms in force. */
export function apply(
  context: CanvasRenderingContext2D,
  { a, b, c, d, tx, ty }: TransMatrix,
): void {
  // `b` and `c` change places: here `b` is the share of y in the new x, which a canvas expects as
  // its third value.
  context.transform(a, c, b, d, tx, ty);
}
