import { throwError } from '../../../base/errorManager.ts';
import { uniqueId } from '../../../base/uniqueId.ts';
import type { Point } from '../../../base/utils.ts';
import type { MaskConfig } from '../../../course/animations/animationConfig.ts';
import { createElement } from '../../../drawing/svgUtils.ts';
import { setAttributes } from '../../../view/dom/nodes.ts';
import { maskBox } from './MaskBox.ts';
import { type MaskShape, maskShapes } from './maskShapes.ts';

/** What a mask is laid over. Slide pixels and degrees. */
export interface MaskPlace {
  /** The object's box as the slide sees it, from the object's own corner. */
  bounds: { left: number; top: number; right: number; bottom: number };
  globalRotation: number;
  regPoint: Point;
  /** Where the clipped element begins. */
  offset: Point;
}

/** The bounds may cut through pixels at their edges. */
const EDGE = 2;
/** Data without a shape; some browsers ignore a path that has none at all. */
const NOTHING = 'M0 0';

const report = throwError('Mask');

/** A clip path that changes with the progress of an entrance or exit. */
export class Mask {
  readonly maskId = uniqueId('mask-');
  private readonly node = createElement('svg');
  private readonly clipPath = createElement('clipPath');
  private readonly clipShape = createElement('path');
  private readonly shape: MaskShape;

  constructor({ maskType, maskProps }: MaskConfig, place: MaskPlace) {
    const { left, top, right, bottom } = place.bounds;
    const box = maskBox(right - left + EDGE, bottom - top + EDGE, maskProps);
    const isKnown = Object.hasOwn(maskShapes, maskType);
    if (!isKnown) report('create', `no mask \`${maskType}\`, drawn as \`split\``);
    this.shape = maskShapes[isKnown ? (maskType as keyof typeof maskShapes) : 'split'](box);

    // It stays square to the slide over a turned object.
    const { regPoint, offset, globalRotation } = place;
    const toElement = `translate(${left - offset.x} ${top - offset.y})`;
    const upright = `rotate(${-globalRotation} ${regPoint.x - left} ${regPoint.y - top})`;
    setAttributes(this.clipShape, {
      'clip-rule': 'evenodd',
      transform: `${toElement} ${upright}`,
    });
    this.clipPath.id = this.maskId;
    this.clipPath.append(this.clipShape);
    this.node.append(this.clipPath);
    document.getElementById('mask-library')?.append(this.node);
  }

  /** `final` and `now`: where the object will be and is. */
  animate(progress: number, final: Point, now: Point): void {
    this.clipShape.setAttribute('d', this.shape(progress, final, now) || NOTHING);
  }

  /** Window pixels for a slide pixel. */
  setScale(winScale: number): void {
    this.clipPath.setAttribute('transform', `scale(${winScale})`);
  }

  destroy(): void {
    this.node.remove();
  }
}
