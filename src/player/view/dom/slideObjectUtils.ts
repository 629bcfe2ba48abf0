import { detection } from '../../device/detection.ts';
import { closest, type ElementTest, hasClass } from './dom.ts';

// What gestures ask about the element under the pointer before they take over.
const hasName = (name: string) => (element: Element) => hasClass(element, name);

/** The test holds for the element or for one around it. */
const isRelated = (element: Element, test: ElementTest): boolean =>
  closest(element, test) !== undefined;

const isDraggable = hasName('draggable');
export const isDraggableRelated = (element: Element): boolean => isRelated(element, isDraggable);
const isRotatable = hasName('rotatable');
export const isRotatableRelated = (element: Element): boolean => isRelated(element, isRotatable);
export const isSlideableRelated = (element: Element): boolean =>
  isRelated(element, hasName('slideable-parent'));
export const isHiddenRelated = (element: Element): boolean => isRelated(element, hasName('hidden'));
export const isDoubleClickRelated = (element: Element): boolean =>
  isRelated(element, (each) => each.hasAttribute?.('data-double-click'));

const isScrollBar = hasName('scrollarea-scrollbar');

const isScrollable = (element: Element): boolean =>
  hasClass(element, 'is-scrollable') || isScrollBar(element);

const needsToScroll = (element: Element): boolean =>
  element.scrollHeight > (element as HTMLElement).offsetHeight || isScrollBar(element);

/** A scrollable element answers for itself, others for what they lie in. */
export const isScrollRelated = (element: Element): boolean =>
  isScrollable(element)
    ? needsToScroll(element)
    : isRelated(element, (each) => isScrollable(each) && needsToScroll(each));

/** Marks the page on mobile devices while a panel of the menu has nothing to show. */
export function activeMobileMenuItem(
  content: { length: number } | null | undefined,
  className: string,
): void {
  if (detection.isMobile) document.body.classList.toggle(className, !content?.length);
}

export const isMobileSlide = ({ props }: { props: { isMessageWindow?: unknown } }): boolean =>
  detection.isMobileOrTouchableTheme && !props.isMessageWindow;

/** The view of a slide object, as far as the focus goes. */
interface ObjectView {
  props: { model?: { prop?(name: string): unknown } };
  isFocusable(): boolean;
  isVisible(): boolean;
  getFocusTarget(): ObjectView | undefined;
}

interface GroupModel {
  getChildren(): readonly { currView?: unknown }[];
}

interface GroupView {
  props: { model?: unknown; parent?: unknown };
  refs: Record<string, unknown>;
}

/** What to focus when a group is clicked: the group's own view, or the first of its objects. */
export function getGroupFocusTarget(group: GroupView): unknown {
  if (detection.isMobileOrTouchableTheme) return undefined;
  const wrapper = group.props.parent as ObjectView | undefined;
  if (wrapper?.isFocusable()) return wrapper;
  return getChildAtLowestTabIndex(group.props.model as GroupModel, group);
}

/**
 * The view that Tab reaches first among the objects of a group or a layer. It may lie deeper, in a
 * group that takes no focus itself.
 */
export function getChildAtLowestTabIndex(model: GroupModel, group?: GroupView): unknown {
  let first: { target: ObjectView; tabIndex: number } | undefined;
  model.getChildren().forEach((child, index) => {
    const view = (group ? group.refs[`obj${index}`] : child.currView) as ObjectView | undefined;
    const target = view?.getFocusTarget();
    if (!target?.isFocusable() || !target.isVisible()) return;
    const tabIndex = target.props.model?.prop?.('tabIndex') as number;
    if (!first || tabIndex < first.tabIndex) first = { target, tabIndex };
  });
  return first?.target;
}
