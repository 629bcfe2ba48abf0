/*
 * Looks up the mask when the view mounts and marks both models. From then on clip runs after
 * mounting, after each update and with each tween step of either model. It brings the corners of
 * the mask into the object's own frame and sets them as the CSS clip of its element; without a
 * mask it does nothing.
 */
import { mixin } from '../../base/mixer.ts';
import type { SlideObject } from '../../course/objects/SlideObject.ts';
import { TransMatrix, type ViewProps } from '../geometry/TransMatrix.ts';
import type { SlideObjectView } from './SlideObjectView.tsx';

/** Clips an object to the box of another one, while either of them moves too. */
export const shapeMaskable = mixin<Self>({
  willMount() {
    const { model } = this.props;
    this.shapeMask = model.getShapeMask();
    if (!this.shapeMask) return;
    this.shapeMask.isShapeMask = true;
    model.isShapeMasked = true;
    for (const either of [this.shapeMask, model])
      this.listenTo(either, 'tween:update', () => clip(this));
  },

  didMount() {
    clip(this);
  },

  didUpdate() {
    clip(this);
  },
});

interface Self extends SlideObjectView {
  shapeMask?: SlideObject;
}

function clip({ el, shapeMask, props: { model, winScale } }: Self): void {
  if (!el || !shapeMask) return;
  const toObject = matrixOf(model).invert().append(matrixOf(shapeMask));
  const topLeft = toObject.transformPoint(0, 0);
  const bottomRight = toObject.transformPoint(shapeMask.prop('width'), shapeMask.prop('height'));
  // CSS wants top, right, bottom, left. Corners at (20, 10) and (120, 60) with a scale of 2 give
  // rect(20px,240px,120px,40px).
  const edges = [topLeft.y, bottomRight.x, bottomRight.y, topLeft.x];
  el.style.clip = `rect(${edges.map((edge) => `${edge * winScale}px`).join(',')})`;
}

/** From the object's own frame to that of its container. */
function matrixOf(model: SlideObject): TransMatrix {
  const view = model.currView as SlideObjectView | null | undefined;
  const place = model.getPlayerPropsRaw() as unknown as ViewProps;
  if (view?.tweenedConfig) {
    const { rotateXPos: x, rotateYPos: y } = place;
    // Moves the origin to the pivot for the tween's matrix and back afterwards.
    return new TransMatrix().translate(x, y).append(view.tweenedConfig.matrix).translate(-x, -y);
  }
  // The properties hold percentages: 150 becomes 1.5.
  return new TransMatrix().adjustByViewProps({
    ...place,
    ScaleX: place.ScaleX / 100,
    ScaleY: place.ScaleY / 100,
  });
}
