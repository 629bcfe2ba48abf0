import {
  isDraggableRelated,
  isRotatableRelated,
  isScrollRelated,
  isSlideableRelated,
} from '../../view/dom/slideObjectUtils.ts';

/** One finger on it moves the thing itself, and not the slide. */
export const movesByItself = (element: Element): boolean =>
  isScrollRelated(element) ||
  isDraggableRelated(element) ||
  isRotatableRelated(element) ||
  isSlideableRelated(element);
