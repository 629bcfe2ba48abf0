/*
 * Tests a slide's timeline by opening a small course, moving it on by frames, and checking state,
 * events and a course variable. Cues append letters to that variable, so its text shows which cues
 * ran, in what order and how often. The course and its timeline are shared between the tests and
 * opened anew before each one.
 */
import { beforeEach, describe, expect, it } from 'vitest';
import type { ActionRecord, TriggerRecord } from '../../../course-data/index.ts';
import { events } from '../../base/events.ts';
import { pubSub } from '../../base/pubSub.ts';
import { type OpenCourse, openCourse } from '../../testing/openCourse.ts';
import { addTo, hideLayer, setVariable, showLayer, whenEqual } from '../../testing/records.ts';
import { windowManager } from '../windows/windowManager.ts';
import type { Timeline } from './Timeline.ts';

/** Writes a letter into the course's story. */
const tell = (words: string) => addTo('_player.story', words);
const seekTo = (position: number): ActionRecord => ({
  kind: 'seek_timeline',
  position,
  objRef: { type: 'string', value: '_this' },
});

let course: OpenCourse;
let timeline: Timeline;
const story = () => course.variable('story');

/**
 * With the default 1001, the cue at 1000 still comes before the end.
 */
function play(cues: Record<number, ActionRecord[]>, duration = 1001): void {
  course = openCourse({
    slides: [
      {
        id: 'a',
        duration,
        cues: Object.entries(cues).map(([time, actions]) => ({ time: Number(time), actions })),
      },
    ],
    variables: [{ kind: 'variable', name: 'story', type: 'string', value: '' }],
  });
  timeline = course.slide().currentTimeline();
}

/** What the timeline says of itself, without its ticks. */
function listen(): string[] {
  const heard: string[] = [];
  // Only what is announced after this call is heard, so call it once the setup is done.
  timeline.on('all', (name: string) => {
    if (name !== events.timeline.TICK) heard.push(name.replace('timeline:', ''));
  });
  return heard;
}

beforeEach(() => play({ 0: [tell('a')], 500: [tell('b')], 1000: [tell('c')] }));

it('runs its cues in time, and those of its start before it plays', () => {
  expect(story()).toBe('a');
  course.frames.play(600);
  expect(story()).toBe('ab');
});

it('tells of its first play in order', () => {
  timeline.pause();
  // Marks the start as yet to be reached, so play() first seeks to 0 and only then announces that
  // it plays.
  timeline.resetResume();
  const heard = listen();
  timeline.play();
  expect(heard).toEqual(['beforeSeekUpdate', 'afterSeekUpdate', 'playing']);
});

it('ends once, and once more with every seek to its end', () => {
  const heard = listen();
  const endings = () => heard.filter((name) => name === 'complete').length;
  course.frames.play(2000);
  expect(endings()).toBe(1);
  // Clamped to 1001. Each seek clears the mark that the end was announced, so two seeks bring the
  // count from 1 to 3.
  timeline.seek(5000);
  timeline.seek(5000);
  expect(endings()).toBe(3);
  expect(timeline.elapsedTime()).toBe(1001);
  timeline.togglePlayback();
  expect(heard.at(-1)).toBe('playing');
});

it('seeks to a part of its length', () => {
  // Half of 1001 is rounded down to 500. The seek runs the cues at 0 and 500 again, adding "ab" to
  // the "a" from opening.
  timeline.progress(0.5);
  expect([timeline.elapsedTime(), story()]).toEqual([500, 'aab']);
  timeline.seek(-5);
  expect(timeline.elapsedTime()).toBe(0);
});

// Going back to 0 makes the timeline pass 500 again, hence a second b. Seeking to 500 repeats only
// the a.
it.each([
  { from: 'back to its start', position: 0, expected: 'aabbc' },
  { from: 'to its own time', position: 500, expected: 'aabc' },
])('goes on after a cue that seeks $from', ({ position, expected }) => {
  // The seek runs the cue at 0 again, which makes the story "aa". The condition then fails, so the
  // cue cannot seek forever.
  const once = whenEqual('_player.story', 'a', seekTo(position));
  play({ 0: [tell('a')], 500: [once, tell('b')], 1000: [tell('c')] });
  course.frames.play(3000);
  expect(story()).toBe(expected);
});

describe('in a hidden tab', () => {
  const hide = () => pubSub.trigger(events.detection.VISIBILITY_HIDDEN);
  const show = () => pubSub.trigger(events.detection.VISIBILITY_SHOWN);

  it('waits, and goes on when it is seen again', () => {
    hide();
    course.frames.play(600);
    expect(story()).toBe('a');
    show();
    course.frames.play(600);
    expect(story()).toBe('ab');
  });

  it('stays paused when the learner has paused it, also where it has waited before', () => {
    // This first round ends with play(), which clears the waiting mark. The second hide finds the
    // timeline paused and sets no new mark, so showing the page resumes nothing.
    hide();
    show();
    timeline.togglePlayback();
    hide();
    show();
    expect(timeline.playbackState()).toBe('paused');
  });
});

describe('below a lightbox', () => {
  // The base layer comes first, then the note layer.
  const playing = () => {
    const slide = windowManager.getMainWindow()?.getCurrentSlide();
    return slide?.slideLayers().map((layer) => layer.getIsTimelinePlaying());
  };
  const close = () => pubSub.trigger(events.window.CLOSING);

  beforeEach(() => {
    const whenNoted = {
      kind: 'onvarchanged',
      varname: '_player.note',
      actions: [showLayer('note')],
    } as TriggerRecord;
    // Replaces only the course. The shared timeline still belongs to the one opened before, so
    // these tests ask the main window's layers.
    course = openCourse({
      slides: [
        {
          id: 'quay',
          record: { events: [whenNoted] },
          layers: [{ id: 'note', record: { pauseParent: true } }],
        },
        { id: 'map' },
      ],
      variables: [{ kind: 'variable', name: 'note', type: 'string', value: '' }],
      windows: ['LightboxWnd'],
    });
    course.frames.play(100);
    course.goTo('map', 'LightboxWnd');
  });

  it('waits with a layer that opens there, and then for that layer', () => {
    course.run(setVariable('_player.note', 'high tide'));
    course.frames.play(100);
    expect(playing()).toEqual([false, false]);
    close();
    // The note layer now plays, but it holds the base layer until it closes.
    expect(playing()).toEqual([false, true]);
    course.run(hideLayer('note'));
    expect(playing()).toEqual([true, false]);
  });

  it('waits for the page, too, whichever is seen first', () => {
    pubSub.trigger(events.detection.VISIBILITY_HIDDEN);
    close();
    // The lightbox is gone, but the hidden page alone keeps the timeline waiting.
    expect(playing()).toEqual([false, false]);
    pubSub.trigger(events.detection.VISIBILITY_SHOWN);
    expect(playing()).toEqual([true, false]);
  });
});

it('goes back without a word when the slide is left', () => {
  course.frames.play(600);
  const heard = listen();
  // An ordinary seek to 0 would run the first cue and make the story "aba".
  timeline.silentReset();
  expect([timeline.elapsedTime(), timeline.isPlaying(), heard, story()]).toEqual([
    0,
    false,
    [],
    'ab',
  ]);
});

it('forgets its labels when it is killed', () => {
  const [label = ''] = timeline.labels;
  expect((timeline.constructor as typeof Timeline).getTimelineFromLabel(label)).toBe(timeline);
  timeline.killEverything();
  expect((timeline.constructor as typeof Timeline).getTimelineFromLabel(label)).toBeUndefined();
  // Must not throw although the timeline's clock is gone; a throw would fail the test.
  timeline.play();
});
