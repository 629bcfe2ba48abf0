/*
 * Checks the order in which Tab finds objects, and the step from one stop to the next. Helpers
 * build objects with fixed places and read the resulting order back as a string of names.
 */
import { expect, it } from 'vitest';
import type { Tabbable } from './Tabbable.ts';
import { TabOrder } from './TabOrder.ts';
import { nextStop } from './walk.ts';

interface Named extends Tabbable {
  name: string;
}

const object = (name: string, ...place: number[]): Named => ({ name, getTabPlace: () => place });

/**
 * Objects are added in the order given, which decides between equal places.
 */
function orderOf(...objects: Named[]): TabOrder {
  const order = new TabOrder('_frame');
  for (const each of objects) order.addObject(each);
  return order;
}

/**
 * `items` is only as new as the last `read`, so each look reads first.
 */
const namesOf = (order: TabOrder): string => {
  order.read();
  return order.items.map((each) => (each as Named).name).join(' ');
};

it('has the objects of a slide by layer and tab index, and those of a slide frame in its place', () => {
  const order = orderOf(
    object('above', 1, 0),
    object('object3', 0, 3),
    object('object1', 0, 1),
    object('nested1', 0, 2, 0, 1),
    object('nested0', 0, 2, 0, 0),
  );
  // The nested ones share 0, 2 with their frame, which puts them between tab indexes 1 and 3; the
  // layer counts before any index.
  expect(namesOf(order)).toBe('object1 nested0 nested1 object3 above');
});

it('keeps both objects of one tab index, and follows them to new ones', () => {
  const place = [0, 1];
  // Hands out the same array each time, so changing it below moves the object without adding it
  // again.
  const first = { ...object('first'), getTabPlace: () => place };
  const order = orderOf(first, object('second', 0, 1));
  expect(namesOf(order)).toBe('first second');
  place[1] = 2;
  expect(namesOf(order)).toBe('second first');
});

// A start of -1 means that nothing has the focus yet. Walks wrap around at both ends, and a stop
// that is alone leads nowhere from itself.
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
