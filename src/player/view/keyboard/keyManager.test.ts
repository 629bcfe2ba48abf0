// @vitest-environment happy-dom
import { beforeEach, expect, it, vi } from 'vitest';
import { events } from '../../base/events.ts';
import { pubSub } from '../../base/pubSub.ts';
import { manualFrames } from '../../testing/manualFrames.ts';
import { frameStops } from './frameStops.ts';
import { keyManager, type Tabbable } from './keyManager.ts';

const frames = manualFrames();
/**
 * `getCurrentWindowId` reads this at each call, so a test changes the window on top by setting it
 * before it triggers the event.
 */
let windowId = '_frame';
/** What the learner did, told by those who heard of it. */
let story: string[] = [];

/** A control of the frame that uses the keys named. */
function addControl(name: string, part: string, usedKeys: string[] = []): HTMLElement {
  const element = document.createElement('button');
  element.textContent = name;
  // With an empty part nothing matches, and the element stays off the page until the caller puts
  // it somewhere.
  document.querySelector(`[data-tab-group="${part}"]`)?.append(element);
  // The answer decides where the key goes next: after false it is offered to the frame, after true
  // it is used up.
  const use = (key: string) => {
    if (usedKeys.includes(key)) story.push(`${name}: ${key}`);
    return usedKeys.includes(key);
  };
  // The browser's focus has to move along, because `pressWithinFrame` sends the next key to
  // `document.activeElement`.
  const vqFocusController: Tabbable['vqFocusController'] = {
    gainFocus: () => element.focus(),
    loseFocus: () => element.blur(),
    onActionKey: (_item, isEnter) => use(isEnter ? 'enter' : 'space'),
    onTreeKey: (_item, decrease) => use(decrease ? 'less' : 'more'),
    onEdgeKey: (_item, isEnd) => use(isEnd ? 'end' : 'start'),
  };
  const stop = Object.assign(element, { vqFocusController });
  frameStops.addView({ el: element, getTabbableItems: () => [stop] });
  return element;
}

/** An object of a slide. */
function addObject(): void {
  // Once it lies in the slide it has no part of the frame around it, so `frameStops` passes over
  // it and Tab finds it only by `addObject`.
  const object = addControl('object', '');
  const slide = document.body.appendChild(document.createElement('div'));
  slide.className = 'slide';
  slide.append(object);
  keyManager.addObject(Object.assign(object, { el: object, getTabPlace: () => [0, 1] }) as never);
}

/**
 * One key in a display frame of its own. The frame that passes clears `offeredKey`, so the next
 * press is not taken for the repeat of this one.
 */
function press(keyCode: number, held: KeyboardEventInit = {}): Event {
  const event = pressWithinFrame(keyCode, held);
  frames.next();
  return event;
}

/**
 * Several keys may fall into one display frame this way. The event starts at the focused element
 * and bubbles, so handlers on a field hear it before those on the body.
 */
function pressWithinFrame(keyCode: number, held: KeyboardEventInit): Event {
  const event = new KeyboardEvent('keydown', { bubbles: true, cancelable: true, ...held });
  // `keyCode` has no setter on an event, and the dispatch names keys by nothing else.
  Object.defineProperty(event, 'keyCode', { value: keyCode });
  (document.activeElement ?? document.body).dispatchEvent(event);
  return event;
}

const [TAB, ENTER, SPACE, C, M, F5] = [9, 13, 32, 67, 77, 116];
const [PAGE_DOWN, END, HOME, LEFT, UP, RIGHT, DOWN] = [34, 35, 36, 37, 38, 39, 40];
const focused = () => (keyManager.getCurrentItem() as HTMLElement | undefined)?.textContent;
/**
 * Gives up after three steps, enough for the controls that each test starts with. Each Tab is also
 * offered to the frame and leaves "frame: TAB" in the story, which is why tests empty it
 * afterwards.
 */
const tabTo = (name: string) => {
  for (let i = 0; i < 3 && focused() !== name; i++) press(TAB);
};

/** In another order than the one in which Tab comes to its parts. */
const FRAME = ['topbar', 'sidebar', 'playback', 'navigation']
  .map((part) => `<div data-tab-group="${part}"></div>`)
  .join('');

beforeEach(() => {
  // The key listeners sit on the body. A new one leaves those of the former test behind, which
  // would otherwise handle each key once more.
  document.body.replaceWith(document.createElement('body'));
  document.body.innerHTML = FRAME;
  pubSub.off();
  windowId = '_frame';
  story = [];
  keyManager.initialize({
    getCurrentWindowId: () => windowId,
    getCurrentWindowSlide: () => undefined,
  });
  pubSub.trigger(events.app.COMPLETE);
  // Frame keys are off at first, and without them no story would contain a "frame:" entry.
  pubSub.trigger(events.player.ENABLE_KEYBOARD_SHORTCUTS, true);
  pubSub.on(events.keyManager.FRAME_CONTROL_KEY, (keys) => {
    story.push(`frame: ${Object.keys(keys).join()}`);
  });
  // The three differ in what they use: volume nothing, play only Enter and Space, seek the arrows
  // and End but not Home.
  addControl('volume', 'playback');
  addControl('play', 'playback', ['enter', 'space']);
  addControl('seek', 'playback', ['less', 'more', 'end']);
});

it('walks through the frame part by part, in each as it stands on the page', () => {
  addControl('resources', 'topbar');
  addControl('next', 'navigation');
  const menu = addControl('menu', 'sidebar');
  // Registered after the menu but placed before it, so the expected order shows that the place on
  // the page counts and not the time of adding.
  menu.before(addControl('tab', 'sidebar'));
  const visited = Array.from({ length: 7 }, () => press(TAB) && focused());
  expect(visited).toEqual(['next', 'tab', 'menu', 'resources', 'volume', 'play', 'seek']);
});

it('goes on from where it was, whatever has come and gone', () => {
  tabTo('play');
  addControl('next', 'navigation');
  document.activeElement?.remove();
  // Play was second of volume, play, seek. The order is now next, volume, seek, and of the items
  // passed only volume is left, so Tab goes on from there to seek.
  press(TAB);
  expect(focused()).toBe('seek');
});

it('walks out at the end', () => {
  const visited = [TAB, TAB, TAB].map((key) => press(key) && focused());
  expect(visited).toEqual(['volume', 'play', 'seek']);

  // Not prevented, so the browser itself moves the focus on. The position is back at -1, and the
  // Tab after that begins with volume.
  expect(press(TAB).defaultPrevented).toBe(false);
  expect(focused()).toBeUndefined();
  // At once, as by a key that is held down.
  press(TAB);
  expect(focused()).toBe('volume');
});

it('goes round at the start, and then at the end too', () => {
  press(TAB, { shiftKey: true });
  expect(focused()).toBe('seek');
  // Seek is the last stop, but Tab leads out only when the last step went forward too. After
  // Shift+Tab it goes round instead.
  press(TAB);
  expect(focused()).toBe('volume');
});

it('passes over what is hidden, also at the end', () => {
  // This is seek: the parts before playback are still empty. Play thereby becomes the last stop,
  // and Tab leads out from it.
  document.querySelector('button:last-child')?.classList.add('hidden');
  tabTo('play');
  expect(press(TAB).defaultPrevented).toBe(false);
  expect(focused()).toBeUndefined();
});

it('offers the frame only what the focused item has no use for', () => {
  tabTo('play');
  story = [];
  for (const key of [ENTER, SPACE, RIGHT, END, M]) press(key);
  // With Ctrl it counts as a browser shortcut, which goes to the course's triggers at most. Hence
  // the single "frame: M" below.
  press(M, { ctrlKey: true });
  press(TAB);
  press(RIGHT);
  press(END);
  expect(story).toEqual([
    'play: enter',
    'play: space',
    'frame: RIGHT',
    'frame: END',
    'frame: M',
    'frame: TAB',
    'seek: more',
    'seek: end',
  ]);
});

it('offers the frame no key with Shift', () => {
  press(RIGHT, { shiftKey: true });
  expect(story).toEqual([]);
});

it.each([
  ['radio', 'div'],
  ['checkbox', 'div'],
  ['listbox', 'div'],
  ['', 'select'],
])('leads to no other slide from an answer: %s %s', (role, tag) => {
  const answer = document.createElement(tag);
  answer.setAttribute('role', role);
  answer.tabIndex = -1;
  document.body.append(answer);
  answer.focus();
  // The first three keys move something within an answer, so `isForSetting` withholds them from
  // the frame. M sets nothing and passes.
  for (const key of [RIGHT, PAGE_DOWN, END, M]) press(key);
  expect(story).toEqual(['frame: M']);
});

it('moves among radio buttons by the arrows, and chooses nothing', () => {
  for (const name of ['red', 'green']) {
    addControl(name, 'navigation', ['space']).setAttribute('role', 'radio');
  }
  addControl('next', 'navigation');
  tabTo('red');
  story = [];
  // Only radios are meant as stops, so two of them form a ring: from green, forward leads past
  // next and the playback controls to red. The move counts as a use, and the frame hears nothing.
  const visited = [DOWN, RIGHT, UP, LEFT].map((key) => press(key) && focused());
  expect(visited).toEqual(['green', 'red', 'green', 'red']);
  expect(story).toEqual([]);
});

it.each([
  ['copy', C, { ctrlKey: true }],
  ['back', LEFT, { altKey: true }],
  ['reload', F5, {}],
])('leaves its own keys to the browser: %s', (_name, key, held) => {
  tabTo('seek');
  story = [];
  expect(press(key, held).defaultPrevented).toBe(false);
  expect(story).toEqual([]);
  // Without the held key the same press belongs to the player. F5 is the browser's even alone, so
  // M is pressed instead.
  expect(press(key === F5 ? M : key).defaultPrevented).toBe(true);
});

/** 1000 pixels of text, of which so many show. */
function addText(height: number): HTMLElement {
  const text = document.body.appendChild(document.createElement('div'));
  text.style.overflowY = 'auto';
  // happy-dom computes no layout, so the heights that decide whether the text can scroll are set
  // by hand.
  Object.defineProperty(text, 'clientHeight', { value: height });
  Object.defineProperty(text, 'scrollHeight', { value: 1000 });
  return text;
}

it('scrolls the text that has the focus, and leads nowhere else at its end', () => {
  const text = addText(100);
  text.tabIndex = -1;
  text.focus();
  const places = [DOWN, PAGE_DOWN, END, HOME].map((key) => press(key) && text.scrollTop);
  // Down adds 40, Page Down 90, and End the full 1000. happy-dom does not limit `scrollTop`, where
  // a browser would stop at 1000 - 100 = 900.
  expect(places).toEqual([40, 130, 1130, 130]);
  expect(story).toEqual([]);
  press(RIGHT);
  expect(story).toEqual(['frame: RIGHT']);
});

it('keeps only the arrows from the frame in a text that fits', () => {
  const text = addText(1000);
  text.tabIndex = -1;
  text.focus();
  // With 1000 of 1000 pixels showing there is nothing to scroll. The arrows are used up all the
  // same, while Page Down and End go on to the frame.
  for (const key of [DOWN, UP, PAGE_DOWN, END]) press(key);
  expect(story).toEqual(['frame: PAGE_DOWN', 'frame: END']);
});

it('scrolls what covers the window, wherever the focus is', () => {
  const cover = document.body.appendChild(document.createElement('div'));
  const text = addText(100);
  cover.append(text);
  tabTo('play');
  keyManager.coverMainWindow(cover);
  // Play lies outside the cover and so is no active item. The text is looked for in the cover, not
  // around the focus.
  press(DOWN);
  expect(text.scrollTop).toBe(40);
});

it('hears a key pressed twice while the page is busy, but not each repeat of one that is held', () => {
  // All four fall into one display frame. The second is a new press and counts; the last two are
  // repeats of a key already offered and do not.
  for (const repeat of [false, false, true, true]) pressWithinFrame(M, { repeat });
  expect(story).toEqual(['frame: M', 'frame: M']);
});

it('tells the frame of no key that an item has just used', () => {
  tabTo('seek');
  story = [];
  // Both keys are down within the same display frame, yet the frame is told of M alone, not of
  // RIGHT with it.
  for (const key of [RIGHT, M]) pressWithinFrame(key, {});
  expect(story).toEqual(['seek: more', 'frame: M']);
});

it('gives no key to an item that has been hidden while it had the focus', () => {
  tabTo('play');
  (document.activeElement as HTMLElement).classList.add('hidden');
  press(ENTER);
  expect(story).not.toContain('play: enter');
});

it('leaves to a text field what is typed there', () => {
  const field = document.createElement('input');
  field.type = 'text';
  document.body.append(field);
  field.focus();
  expect(press(M).defaultPrevented).toBe(false);
  expect(story).toEqual([]);
});

it('uses up the key by which a field on the slide has led the focus elsewhere', () => {
  tabTo('play');
  const play = keyManager.getCurrentItem() as Tabbable;
  // An item that is current already is not focused again, so play must give up the focus before
  // the field can lead back to it.
  keyManager.clearCurrentItem(true);
  document.body.insertAdjacentHTML('beforeend', '<p class="text-input"><input type="text"></p>');
  const field = document.querySelector('input') as HTMLElement;
  // Runs before the listener on the body, which then finds the focus outside the field. Were the
  // key not used up there, play would get the same Enter.
  field.addEventListener('keydown', () => keyManager.focusItem(play));
  field.focus();
  story = [];
  expect(press(ENTER).defaultPrevented).toBe(true);
  expect([focused(), story]).toEqual(['play', []]);
});

function openWindow(): void {
  windowId = 'LightboxWnd';
  pubSub.trigger(events.window.CREATED, { props: { model: { id: windowId } } });
}

function closeWindow(): void {
  // Set before the event, because leaving a window drops its tab order and then asks which window
  // is on top.
  windowId = '_frame';
  pubSub.trigger(events.window.CLOSED, { getId: () => 'LightboxWnd' } as never);
  frames.next();
}

it('stays in a window that opens over the others, and comes back after it', () => {
  tabTo('play');
  openWindow();
  document.body.insertAdjacentHTML(
    'beforeend',
    `<div data-window-id="${windowId}" data-tab-group="navigation" id="lightbox"></div>`,
  );
  // `addControl` puts it into the first navigation part, that of the frame, and `append` moves it
  // into the window.
  document.getElementById('lightbox')?.append(addControl('close', 'navigation'));
  // Below the window the course is still being drawn.
  addControl('next', 'navigation');
  addObject();
  press(ENTER);
  expect(story).not.toContain('play: enter');
  // Close is the only stop here, so both directions end on it. Reaching next or the object would
  // mean that Tab had left the window.
  press(TAB, { shiftKey: true });
  expect(focused()).toBe('close');
  press(TAB);
  expect(focused()).toBe('close');

  closeWindow();
  expect(focused()).toBe('play');
  press(TAB, { shiftKey: true });
  // Next has joined the order in front meanwhile. The place is looked up by the item and not by
  // its old number, so volume still comes before play.
  expect(focused()).toBe('volume');
});

it.each([
  ['play', 'seek'],
  // From here Tab leads out of the page.
  ['seek', undefined],
])('goes on behind a field that opens a window when it is left: %s', (field, next) => {
  tabTo(field);
  // Opens the window in the middle of the move: play is told of its loss, the tab order changes,
  // and the move stops before seek gets the focus.
  document.activeElement?.addEventListener('blur', openWindow, { once: true });
  press(TAB);
  expect(focused()).toBeUndefined();
  closeWindow();
  // Seek was on its way to the focus when play was left, so it gets it now. Leaving from seek had
  // no next item, and nothing is given back.
  expect(focused()).toBe(next);
});

it('goes on from where it was when that has been hidden below a window', () => {
  tabTo('play');
  const play = document.activeElement;
  openWindow();
  play?.classList.add('hidden');
  closeWindow();
  // A hidden item gets no focus back, but Tab's position is still set to it, so the next step
  // leads to seek and not to volume.
  expect(focused()).toBeUndefined();
  press(TAB);
  expect(focused()).toBe('seek');
});

it('leaves the focus with a control when the slide changes', () => {
  document.body.insertAdjacentHTML('beforeend', '<div id="app-top-container"></div>');
  // Without layout each box would be empty, and an empty one gets no frame. With this size, and
  // the container above to hold it, the frame can be placed around play.
  vi.spyOn(Element.prototype, 'getBoundingClientRect').mockReturnValue(new DOMRect(0, 0, 40, 40));
  tabTo('play');
  const play = document.activeElement;
  keyManager.clearCurrentItem();
  pubSub.trigger(events.slide.WILL_CHANGE, {} as never, {} as never);
  expect(document.activeElement).not.toBe(play);
  pubSub.trigger(events.slide.STARTED, 'next');
  frames.next();
  expect(document.activeElement).toBe(play);
  press(TAB);
  // Play keeps the focus, but the new slide starts the tab order afresh: the next stop is the
  // first item, not seek.
  expect(focused()).toBe('volume');
  vi.restoreAllMocks();
});

it('stays with an object that Tab has reached while its slide fades in', () => {
  pubSub.trigger(events.slide.WILL_CHANGE, {} as never, {} as never);
  addObject();
  // The object belongs to the coming slide and is reached before that has started. The start must
  // not take the focus away again.
  press(TAB);
  pubSub.trigger(events.slide.STARTED, 'next');
  expect(focused()).toBe('object');
});

it('gives the keys to the next slide when a click has led there', () => {
  const menu = addControl('menu', 'sidebar', ['space']);
  // Focused as by a click, not by Tab, so the change of slide does not give the focus back.
  // Otherwise the story would read "menu: space".
  keyManager.focusItem(menu as Tabbable, true);
  pubSub.trigger(events.slide.WILL_CHANGE, {} as never, {} as never);
  pubSub.trigger(events.slide.STARTED, 'next');
  press(SPACE);
  expect(story).toEqual(['frame: SPACE']);
});
