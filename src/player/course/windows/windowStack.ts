import { refs } from '../../base/constants.ts';
import type { Slide } from '../slide/Slide.ts';
import type { SlideWindow } from './SlideWindow.ts';

/** From the bottom up. The main window is the first, unless a slide above has sent for it. */
let windows: SlideWindow[] = [];

/** The windows that are open, one over the other. */
export const windowStack = {
  /** As the learner sees them: the main window never covers another. */
  getWindows: (): readonly SlideWindow[] => {
    const main = windowStack.getMainWindow();
    return [...windows].sort((a, b) => Number(b === main) - Number(a === main));
  },
  getCurrentWindow: (): SlideWindow | undefined => windows.at(-1),
  getCurrentWindowId: (): string | undefined => windows.at(-1)?.getId(),
  getMainWindow: (): SlideWindow | undefined => windowStack.findWindowById(refs.FRAME),
  getCurrentWindowSlide: (): Slide | undefined => windows.at(-1)?.getCurrentSlide(),
  isLightBoxActive: (): boolean => windowStack.getCurrentWindow() !== windowStack.getMainWindow(),

  findWindowById(id?: string): SlideWindow | undefined {
    if (!id || id === '_current') return windowStack.getCurrentWindow();
    return windows.find((window) => window.getId() === id);
  },

  /** A window below the top one shows the slide too. */
  isMultiWindowSlide(slide: Slide): boolean {
    return windows
      .slice(0, -1)
      .some((window) => window.getCurrentSlide()?.absoluteId === slide.absoluteId);
  },

  /** A window is about to show it. */
  isExpected: (slide: Slide): boolean => windows.some(({ coming }) => coming?.slide === slide),

  /** Puts a window on top. */
  addWindow(window: SlideWindow): void {
    windowStack.removeWindow(window);
    windows.push(window);
  },

  removeWindow(window: SlideWindow): void {
    windows = windows.filter((present) => present !== window);
  },

  clear(): void {
    windows = [];
  },
};
