/*
 * Checks how an animation keeps in step with the timeline of its layer, in both ways of starting.
 * A cue's animation gets its time from the layer, while one without a label runs by itself on the
 * course's frames. A fresh course, layer and animation are set up before each test, and a fake
 * tween writes the time it was last given to `shown`, which the tests compare.
 */
import { beforeEach, describe, expect, it } from 'vitest';
import type { Timeline } from '../../course/slide/Timeline.ts';
import { type OpenCourse, openCourse } from '../../testing/openCourse.ts';
import { AnimationTimeline } from '../../time/AnimationTimeline.ts';
import { TweenableTimeline } from './TweenableTimeline.ts';

let course: OpenCourse;
let layer: Timeline;
let animation: AnimationTimeline;
/** Milliseconds from the start of the animation; nothing while it looks as it did before. */
let shown: number | undefined;

beforeEach(() => {
  const cues = [{ kind: 'ontimelinetick' as const, time: 1000, actions: [] }];
  const layers = [{ id: 'tip', record: { pauseParent: true } }];
  course = openCourse({ slides: [{ id: 'a', cues, objects: [{ id: 'box' }], layers }] });
  layer = course.slide().currentTimeline();
  shown = undefined;
  // It stops at 800 as a real end would, so `shown` tells a finished animation from a running one.
  // `reset` clears it to nothing, not to 0, which keeps "undone" apart from "at its start".
  const tween = {
    totalTime: () => 800,
    stepAnimation: (ms: number) => {
      shown = Math.min(ms, 800);
    },
    reset: () => {
      shown = undefined;
    },
  };
  animation = new AnimationTimeline({ tweens: [tween] });
});

/**
 * Without a label the constructor starts the animation at once.
 */
const tie = (label?: string, isHide?: boolean) =>
  new TweenableTimeline({ props: { model: course.object('box') } }, animation, label, { isHide });

describe('started by a cue', () => {
  // This label belongs to the cue at 1000, so a layer time of 1300 is 300 into the animation and
  // 900 lies before it.
  const start = () => tie(layer.labels[1]);

  it('stands where it would be by now, and is sought with the layer', () => {
    layer.seek(1300);
    start();
    expect(shown).toBe(300);
    layer.seek(1500);
    expect(shown).toBe(500);
    layer.seek(900);
    expect(shown).toBeUndefined();
  });

  it('leaves the layer for good', () => {
    layer.seek(1300);
    start().destroy(true);
    expect(shown).toBe(800);
    layer.seek(1400);
    expect(shown).toBe(800);
  });
});

describe('started by the learner', () => {
  it('plays while the layer is paused, then stops and goes on with it', () => {
    layer.pause();
    tie();
    course.frames.play(200);
    expect(shown).toBe(200);
    layer.play();
    layer.pause();
    course.frames.play(200);
    expect(shown).toBe(200);
    layer.play();
    course.frames.play(100);
    expect(shown).toBe(300);
  });

  it.each([true, false])('sits out a seek of a layer that plays: %s', (isPlaying) => {
    if (!isPlaying) layer.pause();
    tie();
    course.frames.play(200);
    layer.onSeekStart();
    // Neither the seek nor the frames after it may move the animation. It goes on from 200 once
    // the seek has ended.
    layer.seek(3000);
    course.frames.play(200);
    expect(shown).toBe(200);
    layer.onSeekEnd();
    course.frames.play(200);
    expect(shown).toBe(400);
  });

  it('waits for a layer that holds the slide, also where that stands still or is over', () => {
    const tip = course.slide().slideLayers().get('tip');
    tie();
    for (const standStill of [() => undefined, () => layer.pause(), () => layer.seek(5000)]) {
      standStill();
      // Each round starts the same animation over, as the one before has left it at 200.
      animation.seek(0);
      animation.play();
      course.frames.play(100);
      tip?.show();
      course.frames.play(400);
      expect(shown).toBe(100);
      tip?.hide();
      course.frames.play(100);
      expect(shown).toBe(200);
    }
  });

  it('leaves no trace of an exit', () => {
    const exit = tie(undefined, true);
    course.frames.play(200);
    // For an exit the reset wins, even though the end is asked for.
    exit.destroy(true);
    expect(shown).toBeUndefined();
  });
});
