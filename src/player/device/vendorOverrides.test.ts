// @vitest-environment happy-dom
import { afterEach, expect, it, vi } from 'vitest';
import { events } from '../base/events.ts';
import { pubSub } from '../base/pubSub.ts';
import { detect } from './detect.ts';
import type { HostWindow } from './hostWindow.ts';
import { overridesFor } from './vendorOverrides.ts';

afterEach(() => vi.useRealTimers());

/**
 * `indexedDB` is there unless a test overrides it through `host`, which is spread last.
 */
const on = (userAgent: string, host: HostWindow = {}) =>
  overridesFor(detect({ navigator: { userAgent }, indexedDB: {}, ...host }));

const CHROME = 'Mozilla/5.0 (X11; Linux x86_64) AppleWebKit/537.36 Chrome/131 Safari/537.36';
const IPAD = 'Mozilla/5.0 (iPad; CPU OS 16_4 like Mac OS X) AppleWebKit/605.1.15 Version/16.4';
const FIREFOX = 'Mozilla/5.0 (X11; Linux x86_64; rv:130.0) Gecko/20100101 Firefox/130.0';

it('gives each browser what it needs and no more', () => {
  // Drops `transformZ`, which is checked by itself, and sorts the rest so that the order in which
  // overrides are merged doesn't matter.
  const extra = ({ transformZ, ...others }: object & { transformZ: string }) =>
    Object.keys(others).sort();

  expect(on(CHROME).transformZ).toBe('');
  expect(extra(on(CHROME))).toEqual(['fixTspan', 'forceSingleRepaint']);
  expect(extra(on(FIREFOX))).toEqual(['shouldAlternateSvgImage']);
  expect(on(IPAD).transformZ).toBe(' translateZ(0)');
  expect(extra(on(IPAD))).toEqual([
    'destroyAudioContext',
    'detectVisibilityChange',
    'fixTspan',
    'forceSingleRepaint',
    'onOpenWindow',
  ]);
});

it('gives every placed letter a y', () => {
  const { fixTspan } = on(CHROME);
  // Three x positions need three y values, so the one number is repeated for each; without x a
  // single one remains.
  expect(fixTspan?.({ x: '1 5 9', y: 20 }).y).toBe('20 20 20');
  expect(fixTspan?.({ y: 20 }).y).toBe('20');
});

it('tells on iOS by late timers that the page sleeps', () => {
  // Has to come before the detection starts, which reads the clock and sets its interval at once.
  vi.useFakeTimers();
  const heard: string[] = [];
  pubSub.on(events.detection.VISIBILITY_HIDDEN, () => heard.push('hidden'));
  pubSub.on(events.detection.VISIBILITY_SHOWN, () => heard.push('shown'));
  on(IPAD).detectVisibilityChange?.();

  /** A timer that is due in 500 ms runs this much later. */
  const lateTick = (delay: number) => {
    // Moves the time of day without running timers. With a delay of 500 the next tick finds 1000
    // ms gone, over the 900 that count as late; with 0 it finds 500.
    vi.setSystemTime(Date.now() + delay);
    vi.advanceTimersByTime(500);
  };
  lateTick(0);
  expect(heard).toEqual([]);
  // The first late tick starts the count at 0 ms, the second makes it 1000, and the third reaches
  // 2000 and reports the page hidden. The last two must not report it again.
  for (let tick = 0; tick < 5; tick += 1) lateTick(500);
  expect(heard).toEqual(['hidden']);
  // One tick on time is enough to end the hidden state.
  lateTick(0);
  expect(heard).toEqual(['hidden', 'shown']);
});

// The type of the event that starts the press, of the one that ends it, and of the one during
// which the window should open. A mouse press opens it at once, a touch waits for its end, and a
// cancelled touch never opens it.
it.each([
  ['mousedown', 'mouseup', 'mousedown'],
  ['touchstart', 'touchend', 'touchend'],
  ['touchstart', 'touchcancel', undefined],
])('opens a window on iOS once the browser lets a press do so: %s, %s', (start, end, expected) => {
  const opened: string[] = [];
  const { onOpenWindow } = on(IPAD);
  let now = '';
  const tell = (type: string) => {
    now = type;
    const event = new Event(type);
    // The override reads the current event from the global `event`, so that has to be the one
    // being dispatched.
    vi.stubGlobal('event', event);
    document.dispatchEvent(event);
  };
  const press = () => onOpenWindow?.({}, { eventType: 'onpress' }, () => opened.push(now));
  document.addEventListener(start, press, { once: true });
  // The second touch comes after the press is over. It would open a window too many, or one for
  // the cancelled press, if the listeners of the first were still there.
  for (const type of [start, end, 'touchstart', 'touchend']) tell(type);
  vi.unstubAllGlobals();
  // The filter turns an expected `undefined` into an empty list.
  expect(opened).toEqual([expected].filter(Boolean));
});

it('releases a button in a web view by a click on what is drawn in it', () => {
  // An iPad whose user agent lacks the `Version` part, in a window without `indexedDB`, is taken
  // for a web view.
  const { registerAudioInitEvent } = on(IPAD.replace(/ Version.*/, ''), { indexedDB: undefined });
  const [button, drawn] = [document.createElement('div'), document.createElement('i')];
  button.append(drawn);
  const heard: unknown[] = [];
  const listen = (element: Element, type: string, filter: (event: Event) => boolean) => {
    element.addEventListener(type, (event) => filter(event) && heard.push(event.target));
  };
  const view = { props: { model: { get: () => 'button' } } };
  registerAudioInitEvent?.(listen as never, button, () => {}, view);
  // Both clicks reach the listener on the button, the second by bubbling. The first has the button
  // itself as its target, as a screen reader's press does, and the filter turns it down.
  for (const each of [button, drawn]) each.click();
  expect(heard).toEqual([drawn]);
});

it('sets captions between the slide and the bar in portrait only', () => {
  document.body.innerHTML = '<div class="slide-container"></div><p class="caption"></p>';
  const [slide, captions] = document.body.children as unknown as [HTMLElement, HTMLElement];
  // There is no layout in this environment, so the position and the height that the captions
  // depend on are given by hand.
  vi.spyOn(slide, 'getBoundingClientRect').mockReturnValue({ bottom: 400 } as DOMRect);
  vi.spyOn(captions, 'offsetHeight', 'get').mockReturnValue(100);
  Object.assign(window, { innerHeight: 658 });

  const detection = detect({ globals: { parsedParams: { forcemobile: '1' } } });
  const { positionCaptions } = overridesFor(detection);
  // Set after the overrides were made, and changed again below: `positionCaptions` must read the
  // orientation at each call.
  detection.orientation = 'portrait';
  positionCaptions?.(captions);
  expect(captions.style.top).toBe('500px');
  expect(captions.className).toBe('caption caption--centered');
  detection.orientation = 'landscape';
  positionCaptions?.(captions);
  expect(captions.style.top).toBe('auto');
});
