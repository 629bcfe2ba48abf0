/*
 * Turns a zoom from one region of the slide to another into an ordinary animation record with one
 * tween. Each region becomes a scale and a shift of the whole slide, and both run at the same
 * pace.
 */
import type { ActionOf, AnimationRecord } from '../../../course-data/index.ts';
import { fix } from '../../base/utils.ts';

interface Region {
  x: number;
  y: number;
  width: number;
}

interface Size {
  width: number;
  height: number;
}

/** From the region that the slide shows to the next one, each as wide as the slide then. */
export function zoomAnimation(action: ActionOf<'zoompan'>, slide: Size): AnimationRecord {
  const { duration, lastx, lasty, lastwidth, xPos, yPos, width } = action;
  const from = placeOf({ x: lastx, y: lasty, width: lastwidth }, slide);
  const to = placeOf({ x: xPos, y: yPos, width }, slide);
  const pace = { duration, easing: 'cubic', easingdir: 'easein' } as const;
  const scales = { startx: from.scale, starty: from.scale, endx: to.scale, endy: to.scale };
  const scale = { ...pace, path: [scales] };
  const position = { ...pace, path: [{ anchora: from.position, anchorb: to.position }] };
  return { id: 'zoom', duration, tweens: [{ time: 0, scale, position }] };
}

/** The slide grows about its middle. */
function placeOf({ x, y, width }: Region, slide: Size) {
  const zoom = slide.width / width;
  // Growing about the middle pushes the near edge out by half the gain, which is added back before
  // the region's start is subtracted. On a slide 1280 wide, a region at 640 with width 640 has
  // zoom 2 and offset 640 - 1280 = -640.
  const offset = (start: number, length: number) => (length * zoom - length) / 2 - start * zoom;
  return {
    scale: fix(zoom * 100),
    position: { x: offset(x, slide.width), y: offset(y, slide.height) },
  };
}
