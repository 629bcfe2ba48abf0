/*
 * Works out the rectangle that a zoomed slide may fill, from the page's size, its orientation and
 * the kind of frame around it.
 */
import { detection } from '../../device/detection.ts';
import {
  MOBILE_UI_SIZE,
  UNIFIED_LIGHTBOX_UI_SIZE,
  UNIFIED_PORTRAIT_UI_SIZE,
} from '../../device/uiSizes.ts';
import type { PinchContainer } from './PinchZoom.ts';

interface Area {
  left: number;
  top: number;
  width: number;
  height: number;
}

/** What the frame leaves of the page for a slide that is zoomed. */
export function zoomArea({ el, props: { lightboxed } }: PinchContainer): Area {
  // Without that element, the sizes are reckoned from an empty rectangle.
  const page = document.getElementById('preso')?.getBoundingClientRect() ?? new DOMRect();
  const { width, height } = page;
  const isPortrait = detection.orientation === 'portrait';
  if (detection.isClassic) {
    return {
      left: 0,
      top: 0,
      width: width - (isPortrait ? 0 : MOBILE_UI_SIZE),
      height: height - (isPortrait ? MOBILE_UI_SIZE : 0),
    };
  }
  // Here the slide's surroundings are measured as they stand, instead of subtracting bars from the
  // page.
  if (detection.isTablet && !lightboxed) return el?.parentElement?.getBoundingClientRect() ?? page;
  const left = isPortrait ? 0 : MOBILE_UI_SIZE;
  const portraitTop = lightboxed ? UNIFIED_LIGHTBOX_UI_SIZE : UNIFIED_PORTRAIT_UI_SIZE;
  const top = isPortrait ? portraitTop : 0;
  const controls = !isPortrait && lightboxed ? UNIFIED_LIGHTBOX_UI_SIZE : 0;
  // What is kept free at the left or top is kept free opposite as well. A lightbox in landscape
  // loses one more strip of its height.
  return { left, top, width: width - 2 * left, height: height - 2 * top - controls };
}
