/*
 * Opens small courses and checks which slide lies on top, which one plays and which windows remain
 * after requests to go on, go back, open or close. Requests go through `course.goTo` or straight
 * through `pubSub`, and the outcome is read from the course and from `windowManager`. Each test
 * works on the shared `course`, which it or its group has opened anew, while `warnings` gathers
 * what the player reports.
 */
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import type { ActionRecord } from '../../../course-data/index.ts';
import { events } from '../../base/events.ts';
import { pubSub } from '../../base/pubSub.ts';
import { blankPage } from '../../testing/blankWindow.ts';
import { type OpenCourse, openCourse } from '../../testing/openCourse.ts';
import { goTo, setVariable } from '../../testing/records.ts';
import type { Timer } from '../questions/Timer.ts';
import type { SlideWindow } from './SlideWindow.ts';
import { windowManager } from './windowManager.ts';

let course: OpenCourse;
let warnings: string[];

beforeEach(() => {
  warnings = [];
  vi.spyOn(console, 'warn').mockImplementation((words) => void warnings.push(words));
});
afterEach(() => void vi.restoreAllMocks());

/**
 * Looks at the main window even when another one lies over it, which `course.slide()` would not
 * do.
 */
const isBelowPlaying = () =>
  windowManager.getMainWindow()?.getCurrentSlide()?.currentTimeline().isPlaying();
/**
 * Without a name the window on top is meant.
 */
const close = (window?: string) => pubSub.trigger(events.window.CLOSING, window);

type RequestBack = (typeof events.request)['PREV_SLIDE' | 'PREV_HISTORY_GROUP'];

describe('the way back', () => {
  const group = (historyGroupId: string) => ({ slide: { historyGroupId } });

  // The learner starts on the first slide and walks to the third, so each row goes back from
  // there. Groups 1, 2, 2 lead to slide 2 by single steps, but to slide 1 by groups. With 1, 1, 2
  // the last slide of the other group is the second, and with 1, 1, 1 there is nowhere to go.
  it.each<[event: RequestBack, groups: string[], slide: number]>([
    [events.request.PREV_SLIDE, ['1', '2', '2'], 2],
    [events.request.PREV_HISTORY_GROUP, ['1', '2', '2'], 1],
    [events.request.PREV_HISTORY_GROUP, ['1', '1', '2'], 2],
    [events.request.PREV_HISTORY_GROUP, ['1', '1', '1'], 3],
  ])('by %s, through groups %j, leads to slide %i', (event, groups, slide) => {
    course = openCourse({
      slides: groups.map((name, index) => ({ id: `s${index}`, ...group(name) })),
    });
    course.goTo('s1');
    course.goTo('s2');
    pubSub.trigger(event);
    course.frames.next();
    expect([course.slideNumber(), course.slide().isLoaded()]).toEqual([slide, true]);
    // Going back shortens the history instead of adding to it. Each slide was visited once and in
    // order, so the length equals the slide number.
    expect(windowManager.getCurrentWindow()?.getHistory()).toHaveLength(slide);
  });
});

it('leaves the learner on a slide that holds them back', () => {
  const on = { onbeforeslidejump: [{ kind: 'cancel_event' } as ActionRecord] };
  course = openCourse({ slides: [{ id: 'a', on }, { id: 'b' }] });
  // One spy stands for both the event and `leaveSlide`, so neither may happen before the slide has
  // agreed to be left.
  const leaving = vi.fn();
  pubSub.on(events.slide.WILL_CHANGE, leaving);
  // The keyboard would lose its place.
  vi.spyOn(blankPage, 'leaveSlide').mockImplementation(leaving);
  course.goTo('b');
  expect(course.slideNumber()).toBe(1);
  expect(leaving).not.toHaveBeenCalled();
});

// Slide a answers a request without a path by naming b. Slide b answers with another request
// without a path, which would call its own trigger again without end, so that one is dropped with
// a single warning.
it('lets the slide say what comes next, but not that it comes next itself', () => {
  const next: ActionRecord = { kind: 'trigger_next_slide' };
  course = openCourse({
    slides: [
      { id: 'a', on: { onnextslide: [goTo('b')] } },
      { id: 'b', on: { onnextslide: [next] } },
    ],
  });
  pubSub.trigger(events.request.NEXT_SLIDE);
  course.frames.next();
  expect(course.slideNumber()).toBe(2);
  pubSub.trigger(events.request.NEXT_SLIDE);
  expect(warnings).toEqual([expect.stringContaining('`_player.scene.b` asks for itself')]);
});

// No frame is played between the two requests, so c is asked for before b has settled.
it('shows only the last of two slides that were asked for in a hurry', () => {
  const slides = ['a', 'b', 'c'].map((id) => ({ id }));
  course = openCourse({ slides });
  for (const id of ['b', 'c']) pubSub.trigger(events.request.NEXT_SLIDE, `_player.scene.${id}`);
  course.frames.play(100);
  expect(course.slideNumber()).toBe(3);
});

// Every start asks for the other slide, so the history grows as a, b, a, b. This must neither be
// reported as an error nor stop after some rounds.
it('goes on for ever with slides that follow each other in a circle', () => {
  course = openCourse({
    slides: [
      { id: 'a', on: { onslidestart: [goTo('b')] } },
      { id: 'b', on: { onslidestart: [goTo('a')] } },
    ],
  });
  course.frames.play(1000);
  expect(warnings).toEqual([]);
  expect(windowManager.getCurrentWindow()?.getHistory().length).toBeGreaterThan(20);
});

describe('a lightbox', () => {
  beforeEach(() => {
    course = openCourse({
      slides: [{ id: 'a' }, { id: 'b' }, { id: 'c' }, { id: 'd' }, { id: 'lost' }],
      windows: ['LightboxWnd', 'AlbumWnd'],
      missing: ['lost'],
    });
    // Lets slide a get under way, so that the tests can tell whether a window on top holds it.
    course.frames.play(100);
  });

  it('holds the slide below it until it closes', () => {
    course.goTo('b', 'LightboxWnd');
    expect([course.slideNumber(), isBelowPlaying()]).toEqual([2, false]);
    // The listener comes after the lightbox has opened, so the start of b is not counted and the
    // one call must be for the slide below.
    const started = vi.fn();
    pubSub.on(events.slide.STARTED, started);
    close();
    expect([course.slideNumber(), isBelowPlaying()]).toEqual([1, true]);
    expect(started).toHaveBeenCalledExactlyOnceWith('scene.a');
    expect(course.presentation.prop('CurrentSlideId')).toBe('scene.a');
  });

  // Closing a window sets the slide below going again, but a pause that the learner chose
  // themselves has to outlast it.
  it('does not start a slide that the learner has paused', () => {
    course.slide().currentTimeline().togglePlayback();
    course.goTo('b', 'LightboxWnd');
    close();
    expect(isBelowPlaying()).toBe(false);
  });

  // The slide number stays 1 because the same slide is shown one window higher. Its view has left
  // the main window, so that one must be rebuilt, though not before the lightbox has closed.
  it('can take over the very slide below it, which is built anew there when it closes', () => {
    const main = windowManager.getMainWindow() as SlideWindow;
    const rebuild = vi.spyOn(main, 'rebuildCurSlide');
    course.goTo('a', 'LightboxWnd');
    expect([course.slideNumber(), windowManager.isLightBoxActive()]).toEqual([1, true]);
    expect(rebuild).not.toHaveBeenCalled();
    close();
    expect(rebuild).toHaveBeenCalledOnce();
  });

  // The window was opened for this slide alone. When the load fails it is closed again, and slide
  // a must play on as if nothing had been asked.
  it('is gone when its slide does not load', () => {
    course.goTo('lost', 'LightboxWnd');
    expect([course.slideNumber(), isBelowPlaying()]).toEqual([1, true]);
    expect(windowManager.isLightBoxActive()).toBe(false);
  });

  // The jump aims at the main window while the lightbox is open. Once that closes, the learner
  // must find c playing there and not the slide they came from.
  it('can send the slide below on, and close then', () => {
    course.goTo('b', 'LightboxWnd');
    course.goTo('c', '_frame');
    close('LightboxWnd');
    expect(windowManager.getWindows()).toHaveLength(1);
    expect([course.slideNumber(), isBelowPlaying()]).toEqual([3, true]);
  });

  it('plays while it is in sight', () => {
    const isPlaying = () => {
      const slide = windowManager.findWindowById('LightboxWnd')?.getCurrentSlide();
      return slide?.currentTimeline().isPlaying();
    };
    // The lightbox plays when it opens, is held when the album covers it, and plays again when it
    // is asked for the slide it still shows. A change in the main window does not touch it.
    const visits = [
      ['b', 'LightboxWnd'],
      ['d', 'AlbumWnd'],
      ['b', 'LightboxWnd'],
      // The main window is drawn below the others.
      ['c', '_frame'],
    ];
    const story = visits.map(([slide = '', window]) => {
      course.goTo(slide, window);
      return isPlaying();
    });
    expect(story).toEqual([true, false, true, true]);
  });

  // The request for the main window brings that one forward. When its slide fails, the lightbox
  // has to be put back on top and the stored slide id has to name b again.
  it('stays on top when the slide below cannot go on', () => {
    course.goTo('b', 'LightboxWnd');
    course.goTo('lost', '_frame');
    expect([course.slideNumber(), windowManager.isLightBoxActive()]).toEqual([2, true]);
    expect(course.presentation.prop('CurrentSlideId')).toBe('scene.b');
  });

  // No window of this kind is among those the course was opened with, so the request ends in one
  // warning and slide a keeps playing.
  it('that the course lacks leaves everything as it is', () => {
    course.goTo('b', 'LightboxTab');
    expect([course.slideNumber(), isBelowPlaying()]).toEqual([1, true]);
    expect(warnings).toHaveLength(1);
  });
});

it('never closes the main window', () => {
  course = openCourse({ slides: [{ id: 'a' }] });
  close();
  close('_frame');
  expect(course.slideNumber()).toBe(1);
});

// The last column lists the slide of each open window, the lowest first. A jump in the main window
// takes the message with it, a variable leaves both windows alone, and a jump to another window
// adds a third one.
it.each<[end: string, action: ActionRecord, shown: string[]]>([
  ['leads to the result', goTo('result'), ['result']],
  ['hands in the slide', { kind: 'trigger_submit_slide' }, ['result']],
  ['only sets a variable', setVariable('_player.late', 'yes'), ['exam', 'hint']],
  ['opens another window', goTo('result', 'LightboxWnd'), ['exam', 'hint', 'result']],
])('when time runs out over an open message and %s', (_, action, shown) => {
  const timers = [
    { id: 'time', duration: 1, events: [{ kind: 'timercomplete', actions: [action] }] },
  ];
  // Just the exam has `onsubmitslide`, so the second row reaches the result only if the submit
  // goes to the slide below the message.
  course = openCourse({
    slides: [
      { id: 'exam', on: { onsubmitslide: [goTo('result')] } },
      { id: 'hint' },
      { id: 'result' },
    ],
    windows: ['MessageWnd', 'LightboxWnd'],
    variables: [{ kind: 'variable', id: 'late', name: 'late', type: 'string', value: '' } as never],
    record: { timers: timers as never },
  });
  course.goTo('hint', 'MessageWnd');
  // The end of the timer is called directly, so the test does not depend on its duration.
  (course.presentation.timers().first() as Timer).executePlayerEvent('timercomplete');
  course.frames.next();
  expect(windowManager.getWindows().map((window) => window.getCurrentSlide()?.id)).toEqual(shown);
});
