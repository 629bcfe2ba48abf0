import { TINY_AUDIO, TINY_VIDEO } from './tinyMedia.ts';

// The values that the player's modules share. Only `player`, `theme` and `dynamicTabEls`
// at the end are written while the player runs.
export { TINY_AUDIO, TINY_VIDEO };

/** The heads and fixed segments of object paths. */
export const refs = Object.freeze({
  PLAYER: '_player',
  FRAME: '_frame',
  PARENT: '_parent',
  CURRENT_SLIDE: '_currentSlide',
  CHILDREN: '_children',
  SELF: '_this',
  CHOICES: 'choices',
  STMTS: 'statements',
  PLAYER_VARS: '_playerVars',
});

export const varTypes = Object.freeze({ STRING: 'string', NUM: 'number', BOOL: 'boolean' });

/** The results of questions, quizzes and the course. */
export const statuses = Object.freeze({
  CORRECT: 'correct',
  INCORRECT: 'incorrect',
  INCOMPLETE: 'incomplete',
  COMPLETE: 'complete',
  NEUTRAL: 'neutral',
  PASSING: 'pass',
  FAILING: 'fail',
});

export const reviewResetTypes = { ALL: 'all', INCORRECTONLY: 'incorrectonly' };

/** The places of frame controls in the tab order. The search panel counts its items anew. */
export const tabIndices = Object.freeze({
  SKIP: 0,
  LIGHTBOX_CLOSE: 1,
  SUBMIT_ALL: 2,
  PREV: 3,
  NEXT: 4,
  SUBMIT: 5,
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

export const math = Object.freeze({
  QUARTER_PI: Math.PI / 4,
  HALF_PI: Math.PI / 2,
  THREE_QUARTER_PI: (Math.PI * 3) / 4,
  TWO_PI: Math.PI * 2,
  TO_RADIANS: Math.PI / 180,
  TO_DEGREES: 180 / Math.PI,
});

/** Key names by key code. */
export const keys: Readonly<Record<number, string>> = Object.freeze({
  8: 'BACKSPACE',
  9: 'TAB',
  13: 'ENTER',
  16: 'SHIFT',
  17: 'CONTROL',
  18: 'ALT',
  20: 'CAPS_LOCK',
  27: 'ESCAPE',
  32: 'SPACE',
  33: 'PAGE_UP',
  34: 'PAGE_DOWN',
  35: 'END',
  36: 'HOME',
  37: 'LEFT',
  38: 'UP',
  39: 'RIGHT',
  40: 'DOWN',
  45: 'INSERT',
  46: 'DELETE',
  112: 'F1',
  113: 'F2',
  114: 'F3',
  115: 'F4',
  116: 'F5',
  117: 'F6',
  118: 'F7',
  119: 'F8',
  120: 'F9',
  121: 'F10',
  122: 'F11',
  123: 'F12',
  124: 'F13',
  125: 'F14',
  126: 'F15',
});

/** How a pointer is held against an object: its drawn shape, its rectangle, its parts. */
export const SVG_HIT = 'svgHit';
export const RECT_HIT = 'rectHit';
export const GROUP_HIT = 'groupHit';
export const SLIDE_HIT = 'slideHit';

export const LINE_BREAK_REGEX = /[\n\r]/;
export const PATH_DELIMITER = '.';
/** Node sets of the vector path library are named by prefix, delimiter and number. */
export const SVG_NODE_PREFIX = 'commandset';
export const NODE_DELIMITER = '-';
/** The member of a model that holds its player properties. */
export const PLAYER_PROPS_KEYPATH = 'playerProps';

const pageFolder = folderOf(globalThis.location?.pathname ?? '');
const dataPathBase = globalThis.globals?.DATA_PATH_BASE ?? '';
/** The base of media files. */
export const PRESENTATION_URL = dataPathBase + pageFolder;
/** The base of data files. */
export const PRESENTATION_DATA_URL = `${pageFolder}${dataPathBase}/html5/data/js`;

/** Content folders, by the kind of output that the frame names. */
export const VESK_CONTENT_URL = 'vesk_content/';
export const TRIVVET_URL = 'quiz_content/';
export const CORVANE_URL = 'presentation_content/';

/** A fraction of the full volume. */
export const DEFAULT_VOLUME = 0.8;

/** Milliseconds. */
export const DESKTOP_LOADER_DELAY = 200;
export const ANIMATION_DURATION = 300;
export const MOBILE_ANIMATION_DURATION = 260;

/** Pixels that the frame takes from a slide's height. */
export const UNIFIED_PORTRAIT_UI_SIZE = 65;
export const UNIFIED_LIGHTBOX_UI_SIZE = 50;
export const MOBILE_UI_SIZE = 58;
export const DOUBLE_MOBILE_UI_SIZE = 2 * MOBILE_UI_SIZE;

/** Window sizes in pixels below which the frame's controls change. */
export const MOBILE_WIDTH_MIN = 320;
export const MOBILE_OXBY_PHONE_LARGE = 380;
export const MOBILE_OXBY_PHONE_MEDIUM = 375;
export const MOBILE_MIN_LANDSCAPE_FULL = 314;
export const MOBILE_MIN_LANDSCAPE = 250;

export const MOBILE_FONT = 'Open Sans Full';

export const XMLNS = 'http://www.w3.org/2000/svg';
export const XMLNS_XLINK = 'http://www.w3.org/1999/xlink';
export const XMLNS_XML = 'http://www.w3.org/XML/1998/namespace';

/** What the frame's data say of the whole player. */
export const player: { OUTPUT_TYPE?: string; IS_CHROMELESS?: boolean } = {};

/** Values that the theme settles once it is drawn. */
export const theme: { COMMON_PADDING?: number; brandingHighlight?: string } = {};

export function setThemeConstant<K extends keyof typeof theme>(
  name: K,
  value: (typeof theme)[K],
): void {
  theme[name] = value;
}

/** By tab position: the element that stands there now, for frame items whose element changes. */
export const dynamicTabEls: Record<number, unknown> = {};

/** The folder of a page's path, without a slash at its end. */
function folderOf(path: string): string {
  return path.split(/\/+/).slice(0, -1).join('/');
}
