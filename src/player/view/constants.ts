/** Milliseconds. */
export const ANIMATION_DURATION = 300;
/**
 * Milliseconds too; `tappedClass` takes `button-tapped` off again after this time.
 */
export const MOBILE_ANIMATION_DURATION = 260;
