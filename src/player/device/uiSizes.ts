/** Pixels that the frame takes from a slide's height. */
export const UNIFIED_PORTRAIT_UI_SIZE = 65;
export const UNIFIED_LIGHTBOX_UI_SIZE = 50;
export const MOBILE_UI_SIZE = 58;
/** Window sizes in pixels below which the frame's controls change. */
export const MOBILE_WIDTH_MIN = 320;
export const MOBILE_OXBY_PHONE_LARGE = 380;
export const MOBILE_OXBY_PHONE_MEDIUM = 375;
export const MOBILE_MIN_LANDSCAPE_FULL = 314;
export const MOBILE_MIN_LANDSCAPE = 250;
