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

export const ACTION_KEYS = ['ENTER', 'SPACE'];
/**
 * Spelled as in the table above, because pressed keys are recorded under those names.
 */
export const ARROWS = ['LEFT', 'DOWN', 'RIGHT', 'UP'];
export const EDGES = ['HOME', 'END'];
/**
 * Built from the two lists before it, so a name added to either counts here too.
 */
export const MOVING_KEYS = [...ARROWS, ...EDGES, 'PAGE_UP', 'PAGE_DOWN'];
