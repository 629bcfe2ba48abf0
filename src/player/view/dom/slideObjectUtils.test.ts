// @vitest-environment happy-dom
import { expect, it, vi } from 'vitest';
import {
  activeMobileMenuItem,
  getChildAtLowestTabIndex,
  isDraggableRelated,
  isScrollRelated,
} from './slideObjectUtils.ts';

const find = (selector: string) => document.querySelector(selector) as HTMLElement;

it('lets a scrollable element answer for itself', () => {
  document.body.innerHTML = `
    <div class="scrollarea-scrollbar draggable"><p class="is-scrollable"></p><b></b></div>`;
  // With no height to scroll, the paragraph answers no, although the scroll bar around it would
  // answer yes.
  vi.spyOn(find('p'), 'scrollHeight', 'get').mockReturnValue(0);
  expect(isScrollRelated(find('p'))).toBe(false);
  expect(isScrollRelated(find('b'))).toBe(true);
  expect(isDraggableRelated(find('b'))).toBe(true);
  expect(isDraggableRelated(document.body)).toBe(false);
});

it('finds the object that Tab reaches first among those that can be seen', () => {
  const child = (tabIndex: number, isVisible = true) => {
    const view = {
      props: { model: { prop: () => tabIndex } },
      isFocusable: () => true,
      isVisible: () => isVisible,
      getFocusTarget: () => view,
    };
    return { currView: view };
  };
  // The hidden 1 and the child without a view are passed over, which leaves 5, 2 and 2; a tie goes
  // to the earlier one, at index 2.
  const children = [child(5), child(1, false), child(2), child(2), { currView: undefined }];
  expect(getChildAtLowestTabIndex({ getChildren: () => children })).toBe(children[2]?.currView);
});

it('leaves the page of a desktop browser unmarked', () => {
  // Empty content would set the class, but only where `detection.isMobile` holds.
  activeMobileMenuItem([], 'no-glossary');
  expect(document.body.className).toBe('');
});
