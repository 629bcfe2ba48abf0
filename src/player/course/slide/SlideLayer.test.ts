/*
 * Opens and closes layers over a slide by running the same actions that triggers run, then checks
 * their stacking, their timelines and what the slide is told. Most courses here come from open(),
 * which must run before any other helper, because the helpers look up the slide through the shared
 * course. Triggers leave marks in the variable story, so one string shows both which events ran
 * and in what order. Time moves when a test plays frames, which makes elapsed times exact.
 */
import { beforeEach, describe, expect, it } from 'vitest';
import type { ActionRecord, SlideLayerRecord } from '../../../course-data/index.ts';
import { type OpenCourse, openCourse } from '../../testing/openCourse.ts';
import { addTo, hideLayer, showLayer, type Triggers } from '../../testing/records.ts';
import { actionManager } from '../triggers/actionManager.ts';
import type { SlideLayer } from './SlideLayer.ts';

let course: OpenCourse;
const story = () => course.variable('story');
const layer = (id: string) => course.slide().slideLayers().get(id) as SlideLayer;
const base = () => course.slide().getBaseLayer();
const openLayers = () =>
  course
    .slide()
    .slideLayers()
    .activeLayers.map(({ id }) => id);
/**
 * The actions of one call run with no frame between them, so work put off to the next frame sees
 * only their joint result.
 */
const act = (...actions: ActionRecord[]) =>
  actionManager.executeActions(actions, { context: course.slide() });

const tell = (words: string) => addTo('_player.story', words);
/**
 * Coming to the top writes a plus and the id, losing the top a minus and the id.
 */
const topMost = (id: string): Triggers => ({
  ontopmostlayer: [tell(`+${id}`)],
  endtopmostlayer: [tell(`-${id}`)],
});

/**
 * Each layer lasts 1000 milliseconds. Besides id and on, whatever a test passes goes into the
 * layer's record as it stands. The slide writes an exclamation mark once all open timelines have
 * ended.
 */
function open(...layers: ({ id: string; on?: Triggers } & Partial<SlideLayerRecord>)[]): void {
  course = openCourse({
    slides: [
      {
        id: 'a',
        objects: [{ id: 'box' }],
        on: { onallopentimelinescomplete: [tell('!')] },
        layers: layers.map(({ id, on, ...record }) => ({ id, on, duration: 1000, record })),
      },
    ],
    variables: [{ kind: 'variable', name: 'story', type: 'string', value: '' }],
  });
}

describe('open layers', () => {
  beforeEach(() => {
    open(...['a', 'b', 'c'].map((id) => ({ id, on: topMost(id) })));
    act(showLayer('a'), showLayer('b'), showLayer('c'));
  });

  it('lie in the order in which they came', () => {
    // The former top is told before the new one: showing b adds -a and then +b.
    expect(story()).toBe('+a-a+b-b+c');
    // b lies in the middle, so c moves down from depth 3 to 2 and the top stays the same. No layer
    // has anything to tell.
    act(hideLayer('b'));
    expect([layer('a').depth(), layer('c').depth()]).toEqual([1, 2]);
    expect(story()).toBe('+a-a+b-b+c');
  });

  it('make room for the one below', () => {
    act(hideLayer('c'));
    expect(story()).toBe('+a-a+b-b+c-c+b');
  });

  it('come to the top when they are shown again, and play on', () => {
    course.frames.play(500);
    // a is still open at 500 of 1000, so this only moves it to the end of the stack; its timeline
    // is not started again.
    act(showLayer('a'));
    expect(openLayers()).toEqual(['b', 'c', 'a']);
    expect(layer('a').timeline().elapsedTime()).toBe(500);
  });
});

it('plays the slide on when every layer that holds it has closed', () => {
  open({ id: 'a', pauseParent: true }, { id: 'b', pauseParent: true });
  course.frames.play(100);
  // b still holds the slide when a closes, so the first close must not set it going.
  act(showLayer('a'), showLayer('b'), hideLayer('a'));
  expect(base().getIsTimelinePlaying()).toBe(false);
  act(hideLayer('b'));
  expect(base().getIsTimelinePlaying()).toBe(true);
});

it('leaves the slide paused that the learner has paused', () => {
  open({ id: 'a', pauseParent: true });
  course.frames.play(100);
  // This pause does not come from the layer, so closing the layer must not lift it.
  base().timeline().togglePlayback();
  act(showLayer('a'), hideLayer('a'));
  expect(base().getIsTimelinePlaying()).toBe(false);
});

it('hides objects of the slide while it is on top', () => {
  const hideobjectsondisplay = [{ kind: 'objref', type: 'string', value: '_parent.box' }] as const;
  // The constant is a readonly tuple with literal types; spreading it gives the mutable array that
  // the record wants.
  open({ id: 'a', hideobjectsondisplay: [...hideobjectsondisplay] }, { id: 'b' });
  const isHidden = () => course.object('box').prop('HiddenByLayer');
  act(showLayer('a'));
  expect(isHidden()).toBe(true);
  // a loses the top and gives the box back, though it stays open. Closing b puts a on top again
  // and hides the box once more.
  act(showLayer('b'));
  expect(isHidden()).toBe(false);
  act(hideLayer('b'));
  expect(isHidden()).toBe(true);
});

it.each<[string, boolean, number]>([
  ['starts afresh', false, 0],
  ['goes on, if it keeps its state,', true, 500],
])('%s when it opens again', (_words, resume, elapsed) => {
  open({ id: 'a', resume });
  act(showLayer('a'));
  course.frames.play(500);
  act(hideLayer('a'));
  // These 500 milliseconds pass while the layer is closed and must not count: a layer that keeps
  // its state returns at 500, not at 1000.
  course.frames.play(500);
  act(showLayer('a'));
  expect(layer('a').timeline().elapsedTime()).toBe(elapsed);
});

it('closes itself at its end each time, also when it keeps its state', () => {
  open({ id: 'a', resume: true, on: { ontimelinecomplete: [hideLayer('a')] } });
  for (const _ of ['first', 'second']) {
    act(showLayer('a'));
    // At 900 the layer is still open and at 1100 it has closed. The second round must last as long
    // as the first, so a finished layer starts from 0 even with resume set.
    course.frames.play(900);
    expect(openLayers()).toEqual(['a']);
    course.frames.play(200);
    expect(openLayers()).toEqual([]);
  }
});

it('closes the others as it opens', () => {
  open({ id: 'a' }, { id: 'b' });
  act(showLayer('a'), { ...showLayer('b'), hideOthers: 'onstart' } as ActionRecord);
  expect(openLayers()).toEqual(['b']);
});

describe('on its way in', () => {
  let endEntrance: () => void;

  beforeEach(() => {
    open({ id: 'a' }, { id: 'b', animations: [{ id: 'slideIn' }] as never });
    // Catching the callback leaves the entrance running until the test itself ends it.
    layer('b').on('showcustom', (_action, _layer, _animation, complete) => {
      endEntrance = complete;
    });
    const custom = { transition: 'custom', animationId: 'slideIn', hideOthers: 'oncomplete' };
    act(showLayer('a'), { ...showLayer('b'), ...custom } as ActionRecord);
    expect(openLayers()).toEqual(['a', 'b']);
  });

  it('closes the others only once it is there', () => {
    endEntrance();
    expect(openLayers()).toEqual(['b']);
  });

  it('can go again, and the end of its entrance means nothing then', () => {
    act(hideLayer('b'));
    // This callback belongs to an entrance that was broken off. Acting on it would close a, which
    // hideOthers was to do on completion.
    endEntrance();
    expect(openLayers()).toEqual(['a']);
  });
});

it('tells what had been dropped there when it opens afresh, and all lies at home again', () => {
  const thing = (id: string) => ({ id, on: { ondragdisconnect: [tell(id)] } });
  course = openCourse({
    slides: [{ id: 'a', layers: [{ id: 'quay', objects: [thing('crate'), thing('hold')] }] }],
    variables: [{ kind: 'variable', name: 'story', type: 'string', value: '' }],
  });
  act(showLayer('quay'));
  // Sets the connection directly, without a drag.
  course.object('quay.crate').prop('DragConnected', course.object('quay.hold'));
  // The first round breaks the connection and both objects tell, the crate first. The second finds
  // nothing connected, so the words must not appear twice.
  for (let times = 0; times < 2; times += 1) act(hideLayer('quay'), showLayer('quay'));
  expect(story()).toBe('cratehold');
});

describe('on its way out', () => {
  let endExit: () => void;

  beforeEach(() => {
    open({ id: 'a', pauseParent: true, animations: [{ id: 'fade' }] as never });
    layer('a').on('hidecustom', (_action, _layer, _animation, complete) => {
      endExit = complete;
    });
    const custom = { transition: 'custom', animationId: 'fade' };
    act(showLayer('a'), { ...hideLayer('a'), ...custom } as ActionRecord);
    // A layer on its way out still counts as open, and still holds the slide.
    expect(openLayers()).toEqual(['a']);
  });

  it('can come back, and the end of its exit means nothing then', () => {
    act(showLayer('a'));
    endExit();
    expect([openLayers(), base().getIsTimelinePlaying()]).toEqual([['a'], false]);
  });

  it('has gone when a window opens over the slide, and the slide plays on later', () => {
    // The pause finishes the exit without endExit being called. The slide stands still all the
    // same, now because of the window.
    course.slide().onPauseTimeline();
    expect([openLayers(), base().getIsTimelinePlaying()]).toEqual([[], false]);
    course.slide().onPlayTimeline();
    expect(base().getIsTimelinePlaying()).toBe(true);
  });
});

it('tells when everything that is open has played to its end', () => {
  open({ id: 'a' });
  course.frames.play(4500);
  act(showLayer('a'));
  // The slide is over by 5100, but the layer has played only 600 of its 1000. The next 600 take it
  // past its end.
  course.frames.play(600);
  expect(story()).toBe('');
  course.frames.play(600);
  expect(story()).toBe('!');
});

describe('a slide that is over before the layer on it', () => {
  // Leaves the slide finished and layer a at 600, so an end is awaited that only the layer still
  // holds up.
  beforeEach(() => {
    open({ id: 'a' }, { id: 'b' });
    course.frames.play(4500);
    act(showLayer('a'));
    course.frames.play(600);
  });

  it('tells so when the layer is closed early, and not when a later one is', () => {
    act(hideLayer('a'));
    course.frames.play(100);
    // Telling clears isEndAwaited, so closing b later asks for nothing.
    expect(story()).toBe('!');
    act(showLayer('b'));
    course.frames.play(100);
    act(hideLayer('b'));
    course.frames.play(100);
    expect(story()).toBe('!');
  });

  it('tells so once, though a later layer has ended beside another one', () => {
    act(hideLayer('a'));
    course.frames.play(100);
    act(showLayer('b'));
    // b reaches 1100 and ends while a is at 600. That end must not set isEndAwaited again, or
    // closing a would tell a second time.
    course.frames.play(500);
    act(showLayer('a'));
    course.frames.play(600);
    act(hideLayer('a'));
    course.frames.play(100);
    expect(story()).toBe('!');
  });

  it('waits for the one that opens in its place', () => {
    // The check waits for the next frame, and by then b is open and unfinished. An immediate check
    // would tell too early, between the two actions.
    act(hideLayer('a'), showLayer('b'));
    course.frames.play(100);
    expect(story()).toBe('');
    act(hideLayer('b'));
    course.frames.play(100);
    expect(story()).toBe('!');
  });

  it('waits for a window that opens as the layer closes', () => {
    act(hideLayer('a'));
    // The check finds the slide held and leaves the end awaited; letting go of the slide asks
    // again.
    course.slide().onPauseTimeline();
    course.frames.play(100);
    expect(story()).toBe('');
    course.slide().onPlayTimeline();
    course.frames.play(100);
    expect(story()).toBe('!');
  });
});

it('knows what a modal layer lies on', () => {
  open({ id: 'a' }, { id: 'b', modal: true }, { id: 'c' });
  act(showLayer('a'), showLayer('b'), showLayer('c'));
  // The lowest modal layer, b, has place 1. The base layer is not in the stack and gets -1, a has
  // 0, so both lie below it; b at 1 and c at 2 do not.
  const isCovered = (each: SlideLayer) => course.slide().slideLayers().hasModalLayerAbove(each);
  expect([base(), layer('a'), layer('b'), layer('c')].map(isCovered)).toEqual([
    true,
    true,
    false,
    false,
  ]);
});

it('gives the playback controls the slide that an open layer names as its parent', () => {
  open({ id: 'a' });
  const activate = (value: string): ActionRecord => ({
    kind: 'setactivetimeline',
    objRef: { type: 'string', value },
  });
  act(showLayer('a'), activate('a'));
  // The context is the layer here, so the path starts from it and leads to the slide, whose
  // timeline is that of the base layer.
  actionManager.executeActions([activate('_parent')], { context: layer('a') });
  expect(course.slide().currentTimeline()).toBe(base().timeline());
});

it('gives the playback controls back when the layer that had them closes', () => {
  open({ id: 'a' });
  act(showLayer('a'), { kind: 'setactivetimeline', objRef: { type: 'string', value: 'a' } });
  expect(course.slide().currentTimeline()).toBe(layer('a').timeline());
  act(hideLayer('a'));
  expect(course.slide().currentTimeline()).toBe(base().timeline());
});
