// @vitest-environment happy-dom
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import type { ActionRecord } from '../../../course-data/index.ts';
import { type OpenCourse, openCourse } from '../../testing/openCourse.ts';
import {
  addTo,
  goTo,
  hide,
  hideLayer,
  type SlideSketch,
  show,
  showLayer,
} from '../../testing/records.ts';
import { openScreen } from '../../testing/screen.tsx';
import { waysBack } from '../../testing/waysBack.ts';

// A slide comes back here with layers that the learner had left open or closed, and the tests read
// what replaying them did to course variables, open layers and pages. A test opens the slide `hub`
// through a `start` function, plays some milliseconds of frames, then hands both to `comeBack` and
// must go on with the course it returns. The counters belong to the course, so an action that runs
// twice shows as a number too high. Storage is emptied first, so that nothing one test stores
// reaches the next.
beforeEach(() => localStorage.clear());
afterEach(() => void vi.restoreAllMocks());

const kept = { resume: true };
/**
 * The variable lies outside the layers, so for a layer that is opened again
 * `ReopenedReplay.valueFor` answers this sum with the present value, unless a set has come before
 * it.
 */
const count = (name: string): ActionRecord => addTo(`_player.${name}`, 1);
const variables = ['points', 'closings'].map(
  (name) => ({ kind: 'variable', name, type: 'number', value: 0 }) as const,
);
const points = (course: OpenCourse) => course.variable('points');
const openLayers = (course: OpenCourse) =>
  course
    .slide()
    .slideLayers()
    .activeLayers.map(({ id }) => id);

/**
 * A test's own fields come after the defaults and replace them whole, but the id stays `hub`. A
 * minute is longer than these tests play, so the slide's own end has no part in them.
 */
const sketch = (hub: Omit<SlideSketch, 'id'>) => ({
  slides: [{ duration: 60_000, slide: kept, record: kept, ...hub, id: 'hub' }, { id: 'sea' }],
  variables,
  record: { resume: { id: 'course', flashresume: true } as never },
});
const open = (hub: Omit<SlideSketch, 'id'>) => () => openCourse(sketch(hub));

describe.each(waysBack)('a learner who comes back %s', (_way, comeBack) => {
  it('finds a layer closed that they had closed, and nothing follows from that again', () => {
    const on = {
      ontransitionout: [count('closings'), goTo('sea')],
      ontransitionin: [count('points')],
    };
    const start = open({
      cues: [{ time: 1000, actions: [showLayer('hint')] }],
      objects: [{ id: 'close', on: { onrelease: [hideLayer('_parent.hint')] } }],
      layers: [{ id: 'hint', on }],
    });
    let course = start();
    course.frames.play(1100);
    course.press('close').release();
    expect(course.slide().id).toBe('sea');
    course.goTo('hub');
    for (const _visit of ['second', 'third']) {
      course = comeBack(course, start);
      course.frames.play(100);
      expect([course.slide().id, ...openLayers(course)]).toEqual(['hub']);
      expect(variables.map(({ name }) => course.variable(name))).toEqual([1, 1]);
    }
  });

  // The layer opens one second into the slide, so after 3000 it has played about 2000 of its 4000.
  // The cue at 1000 has given its point by then; the one at 3500 and the end have not.
  it.each([true, false])('has the points of an open layer once, kept: %s', (resume) => {
    const url: ActionRecord = { kind: 'open_url', url: 'https://example.org' };
    const pageOpens = vi.spyOn(window, 'open').mockReturnValue(null);
    const start = open({
      cues: [{ time: 1000, actions: [showLayer('praise')] }],
      layers: [
        {
          id: 'praise',
          duration: 4000,
          record: { resume },
          cues: [1000, 3500].map((time) => ({ time, actions: [count('points')] })),
          on: {
            ontransitionin: [count('points')],
            onslidestart: [count('points'), url],
            ontopmostlayer: [count('points')],
            ontimelinecomplete: [count('points')],
          },
        },
      ],
    });
    let course = start();
    course.frames.play(3000);
    const before = points(course);
    for (const _visit of ['second', 'third']) {
      course = comeBack(course, start);
      course.frames.play(500);
      expect([points(course), ...openLayers(course)]).toEqual([before, 'praise']);
    }
    // They had not come to these yet.
    course.frames.play(4000);
    // One point comes from the cue at 3500 and one from the end at 4000. The cue at 1000 gives
    // none, even where the layer is not kept.
    expect(points(course)).toBe(Number(before) + 2);
    course = comeBack(course, start);
    course.frames.play(5000);
    expect(points(course)).toBe(Number(before) + 2);
    expect(pageOpens).toHaveBeenCalledOnce();
  });

  // Here the slide opens the layer as it comes in, which is a new opening and not the return of
  // one left open. Its start therefore counts in full: 1, 2, 3.
  it.each(['onbeforeslidein', 'ontransitionin', 'onslidestart'])(
    'has the points of a layer on each visit that the slide opens in its %s',
    (event) => {
      const start = open({
        on: { [event]: [showLayer('news')] },
        layers: [{ id: 'news', on: { onslidestart: [count('points')] } }],
      });
      let course = start();
      for (const visits of [1, 2, 3]) {
        course.frames.play(100);
        expect(points(course)).toBe(visits);
        course = comeBack(course, start);
      }
    },
  );

  // The layer lasts 1000, so it is open at 500 and gone at 1500. On the next visit only a layer
  // that begins anew is still open after another 500.
  it('finds a layer played anew that had closed itself, and that opens with the slide', () => {
    const news = { id: 'news', duration: 1000, record: { ...kept, pauseParent: true } };
    const on = { ontimelinecomplete: [hideLayer('_parent.news')] };
    const hub = { on: { onbeforeslidein: [showLayer('news')] }, layers: [{ ...news, on }] };
    const start = () => openScreen(sketch(hub));
    let screen = start();
    for (const _visit of ['first', 'second', 'third']) {
      screen.frames.play(500);
      expect(openLayers(screen)).toEqual(['news']);
      screen.frames.play(1000);
      expect(openLayers(screen)).toEqual([]);
      screen = comeBack(screen, start);
    }
    screen.close();
  });

  it('finds a layer still waiting that a cue had paused for them', () => {
    const objRef = { type: 'string', value: '_player.scene.hub.film' } as const;
    const cues = [{ time: 1000, actions: [{ kind: 'pause_animations', objRef } as const] }];
    const start = () => openScreen(sketch({ layers: [{ id: 'film', record: kept, cues }] }));
    let screen = start();
    // Looked up on each call, because `screen` is replaced on the way back and the old layer would
    // say nothing about the new one.
    const film = () => screen.slide().slideLayers().get('film');
    film()?.show();
    screen.frames.play(2000);
    screen = comeBack(screen, start);
    screen.frames.play(2000);
    expect(film()?.timeline().elapsedTime()).toBe(1000);
    screen.close();
  });

  // At 500 `note` sets the points to 5 and `film` hides the buoy. The button then shows the buoy,
  // closes `note` and makes the points 6. On return `film` starts afresh, but the buoy is outside
  // it and kept, so `isRecordedElsewhere` leaves the hiding out. `note` is closed and must not set
  // the points back to 5.
  it('finds what they have changed after a layer’s cues had', () => {
    const buoy = '_player.scene.hub.buoy';
    const value = { type: 'number', value: 5 } as const;
    const setAnew = {
      kind: 'adjustvar',
      variable: '_player.points',
      operator: 'set',
      value,
    } as const;
    const layer = (id: string, resume: boolean, action: ActionRecord) => ({
      ...{ id, record: { resume }, cues: [{ time: 500, actions: [action] }] },
    });
    const start = open({
      cues: [{ time: 0, actions: [showLayer('note'), showLayer('film')] }],
      objects: [
        { id: 'buoy', record: kept },
        {
          id: 'change',
          on: { onrelease: [show(buoy), hideLayer('_parent.note'), count('points')] },
        },
      ],
      layers: [layer('note', true, setAnew), layer('film', false, hide(buoy))],
    });
    let course = start();
    course.frames.play(1000);
    expect([course.object('buoy').prop('OnStage'), points(course)]).toEqual([false, 5]);
    course.press('change').release();
    course = comeBack(course, start);
    course.frames.play(1000);
    expect([course.object('buoy').prop('OnStage'), points(course)]).toEqual([true, 6]);
  });
});

// The slide asked for is the one on show, so the layer neither goes out nor comes in again: one
// point, no closing.
it('leaves an open layer as it is when the learner asks for the slide where they are', () => {
  const on = { ontransitionin: [count('points')], ontransitionout: [count('closings')] };
  const cues = [{ time: 1000, actions: [showLayer('note')] }];
  const course = open({ cues, layers: [{ id: 'note', on }] })();
  course.frames.play(1100);
  course.goTo('hub');
  course.frames.play(100);
  expect([points(course), course.variable('closings'), ...openLayers(course)]).toEqual([
    1,
    0,
    'note',
  ]);
});
