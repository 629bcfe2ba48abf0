// @vitest-environment happy-dom
import { afterEach, beforeEach, describe, expect, it } from 'vitest';
import type { ActionRecord, FrameRecord } from '../../../course-data/index.ts';
import { events } from '../../base/events.ts';
import { pubSub } from '../../base/pubSub.ts';
import type { Player } from '../../course/frame/Player.ts';
import { RecordReader } from '../../course/resumeText/RecordReader.ts';
import { playerGlobals } from '../../course/scenes/playerGlobals.ts';
import { type OpenCourse, openCourse } from '../../testing/openCourse.ts';
import {
  hide,
  hideLayer,
  type SlideSketch,
  setVariable,
  showLayer,
  whenEqual,
} from '../../testing/records.ts';
import { waysBack } from '../../testing/waysBack.ts';
import { render } from '../../view/view.ts';
import { MainWindowView } from '../windows/MainWindowView.tsx';
import { pageWindowHost } from '../windows/windowHost.ts';

const kept = { resume: true };
/**
 * Brings both buttons of the frame's one layout. A layout also clears a lock, so a lock meant to
 * last has to run after it.
 */
const layout: ActionRecord = { kind: 'set_frame_layout_type', name: 'all' };
const next = (enable: boolean): ActionRecord => ({
  kind: 'enable_window_control',
  name: 'next',
  enable,
});
const [lock, unlock] = [next(false), next(true)];
const frame = {
  controlLayouts: { all: { previous: true, next: true } },
  controlOptions: { bottomBarOptions: { bottomBarEnabled: true } },
} as unknown as FrameRecord;
const seen = { kind: 'variable', name: 'seen', type: 'number', value: 0 } as const;

let page: HTMLElement;

// Storage is emptied between tests but not in `open`, so that a second start within one test can
// find what the first visit left.
beforeEach(() => {
  localStorage.clear();
  page = document.body.appendChild(document.createElement('div'));
});
afterEach(() => {
  render(null, page);
  page.remove();
});

/**
 * Returns a function that opens the course, so that a test can start the same course again as a
 * learner who comes back. The old page is unmounted first.
 */
const open = (hub: Omit<SlideSketch, 'id'>) => () => {
  render(null, page);
  // Two plain slides beside the hub: `tip` is opened in the lightbox, and `sea` is somewhere to go
  // when leaving.
  const others = ['sea', 'tip'].map((id) => ({ id, on: { onbeforeslidein: [layout] } }));
  return openCourse({
    slides: [
      {
        ...{ duration: 10_000, slide: kept, record: kept, ...hub, id: 'hub' },
        on: { onbeforeslidein: [layout], ...hub.on },
      },
      ...others,
    ],
    variables: [seen],
    windows: ['LightboxWnd'],
    record: { resume: { id: 'course', flashresume: true } as never },
    frame,
    openMainWindow: () =>
      render(
        <>
          <MainWindowView player={playerGlobals.player as Player} hasUi={false} />
          <div id="overlay-container" />
        </>,
        page,
      ),
    windowHost: pageWindowHost,
  });
};

/**
 * Reads `aria-disabled`, because the button has no `disabled` attribute to look at.
 */
function isLocked(): boolean {
  const button = page.querySelector('.slide-control-button-next') as HTMLElement;
  return button.getAttribute('aria-disabled') === 'true';
}

type Hub = Omit<SlideSketch, 'id'>;
type Step = (course: OpenCourse) => void;

const lockedFirst = { onslidestart: [lock] };
const cue = (time: number, ...actions: ActionRecord[]) => ({ time, actions });
/**
 * 11 s is longer than the hub's 10 s, so its timeline reaches the end and the cues along the way
 * have run.
 */
const wait: Step = (course) => course.frames.play(11_000);
const disable = {
  ...{ kind: 'set_enabled', objRef: { type: 'string', value: '_this' } },
  enabled: { type: 'boolean', value: false },
} as unknown as ActionRecord;
const click: Step = (course) => course.press('cover').release();
/**
 * The cover hides itself when it is released and then runs the actions of the case.
 */
const cover = (...actions: ActionRecord[]) => ({
  id: 'cover',
  record: kept,
  on: { onrelease: [hide('_this'), ...actions] },
});
/**
 * The extra frame gives the button time to take on the change.
 */
const see: Step = (course) => {
  course.presentation.variables().get('seen')?.changeValue(1);
  course.frames.next();
};
/**
 * An object that is there only for its trigger: when that fires, it frees the button.
 */
const watcher = (trigger: object) => ({
  id: 'watcher',
  record: { events: [{ ...trigger, actions: [unlock] }] } as object,
});
const whenDone = watcher({ kind: 'onpropchanged', objRef: '_parent.cover', propname: 'Enabled' });
const whenSeen = watcher({ kind: 'onvarchanged', varname: '_player.seen' });
/**
 * A layer of 2 s, so it ends well within the hub's 10 s and its own end can lock or free the
 * button before the slide's does.
 */
const film = (record: object, on: object) => ({ id: 'film', duration: 2000, record, on });
const lookUp: Step = (course) => course.goTo('tip', 'LightboxWnd');
const close = () => pubSub.trigger(events.window.CLOSING);

/**
 * Each row has the words for the test's name, the hub, and the steps that free the button. The
 * button must be locked 100 ms into the first visit, before any step, so each hub locks it early
 * by itself.
 */
const freed: [string, Hub, ...Step[]][] = [
  ['the end of the slide', { on: { ...lockedFirst, ontimelinecomplete: [unlock] } }, wait],
  [
    'its end, where it was locked before it came in',
    { on: { onbeforeslidein: [layout, lock], ontimelinecomplete: [unlock] } },
    wait,
  ],
  ['a cue', { on: lockedFirst, cues: [cue(2000, unlock)] }, wait],
  [
    'a cue from which they have gone back',
    { on: lockedFirst, cues: [cue(2000, unlock)] },
    (course) => {
      // Passes the cue at 2 s and then goes back to 1 s, before it. The button has been freed all
      // the same, and must stay so on the next visits.
      course.frames.play(3000);
      course.slide().currentTimeline().seek(1000);
    },
  ],
  [
    'its end, if they have done something by then',
    {
      on: { ...lockedFirst, ontimelinecomplete: [whenEqual('done', 1, unlock)] },
      variables: [{ kind: 'variable', name: 'done', type: 'number', value: 0 }],
      objects: [cover(setVariable('_parent.done', 1))],
    },
    click,
    wait,
  ],
  ['a click on what covers the slide', { on: lockedFirst, objects: [cover(unlock)] }, click],
  ['a click that brings other controls', { on: lockedFirst, objects: [cover(layout)] }, click],
  ['an object that changes', { on: lockedFirst, objects: [cover(disable), whenDone] }, click],
  ['a variable', { on: lockedFirst, objects: [whenSeen] }, see],
  [
    'a variable that changes while they look something up',
    { on: lockedFirst, objects: [whenSeen] },
    lookUp,
    see,
    close,
  ],
  [
    'a layer that has closed',
    {
      cues: [cue(0, showLayer('film'))],
      layers: [
        film(kept, { ontransitionin: [lock], ontimelinecomplete: [hideLayer('_this'), unlock] }),
      ],
    },
    wait,
  ],
  [
    'a cue, after one of a layer that starts afresh had locked it',
    {
      on: lockedFirst,
      cues: [cue(0, showLayer('film')), cue(2000, unlock)],
      layers: [{ ...film({}, {}), cues: [cue(1000, lock)] }],
    },
    wait,
  ],
  [
    'its end, while a layer is open that had locked it',
    {
      on: { ontimelinecomplete: [unlock] },
      cues: [cue(0, showLayer('film'))],
      layers: [film(kept, { ontransitionin: [lock] })],
    },
    wait,
  ],
];

/**
 * The same kind of rows, but here the steps must leave the button locked. Where something frees
 * it, a later lock wins: a click frees it and then the cue at 2 s locks it, or the film that opens
 * at 50 ms locks what the slide's start had freed.
 */
const stillLocked: [string, Hub, ...Step[]][] = [
  ['halfway to its end', { on: { ...lockedFirst, ontimelinecomplete: [unlock] } }],
  [
    'behind a cue that has locked it after a click',
    { on: lockedFirst, cues: [cue(2000, lock)], objects: [cover(unlock)] },
    click,
    wait,
  ],
  ['after a first cue that frees it', { on: lockedFirst, cues: [cue(0, unlock)] }],
  ...[true, false].map((resume): [string, Hub] => [
    `under a film that locks it, kept: ${resume}`,
    {
      on: { onslidestart: [unlock] },
      cues: [cue(50, showLayer('film'))],
      layers: [film({ resume }, { onslidestart: [lock], ontimelinecomplete: [unlock] })],
    },
  ]),
];

describe.each(waysBack)('“Next”, for a learner who comes back %s,', (_way, comeBack) => {
  it.each(freed)('is free if it was freed by %s', (_words, hub, ...steps) => {
    const start = open(hub);
    let course = start();
    // Long enough for the slide's start and a cue at 0 to run, and well short of the cues at 1 s
    // and 2 s.
    course.frames.play(100);
    expect(isLocked()).toBe(true);
    for (const step of steps) step(course);
    expect(isLocked()).toBe(false);
    // The third visit shows that the second one handed on what it had been given, and not just
    // that the first was recorded.
    for (const _visit of ['second', 'third']) {
      course = comeBack(course, start);
      // Played from the start, 1.5 s would pass the cue at 1 s with which the fresh layer locks
      // the button, but not the slide's cue at 2 s that frees it. So the button is free only if
      // the earlier outcome was kept.
      course.frames.play(1500);
      expect(isLocked()).toBe(false);
    }
  });

  it.each(stillLocked)('is locked %s', (_words, hub, ...steps) => {
    const start = open(hub);
    let course = start();
    course.frames.play(100);
    for (const step of steps) step(course);
    expect(isLocked()).toBe(true);
    for (const _visit of ['second', 'third']) {
      course = comeBack(course, start);
      course.frames.play(100);
      expect(isLocked()).toBe(true);
    }
  });

  it('is free as soon as the slide’s start finds that all is seen', () => {
    // The order matters: the lock comes first and the condition may lift it. On the first visit
    // `seen` is 0 and the lock stays; on the way back it is 1 and the second action frees the
    // button.
    const start = open({ on: { onslidestart: [lock, whenEqual('_player.seen', 1, unlock)] } });
    const course = start();
    course.frames.play(100);
    expect(isLocked()).toBe(true);
    see(course);
    comeBack(course, start).frames.play(100);
    expect(isLocked()).toBe(false);
  });
});

it.each([
  ['a cue', 7],
  ['a click on what covers the slide', 8],
])('after %s has freed it, the slide’s record has %d parts', (way, count) => {
  // The row is found by its words, so renaming a case in `freed` means changing it here as well;
  // without a match the destructuring throws.
  const [, hub, ...steps] = freed.find(([words]) => words === way) as (typeof freed)[number];
  const course = open(hub)();
  // Held before the jump, because the hub's record is read after the course has moved on to `sea`.
  const slide = course.slide();
  course.frames.play(100);
  for (const step of steps) step(course);
  course.goTo('sea');
  expect(new RecordReader(slide.getResumeData()).chunks()).toHaveLength(count);
});
