import { expect, it } from 'vitest';
import type { Tabbable } from './Tabbable.ts';
import { TabOrder } from './TabOrder.ts';
import { nextStop } from './walk.ts';

interface Named extends Tabbable {
  name: string;
}

const item = (name: string, idx: number, indexGroupName?: string): Named => ({
  name,
  idx,
  indexGroupName,
});

const namesOf = (order: TabOrder): string => {
  order.rebuild();
  return order.items.map((each) => (each as Named).name).join(' ');
};

it('has the slide first, by tab index, and then the frame, group by group', () => {
  const order = new TabOrder();
  order.addFrameItem(item('volume', 50, 'PlayerControlButton'));
  for (const idx of [3, 1]) order.addSlideItem(item(`object${idx}`, idx), undefined);
  order.addSlideItem(item('nested1', 1), 2);
  order.addSlideItem(item('nested0', 0), 2);
  order.addFrameItem(item('play', 60, 'PlayerControlButton'));
  order.addFrameItem(item('captions', 55, 'PlayerControlButton'));
  order.addFrameItem(item('submit', 5, 'SlideControlButton'));
  order.addFrameItem(item('next', 4, 'SlideControlButton'));
  order.addFrameItem(item('elsewhere', 0, 'Nowhere'));
  expect(namesOf(order)).toBe('object1 nested0 nested1 object3 submit next volume captions play');
});

it('keeps the first object at a tab index, until that one leaves or is replaced', () => {
  const order = new TabOrder();
  const [first, second] = [item('first', 1), item('second', 1)];
  expect(order.addSlideItem(first)).toBe(true);
  expect(order.addSlideItem(second)).toBe(false);
  order.removeSlideItem(second);
  expect(namesOf(order)).toBe('first');
  order.addSlideItem(second, undefined, true);
  expect(namesOf(order)).toBe('second');
});

it('moves an item of the frame to before the one with the index, else before the last', () => {
  const order = new TabOrder();
  const tree = item('tree', 0, 'SidebarTab');
  for (const each of [tree, item('field', 1, 'SidebarTab'), item('clear', 17, 'SidebarTab')]) {
    order.addFrameItem(each);
  }
  order.moveFrameItem(tree, 17);
  expect(namesOf(order)).toBe('field tree clear');
  order.moveFrameItem(tree, 1);
  expect(namesOf(order)).toBe('tree field clear');
  order.moveFrameItem(tree, 99);
  expect(namesOf(order)).toBe('field tree clear');
});

it.each([
  { from: -1, isForward: true, stops: [0, 2], to: 0 },
  { from: -1, isForward: false, stops: [0, 2], to: 2 },
  { from: 0, isForward: true, stops: [0, 2], to: 2 },
  { from: 2, isForward: true, stops: [0, 2], to: 0 },
  { from: 0, isForward: false, stops: [0, 2], to: 2 },
  { from: 1, isForward: true, stops: [1], to: undefined },
  { from: -1, isForward: true, stops: [], to: undefined },
])('walks from $from to $to among the stops $stops', ({ from, isForward, stops, to }) => {
  expect(nextStop(4, from, isForward, (position) => stops.includes(position))).toBe(to);
});
