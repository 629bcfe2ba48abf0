import { ACTION_KEYS, ARROWS, EDGES, MOVING_KEYS } from './keys.ts';

// What a key does follows also from the element that has the browser's focus.

const TEXT_FIELDS = 'input[type=text], input[type=number], input[type=search], textarea';
const BROWSER_CONTROLS = 'a[href], button, input, select';
const CLICKABLE = 'a[href], button, [role=button], [role=listbox]';
const SET_BY_BROWSER = 'input[type=range], select';
const ANSWERS = '[role=radio], [role=checkbox], [role=listbox]';

export const isTyping = (): boolean => isFocused(TEXT_FIELDS);

/** A slide's text field has handed the key to its triggers, and these have led the focus elsewhere. */
export const hasLeftField = ({ target }: Event): boolean =>
  target !== document.activeElement && (target as Element).matches('.text-input *');

/** The key writes into the field instead of pressing something. */
export const isTyped = (key: string): boolean =>
  isFocused('textarea') || (key === 'SPACE' && isTyping());

/** Arrows and their like are for answers, sliders and lists, and lead to no other slide. */
export const isForSetting = (key: string): boolean =>
  MOVING_KEYS.includes(key) && isFocused(`${ANSWERS}, ${SET_BY_BROWSER}, .volume *`);

/** Enter and Space tick the box, or open and close the list. */
export const isOnBoxOrList = (): boolean => isFocused('[role=checkbox], [role=listbox]');

export const isOnOpenList = (): boolean => isFocused('[role=listbox][aria-expanded=true]');

/** In the bar below the slide. */
export const isOnBar = (): boolean => isFocused('.controls *');

/** The browser's own control acts on the key. */
export function isForControl(key: string): boolean {
  if (ARROWS.includes(key) || EDGES.includes(key)) return isFocused(SET_BY_BROWSER);
  return ACTION_KEYS.includes(key) && isFocused(BROWSER_CONTROLS);
}

/** Clicks what a screen reader has gone on to. False for what is no link, button or list. */
export function clickFocused(): boolean {
  if (!isFocused(CLICKABLE)) return false;
  const element = document.activeElement as HTMLElement;
  // On a slide, it is the object that hears a click without a place.
  (element.closest<HTMLElement>('[data-model-abs-id]') ?? element).click();
  return true;
}

const isFocused = (selector: string): boolean => document.activeElement?.matches(selector) ?? false;
