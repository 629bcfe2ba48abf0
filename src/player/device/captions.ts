import type { Detection } from './detect.ts';
import { MOBILE_UI_SIZE } from './uiSizes.ts';

/** On a mobile device held upright, the captions stand between the slide and the bottom bar. */
export const positionCaptionsBy = (detection: Detection) => (captions: HTMLElement) => {
  const isPortrait = detection.orientation === 'portrait';
  captions.classList.toggle('caption--centered', isPortrait);
  captions.style.top = isPortrait ? `${topBelowSlide(captions)}px` : 'auto';
};

function topBelowSlide(captions: HTMLElement): number {
  // Under the slide of a lightbox stand its controls.
  const controls = captions.closest('.lightbox')?.querySelector('.option-pane');
  const above = controls ?? document.querySelector('.slide-container');
  const barTop = window.innerHeight - MOBILE_UI_SIZE;
  const middle = ((above?.getBoundingClientRect().bottom ?? 0) + barTop) / 2;
  const overflow = Math.max(0, middle + captions.offsetHeight / 2 - barTop);
  const origin = captions.offsetParent?.getBoundingClientRect().top ?? 0;
  return middle - overflow - origin;
}
