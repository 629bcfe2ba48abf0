// @vitest-environment happy-dom
import { DOMParser } from '@xmldom/xmldom';
import { beforeEach, describe, expect, it, vi } from 'vitest';
import * as dom from './dom.ts';

// Only the content of the body is new for each test; a listener put on the body itself, as for
// `touchmove` below, stays.
beforeEach(() => {
  document.body.innerHTML = '<div class="slide"><p class="slide-object"><b></b></p></div>';
});
const find = <E extends HTMLElement>(selector: string) => document.querySelector(selector) as E;

it('gives the function that ends its listening, in either phase', () => {
  const heard = vi.fn();
  // Removal has to name the same phase as the listening did, or the second tap would be heard too.
  const stop = dom.on(document.body, 'tap', heard, true);
  find('b').dispatchEvent(new Event('tap', { bubbles: true }));
  stop();
  find('b').dispatchEvent(new Event('tap', { bubbles: true }));
  expect(heard).toHaveBeenCalledTimes(1);
});

it('can keep the page from scrolling under a touch', () => {
  dom.on(document.body, 'touchmove', (event) => event.preventDefault());
  const touch = new Event('touchmove', { bubbles: true, cancelable: true });
  // `dispatchEvent` gives false once a cancelable event is prevented, which a passive listener
  // can't do.
  expect(find('b').dispatchEvent(touch)).toBe(false);
});

it('takes a pen for a finger while it is on the screen, and for a mouse while it hovers', () => {
  // The `touchstart` listener in `pointer.ts` takes both lists apart, so even a plain event must
  // have them.
  const tell = (type: string) =>
    find('b').dispatchEvent(
      Object.assign(new Event(type, { bubbles: true }), { touches: [], changedTouches: [] }),
    );
  // `pointerdown` clears the finger and `touchstart` then sets it; lifting leaves it set until a
  // pointer comes again.
  for (const type of ['pointerover', 'pointerdown', 'touchstart', 'pointerup', 'touchend'])
    tell(type);
  expect(dom.isFinger()).toBe(true);
  tell('pointerover');
  expect(dom.isFinger()).toBe(false);
});

describe('walking up', () => {
  it('ends with the first element that passes the stop test', () => {
    const isObject = (element: Element) => dom.isSlideObject(element);
    expect(dom.parentNodesOf(find('b'), undefined, isObject)).toEqual([find('p')]);
    // The paragraph passes the stop test itself, so the walk never starts; `closest` still finds
    // it, since it tests the element first.
    expect(dom.parentNodesOf(find('p'), undefined, isObject)).toEqual([]);
    expect(dom.closest(find('p'), isObject, isObject)).toBe(find('p'));
  });
});

// In a view from 0 to 100 that is scrolled by 40, a top of 90 gives 90 - 0 + 40 = 130, and -40
// gives 0.
it.each([
  { top: 10, bottom: 30, expected: undefined },
  { top: 90, bottom: 110, expected: 130 },
  { top: -40, bottom: -20, expected: 0 },
])('recommends the scroll position $expected for $top to $bottom', ({ top, bottom, expected }) => {
  const [container, element] = [find('div'), find('p')];
  vi.spyOn(container, 'getBoundingClientRect').mockReturnValue({ top: 0, bottom: 100 } as DOMRect);
  vi.spyOn(element, 'getBoundingClientRect').mockReturnValue({ top, bottom } as DOMRect);
  container.scrollTop = 40;
  expect(dom.getScrollRecommendation(container, element)).toBe(expected);
});

it('writes XML tags', () => {
  const attributes = { type: 'text', value: `a<b & "c"`, none: null, final: false };
  expect(dom.writeNode('input', attributes, true)).toBe(
    '<input type="text" value="a&lt;b &amp; &quot;c&quot;" none="" final="false" />',
  );
  expect(dom.writeNode('x', true)).toBe('<x />');
  expect(dom.writeCloseNode('response')).toBe('</response>');
});

// XML allows neither U+000B nor U+FFFF, so a space stands for each. A reader makes one line feed
// of a bare CR LF, so the CR has to be escaped to survive.
it('writes texts whose length a reader of XML finds unchanged', () => {
  const xml = `<x>${dom.escapeText('soft\u000bbreak\r\nnext\uffff')}</x>`;
  const { documentElement } = new DOMParser().parseFromString(xml, 'text/xml');
  expect(documentElement?.textContent).toBe('soft break\r\nnext ');
});

it('knows where the pointer was last', () => {
  const move = Object.assign(new Event('mousemove', { bubbles: true }), { pageX: 7, pageY: 9 });
  find('b').dispatchEvent(move);
  // Without coordinates the last place is kept.
  dom.updateMousePosition({});
  expect([dom.mouseX, dom.mouseY]).toEqual([7, 9]);
});
