// @vitest-environment happy-dom
import { beforeEach, expect, it } from 'vitest';
import { TextLib } from '../course/variables/TextLib.ts';
import type { Variable } from '../course/variables/Variable.ts';
import { openThings, type Thing } from '../testing/Thing.ts';
import { svgManager } from './svgManager.ts';

let course: Thing;
let heard: string[];
const page = document.body;
/**
 * The cast hides a null: a selector that matches nothing shows up only when the result is used.
 */
const find = <E extends Element = HTMLElement>(selector: string) =>
  page.querySelector<E>(selector) as E;
const findAll = (selector: string) => [...page.querySelectorAll<HTMLElement>(selector)];

/** A finger comes down and lifts so many pixels further on. Tells whether a click could follow. */
function tap(element: Element, way = 0): boolean {
  const finger = (type: string, clientX: number) => {
    const touches = [{ clientX, clientY: 0 }];
    // On `touchend` the finger has left `touches` and is found only in `changedTouches`, as in a
    // real browser.
    return Object.assign(new Event(type, { bubbles: true, cancelable: true }), {
      touches: type === 'touchend' ? [] : touches,
      changedTouches: touches,
    });
  };
  element.dispatchEvent(finger('touchstart', 0));
  // `dispatchEvent` returns false once a handler has called `preventDefault`, which is what keeps
  // a browser from sending a click after the touch.
  return element.dispatchEvent(finger('touchend', way));
}

/**
 * What `getSvgNode` returned for each drawing, kept so that the next test can end it.
 */
const endings: (() => void)[] = [];

beforeEach(() => {
  // `splice(0)` empties the list while handing over its contents, so no drawing is ended twice.
  // This comes before the page and the course are replaced, so that listeners on the old course go
  // first.
  for (const end of endings.splice(0)) end();
  page.innerHTML = '<div></div>';
  heard = [];
  course = openThings({ variables: [{ name: 'name', type: 'string', value: 'Ada' }] });
});

/** Draws an object that is nothing but a text. */
function show(text: object, place: object = {}): void {
  // A node that only keeps a place: `renderText` finds the item by the reference id, which must
  // equal the id given to `TextLib` below, and puts the text there.
  const use = {
    nodeType: 'use',
    'data-reference-type': 'text',
    'data-reference-id': '01',
    ...place,
  };
  // The key must be what `svgPrefix` makes of the `commandsetId` 1 below, or `getDrawing` reports
  // a missing path and draws an empty group.
  svgManager.set('Object', { 'commandset-1': { nodeType: 'g', children: [use] } } as never);
  const drawing = {
    libId: 'Object',
    commandsetId: 1,
    bounds: { fullX: 0, fullY: 0, fullWidth: 200, fullHeight: 50, strokewidth: 0 },
    winScale: 1,
    textLib: new TextLib([{ id: '01', ...text }] as never, { parent: course }),
    // Each event is noted as one string, such as "textHit small", so that kind, id and order can
    // be compared at once.
    onLink: (event: string, id: string) => heard.push(`${event} ${id}`),
  };
  endings.push(svgManager.getSvgNode(drawing, find('body > div')));
}

/**
 * The height is that of the box which the text has to fit, here 50 unless told otherwise.
 */
const showLive = (vartext: string, height = 50) =>
  show({ type: 'vartext', vartext, width: 200, height });

it.each(['\u00a0', '<br>'])('keeps the height of an empty line that holds %j', async (line) => {
  showLive(`<p><font style="font-size: 12px">%name%</font></p><p>${line}</p>`);
  // Lets the microtasks that were queued while drawing run before the styles are read.
  await Promise.resolve();
  expect(find('p:last-child').style.lineHeight).not.toBe('');
});

it('follows a variable, whose value is never taken for markup', () => {
  showLive('<html><p>Hello %_player.name%</p></html>');
  expect(find('p').innerHTML).toBe('Hello Ada');
  // The new value reaches the page at once, through the listeners of the template, so there is
  // nothing to await. Its line break becomes a `<br>`, the other special characters entities.
  (course.variables().get('name') as Variable).value('<img>\n& you');
  expect(find('p').innerHTML).toBe('Hello &lt;img&gt;<br>&amp; you');
});

it('tells of the link that was pressed and lets the page go nowhere', () => {
  // The address starts with a blank, which is trimmed before "event:" is looked for. The id is
  // what follows the last colon, here "small". The second link has no "event:" and so no id.
  showLive('<p><a href=" event:jump:small"><b>small print</b></a> <a href="x.html">other</a></p>');
  const press = (selector: string) => {
    const event = new MouseEvent('click', { bubbles: true, cancelable: true });
    find(selector).dispatchEvent(event);
    return event.defaultPrevented;
  };
  // The default is prevented for any press within the text, with or without a link; only the first
  // of the three is reported.
  expect([press('b'), press('a:last-child'), press('p')]).toEqual([true, true, true]);
  expect(heard).toEqual(['textHit small']);
  // Or it would run the link again.
  expect(tap(find('b'))).toBe(false);
  expect(heard).toHaveLength(2);
  // That scrolls the text.
  tap(find('b'), 20);
  // A move of 20 pixels equals `TAP_DISTANCE`, so the limit itself no longer counts as a tap.
  expect(heard).toHaveLength(2);
});

it.each([
  { size: 36, excess: 60, fitted: 20 },
  { size: 12, excess: 15, fitted: 10 },
  // Not even the smallest letters fit: a text that can be read is better.
  { size: 72, excess: 1e6, fitted: 1 },
])('shrinks letters of $size px to $fitted px', async ({ size, excess, fitted }) => {
  showLive(`<p><font style="font-size: ${size}px">A long text</font></p>`);
  const letters = find('font');
  // Each pixel of the letters makes the text 5 pixels higher.
  const measure = () => 50 + excess - (size - Number.parseFloat(letters.style.fontSize)) * 4;
  // happy-dom lays nothing out, so the paragraph gets a height of its own. It is a getter because
  // the height has to follow the font size while the letters shrink, and it must be in place
  // before the wait below.
  Object.defineProperty(find('p'), 'offsetHeight', { get: measure });
  await Promise.resolve();
  expect(Number.parseFloat(letters.style.fontSize)).toBe(fitted);
});

it('shrinks a text that has no height before it is shown', async () => {
  showLive('<p><font style="font-size: 36px">A long text</font></p>');
  await Promise.resolve();
  Object.defineProperty(find('p'), 'offsetHeight', { value: 110 });
  // While drawing, the height was 0 and nothing seemed too long. This event makes the text fit
  // itself again, now with 110 pixels in a box of 50.
  course.trigger('trueVisibilityChanged', true);
  await Promise.resolve();
  expect(Number.parseFloat(find('font').style.fontSize)).toBeLessThan(36);
});

it('lights all parts of a link under its glyphs, and has the shadow lie under the text', () => {
  // Three places for the three characters of "a b", the blank included.
  const glyphs = { nodeType: 'tspan', x: '0 5 9', y: 20, children: ['a b'] };
  const text = { nodeType: 'text', 'font-family': 'Figtree', children: [glyphs] };
  svgManager.set('Lib', { 'commandset-4': { nodeType: 'g', children: [text] } });
  const area = { xPos: 0, yPos: 0, width: 9, height: 9 };
  // Two links with two areas each make four highlights and four hit areas, in the order a, a, b,
  // b.
  const link = (id: string) => ({
    id,
    fill: { colors: [{ rgb: '0xFFCC00' }] },
    hotareas: [area, area],
  });
  // `l` and `i` lead to the glyphs: library "Lib", key "commandset-4" as set above.
  const item = {
    type: 'vectortext',
    vectortext: { pr: { l: 'Lib', i: 4 } },
    linkdata: [link('a'), link('b')],
  };
  show(item, { 'data-shadow': true, 'data-rotation': 30, x: 7, y: 8 });
  // The shadow comes first in the document, and SVG paints later elements over earlier ones.
  const [shadow, drawn] = findAll('text');
  expect(shadow?.getAttribute('filter')).toBe('url(#text-shadow)');
  expect(drawn?.getAttribute('font-family')).toBe('"Figtree"');
  expect(drawn?.textContent).toBe('a\u00a0b');
  expect(find('.vector-text-item > g').getAttribute('transform')).toBe(
    'rotate(30, 7, 8) translate(7, 8)',
  );

  const lit = () => findAll('.link-highlight-area').map((part) => part.getAttribute('opacity'));
  // Skips the two areas of link a, which leaves the first area of link b.
  const [, , first] = findAll('.link-hit-area');
  // `mouseenter` does not bubble, so it is sent to the parent that the areas of a link share. Both
  // areas of b light up, though only one would be under the mouse.
  first?.parentElement?.dispatchEvent(new MouseEvent('mouseenter'));
  expect(lit()).toEqual(['0', '0', '1', '1']);
  first?.parentElement?.dispatchEvent(new MouseEvent('mouseleave'));
  expect(lit()).not.toContain('1');
  tap(first as Element);
  expect(heard).toEqual(['textOver b', 'textOut b', 'textHit b']);
});
