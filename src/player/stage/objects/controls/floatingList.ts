import type { BaseView } from '../../../view/BaseView.ts';
import { transformHelper } from '../../geometry/transformHelper.ts';

const byId = (id: string): HTMLElement => document.getElementById(id) as HTMLElement;

/** From the object's upper edge to the player's edges. */
interface Room {
  above: number;
  below: number;
}

/** Slide pixels between the list and the player's edge. */
const MARGIN = 4;

/**
 * Where a list opens whose box stands so, and how high it may be when the player ends before it does.
 * It lies behind the box, too. All in slide pixels.
 */
export function placeList(
  { above, below }: Room,
  heights: { box: number; row: number; all: number },
): { opensUpwards: boolean; maxHeight?: number } {
  const { box, row, all } = heights;
  const opensUpwards = below < box + row + MARGIN && above + box > below;
  const room = opensUpwards ? above + box : below;
  return { opensUpwards, maxHeight: all + row > room ? room - MARGIN : undefined };
}

/**
 * Moves an element of a slide object above the whole player, where nothing clips it, and places it
 * where the object is. Answers how much room there is, in the element's own pixels.
 */
export function liftAbove(element: HTMLElement, object: BaseView, winScale: number): Room {
  const top = byId('app-top-container');
  const metrics = transformHelper.getSlideMetrics(object);
  const { x, y } = transformHelper.localPtToGlobal(object, 0, 0, metrics);
  const corner = top.getBoundingClientRect();
  // A pinched slide, or one in a message window, is larger or smaller than it was drawn.
  const scale = metrics.scaleX / winScale;
  const left = x - scrollX - corner.left;
  const down = y - scrollY - corner.top;
  element.style.transform = `translate(${left}px, ${down}px) scale(${scale})`;
  if (element.parentElement !== top) moveTo(top, element);
  // Keeps the presses that close the list from what lies below.
  byId('app-top-overlay').style.display = 'block';
  const player = byId('presentation').getBoundingClientRect();
  const edge = y - scrollY;
  return { above: (edge - player.top) / scale, below: (player.bottom - edge) / scale };
}

export function putBack(element: HTMLElement, home: HTMLElement): void {
  element.style.transform = '';
  moveTo(home, element);
  byId('app-top-overlay').style.display = '';
}

/** Browsers take the focus from what is moved. */
function moveTo(place: HTMLElement, element: HTMLElement): void {
  const focused = element.contains(document.activeElement) ? document.activeElement : undefined;
  place.append(element);
  (focused as HTMLElement | undefined)?.focus();
}
