import { fix } from '../base/utils.ts';

export interface Size {
  width: number;
  height: number;
}

/** Where the slide stands in its window, in window pixels, and how large it is drawn. */
export interface SlidePlace {
  xOff: number;
  yOff: number;
  scale: number;
  /** A transform origin. */
  origin?: string;
}

/** Up to this difference between the shapes of slide and area, the slide fills the area. */
const ASPECT_TOLERANCE = 0.02;

/** The page centres the slide; one that is wider than its area moves to the left. */
export function fitDesktop(slide: Size, area: Size): SlidePlace {
  const factors = [area.width / slide.width, area.height / slide.height];
  const difference = Math.abs(slide.width / slide.height - area.width / area.height);
  const choose = difference > ASPECT_TOLERANCE ? Math.min : Math.max;
  const scale = fix(choose(...factors));
  const middle = (available: number, authored: number) =>
    available > authored ? '50%' : `${fix(authored / 2, 2)}px`;
  return {
    xOff: Math.min(0, (area.width - slide.width * scale) / 2),
    yOff: 0,
    scale,
    origin: `${middle(area.width, slide.width)} ${middle(area.height, slide.height)}`,
  };
}

/** In the middle of the window, less the bar that the frame lays along its shorter side. */
export function fitMobile(slide: Size, window: Size, barSize: number): SlidePlace {
  const isLandscape = window.width >= window.height;
  const width = window.width - (isLandscape ? barSize : 0);
  const height = window.height - (isLandscape ? 0 : barSize);
  const scale = Math.min(width / slide.width, height / slide.height);
  return {
    xOff: Math.round((width - slide.width * scale) / 2),
    yOff: Math.round((height - slide.height * scale) / 2),
    scale: fix(scale, 4),
  };
}
