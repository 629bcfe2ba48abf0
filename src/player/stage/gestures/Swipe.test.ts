// @vitest-environment happy-dom
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import type { ActionRecord } from '../../../course-data/index.ts';
import { events } from '../../base/events.ts';
import { pubSub } from '../../base/pubSub.ts';
import { appState } from '../../course/appState.ts';
import { detection } from '../../device/detection.ts';
import { goTo, type SlideSketch } from '../../testing/records.ts';
import { openStage, type Stage, tell } from '../../testing/stage.ts';

/**
 * Set by swipe and closed after each case, so a case has to call swipe before it asks the stage
 * for anything.
 */
let stage: Stage;

beforeEach(() => {
  vi.spyOn(detection, 'isMobileOrTouchableTheme', 'get').mockReturnValue(true);
});
afterEach(() => {
  stage.close();
  vi.restoreAllMocks();
});

const outline = { enabled: false, search: false };
const toAnotherSlide = [goTo('stage')];

/**
 * A lock on "swiperight" stops a finger that goes left, as the name tells the side of the
 * neighbour.
 */
const lock = (name: string): ActionRecord => ({
  kind: 'enable_window_control',
  name,
  enable: false,
});
const tip = { id: 'tip', on: { onslidestart: [lock('swiperight')] } };

/** A finger goes along these places, from 0 on. Gives what the slide looks like in the end. */
function swipe(
  onnextslide: ActionRecord[],
  way: number[],
  whileItIsThere = () => {},
  { on, ...more }: Partial<SlideSketch> = {},
) {
  // Has to come before the stage opens: Swipe reads the current layout when it is constructed.
  appState.onLayoutChanged({ outline, swipeleft: true, swiperight: true }, '_frame');
  stage = openStage({ on: { onnextslide, ...on }, ...more }, tip);
  stage.frames.play(100);
  whileItIsThere();
  const el = stage.page.querySelector('.slide') as HTMLElement;
  const neighbour = stage.page.querySelector('.swipe-transition-container') as HTMLElement;
  const touch = (type: string, pageX = 0) => {
    // The plain Event gets the lists that Swipe reads. With pageY at 0 throughout, the way is
    // purely horizontal.
    const touches = [{ pageX, pageY: 0 }];
    el.dispatchEvent(Object.assign(new Event(type), { touches, changedTouches: touches }));
  };
  touch('touchstart');
  for (const x of way) touch('touchmove', x);
  // The place given here does not count, since onEnd goes by the last touchmove: after -300 and 0
  // the length is 0.
  touch('touchend');
  // Gives the flight or the way back time to end before the styles are read.
  stage.frames.play(1000);
  return { place: el.style.translate, neighbour: neighbour.style.width };
}

// An empty place means that the slide stands at 0, where moveTo clears the translation. The
// message in the first case is still heard, because refuse runs the trigger once the slide is
// back.
it.each([
  ['that only brings a message', tell('not yet'), [-150, -300], 'not yet'],
  ['by a finger that rests', toAnotherSlide, [0], ''],
  ['by a finger that comes back', toAnotherSlide, [-300, 0], ''],
])('leaves the slide in sight: a swipe %s', (_, onnextslide, way, heard) => {
  expect(swipe(onnextslide, way)).toEqual({ place: '', neighbour: '' });
  expect(stage.heard()).toBe(heard);
});

// The new layout names no swipe at all. Taken over from the frame, it leaves no way open and
// nothing is heard; from the lightbox it is ignored.
it.each([
  ['_frame', ''],
  ['LightboxWnd', 'next'],
])('goes by the layout of the frame alone: another one for %s', (windowId, heard) => {
  swipe(tell('next'), [-300], () => appState.onLayoutChanged({ outline }, windowId));
  expect(stage.heard()).toBe(heard);
});

// The finger goes left each time, so a lock on "swipeleft" does not stop it. The locks come before
// the slide is in, when Swipe must already be listening.
it.each<[string, Partial<SlideSketch>, string]>([
  ['that has locked it before it came in', { on: { onbeforeslidein: [lock('swiperight')] } }, ''],
  ['that has locked the way back', { on: { onbeforeslidein: [lock('swipeleft')] } }, 'next'],
  ['that holds the learner', { slide: { slideLock: true } }, ''],
])('goes by the locks of the slide: of one %s', (_, slide, heard) => {
  swipe(tell('next'), [-300], undefined, slide);
  expect(stage.heard()).toBe(heard);
});

// The tip locks "swiperight" as it starts, and the slide below must keep its own way open.
it('leaves alone what a slide in a lightbox locks for itself', () => {
  swipe(tell('next'), [-300], () => {
    stage.goTo('tip', 'LightboxWnd');
    stage.frames.play(100);
    pubSub.trigger(events.window.CLOSING);
  });
  expect(stage.heard()).toBe('next');
});

// The order of the words matters: the field loses its focus before the trigger runs, so "written"
// comes before "next".
it('takes what the learner is writing along', () => {
  const record = { kind: 'textinput' } as const;
  const field = { id: 'field', record, on: { onlosefocus: tell('written') } };
  const write = () => stage.page.querySelector('input')?.focus();
  swipe(tell('next'), [-300], write, { objects: [field] });
  expect(stage.heard()).toBe('written next');
});
