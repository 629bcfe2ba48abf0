/*
 * Describes an object's slide by id and size, and lets a caller follow where it lies. The inverse
 * of the object's matrix undoes the object's placement, and is told anew when the properties of a
 * slide object among those visited change.
 */
import type { SlideObject } from '../../course/objects/SlideObject.ts';
import type { SlideBehind } from '../../drawing/draw.ts';
import { transformHelper } from '../geometry/transformHelper.ts';
import type { SlideObjectView } from './SlideObjectView.tsx';

/** The slide as it lies under an object, wherever that stands and however it is turned. */
export function slideBehind(object: SlideObjectView): SlideBehind {
  const slide = object.props.model.getSlide();
  return {
    id: slide.id,
    width: slide.get('width'),
    height: slide.get('height'),
    follow(tell) {
      const update = () => {
        tell(transformHelper.getRelativeMatrix(object).invert().toCssTransform(true));
      };
      const moving: SlideObject['playerProps'][] = [];
      object.props.model.forEachAncestor((ancestor) => {
        const { isSlideObject, playerProps } = ancestor as SlideObject;
        if (isSlideObject) moving.push(playerProps);
      }, true);
      for (const place of moving) place.on('change', update);
      // The listeners report only changes, so the first position is told here.
      update();
      return () => {
        for (const place of moving) place.off('change', update);
      };
    },
  };
}
