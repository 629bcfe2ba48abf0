// @vitest-environment happy-dom
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import type { ActionRecord } from '../../../course-data/index.ts';
import { events } from '../../base/events.ts';
import { pubSub } from '../../base/pubSub.ts';
import { detection } from '../../device/detection.ts';
import { openThings, type Thing } from '../../testing/Thing.ts';
import { Scoring } from '../questions/Scoring.ts';
import { resumer } from '../resume/resumer.ts';
import { slidesController } from '../windows/slidesController.ts';
import { windowManager } from '../windows/windowManager.ts';
import { actionator } from './actionator.ts';
import { actionManager } from './actionManager.ts';

/**
 * Built once for all tests: a type or status that one test sets is still there in the next.
 */
const scoring = new Scoring({ type: 'action', passStatus: 'pass', failStatus: 'fail' });
const layouts = { wide: { menu: true }, narrow: { menu: false } };
/**
 * Only `standard` leads on to a control layout, `wide`. For other names `getLayout` gives
 * undefined, and no layout event follows.
 */
const frame = {
  getLayout: (name: string) => (name === 'standard' ? { controllayout: 'wide' } : undefined),
  controlLayouts: () => ({ get: (name: keyof typeof layouts) => layouts[name] }),
};

let course: Thing;
let isPreview: boolean;
let isLoading: boolean;
/** Everything that goes over the bus. */
let published: unknown[][];

/**
 * Each call starts an outermost list with `course` as it is then, so a test that reassigns
 * `course` changes the context of its actions.
 */
const run = (...list: ActionRecord[]) => actionManager.executeActions(list, { context: course });
const goTo = (slide: string): ActionRecord => ({
  kind: 'gotoplay',
  window: '_current',
  objRef: { type: 'string', value: slide },
});

beforeEach(() => {
  isPreview = false;
  isLoading = false;
  published = [];
  // Has to be in place before `initialize`, which keeps its own reference to the global function.
  globalThis.ExecuteScript = (id) => {
    if (id === 'broken') throw new Error('no such slider');
    published.push(['script', id]);
  };
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  course = openThings({ objects: [{ id: 'first' }, { id: 'second' }] });
  actionator.initialize(
    frame as never,
    { isPreview: () => isPreview, scoring: () => scoring } as never,
    {} as never,
    {} as never,
  );
  windowManager.addWindow({
    getId: () => '_frame',
    getCurrentSlide: () => course.find('first'),
    // A getter, so that a test can set `isLoading` after the window has been added.
    get coming() {
      return isLoading || undefined;
    },
  } as never);
  // The array is also the third argument, by which `off` finds this subscription after the test.
  // It must be the new one by now.
  pubSub.on('all', (...event) => published.push(event), published);
});

afterEach(() => {
  pubSub.off(undefined, undefined, published);
  for (const window of windowManager.getWindows()) windowManager.removeWindow(window);
  vi.restoreAllMocks();
});

it('asks for a slide, but not while another one is on its way', () => {
  run(goTo('second'));
  expect(published).toEqual([[events.request.NEXT_SLIDE, '_player.second', '_current']]);
  isLoading = true;
  // With `coming` set, `request` drops the event, as no new press of the learner stands behind it.
  run(goTo('second'));
  run({ kind: 'trigger_next_slide' }, { kind: 'history_prev' });
  expect(published).toHaveLength(1);
});

// No object is called `third`, so the target has no path. In the preview `goTo` then sends the
// notice in place of the request.
it('tells the preview of a slide that is not in it', () => {
  isPreview = true;
  run(goTo('third'));
  expect(published).toEqual([[events.preview.NOTIFY, 'PREVIEW_SLIDE_MISSING', undefined]]);
});

it('goes on after an author’s script that throws, and says where it failed', () => {
  // The warning names the context, so this makes it `first` instead of the course.
  course = course.find('first');
  run({ kind: 'exe_javascript', id: 'broken' }, { kind: 'exe_javascript', id: 'works' });
  expect(published).toEqual([['script', 'works']]);
  // After the words come only those lines of the stack that end in a line and column number, and
  // one of them must lie in this test.
  const place = /script `broken` of `first` failed: no such slider\n.*actionator\.test\.ts:\d+:/;
  expect(console.warn).toHaveBeenCalledExactlyOnceWith(expect.stringMatching(place));
});

it('opens a video at its own size and leaves the record as it is', () => {
  const action: ActionRecord = { kind: 'open_video', url: 'ferry.mp4', width: 640, height: 480 };
  // Writing `windowsize` to the frozen record would throw, the list would catch that, and nothing
  // would be published.
  run(Object.freeze(action));
  expect(published[0]?.[1]).toEqual({ ...action, windowsize: 'custom' });
});

it('gives a window the controls that a layout names', () => {
  const changed = events.controlLayout.CHANGED;
  // Four actions give three events: `standard` becomes `wide`, `narrow` is taken as it is, and
  // `none` has no layout. Without a `WindowId` on the context, the current window `_frame` is
  // meant.
  run(
    { kind: 'set_frame_layout', name: 'standard' },
    { kind: 'set_frame_layout_type', name: 'narrow' },
    { kind: 'set_window_control_layout', name: 'narrow' },
    { kind: 'set_window_control_layout', name: 'none' },
  );
  course.prop('WindowId', 'LightboxWnd');
  run({ kind: 'set_window_control_layout', name: 'wide' });
  expect(published).toEqual([
    [changed, layouts.wide, '_frame'],
    [changed, layouts.narrow, '_frame'],
    [changed, layouts.narrow, '_frame'],
    [changed, layouts.wide, 'LightboxWnd'],
  ]);
});

it('takes the course result from an action only when the course says so', () => {
  run({ kind: 'set_course_status', status: true });
  expect(scoring.prop('Status')).toBe('pass');
  // `isAction()` no longer holds, so the handler returns before it writes `fail`, and `pass`
  // stays.
  scoring.type('quiz');
  run({ kind: 'set_course_status', status: false });
  expect(scoring.prop('Status')).toBe('pass');
});

it('starts the course anew: in place on its first slide, with a jump from any other', () => {
  const forget = vi.spyOn(resumer, 'clearResumeData').mockImplementation(() => {});
  const reset = vi.fn();
  // Without a slide draw, and with `getSlide` giving the very slide that the window shows,
  // `reset_player` resets it and asks for no other.
  Object.assign(course.find('first'), { reset, getSlideDraw: () => undefined });
  vi.spyOn(slidesController, 'getSlide').mockImplementation((path) => course.find(path) as never);

  run({ kind: 'reset_player', startslideid: 'first' });
  expect(published).toEqual([[events.player.RESET], [events.slideWindow.CLEAR_HISTORY]]);
  expect(reset).toHaveBeenCalledOnce();

  run({ kind: 'reset_player', startslideid: 'second' });
  // Last but one, because clearing the history comes after the jump. The window is undefined, as
  // `reset_player` passes none on.
  expect(published.at(-2)).toEqual([events.request.NEXT_SLIDE, '_player.second', undefined]);
  expect(forget).toHaveBeenCalledTimes(2);
});

it('writes an e-mail without leaving the page', () => {
  vi.useFakeTimers();
  // A real frame would look for a mail program.
  const frame = document.createElement('p');
  vi.spyOn(document, 'createElement').mockReturnValue(frame);
  run({ kind: 'emailto', address: 'ada@example.org' });
  expect(frame).toMatchObject({ src: 'mailto:ada@example.org', isConnected: true });
  // The opener is removed after 200 ms, so this is just enough.
  vi.advanceTimersByTime(200);
  expect(frame.isConnected).toBe(false);
  vi.useRealTimers();
});

it('writes an e-mail on a phone, whatever site has the page around the course', () => {
  const assign = vi.fn();
  vi.stubGlobal('location', { assign });
  // An empty `top` has no `location`: code that went through it would throw and never reach
  // `assign`.
  vi.stubGlobal('top', {});
  vi.spyOn(detection, 'isMobileAndNotPreview', 'get').mockReturnValue(true);
  run({ kind: 'emailto', address: 'ada@example.org' });
  // Comes before the check, so that the real globals are back even when it fails.
  vi.unstubAllGlobals();
  expect(assign).toHaveBeenCalledWith('mailto:ada@example.org');
});
