// @vitest-environment happy-dom
import { afterEach, beforeEach, expect, it } from 'vitest';
import { followPresses } from './followPresses.ts';

let element: HTMLElement;
let heard: string[];
let stop: () => void;

beforeEach(() => {
  element = document.body.appendChild(document.createElement('div'));
  heard = [];
  // `push` answers the new length, which is never `false`, so `onGrab` accepts every press here.
  stop = followPresses(element, {
    onGrab: ({ x }) => heard.push(`grab ${x}`),
    onMove: ({ x }) => heard.push(`move ${x}`),
    onRelease: (isCancelled) => heard.push(isCancelled ? 'cancel' : 'release'),
  });
});

afterEach(() => {
  stop();
  element.remove();
});

const mouse = (place: EventTarget, type: string, pageX = 0) =>
  place.dispatchEvent(
    Object.assign(new MouseEvent(type, { bubbles: true, cancelable: true }), { pageX, pageY: 0 }),
  );

/**
 * `down` sets how many fingers `touches` holds, while `changedTouches` names just the one that the
 * event is about.
 */
const touch = (type: string, pageX = 0, { identifier = 1, down = 1 } = {}) => {
  const finger = { identifier, pageX, pageY: 0, target: element };
  const touches = type === 'touchend' ? [] : Array.from({ length: down }, () => finger);
  const event = new Event(type, { bubbles: true, cancelable: true });
  element.dispatchEvent(Object.assign(event, { touches, changedTouches: [finger] }));
};

it('follows the mouse across the page, until it lets go', () => {
  mouse(document, 'mousemove', 1);
  mouse(element, 'mousedown', 2);
  mouse(document, 'mousemove', 3);
  mouse(document, 'mouseup');
  mouse(document, 'mousemove', 4);
  expect(heard).toEqual(['grab 2', 'move 3', 'release']);
});

it('follows the finger that has pressed, also when the element is taken out of the page', () => {
  touch('touchstart', 1);
  // The listeners for move and end sit on the touch's target itself, so they hear events that no
  // longer bubble to the page.
  element.remove();
  touch('touchmove', 2);
  // Another identifier is not the finger that pressed, and two fingers down are no drag, so
  // neither 3 nor 4 is heard.
  touch('touchmove', 3, { identifier: 2 });
  touch('touchmove', 4, { down: 2 });
  touch('touchend');
  touch('touchmove', 5);
  expect(heard).toEqual(['grab 1', 'move 2', 'release']);
});

it.each([
  ['a touch that the browser takes away', () => touch('touchcancel')],
  ['a drag whose view goes', () => stop()],
])('cancels %s', (_, end) => {
  touch('touchstart', 1);
  end();
  touch('touchmove', 2);
  expect(heard).toEqual(['grab 1', 'cancel']);
});

it('gives a press to the innermost element that takes it', () => {
  const inner = element.appendChild(document.createElement('i'));
  // Taking the `mousedown` puts the event in `taken`. When it bubbles to the outer element, `grab`
  // returns before its `onGrab` is asked.
  const stopInner = followPresses(inner, { onGrab: (_, event) => event.type === 'mousedown' });
  mouse(inner, 'mousedown', 1);
  mouse(document, 'mouseup');
  expect(heard).toEqual([]);
  stopInner();
});
