import type { Detection } from './detect.ts';
import { MOBILE_UI_SIZE } from './uiSizes.ts';

/** On mobile devices the captions stand between the slide and the bottom bar. */
export const positionCaptionsBy = (detection: Detection) => (captions: HTMLElement) => {
  const isPortrait = detection.orientation === 'portrait';
  captions.classList.toggle('caption--centered', isPortrait);
  captions.style.top = isPortrait ? `${topBelowSlide(captions)}px` : 'auto';
};

function topBelowSlide(captions: HTMLElement): number {
  const slide = document.querySelector('.slide-container');
  const slideBottom = slide?.getBoundingClientRect().bottom ?? 0;
  const barTop = window.innerHeight - MOBILE_UI_SIZE;
  const middle = (slideBottom + barTop) / 2;
  const overflow = Math.max(0, middle + captions.offsetHeight / 2 - barTop);
  return middle - overflow;
}
