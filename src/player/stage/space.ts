import { detection } from '../device/detection.ts';
import { MOBILE_UI_SIZE } from '../device/uiSizes.ts';
import type { Size } from './fit.ts';
import type { SlideContainerView } from './SlideContainerView.tsx';

/** The space that the page leaves for the slide of the main window. */
export function slideArea(container: HTMLElement | undefined): Size | undefined {
  const parent = container?.parentElement;
  if (!parent) return undefined;
  const { offsetWidth: width, offsetHeight: height } = parent;
  const mainWindow = parent.parentElement;
  const isMain = parent.classList.contains('main-window-slide-container');
  // Without controls below, the slide has the whole window.
  if (isMain && mainWindow && !mainWindow.querySelector('.controls')) {
    return { width, height: mainWindow.offsetHeight };
  }
  return { width, height };
}

/** The window around the slide, and how much of it a bar of the frame takes. */
export function wrapperSize({ props, thumbView }: SlideContainerView): [window: Size, bar: number] {
  const { clientWidth, clientHeight } = document.body;
  const { width, height } = props.getWrapperDimensions?.() ?? {
    width: clientWidth,
    height: clientHeight,
  };
  const isResumePrompt = props.windowType?.() === 'resume-prompt-slide';
  const hasBar = props.hasUi && !thumbView && !isResumePrompt;
  return [{ width, height: height * detection.heightScalar }, hasBar ? MOBILE_UI_SIZE : 0];
}
