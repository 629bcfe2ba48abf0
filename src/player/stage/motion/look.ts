import type { Point } from '../../base/utils.ts';
import type { SlideObject } from '../../course/objects/SlideObject.ts';
import type { Slide } from '../../course/slide/Slide.ts';
import type { SlideLayer } from '../../course/slide/SlideLayer.ts';

/** How something looks without its animation. Slide pixels, degrees and percent. */
export interface Look {
  /** The centre of rotation, from the thing's own corner. */
  regPoint: Point;
  position: Point;
  scale: Point;
  rotation: number;
  /** With that of all it lies in. */
  globalRotation: number;
  size: { width: number; height: number };
  alpha: number;
  /** The learner has turned it about a point of its own. */
  dial?: Point & { turn: number };
}

export interface DialDecorator {
  lastSetRotation?: number;
  rotateXPos: number;
  rotateYPos: number;
}

export function lookOfObject(
  model: SlideObject,
  globalRotation: number,
  dial?: DialDecorator,
): Look {
  const { width, height, xPos, yPos } = model.getCurrentStateMetrics();
  return {
    regPoint: { x: model.rotateXPos(), y: model.rotateYPos() },
    position: { x: model.prop('RawXPos'), y: model.prop('RawYPos') },
    scale: { x: model.prop('ScaleX'), y: model.prop('ScaleY') },
    rotation: model.prop('Rotation'),
    globalRotation,
    size: { width: width - (2 * xPos - 1), height: height - (2 * yPos - 1) },
    alpha: model.prop('Alpha'),
    dial: dial && { turn: dial.lastSetRotation ?? 0, x: dial.rotateXPos, y: dial.rotateYPos },
  };
}

/** A slide or a layer at rest fills the slide's area. */
export function lookOfSlide(model: Slide | SlideLayer): Look {
  const slide = 'isSlide' in model ? model : model.getSlide();
  const size = { width: slide.get('width'), height: slide.get('height') };
  return {
    regPoint: { x: size.width / 2, y: size.height / 2 },
    position: { x: 0, y: 0 },
    scale: { x: 100, y: 100 },
    rotation: 0,
    globalRotation: 0,
    size,
    alpha: 100,
  };
}
