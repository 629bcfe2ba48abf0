import type { Tabbable } from './Tabbable.ts';

/** The places of frame controls in the tab order. The search panel counts its items anew. */
export const tabIndices = Object.freeze({
  SKIP: 0,
  LIGHTBOX_CLOSE: 1,
  SUBMIT_ALL: 2,
  PREV: 3,
  NEXT: 4,
  SUBMIT: 5,
  FINISH: 6,
  SIDEBAR: 10,

  SEARCH_RESULTS_TREE_MODE: 0,
  SEARCH_INPUT: 1,
  SEARCH_SUBMIT: 2,
  SEARCH_FILTER: 3,
  SEARCH_NOTES: 4,
  SEARCH_TEXT: 5,
  SEARCH_RESULTS_LIST_MODE: 6,
  SEARCH_CLEAR: 17,

  TIME: 39,
  TOP_TAB_LEFT: 30,
  TOP_TAB_RIGHT: 40,
  VOLUME: 50,
  CAPTIONS: 55,
  PLAYBACK_PLAY: 60,
  PLAYBACK_PROGRESS: 65,
  PLAYBACK_RESET: 70,
});

/** By tab position: the element that stands there now, for frame items whose element changes. */
export const dynamicTabEls: Record<number, Tabbable | undefined> = {};
