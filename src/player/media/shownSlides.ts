import type { Observable } from '../base/Observable.ts';

/** A slide, as far as its music is concerned. */
export interface ShownSlide {
  absoluteId: string | null;
  isMessageSlide(): boolean;
  get(name: 'globalAudioId'): string | undefined;
  getBaseLayer(): { timeline(): SlideTime };
}

export interface SlideTime extends Observable {
  isPlaying(): boolean;
}

export interface ShownWindows {
  /** From the bottom up: the main window is the first. */
  getWindows(): readonly { getCurrentSlide(): ShownSlide | undefined }[];
}

/** It has a sound behind it. Messages leave alone what plays. */
export const hasTune = (slide: ShownSlide): boolean =>
  Boolean(slide.get('globalAudioId')) && !slide.isMessageSlide();

/** The slides on screen, that of the top window last. */
export const shownSlides = (windows: ShownWindows): ShownSlide[] =>
  windows.getWindows().flatMap((window) => window.getCurrentSlide() ?? []);
