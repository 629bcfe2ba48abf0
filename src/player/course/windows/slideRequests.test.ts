/*
 * Puts a small course through slide requests that overlap, stall or fail, and checks where the
 * learner ends up. `openCourse` takes the slides with two lists of ids: those in `slow` are held
 * back until `arrive(id)`, those in `missing` fail to load. A test presses a button or asks for a
 * slide, moves the fake clock or the frames on, and then reads `slideNumber()`, which counts from
 * 1 in the order of `slides`. The variable `answers` tells whether a press has run its actions.
 */
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { scripts } from '../../base/dataSync.ts';
import { events } from '../../base/events.ts';
import { pubSub } from '../../base/pubSub.ts';
import { Deferred } from '../../base/vow.ts';
import { assetManager } from '../../media/assetManager.ts';
import { openCourse } from '../../testing/openCourse.ts';
import { addTo, goTo } from '../../testing/records.ts';
import type { SlideObject } from '../objects/SlideObject.ts';
import { MEDIA_PATIENCE, SLIDE_PATIENCE } from '../slide/patience.ts';
import { presses } from '../triggers/presses.ts';

// The fake clock must be in place before a course opens: the patience timers then run on it, and
// `advanceTimersByTime` can end them without a real wait.
beforeEach(() => {
  vi.useFakeTimers();
  // A slide that does not load is reported through `console.warn`, which would fill the test
  // output.
  vi.spyOn(console, 'warn').mockImplementation(() => {});
});
afterEach(() => {
  vi.useRealTimers();
  vi.restoreAllMocks();
});

/**
 * It stands first among the submit actions, so `answers` goes up even when the jumps behind it
 * lead nowhere.
 */
const count = addTo('_player.answers', 1);
const variables = [{ kind: 'variable', name: 'answers', type: 'number', value: 0 } as const];
/**
 * One release of `submit` asks for b and then for c. The tests expect to land on b, so the second
 * jump of the same press must come to nothing.
 */
const objects = [
  { id: 'submit', on: { onrelease: [count, goTo('b'), goTo('c')] } },
  { id: 'menu', on: { onrelease: [goTo('c')] } },
];

describe('while a slide is on its way', () => {
  // The press on `menu` puts c in the place of b as the slide that is coming. When b arrives at
  // last, `showIn` finds another visit in `window.coming` and drops it.
  it('the learner may choose another one, and the last one wins', () => {
    const slides = [{ id: 'a', objects }, { id: 'b' }, { id: 'c' }];
    const course = openCourse({ slides, variables, slow: ['b'] });
    course.press('submit').release();
    expect(course.slideNumber()).toBe(1);
    course.press('menu').release();
    expect(course.slideNumber()).toBe(3);
    course.arrive('b');
    expect(course.slideNumber()).toBe(3);
  });

  // The failure of b comes first, when c is already expected. Its handler may report it, but must
  // leave `coming` alone, or c would be dropped on arrival.
  it('the one that was chosen last comes also when the one before fails meanwhile', () => {
    const slides = [{ id: 'a', objects }, { id: 'b' }, { id: 'c' }];
    const course = openCourse({ slides, variables, slow: ['b', 'c'], missing: ['b'] });
    for (const button of ['submit', 'menu']) course.press(button).release();
    for (const id of ['b', 'c']) course.arrive(id);
    expect(course.slideNumber()).toBe(3);
  });

  // Closing the window makes `giveUpLoad` empty `coming`, so the late b has no place to go. The
  // press on `menu` then proves that slide a still takes requests.
  it('the learner may close the window that it was to open in', () => {
    const slides = [{ id: 'a', objects }, { id: 'b' }, { id: 'c' }];
    const course = openCourse({ slides, variables, slow: ['b'], windows: ['LightboxWnd'] });
    course.goTo('b', 'LightboxWnd');
    pubSub.trigger(events.window.CLOSING);
    course.arrive('b');
    expect(course.slideNumber()).toBe(1);
    course.press('menu').release();
    expect(course.slideNumber()).toBe(3);
  });

  // The tally stays at 1, so the second release does not even run the action before the jumps. The
  // cue at 1000 falls within the 2000 that are played, and must not replace b by c.
  it('a second press on the same object does nothing, and a timeline asks in vain', () => {
    const cues = [{ time: 1000, actions: [goTo('c')] }];
    const slides = [{ id: 'a', objects, cues }, { id: 'b' }, { id: 'c' }];
    const course = openCourse({ slides, variables, slow: ['b'] });
    course.press('submit').release();
    course.press('submit').release();
    course.frames.play(2000);
    expect([course.slideNumber(), course.variable('answers')]).toEqual([1, 1]);
    course.arrive('b');
    expect(course.slideNumber()).toBe(2);
  });
});

// The second request finds b on screen, but a lightbox asked for by its kind is not restarted. Its
// timeline has to run on, or the cue that leads to slide 3 would not be reached.
it('goes on when a lightbox is asked for the slide that it shows', () => {
  const cues = [{ time: 1000, actions: [goTo('c')] }];
  const slides = [{ id: 'a' }, { id: 'b', cues }, { id: 'c' }];
  const course = openCourse({ slides, windows: ['LightboxWnd'] });
  for (const id of ['b', 'b']) course.goTo(id, 'LightboxWnd');
  course.frames.play(2000);
  expect(course.slideNumber()).toBe(3);
});

it('says after a while that a slide does not come, asks again, and still shows it when it does', () => {
  const gaveUp = vi.fn();
  const course = openCourse({
    slides: [{ id: 'a', objects }, { id: 'b' }],
    variables,
    slow: ['b'],
  });
  pubSub.on(events.loader.GAVE_UP, gaveUp);
  const askedFor = vi.spyOn(scripts, 'run');
  course.press('submit').release();
  // The patience is given in seconds, the fake clock counts milliseconds.
  vi.advanceTimersByTime(SLIDE_PATIENCE * 1000);
  expect(gaveUp).toHaveBeenCalledWith('slide', expect.any(Function));
  // The second argument of the event is the function that asks for the slide again and starts a
  // new wait.
  gaveUp.mock.calls[0]?.[1]();
  // What the learner has pressed before may ask for it, too.
  vi.advanceTimersByTime(SLIDE_PATIENCE * 1000);
  course.press('submit').release();
  // The first address is plain, and each further attempt carries its own number, so no two
  // requests look the same.
  expect(askedFor.mock.calls.map(([url]) => url)).toEqual(['b', 'b?again=1', 'b?again=2']);
  course.arrive('b');
  expect(course.slideNumber()).toBe(2);
});

describe('pictures that never come', () => {
  // The promise is never settled. It is called after `open`, so that slide a has its pictures and
  // just the slides that come later wait in vain.
  const neverThere = () => {
    const dfd = new Deferred();
    vi.spyOn(assetManager, 'loadAssets').mockReturnValue(
      Object.assign(dfd.promise(), { dfds: [dfd] }),
    );
  };
  const open = () =>
    openCourse({ slides: [{ id: 'a', objects }, { id: 'b' }, { id: 'c' }], variables });

  it('hold the slide up no longer than the learner has patience', () => {
    const course = open();
    neverThere();
    course.goTo('b');
    // One millisecond before the limit the slide must still wait, and at the limit it must be
    // there.
    vi.advanceTimersByTime(MEDIA_PATIENCE * 1000 - 1);
    expect(course.slide().visit?.state).toBe('drawn');
    vi.advanceTimersByTime(1);
    expect(course.slide().visit?.state).toBe('there');
  });

  it('keep nobody from going elsewhere', () => {
    const course = open();
    const below = course.slide();
    neverThere();
    course.press('submit').release();
    expect(course.slideNumber()).toBe(2);
    // Slide b has taken the screen, so the buttons of slide a are reached through `below`.
    // `presses.begin()` makes each call count as a press of its own.
    const press = (id: string) => {
      presses.begin();
      below.resolvePath<SlideObject>(id)?.executePlayerEvent('onrelease');
    };
    press('submit');
    expect([course.slideNumber(), course.variable('answers')]).toEqual([2, 1]);
    press('menu');
    expect(course.slideNumber()).toBe(3);
  });
});

// Submit lies on b here and its first jump leads to b itself. The number therefore stays 2, and
// the tally of 1 shows that the button works again after c has failed.
it('lets the learner work on a slide that they wanted to leave for one that does not load', () => {
  const slides = [{ id: 'a' }, { id: 'b', objects }, { id: 'c' }];
  const course = openCourse({ slides, variables, missing: ['c'] });
  // The next one is asked for while this one still waits for its pictures.
  for (const id of ['b', 'c']) pubSub.trigger(events.request.NEXT_SLIDE, `_player.scene.${id}`);
  course.frames.play(100);
  course.press('submit').release();
  expect([course.slideNumber(), course.variable('answers')]).toEqual([2, 1]);
});

it('tells the learner of a slide that does not load, and tries again', () => {
  const missing = ['b'];
  const course = openCourse({ slides: [{ id: 'a', objects }, { id: 'b' }], variables, missing });
  const notLoaded = vi.fn();
  pubSub.on(events.loader.GAVE_UP, notLoaded);
  course.press('submit').release();
  expect([course.slideNumber(), notLoaded.mock.calls.length]).toEqual([1, 1]);
  // The course holds this very array, so taking b out of it lets the next attempt succeed.
  missing.pop();
  course.press('submit').release();
  expect(course.slideNumber()).toBe(2);
});
