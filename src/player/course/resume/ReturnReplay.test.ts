// @vitest-environment happy-dom
import { beforeEach, describe, expect, it, vi } from 'vitest';
import type {
  ActionRecord,
  TimelineCue,
  TriggerKind,
  TriggerRecord,
} from '../../../course-data/index.ts';
import { events } from '../../base/events.ts';
import { pubSub } from '../../base/pubSub.ts';
import { type OpenCourse, openCourse } from '../../testing/openCourse.ts';
import { openQuiz, questionSlide } from '../../testing/quizCourse.ts';
import {
  goTo,
  hideLayer,
  type SlideSketch,
  show,
  showLayer,
  whenEqual,
} from '../../testing/records.ts';
import { openScreen } from '../../testing/screen.tsx';
import { waysBack } from '../../testing/waysBack.ts';

// A slide that keeps its state is left and entered again here, and the tests check where it stands
// and which of its actions happen once more. What its cues opened, judged or added up on the way
// is done, while a departure or a window at the very end is tried again. Most tests play `hub` for
// a while, come back within the launch or through a new one, and compare `place`, the slide and
// its second. Storage and mocks are reset first, since courses and spies would otherwise carry
// over.
beforeEach(() => {
  localStorage.clear();
  vi.restoreAllMocks();
});

const MINUTE = 60_000;
const kept = { slide: { resume: true }, record: { resume: true } };
const stored = { resume: { id: 'course', flashresume: true } as never };
const cue = (time: number, ...actions: ActionRecord[]): TimelineCue => ({ time, actions });
/**
 * With a window named, `tip` opens above the hub, which `close` ends. A plain `goTo` leaves the
 * hub instead.
 */
const openTip = goTo('tip', 'LightboxWnd');
const hub = { type: 'string', value: '_player.scene.hub' } as const;
const variables = ['score', 'stars', 'visits'].map(
  (name) => ({ kind: 'variable', name, type: 'number', value: 0 }) as const,
);
const change = (operator: 'add' | 'set', value: number, name = 'score'): ActionRecord => ({
  kind: 'adjustvar',
  variable: `_player.${name}`,
  operator,
  value: { type: 'number', value },
});
const whenSeen = (...actions: ActionRecord[]) => whenEqual('_player.stars', 1, ...actions);

/**
 * A test's own `slide` replaces the one from `kept` whole, so it has to repeat `resume: true` if
 * the hub is still to keep its state.
 */
function open(slide: Omit<SlideSketch, 'id'>): OpenCourse {
  const slides = [
    { duration: 3 * MINUTE, ...kept, ...slide, id: 'hub' },
    { id: 'sea' },
    { id: 'tip' },
  ];
  return openCourse({ slides, variables, windows: ['LightboxWnd'], record: stored });
}

/**
 * Frames need not end on a full second, so the time is rounded before it is compared.
 */
const place = (course: OpenCourse) => [
  course.slide().id,
  Math.round(course.slide().currentTimeline().elapsedTime() / 1000),
];
const close = () => pubSub.trigger(events.window.CLOSING);

describe.each(waysBack)('a slide that keeps its state, %s', (_way, comeBack) => {
  // The hub waits at about 2 seconds while the window is open, and the minute after closing brings
  // it to 62. The window had opened on the way and not at the end, so `ReturnReplay` drops it
  // without a wish.
  it('stands where it was, without what had opened on the way', () => {
    const page: ActionRecord = { kind: 'open_url', url: 'https://example.org' };
    const start = () => open({ cues: [cue(1000, page), cue(2000, openTip)] });
    const course = start();
    const pageOpens = vi.spyOn(window, 'open').mockReturnValue(null);
    course.frames.play(2100);
    expect(course.slide().id).toBe('tip');
    close();
    course.frames.play(MINUTE);
    expect(place(comeBack(course, start))).toEqual(['hub', 62]);
    expect(pageOpens).toHaveBeenCalledOnce();
  });

  // One second leads to the leap and ten more follow from 60, which makes 70. Leaping again on
  // return would lose those ten.
  it('stands where it was, behind the place to which a cue had leapt', () => {
    const objRef = { type: 'string', value: '_this' } as const;
    const leap = { kind: 'seek_timeline', position: MINUTE, objRef } as ActionRecord;
    const start = () => open({ cues: [cue(1000, leap)] });
    const course = start();
    course.frames.play(11_000);
    expect(place(comeBack(course, start))).toEqual(['hub', 70]);
  });

  const pause: ActionRecord = { kind: 'pause_animations', objRef: hub };

  // What paused the hub first decides. In the first row the cue does, so closing the layer does
  // not set it going and it stays at 1. In the second the layer has already paused it when `pause`
  // runs, so closing the layer lets it play from 1 to 6. Two returns come before the closing, so
  // the difference has to outlast both.
  it.each<[string, ActionRecord[], number]>([
    ['waits where a cue had paused it', [pause], 1],
    ['goes on from where a layer had paused it', [showLayer('note'), pause], 6],
  ])('%s, when that above it closes', (_words, actions, seconds) => {
    const layers = [{ id: 'note', record: { pauseParent: true } }];
    const start = () => open({ cues: [cue(1000, ...actions)], layers });
    let course = start();
    const note = () => course.slide().slideLayers().get('note');
    course.frames.play(2000);
    note()?.show();
    for (const _visit of ['first', 'second']) course = comeBack(course, start);
    note()?.hide();
    course.frames.play(5000);
    expect(place(course)).toEqual(['hub', seconds]);
  });

  // The layer holds the hub for the first 1000 of a visit, and only the 5000 after closing count:
  // 0 to 5, then 5 to 10. In the last row the cue at 3000 stops it, and opening and closing the
  // layer on the next visit must not release it.
  it.each<[string, TriggerKind, ActionRecord[], number[]]>([
    ['plays on', 'ontransitionin', [], [5, 10]],
    ['plays on', 'ontransitionincomplete', [], [5, 10]],
    ['waits where a cue had paused it', 'ontransitionin', [pause], [3, 3]],
  ])('%s, when the layer closes that it opens `%s`', (_words, step, actions, places) => {
    const layers = [{ id: 'note', record: { pauseParent: true } }];
    const start = () =>
      open({ on: { [step]: [showLayer('note')] }, cues: [cue(3000, ...actions)], layers });
    let course = start();
    for (const seconds of places) {
      course.frames.play(1000);
      course.slide().slideLayers().get('note')?.hide();
      course.frames.play(5000);
      expect(place(course)).toEqual(['hub', seconds]);
      course = comeBack(course, start);
    }
  });

  // The cue at 500 would undo the pause if it ran again on return, and the pause at 1000 would
  // undo the learner's release. With neither repeated the hub stands at 1, plays to 6 after the
  // button, and reaches 11 after the second return.
  it('waits where a cue had paused it, until the learner goes on', () => {
    const goOn: ActionRecord = { kind: 'resume_timeline', objRef: hub };
    const start = () =>
      open({
        cues: [cue(500, goOn), cue(1000, pause)],
        objects: [{ id: 'go', on: { onrelease: [goOn] } }],
      });
    let course = start();
    course.frames.play(5000);
    course = comeBack(course, start);
    course.frames.play(5000);
    expect(place(course)).toEqual(['hub', 1]);
    course.press('go').release();
    course.frames.play(5000);
    course = comeBack(course, start);
    course.frames.play(5000);
    expect(place(course)).toEqual(['hub', 11]);
  });

  // At the end `isAtEnd` holds, so the window becomes a wish and opens again, unlike one passed on
  // the way.
  it('opens once more what had opened at its end', () => {
    const start = () => open({ on: { ontimelinecomplete: [openTip] } });
    let course = start();
    course.frames.play(3 * MINUTE + 100);
    for (const _visit of ['first', 'second']) {
      close();
      course.frames.play(1000);
      expect(place(course)).toEqual(['hub', 180]);
      course = comeBack(course, start);
      expect(course.slide().id).toBe('tip');
    }
  });

  // The cues set `score` to 0 and then add to it, directly and through the bell's trigger. On
  // return `valueFor` remembers the 7 found there, and once a sum comes it gives that 7 back in
  // place of the 0. `stars` is only set, so it becomes 5 again. `visits` counts the slide's start,
  // which is new on each visit.
  it('leaves alone what its cues add to, and sets again what they set', () => {
    const cues = [
      cue(0, change('set', 0), change('set', 5, 'stars')),
      cue(1000, change('add', 1), show('bell')),
    ];
    const whenBellShows: TriggerRecord = {
      kind: 'onpropchanged',
      objRef: 'bell',
      propname: 'OnStage',
      actions: [change('add', 1)],
    };
    const visit: TriggerRecord = { kind: 'onslidestart', actions: [change('add', 1, 'visits')] };
    const start = () =>
      open({
        cues,
        objects: [{ id: 'bell', isShown: false, record: { resume: true } }],
        slide: { resume: true, events: [whenBellShows, visit] },
      });
    let course = start();
    course.frames.play(1100);
    for (const visits of [2, 3]) {
      course.presentation.variables().get('score')?.changeValue(7);
      course.presentation.variables().get('stars')?.changeValue(0);
      course = comeBack(course, start);
      course.frames.play(100);
      expect(['score', 'stars', 'visits'].map(course.variable)).toEqual([7, 5, visits]);
    }
  });
});

// The open window and the wish from the hub's end both call for `tip`. After a single `close` the
// hub must be free at 180.
it('brings back a window that is still open, and that one only', () => {
  const start = () => open({ on: { ontimelinecomplete: [openTip] } });
  start().frames.play(3 * MINUTE + 100);
  dispatchEvent(new Event('pagehide'));
  const course = start();
  course.frames.play(100);
  expect(course.slide().id).toBe('tip');
  close();
  course.frames.play(100);
  expect(place(course)).toEqual(['hub', 180]);
});

it('counts the end of an animation on its timeline once', () => {
  const scale = { duration: 400, path: [{ startx: 100, starty: 100, endx: 50, endy: 50 }] };
  const record = {
    resume: true,
    animations: [{ id: 'Shrink', duration: 400, tweens: [{ time: 0, scale }] }],
    events: [
      { kind: 'onanimationcomplete', id: 'Shrink', reverse: false, actions: [change('add', 1)] },
    ],
  } as object;
  const objRef = { type: 'string', value: 'bell' } as const;
  const cues = [cue(1000, { kind: 'exe_animation', id: 'Shrink', objRef })];
  const slides = [{ id: 'hub', ...kept, cues, objects: [{ id: 'bell', record }] }, { id: 'sea' }];
  const screen = openScreen({ slides, variables });
  screen.frames.play(2000);
  for (const id of ['sea', 'hub']) screen.goTo(id);
  screen.frames.play(100);
  expect(screen.variable('score')).toBe(1);
  screen.close();
});

describe('a hub whose end leads on when all is seen', () => {
  const start = () =>
    open({ duration: 30_000, on: { ontimelinecomplete: [whenSeen(goTo('sea'))] } });
  const see = (course: OpenCourse) => course.presentation.variables().get('stars')?.changeValue(1);

  // At 30 the condition fails and the hub stays. Once `stars` is 1, the departure kept as a wish
  // is tried again on return and leads to `sea`. Having been left through its end, the hub then
  // starts at 0, or the learner could never stay on it.
  it('does so at once when the learner is back, and plays again when they go back from there', () => {
    const course = start();
    course.frames.play(31_000);
    expect(place(course)).toEqual(['hub', 30]);
    course.goTo('tip');
    see(course);
    course.goTo('hub');
    course.frames.play(100);
    expect(course.slide().id).toBe('sea');
    course.goTo('hub');
    course.frames.play(100);
    expect(place(course)).toEqual(['hub', 0]);
    course.frames.play(31_000);
    expect(course.slide().id).toBe('sea');
  });

  // Unlike a return within the launch, a new launch neither leads on at once nor stands at the
  // end.
  it('plays again on another day', () => {
    const course = start();
    course.frames.play(31_000);
    see(course);
    dispatchEvent(new Event('pagehide'));
    expect(place(start())).toEqual(['hub', 0]);
  });
});

// Rounds start at 0, 1000, 2000 and 3000, so 3500 holds four. If the slide kept its place here, it
// would come back at its end.
it('plays a slide that leads to itself round by round', () => {
  const on = { ontimelinecomplete: [goTo('hub')], onslidestart: [change('add', 1, 'visits')] };
  const course = open({ duration: 1000, on });
  course.frames.play(3500);
  expect(course.variable('visits')).toBe(4);
});

it('lets a last slide close the course once, and not whenever the learner comes back', () => {
  vi.spyOn(window, 'close').mockReturnValue();
  const start = () => open({ on: { ontimelinecomplete: [{ kind: 'close_player' }] } });
  const course = start();
  course.frames.play(3 * MINUTE + 100);
  const closing = vi.fn();
  // Listening starts after the first closing, so only a closing caused by coming back would be
  // heard.
  pubSub.on(events.player.CLOSING, closing);
  for (const [, comeBack] of waysBack) {
    const again = comeBack(course, start);
    again.frames.play(100);
    expect(place(again)).toEqual(['hub', 0]);
  }
  expect(closing).not.toHaveBeenCalled();
});

describe('a layer that keeps its state', () => {
  const layer = (course: OpenCourse, id: string) => course.slide().slideLayers().get(id);
  const openNote = { ...showLayer('_parent.note'), hideOthers: 'onstart' } as ActionRecord;

  // The number is the second at which the film stands when shown again. A layer that closed
  // through its own end, cue or replacement begins at 0; one that merely closed another at its end
  // stays there, at 5.
  it.each<[string, Partial<SlideSketch>, number]>([
    [
      'from its start, when its end closes it',
      { on: { ontimelinecomplete: [hideLayer('_this')] } },
      0,
    ],
    ['from its start, when a cue closes it', { cues: [cue(4000, hideLayer('_this'))] }, 0],
    ['from its start, when it opens another in its place', { cues: [cue(5000, openNote)] }, 0],
    [
      'at its end, when that closes another',
      { on: { ontimelinecomplete: [hideLayer('_parent.note')] } },
      5,
    ],
  ])('opens again %s', (_words, own, seconds) => {
    const course = open({
      layers: [
        { id: 'film', record: { resume: true }, ...own },
        { id: 'note', record: { resume: true } },
      ],
    });
    const film = () => layer(course, 'film');
    film()?.show();
    course.frames.play(6000);
    film()?.hide();
    // The film is shown again first on the same visit and then after leaving the slide, with the
    // same result.
    for (const wayBack of [[], ['sea', 'hub']]) {
      for (const id of wayBack) course.goTo(id);
      layer(course, 'note')?.hide();
      film()?.show();
      expect(Math.round((film()?.timeline().elapsedTime() ?? 0) / 1000)).toBe(seconds);
      course.frames.play(6000);
      film()?.hide();
    }
  });

  // The film ends while `stars` is 0, so its departure is still open when it is closed. The hub
  // plays 8 seconds, then 10 more after the return, and must reach 18 although the condition now
  // holds.
  it.each([
    ['the learner', []],
    ['a cue', [cue(1000, showLayer('film'))]],
  ])('leads nobody away when it is closed again that %s had opened', (_, cues) => {
    const on = { ontimelinecomplete: [whenSeen(goTo('sea'))] };
    const course = open({ cues, layers: [{ id: 'film', record: { resume: true }, on }] });
    if (cues.length === 0) layer(course, 'film')?.show();
    course.frames.play(8000);
    layer(course, 'film')?.hide();
    course.goTo('tip');
    course.presentation.variables().get('stars')?.changeValue(1);
    course.goTo('hub');
    course.frames.play(10_000);
    expect(place(course)).toEqual(['hub', 18]);
  });
});

describe('a question on a slide that keeps its state', () => {
  const judge: ActionRecord = { kind: 'eval_interaction', interactionId: 'question' };
  const reset: ActionRecord = {
    kind: 'resetquiz',
    quizRef: { type: 'string', value: '_player.quiz' },
  };
  const start = (...actions: ActionRecord[]) => {
    const asked = { ...questionSlide('a', 1, {}, { resume: true }), cues: [cue(1000, ...actions)] };
    return openQuiz({ slides: [asked, { id: 'b' }] });
  };

  // The answer comes before the cue that judges but after the cue that resets. Repeating the first
  // would judge the question again, and repeating the second would wipe the answer, so one correct
  // attempt shows that neither ran on return.
  it.each([
    ['judged', judge],
    ['reset', reset],
  ])('is %s at a cue once, and not whenever the learner comes back', (_, action) => {
    const course = start(action);
    if (action === judge) course.choose('a', 'right');
    course.frames.play(1100);
    if (action === reset) course.answer('a', 'right');
    for (const id of ['b', 'a']) course.goTo(id);
    expect(course.question('a').getPlayerPropsRaw()).toMatchObject({
      AttemptCount: 1,
      Status: 'correct',
    });
  });
});
