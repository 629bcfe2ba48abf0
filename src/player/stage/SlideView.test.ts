// @vitest-environment happy-dom
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import type { ActionRecord, TriggerRecord } from '../../course-data/index.ts';
import { events } from '../base/events.ts';
import { pubSub } from '../base/pubSub.ts';
import { addTo, hide, hideLayer, show, showLayer } from '../testing/records.ts';
import { openScreen, type Screen } from '../testing/screen.tsx';
import { openStage, type Stage } from '../testing/stage.ts';
import { SlideView } from './SlideView.tsx';

/**
 * Each test assigns its own screen here, and `afterEach` closes it, so a test has to open one
 * before it can end.
 */
let screen: Screen;

beforeEach(() => {
  // The objects have no drawings.
  vi.spyOn(console, 'warn').mockImplementation(() => {});
});
afterEach(() => {
  screen.close();
  vi.restoreAllMocks();
});

// The handler throws once, while slide b comes in, and the error reaches the caller of `goTo`. The
// next `goTo` must still work and leave a single slide that is not transparent.
it('lets the learner go on when something fails as a slide comes in', () => {
  screen = openScreen({ slides: [{ id: 'a' }, { id: 'b' }] });
  pubSub.once(events.slide.ON_TRANSITION_IN, () => {
    throw new Error('no wind');
  });
  expect(() => screen.goTo('b')).toThrow('no wind');
  screen.goTo('a');
  expect(screen.slideNumber()).toBe(1);
  expect(screen.page.querySelectorAll('.slide:not(.transparent)')).toHaveLength(1);
});

// Slide b fails in its template, so slide a has to stay on the page with its triggers still live,
// and slide c must open normally afterwards.
it('stays with the slide before when the next one cannot be drawn', () => {
  const onWind = { kind: 'onvarchanged', varname: '_player.wind', actions: [append('sails up')] };
  screen = openScreen({
    slides: [{ id: 'a', slide: { events: [onWind as TriggerRecord] } }, { id: 'b' }, { id: 'c' }],
    variables: ['wind', 'told'].map((name) => ({
      kind: 'variable',
      name,
      type: 'string',
      value: '',
    })),
  });
  const notLoaded = vi.fn();
  pubSub.on(events.loader.GAVE_UP, notLoaded);
  // The spy is set after the screen has opened, so slide a is drawn by the real template. Only the
  // next call throws, which is the one for slide b; slide c gets the real template again.
  vi.spyOn(SlideView.prototype, 'template').mockImplementationOnce(() => {
    throw new Error('no paint');
  });
  screen.goTo('b');
  expect([screen.slide().id, notLoaded.mock.calls.length]).toEqual(['a', 1]);
  expect(screen.page.querySelectorAll('.slide')).toHaveLength(1);
  // Changing the variable runs the trigger of slide a, which shows that the failed change has not
  // cut it off.
  screen.presentation.variables().get('wind')?.changeValue('east');
  expect(screen.variable('told')).toBe('sails up ');
  screen.goTo('c');
  expect(screen.slide().id).toBe('c');
  expect(screen.page.querySelectorAll('.slide:not(.transparent)')).toHaveLength(1);
});

it('leaves only the last of several slides that were asked for at once', () => {
  screen = openScreen({ slides: [{ id: 'a' }, { id: 'b' }, { id: 'c' }] });
  // Both requests are made before any frame is played, so the second arrives while the first
  // change is still under way.
  for (const id of ['b', 'c']) pubSub.trigger(events.request.NEXT_SLIDE, `_player.scene.${id}`);
  screen.frames.play(100);
  expect(screen.slide().id).toBe('c');
  expect(screen.page.querySelectorAll('.slide')).toHaveLength(1);
});

it('makes the objects of a layer when it first shows, and keeps them', () => {
  const layers = [{ id: 'more', objects: [{ id: 'detail' }] }];
  screen = openScreen({ slides: [{ id: 'a', layers }] });
  const layer = screen.slide().slideLayers().get('more');
  // A function, since the element does not exist until the layer shows and has to be looked up
  // anew each time.
  const detail = () => screen.page.querySelector('[data-model-id="detail"]');
  expect(detail()).toBeNull();
  const trulyVisible = vi.fn();
  // Listening starts before the layer first shows, so the calls hold both changes: `true` on
  // showing and `false` on hiding, once each.
  layer?.objects().get('detail')?.on('trueVisibilityChanged', trulyVisible);
  layer?.show();
  const made = detail();
  expect(made?.closest('.hidden')).toBeNull();
  layer?.hide();
  // The very same element is expected, so hiding may only put a class on the layer and must not
  // rebuild its objects.
  expect(detail()).toBe(made);
  expect(made?.closest('.slide-layer.hidden')).not.toBeNull();
  expect(trulyVisible.mock.calls).toEqual([[true], [false]]);
});

it('shows a layer that a trigger has opened before the slide was drawn', () => {
  const on = { onbeforeslidein: [showLayer('hello')] };
  screen = openScreen({ slides: [{ id: 'a', on, layers: [{ id: 'hello' }] }] });
  // Only one layer is authored, so the count of two takes in one that the slide has besides it.
  expect(screen.page.querySelectorAll('.slide-layer.shown')).toHaveLength(2);
});

// The slide tells first, then the open layers from the top down: with low and high open that gives
// "slide high low". An open modal layer ends the round, so neither the slide nor the layer under
// it tells. A press on the card is not outside, and nothing is told.
it.each([
  { open: [], pressed: 'other', told: 'slide' },
  { open: [], pressed: 'card', told: '' },
  { open: [], pressed: 'card', told: '', isWhole: true },
  { open: ['low', 'high'], pressed: 'other', told: 'slide high low' },
  { open: ['low', 'modal', 'high'], pressed: 'other', told: 'high modal' },
])('tells of a click outside: $told', ({ open, pressed, told, isWhole }) => {
  const tell = (name: string) => ({
    kind: 'onclickoutsideobjects' as const,
    objects: [{ value: '_parent.card' }],
    actions: [append(name)],
  });
  const layerOf = (id: string) => ({ id, record: { modal: id === 'modal', events: [tell(id)] } });
  screen = openScreen({
    variables: [{ kind: 'variable', name: 'told', type: 'string', value: '' }],
    slides: [
      {
        id: 'a',
        objects: [{ id: 'card' }, { id: 'other' }],
        layers: ['low', 'modal', 'high'].map(layerOf),
        slide: { events: [tell('slide')] },
      },
    ],
  });
  for (const id of open) screen.slide().slideLayers().get(id)?.show();
  // Usually a child made for the purpose is pressed, so the object has to be found from an element
  // inside it.
  const object = screen.page.querySelector(`[data-model-id="${pressed}"]`) as Element;
  // Screen readers press the object itself.
  const target = isWhole ? object : object.appendChild(document.createElement('i'));
  // The events bubble, as they are sent to an element deep in the page and are handled further up.
  for (const type of ['mousedown', 'mouseup']) {
    target.dispatchEvent(new MouseEvent(type, { bubbles: true }));
  }
  // Each name is added with a space after it, so the last space is trimmed before comparing.
  expect(String(screen.variable('told')).trim()).toBe(told);
});

/**
 * Two ways of pressing an object, picked by the `hand` of a test row.
 */
const hands = {
  mouse(stage: Stage, id: string) {
    for (const type of ['mousedown', 'mouseup']) stage.mouse(id, type);
  },
  finger(stage: Stage, id: string) {
    const finger = { identifier: 1, clientX: 0, clientY: 0 };
    for (const type of ['touchstart', 'touchend']) {
      const event = new Event(type, { bubbles: true, cancelable: true });
      // On `touchend` no finger is down any more, so `touches` is empty, while `changedTouches`
      // still names the finger that was lifted.
      const touches = type === 'touchstart' ? [finger] : [];
      stage.send(id, Object.assign(event, { touches, changedTouches: [finger] }));
    }
  },
};

// The press that opens the layer or the tip also lies outside the card or the tip, so the same
// press could close at once what it has just opened. The rows try this for mouse and finger, and
// for triggers that run at different moments of the press.
it.each([
  { hand: 'mouse', kind: 'onrelease', action: showLayer('_parent.pop') },
  { hand: 'mouse', kind: 'onpress', action: showLayer('_parent.pop') },
  { hand: 'mouse', kind: 'onrelease', action: show('_parent.tip') },
  { hand: 'finger', kind: 'onrelease', action: showLayer('_parent.pop') },
  { hand: 'finger', kind: 'onpress', action: showLayer('_parent.pop') },
  { hand: 'finger', kind: 'onrollover', action: showLayer('_parent.pop') },
  { hand: 'finger', kind: 'onrelease', action: show('_parent.tip') },
] as const)(
  'keeps open what a click outside closes: $hand, $kind, $action.kind',
  ({ hand, kind, action }) => {
    // As in every browser that tells of touches.
    Object.assign(window, { ontouchstart: null });
    const outside = (path: string, closing: ActionRecord): TriggerRecord => ({
      kind: 'onclickoutsideobjects',
      objects: [{ value: path }],
      actions: [closing],
    });
    // The layer closes itself through its own trigger, and the slide has triggers that close the
    // tip and the layer too, so each of them has to spare what the press has opened.
    const stage = openStage({
      objects: [
        { id: 'opener', on: { [kind]: [action] }, record: { kind: 'button' } },
        { id: 'tip', isShown: false },
        { id: 'other' },
      ],
      layers: [
        {
          id: 'pop',
          objects: [{ id: 'card' }],
          record: { events: [outside('_parent.card', hideLayer('_this'))] },
        },
      ],
      slide: {
        events: [outside('_parent.tip', hide('tip')), outside('pop.card', hideLayer('pop'))],
      },
    });
    screen = stage;
    // One check serves both kinds of row: an active layer for `pop`, or the `OnStage` property for
    // `tip`.
    const isOpen = () =>
      stage.slide().slideLayers().activeLayers.length > 0 || stage.object('tip').prop('OnStage');
    hands[hand](stage, 'opener');
    expect(isOpen()).toBe(true);
    // A second press, on an unrelated object, must close it, which proves that the triggers do
    // work.
    hands[hand](stage, 'other');
    expect(isOpen()).toBe(false);
  },
);

/**
 * This constant stands below the tests, so it may be used only inside their callbacks. A table of
 * rows is built while the module loads, when `append` has no value yet.
 */
const append = (name: string) => addTo('_player.told', `${name} `);
