/*
 * Drives slides through loading, leaving, pausing and starting again, mostly in a small course
 * that `openCourse` builds from records. Each test puts its own course into the shared `course`,
 * which helpers such as `slideAt` read when they are called, so the course must be opened first.
 * Time passes through `course.frames.play`, in milliseconds, and results are read back from
 * properties, variables and timelines. Several tests let triggers add to a variable, so that its
 * sum tells how often they ran.
 */
import { beforeEach, describe, expect, it, vi } from 'vitest';
import type { ActionRecord, InteractionRecord, TriggerRecord } from '../../../course-data/index.ts';
import { globalProvideData, scripts } from '../../base/dataSync.ts';
import { events } from '../../base/events.ts';
import { pubSub } from '../../base/pubSub.ts';
import { type OpenCourse, openCourse } from '../../testing/openCourse.ts';
import {
  addTo,
  hideLayer,
  show,
  showLayer,
  slideRecord,
  startOver,
} from '../../testing/records.ts';
import type { Quiz } from '../questions/Quiz.ts';
import type { Slide } from './Slide.ts';

/**
 * Works on a course variable, so a course whose triggers use it has to be opened with `variables`
 * as well.
 */
const count = addTo('_player.count', 1);
const variables = [{ kind: 'variable', name: 'count', type: 'number', value: 0 }] as const;

let course: OpenCourse;
const slideAt = (id: string) => course.presentation.resolvePath<Slide>(`_player.scene.${id}`);

describe('loading', () => {
  let arrive: () => void;
  let requests: number;
  let slide: Slide;

  beforeEach(() => {
    course = openCourse({ slides: [{ id: 'a' }, { id: 'b' }] });
    slide = slideAt('b') as Slide;
    requests = 0;
    // Nothing arrives by itself: the request stays open until a test calls `arrive`, which allows
    // a look at the slide while it still waits.
    scripts.run = (_url, whenOver) => {
      requests += 1;
      arrive = whenOver;
    };
  });

  // The data has to be handed over before the request is reported as over. A request that ends
  // without data counts as failed, which the failure test uses.
  const deliver = () => {
    const record = slideRecord({ id: 'b', objects: [{ id: 'box' }] });
    globalProvideData('slide', JSON.stringify(record));
    arrive();
  };

  // The second call finds `fetchedDfd` equal to `loadedDfd` and joins the open request. The third
  // comes after loading and gets a promise of its own, so three calls of `loaded` stand against
  // one request.
  it('fetches the file once, however often it is asked for', () => {
    const loaded = vi.fn();
    slide.load().done(loaded);
    slide.load().done(loaded);
    expect(loaded).not.toHaveBeenCalled();
    deliver();
    slide.load().done(loaded);
    expect([loaded.mock.calls, requests]).toEqual([[[slide], [slide], [slide]], 1]);
    // The box lies on the base layer; the slide finds it there through `findOnBaseLayer`.
    expect(slide.resolvePath('box')).toBeDefined();
  });

  it('starts again after a failure', () => {
    const failed = vi.fn();
    slide.load().fail(failed);
    // Over without data: the slide then swaps in a new `loadedDfd`, which no longer matches
    // `fetchedDfd`, and so the next `load` fetches again.
    arrive();
    expect(failed).toHaveBeenCalledOnce();
    slide.load();
    deliver();
    expect(slide.isLoaded()).toBe(true);
  });
});

it('keeps only its questions when the learner has left', () => {
  const interactions = [{ id: 'q', type: 'essay' }] as InteractionRecord[];
  course = openCourse({
    slides: [{ id: 'a', objects: [{ id: 'box' }], slide: { interactions } }, { id: 'b' }],
  });
  const slide = course.slide();
  slide.interactions().first()?.prop({ AttemptCount: 2, Status: 'incorrect' });
  // Has no effect yet, because `resetModel` returns early for the slide that the course is
  // currently showing.
  slide.resetModel();
  expect(slide.isLoaded()).toBe(true);

  course.goTo('b');
  expect(slide.isLoaded()).toBe(false);
  expect(slide.getBaseLayer().objects()).toHaveLength(0);
  // Both the id and the questions come back from `coreState`, which holds the very collection of
  // interactions and not a copy, so the attempt made above is still in it.
  expect(slide.fullId()).toBe('scene.a');
  expect([slide.getInteractionAttempted(), slide.getInteractionStatus()]).toEqual([
    true,
    'incorrect',
  ]);
});

it('remembers which timelines have come to their end', () => {
  course = openCourse({ slides: [{ id: 'a', duration: 500 }, { id: 'b' }] });
  const slide = course.slide();
  expect(slide.currentTimelineCompletedOnce()).toBe(false);
  course.frames.play(600);
  // The end is reached a second time, by seeking, and must not add a second entry to the list.
  slide.currentTimeline().seek(500);
  expect(slide.layerTimelinesCompleted).toEqual([0]);
  course.goTo('b');
  course.goTo('a');
  expect(course.slide().currentTimelineCompletedOnce()).toBe(true);
});

describe('triggers on variables', () => {
  const onChange = {
    kind: 'onvarchanged',
    varname: '_player.word',
    actions: [count],
  } as TriggerRecord;
  // Appending makes each value differ from the last, so that every call is a real change.
  const change = () => {
    const word = course.presentation.variables().get('word');
    word?.changeValue(`${word.value()}!`);
  };

  it.each(['slide', 'object'])('of a %s run while it is shown, once for each change', (owner) => {
    const events = [onChange];
    course = openCourse({
      slides: [
        owner === 'slide'
          ? { id: 'a', slide: { events } }
          : { id: 'a', objects: [{ id: 'box', record: { events } }] },
        { id: 'b' },
      ],
      variables: [...variables, { kind: 'variable', name: 'word', type: 'string', value: '' }],
    });
    // Asking again must not listen twice: the list is built with `??=`, so an existing one stays.
    // Otherwise one change could count 2.
    course.slide().getVariableChangeSubscriptions();
    change();
    expect(course.variable('count')).toBe(1);
    course.goTo('b');
    // Leaving has removed the listeners, so the count stays at 1 until the slide is shown again.
    change();
    expect(course.variable('count')).toBe(1);
    course.goTo('a');
    change();
    expect(course.variable('count')).toBe(2);
  });
});

it('ends with the window that it was shown in', () => {
  course = openCourse({
    slides: [{ id: 'a' }, { id: 'b', objects: [{ id: 'box' }] }],
    windows: ['LightboxWnd'],
  });
  course.goTo('b', 'LightboxWnd');
  const slide = course.slide();
  expect(slide.id).toBe('b');
  pubSub.trigger(events.window.CLOSING, 'LightboxWnd');
  expect([course.slide().id, slide.isLoaded()]).toEqual(['a', false]);
  // The file was dropped with the window, so this visit has to load the slide anew before the box
  // can be on stage.
  course.goTo('b', 'LightboxWnd');
  expect(course.object('box').prop('OnStage')).toBe(true);
});

it('pauses as a whole, and only what had played goes on', () => {
  course = openCourse({ slides: [{ id: 'a', layers: [{ id: 'tip' }] }] });
  const slide = course.slide();
  const tip = slide.slideLayers().get('tip');
  tip?.show();
  // Paused on its own before the whole slide is, so the later `onPlayTimeline` must leave it
  // paused while the layer goes on.
  slide.currentTimeline().pause();
  slide.onPauseTimeline();
  expect(tip?.getIsTimelinePlaying()).toBe(false);
  slide.onPlayTimeline();
  expect([tip?.getIsTimelinePlaying(), slide.currentTimeline().isPlaying()]).toEqual([true, false]);
});

it('starts again when it is asked for while it is shown', () => {
  course = openCourse({
    slides: [
      {
        id: 'a',
        objects: [{ id: 'box' }],
        layers: [{ id: 'tip' }],
        on: { onslidestart: [count] },
        variables: [{ kind: 'variable', name: 'deck', type: 'number', value: 1 }],
      },
    ],
    variables: [...variables],
  });
  const slide = course.slide();
  slide.slideLayers().get('tip')?.show();
  course.object('box').prop('RawXPos', 200);
  slide.variables().get('deck')?.changeValue(5);
  course.frames.play(700);
  course.goTo('a');
  // One for the first start and one for the second. The count belongs to the course and survives,
  // while the slide's own `deck` goes from 5 back to 1.
  expect(course.variable('count')).toBe(2);
  expect(course.object('box').getPlayerPropsRaw()).toMatchObject({ OnStage: true, RawXPos: 0 });
  expect(slide.variables().get('deck')?.value()).toBe(1);
  expect(slide.slideLayers().activeLayers).toEqual([]);
  expect(slide.prop('Viewed')).toBe(true);
  expect(slide.currentTimeline().elapsedTime()).toBeLessThan(100);
});

const pause: ActionRecord = {
  kind: 'pause_animations',
  objRef: { type: 'string', value: '_this' },
};

it.each<[string, ActionRecord, ActionRecord, cue: number]>([
  ['a cue has paused', pause, { kind: 'resetslide' }, 500],
  ['a cue has paused, with the whole course,', pause, startOver('a'), 500],
  ['a layer holds', showLayer('tip'), { kind: 'resetslide' }, 500],
  ['begins with a pause', pause, { kind: 'resetslide' }, 0],
])('plays a slide anew that %s', (_, stop, beginAnew, time) => {
  // The layer is there in each case, but holds the slide just where `showLayer` is the cue's
  // action.
  const layers = [{ id: 'tip', record: { pauseParent: true } }];
  const cues = [{ time, actions: [stop] }];
  course = openCourse({ slides: [{ id: 'a', objects: [{ id: 'box' }], cues, layers }] });
  course.frames.play(700);
  // Asks for slide and timeline each time, so that it doesn't depend on the same objects outliving
  // the new start.
  const where = () => course.slide().currentTimeline().elapsedTime();
  const before = where();
  course.run(beginAnew);
  course.frames.play(300);
  expect([where(), course.object('box').prop('OnStage')]).toEqual([300, true]);
  // 300 and 400 make up the 700 of the first run, so both runs must stand at the same place. With
  // a stop at 500, the second passes 300 and halts at 500 again.
  course.frames.play(400);
  expect(where()).toBe(before);
});

it.each<[string, box: string, beginAnew: () => void]>([
  ['a slide, with an action', 'box', () => course.run({ kind: 'resetslide' })],
  ['a slide, with the whole course', 'box', () => course.run(startOver('a'))],
  ['a slide, from the menu', 'box', () => course.goTo('a')],
  ['a layer', 'tip.box', () => course.run(hideLayer('tip'), showLayer('tip'))],
])('hears the same at a new start of %s, and what changes elsewhere', (_, box, beginAnew) => {
  const whenChanged = (objRef: string, propname: string, points: number): TriggerRecord => ({
    kind: 'onpropchanged',
    objRef,
    propname,
    actions: [addTo('heard', points)],
  });
  // Points of 1, 10 and 100 keep the triggers apart in one sum: 111 means that each was heard
  // once.
  const watching = [
    whenChanged(box, 'OnStage', 1),
    whenChanged(box, 'Enabled', 10),
    whenChanged('_player.quiz', 'Passed', 100),
  ];
  const objects = [{ id: 'box' }];
  course = openCourse({
    slides: [
      {
        id: 'a',
        objects,
        layers: [{ id: 'tip', objects }],
        on: { onslidestart: [showLayer('tip')] },
        record: { events: watching },
        variables: [{ kind: 'variable', name: 'heard', type: 'number', value: 0 }],
      },
    ],
    record: { quizzes: [{ id: 'quiz', sliderefs: [], passPercent: 80 }] } as never,
  });
  const heard = () => course.slide().variables().get('heard');
  const quiz = course.presentation.resolvePath<Quiz>('_player.quiz');
  course.object(box).prop('Enabled', false);
  quiz?.prop('Passed', true);
  course.frames.play(100);
  expect(heard()?.value()).toBe(111);

  heard()?.value(0);
  quiz?.prop('Passed', false);
  beginAnew();
  course.frames.play(100);
  // The box comes on stage again for 1, and the quiz, which is no part of what starts anew, gives
  // 100. The missing 10 shows that putting `Enabled` back was overlooked.
  expect(heard()?.value()).toBe(101);
});

it.each(['slide', 'layer'])('plays a %s that keeps its state from the start, too', (owner) => {
  const sketch = {
    duration: 500,
    record: { resume: true },
    objects: [{ id: 'boat' }, { id: 'late', isShown: false }],
    cues: [{ time: 300, actions: [show('late')] }],
  };
  const slide = { resume: true };
  const layers = [{ ...sketch, id: 'tip' }];
  course = openCourse({
    slides: [owner === 'slide' ? { ...sketch, id: 'a', slide } : { id: 'a', slide, layers }],
  });
  const tip = course.slide().slideLayers().get('tip');
  tip?.show();
  // Makes the layer's timeline the current one, so that the `reset` below meets the layer in one
  // case and the slide in the other.
  if (tip) course.slide().setCurrentTimeline(tip.timeline());
  const object = (id: string) => course.object(tip ? `tip.${id}` : id);
  course.frames.play(600);
  object('boat').prop('depth', 1700);
  course.slide().currentTimeline().reset();
  // Back at 0, the cue at 300 is still to come, so `late` is hidden again; the depth, which no cue
  // has set, stays as it was. Playing 400 then passes the cue once more.
  expect([object('late').prop('OnStage'), object('boat').prop('depth')]).toEqual([false, 1700]);
  course.frames.play(400);
  expect(object('late').prop('OnStage')).toBe(true);
});
