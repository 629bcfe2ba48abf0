// @vitest-environment happy-dom
import { DOMParser } from '@xmldom/xmldom';
import { beforeEach, describe, expect, it, vi } from 'vitest';
import * as dom from './dom.ts';

beforeEach(() => {
  document.body.innerHTML = '<div class="slide"><p class="slide-object"><b></b></p></div>';
});
const find = <E extends HTMLElement>(selector: string) => document.querySelector(selector) as E;

it('gives the function that ends its listening, in either phase', () => {
  const heard = vi.fn();
  const stop = dom.on(document.body, 'tap', heard, true);
  dom.trigger(find('b'), 'tap');
  stop();
  dom.trigger(find('b'), 'tap');
  expect(heard).toHaveBeenCalledTimes(1);
});

it('can keep the page from scrolling under a touch', () => {
  dom.on(document.body, 'touchmove', (event) => event.preventDefault());
  expect(dom.trigger(find('b'), 'touchmove')?.defaultPrevented).toBe(true);
});

it('leaves a disabled button alone unless asked', () => {
  document.body.innerHTML = '<button disabled></button>';
  const heard = vi.fn();
  dom.on(find('button'), 'press', heard);
  expect(dom.trigger(find('button'), 'press')).toBeInstanceOf(Event);
  expect(heard).not.toHaveBeenCalled();
  dom.trigger(find('button'), 'press', {});
  expect(heard).toHaveBeenCalledTimes(1);
});

describe('walking up', () => {
  it('ends with the first element that passes the stop test', () => {
    const isObject = (element: Element) => dom.isSlideObject(element);
    expect(dom.parentNodesOf(find('b'), undefined, isObject)).toEqual([find('p')]);
    expect(dom.parentNodesOf(find('p'), undefined, isObject)).toEqual([]);
    expect(dom.closest(find('p'), isObject, isObject)).toBe(find('p'));
  });

  it('finds the slide around an element', () => {
    expect(dom.isWithinSlide(find('b'))).toBe(find('div'));
    expect(dom.isWithinSlide(document.body)).toBeUndefined();
  });
});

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

describe('sharing the width of a bar', () => {
  const ofWidth = (width: number) => {
    const element = document.createElement('div');
    vi.spyOn(element, 'offsetWidth', 'get').mockReturnValue(width);
    return element;
  };
  const share = (widths: number[], maxCount?: number, allowance?: number) => {
    const items = widths.map(ofWidth);
    dom.resizeToFit(ofWidth(300), items, maxCount, allowance);
    return items.map(({ style }) => style.width);
  };

  it('narrows the wide items first', () => {
    expect(share([300, 50, 100])).toEqual(['150px', '50px', '100px']);
    expect(share([300, 52, 102], undefined, -2)).toEqual(['152px', '52px', '102px']);
  });

  it('widens items that fit only when there are more than the limit', () => {
    expect(share([50, 50, 50], 2)).toEqual(['100px', '100px', '100px']);
    expect(share([50, 50], 2)).toEqual(['', '']);
  });
});

it('writes XML tags', () => {
  const attributes = { type: 'text', value: `a<b & "c"`, none: null, final: false };
  expect(dom.writeNode('input', attributes, true)).toBe(
    '<input type="text" value="a&lt;b &amp; &quot;c&quot;" none="" final="false" />',
  );
  expect(dom.writeNode('x', true)).toBe('<x />');
  expect(dom.writeCloseNode('response')).toBe('</response>');
});

it('writes texts whose length a reader of XML finds unchanged', () => {
  const xml = `<x>${dom.escapeText('soft\u000bbreak\r\nnext\uffff')}</x>`;
  const { documentElement } = new DOMParser().parseFromString(xml, 'text/xml');
  expect(documentElement?.textContent).toBe('soft break\r\nnext ');
});

it('knows where the pointer was last', () => {
  const move = Object.assign(new Event('mousemove', { bubbles: true }), { pageX: 7, pageY: 9 });
  find('b').dispatchEvent(move);
  dom.updateMousePosition({});
  expect([dom.mouseX, dom.mouseY]).toEqual([7, 9]);
});
