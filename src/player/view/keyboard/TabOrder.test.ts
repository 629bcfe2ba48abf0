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

const object = (name: string, ...place: number[]): Named => ({ name, getTabPlace: () => place });

const namesOf = (order: TabOrder): string => {
  order.rebuild();
  return order.items.map((each) => (each as Named).name).join(' ');
};

it('has the slide first, by layer and tab index, and then the frame, group by group', () => {
  const order = new TabOrder();
  order.addFrameItem(item('volume', 50, 'PlayerControlButton'));
  order.addSlideItem(object('above', 1, 0));
  order.addSlideItem(object('object3', 0, 3));
  order.addSlideItem(object('object1', 0, 1));
  order.addSlideItem(object('nested1', 0, 2, 0, 1));
  order.addSlideItem(object('nested0', 0, 2, 0, 0));
  order.addFrameItem(item('play', 60, 'PlayerControlButton'));
  order.addFrameItem(item('captions', 55, 'PlayerControlButton'));
  order.addFrameItem(item('submit', 5, 'SlideControlButton'));
  order.addFrameItem(item('next', 4, 'SlideControlButton'));
  order.addFrameItem(item('elsewhere', 0, 'Nowhere'));
  expect(namesOf(order)).toBe(
    'object1 nested0 nested1 object3 above submit next volume captions play',
  );
});

it('keeps both objects of one tab index, and follows them to new ones', () => {
  const order = new TabOrder();
  const place = [0, 1];
  order.addSlideItem({ ...object('first'), getTabPlace: () => place });
  order.addSlideItem(object('second', 0, 1));
  expect(namesOf(order)).toBe('first second');
  place[1] = 2;
  expect(namesOf(order)).toBe('second first');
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
