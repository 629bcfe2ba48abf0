/*
 * Clips the element of an animated view to a mask that follows the progress of the animation.
 * Construction measures the view at rest, works out where the animation ends and hides the marker.
 * `show` is then called with the progress and the current matrix, and redraws the clip path and
 * ties it to the element. `remove` has to come last, as it takes the path away and brings the
 * marker back.
 */
import type { Point } from '../../../base/utils.ts';
import type { AnimationConfig, MaskConfig } from '../../../course/animations/animationConfig.ts';
import { buildUrl } from '../../../drawing/svgUtils.ts';
import { bitmapHelper } from '../../geometry/bitmapHelper.ts';
import type { TransMatrix } from '../../geometry/TransMatrix.ts';
import type { SlideObjectView } from '../../objects/SlideObjectView.tsx';
import type { Look } from '../look.ts';
import type { AnimatedView } from '../TweenHelper.ts';
import { pictureAt } from '../tweenedPicture.ts';
import { Mask } from './Mask.ts';

/** A mask on the element of a view, for as long as an animation lasts. */
export class AppliedMask {
  private readonly mask: Mask;
  /** Where the animation leads the object to. */
  private readonly final: Point;
  private readonly marker?: Element;
  private clipped?: HTMLElement;

  constructor(
    private readonly view: AnimatedView,
    config: MaskConfig,
    look: Look,
    animation: AnimationConfig,
  ) {
    const { model } = view.props;
    // A slide or a layer has no such bounds, and its mask covers the full size of its look.
    const bounds = 'isSlideObject' in model ? model.getBounds() : undefined;
    // It decides where the path's coordinates begin: a drawing is clipped from `fullX` and
    // `fullY`, the whole element from its own corner.
    const isDrawing = drawingOf(view) !== undefined;
    this.mask = new Mask(config, {
      bounds: bounds
        ? shapeBounds(view as SlideObjectView, look.globalRotation)
        : { left: 0, top: 0, right: look.size.width, bottom: look.size.height },
      globalRotation: look.globalRotation,
      regPoint: look.regPoint,
      offset: bounds && isDrawing ? { x: bounds.fullX, y: bounds.fullY } : { x: 0, y: 0 },
    });
    // The picture at the full duration, without the learner's turn of a dial, gives the end
    // position. Its origin is compared in `show` with the origin of the current matrix, so both
    // must be the same point of the object.
    const atEnd = pictureAt(animation, { ...look, dial: undefined }, animation.duration);
    this.final = atEnd.matrix.transformPoint(0, 0);
    this.marker = view.el?.querySelector('.marker-animation') ?? undefined;
    this.marker?.classList.add('hidden');
  }

  show(progress: number, matrix: TransMatrix, winScale: number): void {
    this.mask.setScale(winScale);
    this.mask.animate(progress, this.final, matrix.transformPoint(0, 0));
    // The object may have been drawn anew since the last frame.
    const clipped = drawingOf(this.view) ?? this.view.el;
    // The path changes under the same id, so the style needs writing just once for an element.
    if (!clipped || clipped === this.clipped) return;
    this.clipped = clipped;
    Object.assign(clipped.style, { clipPath: buildUrl(this.mask.maskId), willChange: 'contents' });
  }

  remove(): void {
    this.mask.destroy();
    this.marker?.classList.remove('hidden');
    // Nothing has been clipped if no frame was shown.
    if (this.clipped) Object.assign(this.clipped.style, { clipPath: '', willChange: '' });
  }
}

function shapeBounds(view: SlideObjectView, degrees: number) {
  const [left, top, right, bottom] = bitmapHelper.getLocalRotatedBounds(view, degrees);
  return { left, top, right, bottom };
}

/** The object without its marker, where it is one drawing. */
function drawingOf({ el }: AnimatedView): HTMLElement | undefined {
  // Looked up anew at each call, since a redraw can replace the child.
  const first = el?.firstElementChild;
  return first?.classList.contains('slideobject-maskable') ? (first as HTMLElement) : undefined;
}
