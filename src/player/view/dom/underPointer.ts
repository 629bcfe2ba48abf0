import { pointInRect } from '../../base/utils.ts';
import * as dom from './dom.ts';

/** The pointer is known by its place on the page, elements by theirs in the window. */
const place = () => [dom.mouseX - scrollX, dom.mouseY - scrollY] as const;

export const elementUnderPointer = (): Element | null => document.elementFromPoint(...place());

/** Whether the pointer is in the element's box, covered or not. */
export function isUnderPointer(element: Element): boolean {
  const { left, top, right, bottom } = element.getBoundingClientRect();
  const corners = [
    [left, top],
    [right, bottom],
  ] as const;
  return pointInRect(...place(), corners);
}
