import { refs } from '../../base/constants.ts';
import { MOBILE_ANIMATION_DURATION } from '../constants.ts';

export type ElementTest = (element: Element) => unknown;

/**
 * The elements around this one that pass the filter, the nearest first. The walk ends at the
 * first element, this one included, that passes the stop test.
 */
export function parentNodesOf(
  element: Element,
  filter: ElementTest = () => true,
  isLast: ElementTest = () => false,
): Element[] {
  const found: Element[] = [];
  let place = element;
  while (!isLast(place) && place.parentElement) {
    place = place.parentElement;
    if (filter(place)) found.push(place);
  }
  return found;
}

/** The element itself or the nearest one around it that passes. */
export function closest(
  element: Element,
  test: ElementTest = () => true,
  isLast?: ElementTest,
): Element | undefined {
  return test(element) ? element : parentNodesOf(element, test, isLast)[0];
}

export const isNodeOfType = (tag: string, element: Element): boolean =>
  element.tagName?.toLowerCase() === tag.toLowerCase();

export const isInput = (element: Element): boolean =>
  isNodeOfType('input', element) || isNodeOfType('textarea', element);

/**
 * A field gives its text to the course when the focus leaves it. A mouse takes the focus along by
 * itself. A finger does not where the player hears it before the browser makes a click of it.
 */
export function leaveField(): void {
  const { activeElement: field } = document;
  if (field && isInput(field)) (field as HTMLElement).blur();
}

/** An event's target may be the document, which has no classes. */
export const hasClass = (element: Element, name: string): boolean =>
  element.classList?.contains(name) ?? false;

export const isIconNode = (element: Element): boolean => hasClass(element, 'svg-icon-wrapper');
export const isSlideObject = (element: Element): boolean => hasClass(element, 'slide-object');

/** Of the course's window that the element is in. */
export const windowIdOf = (element: Element): string =>
  element.closest('[data-window-id]')?.getAttribute('data-window-id') || refs.FRAME;

export function setAttributes<E extends Element>(element: E, attributes: object): E {
  for (const [name, value] of Object.entries(attributes)) element.setAttribute(name, value);
  return element;
}

/** Lets a button flash under the finger. */
export function tappedClass(element: Element): void {
  element.classList.add('button-tapped');
  setTimeout(() => element.classList.remove('button-tapped'), MOBILE_ANIMATION_DURATION);
}
