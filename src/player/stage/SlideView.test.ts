// @vitest-environment happy-dom
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import type { TriggerRecord } from '../../course-data/index.ts';
import { events } from '../base/events.ts';
import { pubSub } from '../base/pubSub.ts';
import { addTo, showLayer } from '../testing/records.ts';
import { openScreen, type Screen } from '../testing/screen.tsx';
import { SlideView } from './SlideView.tsx';

let screen: Screen;

beforeEach(() => {
  // The objects have no drawings.
  vi.spyOn(console, 'warn').mockImplementation(() => {});
});
afterEach(() => {
  screen.close();
  vi.restoreAllMocks();
});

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
  vi.spyOn(SlideView.prototype, 'template').mockImplementationOnce(() => {
    throw new Error('no paint');
  });
  screen.goTo('b');
  expect([screen.slide().id, notLoaded.mock.calls.length]).toEqual(['a', 1]);
  expect(screen.page.querySelectorAll('.slide')).toHaveLength(1);
  screen.presentation.variables().get('wind')?.changeValue('east');
  expect(screen.variable('told')).toBe('sails up ');
  screen.goTo('c');
  expect(screen.slide().id).toBe('c');
  expect(screen.page.querySelectorAll('.slide:not(.transparent)')).toHaveLength(1);
});

it('leaves only the last of several slides that were asked for at once', () => {
  screen = openScreen({ slides: [{ id: 'a' }, { id: 'b' }, { id: 'c' }] });
  for (const id of ['b', 'c']) pubSub.trigger(events.request.NEXT_SLIDE, `_player.scene.${id}`);
  screen.frames.play(100);
  expect(screen.slide().id).toBe('c');
  expect(screen.page.querySelectorAll('.slide')).toHaveLength(1);
});

it('makes the objects of a layer when it first shows, and keeps them', () => {
  const layers = [{ id: 'more', objects: [{ id: 'detail' }] }];
  screen = openScreen({ slides: [{ id: 'a', layers }] });
  const layer = screen.slide().slideLayers().get('more');
  const detail = () => screen.page.querySelector('[data-model-id="detail"]');
  expect(detail()).toBeNull();
  const trulyVisible = vi.fn();
  layer?.objects().get('detail')?.on('trueVisibilityChanged', trulyVisible);
  layer?.show();
  const made = detail();
  expect(made?.closest('.hidden')).toBeNull();
  layer?.hide();
  expect(detail()).toBe(made);
  expect(made?.closest('.slide-layer.hidden')).not.toBeNull();
  expect(trulyVisible.mock.calls).toEqual([[true], [false]]);
});

it('shows a layer that a trigger has opened before the slide was drawn', () => {
  const on = { onbeforeslidein: [showLayer('hello')] };
  screen = openScreen({ slides: [{ id: 'a', on, layers: [{ id: 'hello' }] }] });
  expect(screen.page.querySelectorAll('.slide-layer.shown')).toHaveLength(2);
});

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
  const object = screen.page.querySelector(`[data-model-id="${pressed}"]`) as Element;
  // Screen readers press the object itself.
  const target = isWhole ? object : object.appendChild(document.createElement('i'));
  for (const type of ['mousedown', 'mouseup']) {
    target.dispatchEvent(new MouseEvent(type, { bubbles: true }));
  }
  expect(String(screen.variable('told')).trim()).toBe(told);
});

const append = (name: string) => addTo('_player.told', `${name} `);
