// @vitest-environment happy-dom
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import type { TriggerKind } from '../../course-data/index.ts';
import { pubSub } from '../base/pubSub.ts';
import { type OpenCourse, openCourse } from './openCourse.ts';
import { hideLayer, setVariable, showLayer, type Triggers } from './records.ts';
import { openScreen, type Screen } from './screen.tsx';

// What a slide, a layer and a window do in their lives, and in which order. Authors build on it.

let screen: Screen;

// What one test's course has stored must not be found by the next.
beforeEach(() => {
  localStorage.clear();
  // The objects have no drawings.
  vi.spyOn(console, 'warn').mockImplementation(() => {});
});
afterEach(() => {
  screen.close();
  vi.restoreAllMocks();
});

const variables = [{ kind: 'variable', name: 'step', type: 'string', value: '' } as const];
/**
 * '_player.step' is the course's own variable, the one that `screen.variable('step')` reads.
 */
const tell = (step: string) => setVariable('_player.step', step);

/**
 * '_parent.log' is looked up from the button, so a slide with these buttons needs a layer with the
 * id 'log'.
 */
const logButtons = [
  { id: 'open', on: { onrelease: [showLayer('_parent.log')] } },
  { id: 'close', on: { onrelease: [hideLayer('_parent.log')] } },
];

/**
 * Asks only whether the element is on the page, not whether it can be seen.
 */
const isDrawn = (id: string) => screen.page.querySelector(`[data-model-id="${id}"]`) !== null;

/** What only a page tells. */
const TOLD_BY_VIEWS = [
  'loader:mute',
  'mainWindow:slideChanged',
  'slideContainer:positioned',
  'window:created',
];

// Each test in here runs twice. Without a page the steps that only views tell are dropped from
// what is expected, and the rest must come in the same order.
describe.each([
  ['in order', true],
  ['in the same order without a page', false],
])('%s', (_words, hasPage) => {
  let course: OpenCourse;

  // Slides, layers and objects listen to all of these alike, so the lists below also show what is
  // not told: 'boat' has a trigger for `onslidestart`, yet never speaks of it.
  const TOLD: TriggerKind[] = [
    'onbeforeslidejump',
    'onbeforeslidein',
    'onslidestart',
    'ontransitionin',
    'ontransitionincomplete',
    'ontransitionout',
    'ontransitionoutcomplete',
    'ontopmostlayer',
    'endtopmostlayer',
  ];
  // For 'sea', the trigger `onslidestart` sets the variable to 'sea: onslidestart'.
  const tellAll = (id: string): Triggers =>
    Object.fromEntries(TOLD.map((kind) => [kind, [tell(`${id}: ${kind}`)]]));
  const telling = (id: string) => ({ id, on: tellAll(id) });

  /** What triggers tell and what the bus carries in the meantime. */
  function stepsOf(act: () => void): string[] {
    // The spy still calls the real `trigger`, so the player goes on as usual while it is being
    // watched.
    const bus = vi.spyOn(pubSub, 'trigger');
    act();
    // A change of the variable counts as its new value, which is what a trigger has told; any
    // other message counts as its name.
    const steps = bus.mock.calls.map(([name, , value]) =>
      name === 'variable:changed' ? String(value) : name,
    );
    // With a new spy for each use, a second `stepsOf` in the same test sees only its own steps.
    bus.mockRestore();
    return steps;
  }
  const expected = (...steps: string[]) =>
    steps.filter((step) => hasPage || !TOLD_BY_VIEWS.includes(step));

  beforeEach(() => {
    const sketch = {
      variables,
      windows: ['LightboxWnd'],
      slides: [
        {
          id: 'bay',
          on: tellAll('bay'),
          objects: logButtons,
          layers: [{ ...telling('log'), objects: [telling('entry')] }],
        },
        { ...telling('sea'), objects: [telling('boat')] },
      ],
    };
    // The course opens before any step is recorded, so the first slide's own coming in is in none
    // of the lists.
    if (hasPage) screen = openScreen(sketch);
    course = hasPage ? screen : openCourse(sketch);
  });

  // The same whether the slide takes the place of another or opens in a lightbox; only what goes
  // before it differs.
  const SEA_COMES_IN = [
    'layer:resolvedObjectVisibility',
    'boat: ontransitionin',
    'boat: ontransitionincomplete',
    'sea: ontransitionin',
    'slide:ontransitionin',
    'sea: ontransitionincomplete',
    'timeline:currentTimeline',
    'preview:notify',
    'sea: onslidestart',
    'slide:started',
    'slide:ready',
    'loader:hide',
  ];

  it('one slide follows another', () => {
    expect(stepsOf(() => course.goTo('sea'))).toEqual(
      expected(
        'nextSlide:requesting',
        'bay: onbeforeslidejump',
        'slide:willChange',
        'loader:show',
        'loader:mute',
        'mainWindow:slideChanged',
        'sea: onbeforeslidein',
        'slide:hasMounted',
        'slide:hasChanged',
        'bay: ontransitionout',
        ...SEA_COMES_IN,
      ),
    );
    // The slide that was left must be gone from the page, not merely covered.
    if (hasPage) expect(screen.page.querySelectorAll('.slide')).toHaveLength(1);
  });

  it('a layer opens and closes', () => {
    // None of these steps comes from a view, so the list needs no `expected`.
    expect(stepsOf(() => course.press('open').release())).toEqual([
      'log: ontopmostlayer',
      'layer:resolvedObjectVisibility',
      'entry: ontransitionin',
      'entry: ontransitionincomplete',
      'layer:playing',
      'log: ontransitionin',
      'log: onslidestart',
      'log: ontransitionincomplete',
    ]);
    // Only the layer itself tells of its end; 'entry' on it stays silent.
    expect(stepsOf(() => course.press('close').release())).toEqual([
      'log: ontransitionout',
      'log: endtopmostlayer',
      'log: ontransitionincomplete',
    ]);
  });

  it('a lightbox opens and closes', () => {
    // 'bay' stays below the lightbox, so its `ontransitionout` is missing here, unlike in a plain
    // jump.
    expect(stepsOf(() => course.goTo('sea', 'LightboxWnd'))).toEqual(
      expected(
        'nextSlide:requesting',
        'bay: onbeforeslidejump',
        'slide:willChange',
        'window:created',
        'loader:show',
        'sea: onbeforeslidein',
        'slide:hasMounted',
        'slideContainer:positioned',
        'slide:hasChanged',
        ...SEA_COMES_IN,
      ),
    );
    // 'bay' goes on without coming in again: none of its own triggers speaks.
    expect(stepsOf(() => pubSub.trigger('window:closing'))).toEqual([
      'window:closing',
      'window:closed',
      'slide:started',
    ]);
  });
});

it('stops a layer that closes', () => {
  const cues = [{ time: 1000, actions: [tell('noon')] }];
  screen = openScreen({
    variables,
    slides: [{ id: 'bay', objects: logButtons, layers: [{ id: 'log', cues }] }],
  });
  screen.press('open').release();
  screen.frames.play(500);
  screen.press('close').release();
  // Had the layer's timeline gone on, it would stand at 1500 by now, past the cue at 1000.
  screen.frames.play(1000);
  expect(screen.variable('step')).toBe('');
  screen.press('open').release();
  // Enough to reach the cue, whether the layer begins again at 0 or goes on from 500.
  screen.frames.play(1100);
  expect(screen.variable('step')).toBe('noon');
});

it('keeps the slide that was chosen last when an earlier one arrives late', () => {
  // Each slide has one object to be known by: 'bay' has 'baySign'.
  const slides = ['bay', 'sea', 'pier'].map((id) => ({ id, objects: [{ id: `${id}Sign` }] }));
  screen = openScreen({ slides, slow: ['sea'] });
  screen.goTo('sea');
  // 'sea' is slow, so the old slide stays on the page while it is awaited.
  expect(isDrawn('baySign')).toBe(true);
  screen.goTo('pier');
  // The late slide comes when 'pier' has already been chosen, and must not take its place.
  screen.arrive('sea');
  expect([isDrawn('pierSign'), isDrawn('seaSign')]).toEqual([true, false]);
});

it('brings a slide back below its lightbox, where it does not play', () => {
  // Both openings use this one course, so the second can take up what the first has stored.
  const course = {
    variables,
    windows: ['LightboxWnd'],
    slides: [
      { id: 'bay', objects: [{ id: 'sign' }], cues: [{ time: 1000, actions: [tell('noon')] }] },
      { id: 'card', objects: [{ id: 'greeting' }] },
    ],
    record: { resume: { id: 'course', flashresume: true } as never },
  };
  screen = openScreen(course);
  screen.goTo('card', 'LightboxWnd');
  // Closed while the lightbox is still open; the storage is left as it is until the next test.
  screen.close();

  // Now the slide below is the late one, and it arrives by hand.
  screen = openScreen({ ...course, slow: ['bay'] });
  screen.arrive('bay');
  // Well past the cue at 1000: were 'bay' playing below the lightbox, the variable would say
  // 'noon'.
  screen.frames.play(2000);
  expect([isDrawn('sign'), isDrawn('greeting')]).toEqual([true, true]);
  expect(screen.variable('step')).toBe('');
});
