// @vitest-environment happy-dom
import { afterEach, beforeAll, beforeEach, describe, expect, it, vi } from 'vitest';
import type { SlideObjectRecord, TriggerRecord } from '../../../course-data/index.ts';
import { openStage, type Stage, tell } from '../../testing/stage.ts';
import { rememberMovedView } from '../../view/dom/dom.ts';

/** A button that tells what happens to it. */
const telling = (id: string, ...kinds: TriggerRecord['kind'][]): Partial<SlideObjectRecord> => ({
  kind: 'button',
  events: kinds.map((kind) => ({
    kind,
    actions: tell(`${id}:${kind.slice(2)}`),
  })) as TriggerRecord[],
});

/**
 * Ids follow the order of the records: `a`, `b`, `c`. More than three records would get an empty
 * id.
 */
const open = (...records: Partial<SlideObjectRecord>[]): Stage =>
  openStage({ objects: records.map((record, index) => ({ id: 'abc'.charAt(index), record })) });

let stage: Stage;

// The clock is faked before a test opens its stage, so double clicks are timed by
// `advanceTimersByTime` alone. `void` keeps the hook from returning anything to the runner.
beforeEach(() => void vi.useFakeTimers());
afterEach(() => {
  stage.close();
  vi.useRealTimers();
});

const click = (id: string) => {
  stage.mouse(id, 'mousedown');
  stage.mouse(id, 'mouseup');
};

describe('the mouse', () => {
  it('tells all that it does in order', () => {
    stage = open(telling('a', 'onrollover', 'onrollout', 'onpress', 'onrelease'));
    stage.mouse('a', 'mouseover');
    // A second `mouseover` without a leave in between is no new rollover.
    stage.mouse('a', 'mouseover');
    click('a');
    // `mouseleave` doesn't bubble, so it is sent straight to the object's own element.
    stage.element('a').dispatchEvent(new MouseEvent('mouseleave'));
    expect(stage.heard()).toBe('a:rollover a:press a:release a:rollout');
  });

  it('is told of by a disabled object only as far as it was there before', () => {
    stage = open(telling('a', 'onrollover', 'onrollout', 'onrelease'));
    const leave = () => stage.element('a').dispatchEvent(new MouseEvent('mouseleave'));
    stage.mouse('a', 'mouseover');
    // Disabled while hovered: the click is silent, but the rollout that belongs to the earlier
    // rollover is still told. The next visit tells neither.
    stage.object('a').prop('Enabled', false);
    click('a');
    leave();
    stage.mouse('a', 'mouseover');
    leave();
    expect(stage.heard()).toBe('a:rollover a:rollout');
  });

  it('releases nothing that it did not press, or left in between', () => {
    stage = open(telling('a', 'onrelease', 'onrightrelease'));
    stage.mouse('a', 'mouseup');
    stage.mouse('a', 'mousedown');
    // Leaving drops the press, so the release that follows is not heard. Only the right button,
    // pressed and released in place, gets through.
    stage.element('a').dispatchEvent(new MouseEvent('mouseleave'));
    stage.mouse('a', 'mouseup');
    stage.mouse('a', 'mousedown', 2);
    stage.mouse('a', 'mouseup', 2);
    expect(stage.heard()).toBe('a:rightrelease');
  });

  it('makes one double click of two on the same object, within 600 ms', () => {
    stage = open(telling('a', 'ondoubleclick', 'onrelease'), telling('b', 'ondoubleclick'));
    click('a');
    click('b');
    vi.advanceTimersByTime(500);
    // The click on `b` neither pairs with the first one on `a` nor breaks its pair. At 500 ms the
    // second click on `a` is told as a double click in place of a release.
    click('a');
    expect(stage.heard()).toBe('a:release a:doubleclick');
    vi.advanceTimersByTime(600);
    click('a');
    // Exactly 600 ms is already too late, so both of these clicks are plain releases.
    vi.advanceTimersByTime(600);
    click('a');
    expect(stage.heard()).toBe('a:release a:doubleclick a:release a:release');
  });

  it('hovers an object in a group also when it comes across the group', () => {
    const inner = { ...telling('a', 'onrollover'), id: 'inner', alpha: 100 };
    // The group gets the id `a` from its place in the list but tells as `g`, while the object
    // inside has the id `inner` and tells as `a`.
    stage = open({ ...telling('g', 'onrollover'), kind: 'objgroup', objects: [inner] } as never);
    // Sent to the group's own element, this tells nothing, or `g` would be heard first. The next
    // event starts at the inner object and reaches the group on its way up.
    stage.element('a').dispatchEvent(new MouseEvent('mouseover', { bubbles: true }));
    stage.mouse('inner', 'mouseover');
    expect(stage.heard()).toBe('a:rollover g:rollover');
  });
});

describe('a finger', () => {
  // As in every browser that tells of touches.
  beforeAll(() => Object.assign(window, { ontouchstart: null }));

  let identifier = 0;

  /** The fingers that are down after the event, beside the one that it is about. */
  const touch = (type: string, x = 0, others = 0) => {
    // A new touch gets a new number, and the events after it keep that number, so an end can be
    // matched with its start.
    if (type === 'touchstart') identifier += 1;
    const finger = { identifier, clientX: x, clientY: 0, pageX: x, pageY: 0 };
    // Resting fingers count down from -1, so they never share a number with the finger that the
    // event is about.
    const rest = Array.from({ length: others }, (_, index) => ({ identifier: -index - 1 }));
    const event = Object.assign(new Event(type, { bubbles: true, cancelable: true }), {
      touches: type === 'touchend' ? rest : [finger, ...rest],
      changedTouches: [finger],
    });
    stage.send('a', event);
    return event;
  };

  it('does what the mouse does', () => {
    stage = open(telling('a', 'onrollover', 'onrollout', 'onpress', 'onrelease'));
    touch('touchstart');
    touch('touchend');
    // A finger has no hovering of its own: its start brings the rollover and its end the rollout.
    expect(stage.heard()).toBe('a:rollover a:press a:release a:rollout');
  });

  it('leaves what it was on also when the browser takes the touch away', () => {
    stage = open(telling('a', 'onrollover', 'onrollout', 'onrelease'));
    touch('touchstart');
    touch('touchcancel');
    // A cancelled touch ends the hover but is no release.
    expect(stage.heard()).toBe('a:rollover a:rollout');
  });

  it('is heard once, and a mouse on the same device as well', () => {
    stage = open(telling('a', 'onrollover', 'onpress', 'onrelease'));
    const once = 'a:rollover a:press a:release';
    const useMouse = () => {
      stage.mouse('a', 'mouseover');
      click('a');
    };
    touch('touchstart');
    touch('touchend');
    // The browser makes them up for pages that know no touch.
    useMouse();
    expect(stage.heard()).toBe(once);
    // Until here the binder skips mouse events as echoes of the touch. After a `pointerdown` they
    // count as a real mouse again, and the whole sequence is heard a second time.
    stage.send('a', new Event('pointerdown', { bubbles: true }));
    useMouse();
    expect(stage.heard()).toBe(`${once} ${once}`);
  });

  it.each([
    ['slips a little', 19, 0, 'a:release'],
    ['moves on', 20, 0, ''],
    ['leaves another one resting', 0, 1, 'a:release'],
  ])('that %s', (_, x, others, expected) => {
    stage = open(telling('a', 'onrelease'));
    touch('touchstart');
    // The default is prevented even for the finger that moved 20 pixels and releases nothing. The
    // limit lies between 19, still a tap, and 20.
    expect(touch('touchend', x, others).defaultPrevented).toBe(true);
    expect(stage.heard()).toBe(expected);
  });

  it('releases what has been drawn anew under it', () => {
    stage = open(telling('a', 'onrelease'));
    const drawing = stage.element('a').querySelector('[data-accepts]');
    const line = document.createElement('i');
    drawing?.append(line);
    // Sends both touches to the line inside the drawing instead of to the object, as a browser
    // does with a touch that began there.
    const send = vi
      .spyOn(stage, 'send')
      .mockImplementation((_, event) => line.dispatchEvent(event));
    touch('touchstart');
    // Out of the page, the line has no parents for `touchend` to bubble to, so the release has to
    // be heard on the line itself.
    line.remove();
    touch('touchend');
    send.mockRestore();
    expect(stage.heard()).toBe('a:release');
  });

  it('taps while another one rests, and does nothing more before it is lifted', () => {
    stage = open(telling('a', 'onrollover', 'onrollout', 'onpress', 'onrelease'));
    touch('touchstart', 0, 1);
    expect(stage.heard()).toBe('');
    // With another finger down there is neither hover nor press, only the release of the tap.
    touch('touchend', 0, 1);
    expect(stage.heard()).toBe('a:release');
  });

  it('leaves the field that it taps beside, before what it taps is heard', () => {
    stage = open(telling('a', 'onrelease'), { ...telling('b', 'onlosefocus'), kind: 'textinput' });
    stage.element('b').querySelector('input')?.focus();
    touch('touchstart');
    // A slip of 19 still releases `a`, but the field keeps its focus. The tap without a slip takes
    // the focus away, and `b:losefocus` comes before the release.
    touch('touchend', 19);
    expect(stage.heard()).toBe('a:release');
    touch('touchstart');
    touch('touchend');
    expect(stage.heard()).toBe('a:release b:losefocus a:release');
  });

  it.each([0, 1])('taps right after a zoom, while %s of its fingers rest', (resting) => {
    stage = open(telling('a', 'onrelease'));
    touch('touchstart');
    // Stands in for a zoom during the touch. The binder then ignores the `touchend` for everything
    // but rollout, and the next `touchstart` makes taps count again.
    rememberMovedView();
    touch('touchend', 0, 1);
    expect(stage.heard()).toBe('');
    touch('touchstart', 0, resting);
    touch('touchend', 0, resting);
    expect(stage.heard()).toBe('a:release');
  });
});

it('nothing is left on the page when the views go', () => {
  const listeners = new Map<string, number>();
  const count = (type: string, by: number) => listeners.set(type, (listeners.get(type) ?? 0) + by);
  for (const place of [document, document.body]) {
    // The real functions are taken before the spies replace them, and are called with `place` as
    // their `this`, so listeners still work while they are counted.
    const { addEventListener, removeEventListener } = place;
    vi.spyOn(place, 'addEventListener').mockImplementation((type, ...rest) => {
      count(type, 1);
      addEventListener.call(place, type, ...(rest as [never]));
    });
    vi.spyOn(place, 'removeEventListener').mockImplementation((type, ...rest) => {
      count(type, -1);
      removeEventListener.call(place, type, ...(rest as [never]));
    });
  }
  // The stage opens after the spies are set, so what its views add to the page is counted from the
  // start.
  stage = open(telling('a', 'onrollover', 'onclickoutside', 'onreleaseoutside'));
  stage.mouse('a', 'mouseover');
  stage.mouse('a', 'mousedown');
  // Closed with the object hovered and the button down, so what a gesture listens for between
  // press and release has to go as well.
  stage.close();
  expect([...listeners.values()].every((left) => left === 0)).toBe(true);
  vi.restoreAllMocks();
});
