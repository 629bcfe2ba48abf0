import { throwError } from '../../base/errorManager.ts';
import type { BaseView } from '../BaseView.ts';
import { type Box, boxAround, boxOnSlide } from './boxPlacement.ts';
import { asView, elementOf, innardOf, type Tabbable } from './Tabbable.ts';

/** What is framed of a view, by the name of its innard or its own. Others are framed whole. */
const FRAMED: Record<string, string> = {
  VectorSlideObject: 'svg g',
  ImageSlideObject: 'img',
  VideoSlideObject: '.video-slide-object',
  // In a narrow window only its dot is left.
  PlaybackProgress: 'input',
};

const OFFSETS: Record<string, Partial<Box>> = {
  PlaybackProgress: { left: -4, width: 8 },
};

const report = throwError('tabFocusBox');
/** The last item that lacked what is to be framed. */
let incomplete: Tabbable | undefined;

const SELF_STYLED = [
  '.search-clear > *',
  '.lightbox-close-btn',
  '.popup-pane > p',
  '.try-again button',
  '.search-input-element',
].join();

/** Where the frame goes, and the element that it is placed in. */
export interface Place {
  holder: Element;
  box: Box;
}

/** Nothing for an item that is out of sight, or shows its focus by itself. */
export function findPlace(item: Tabbable): Place | undefined {
  const element = showsFocusItself(item) ? undefined : framedElement(item);
  const rect = element && visiblePart(element);
  if (!rect) return undefined;

  const offset = { left: 0, top: 0, width: 0, height: 0, ...OFFSETS[item.displayName ?? ''] };
  const slide = outermostSlide(element);
  const holder = slide
    ? slide.querySelector('.slide-top-container-main')
    : document.getElementById('app-top-container');
  if (!holder) return undefined;
  if (!slide) return { holder, box: boxAround(rect, holder.getBoundingClientRect(), offset) };

  const slideRect = slide.getBoundingClientRect();
  // A message window shrinks as a whole on a small page, and the frame in it does so too.
  const scale = slideRect.width / slide.offsetWidth || 1;
  return { holder, box: boxOnSlide(unscaled(rect, scale), unscaled(slideRect, scale), offset) };
}

/** What can be seen of an element in a box that scrolls, or in a sidebar that closes. */
function visiblePart(element: Element): Box | undefined {
  let { left, top, right, bottom } = element.getBoundingClientRect();
  for (let around = element.parentElement; around; around = around.parentElement) {
    if (getComputedStyle(around).overflow === 'visible') continue;
    const view = around.getBoundingClientRect();
    [left, right] = [Math.max(left, view.left), Math.min(right, view.right)];
    [top, bottom] = [Math.max(top, view.top), Math.min(bottom, view.bottom)];
  }
  const [width, height] = [right - left, bottom - top];
  return width > 0 && height > 0 ? { left, top, width, height } : undefined;
}

/** The box as it is before it is drawn at the scale. */
const unscaled = ({ left, top, width, height }: Box, scale: number): Box => ({
  left: left / scale,
  top: top / scale,
  width: width / scale,
  height: height / scale,
});

function framedElement(item: Tabbable): Element | undefined {
  const root = elementOf(item);
  const name = innardOf(item)?.displayName ?? item.displayName ?? '';
  if (name === 'ResourcesList') return root?.parentElement ?? undefined;
  const selector = FRAMED[name];
  if (!root || !selector) return root;
  const element = root.querySelector(selector) ?? undefined;
  // Once, although the frame looks for it again whenever something moves.
  if (!element && item !== incomplete) {
    incomplete = item;
    report('framedElement', `invalid focus rule selector: ${selector}`);
  }
  return element;
}

/** An object that the learner can move along a track. */
type Slideable = BaseView & { decorators?: { slideable?: unknown } };

function showsFocusItself(item: Tabbable): boolean {
  const view = asView(item) as Slideable | undefined;
  if (!view) return elementOf(item)?.matches(SELF_STYLED) ?? false;
  const isTextField = innardOf(item)?.displayName === 'TextInputSlideObject';
  const isSlider = Boolean(view.decorators?.slideable);
  // The entry that the arrows have reached stands out.
  const isMenu = view.displayName === 'SearchResults';
  const isTerm = view.el?.classList.contains('glossary-child') === true;
  return isTextField || isSlider || isMenu || isTerm;
}

/** The slide in a slide frame lies in another one. */
function outermostSlide(element: Element): HTMLElement | null {
  const slide = element.closest<HTMLElement>('.slide');
  const outer = slide?.parentElement && outermostSlide(slide.parentElement);
  return outer ?? slide;
}
