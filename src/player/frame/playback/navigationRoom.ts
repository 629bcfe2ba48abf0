import type { Orientation } from '../../device/detect.ts';
import {
  MOBILE_MIN_LANDSCAPE,
  MOBILE_MIN_LANDSCAPE_FULL,
  MOBILE_OXBY_PHONE_LARGE,
  MOBILE_OXBY_PHONE_MEDIUM,
  MOBILE_WIDTH_MIN,
} from '../../device/uiSizes.ts';

interface Page {
  innerWidth: number;
  innerHeight: number;
  orientation: Orientation;
  /** The controls stand below the slide, and need no height. */
  isDesktop: boolean;
  /** The course runs in a host app, which has bars of its own. */
  isOxby: boolean;
}

/** What the layout wants in the bar. */
interface Wanted {
  previous?: boolean;
  next?: boolean;
  submit?: boolean;
  seekbar?: boolean;
}

/** On a small page submit and seek bar come first: previous and next give way to them. */
export function hasRoomForBoth(wanted: Wanted, page: Page): boolean {
  const { previous, next, submit, seekbar } = wanted;
  const { innerWidth, innerHeight, orientation, isDesktop, isOxby } = page;
  const count = [previous, next, submit, seekbar].filter(Boolean).length;
  const isUpright = orientation === 'portrait';

  if (isOxby && count >= 3 && innerWidth <= MOBILE_OXBY_PHONE_LARGE && isUpright) return !submit;
  const isSmall = innerWidth < MOBILE_WIDTH_MIN || innerHeight < MOBILE_OXBY_PHONE_MEDIUM;
  if (isOxby && count > 3 && isSmall) return false;
  return isDesktop || !(count === 4 && innerHeight < MOBILE_MIN_LANDSCAPE_FULL && !isUpright);
}

/** Timers stand beside the buttons, and the page is very low. */
export const needsShrinking = (hasTimers: boolean, { innerHeight }: Page): boolean =>
  hasTimers && innerHeight < MOBILE_MIN_LANDSCAPE;
