/*
 * Runs small courses from the launch through button presses and timeline cues, moving time by
 * hand, and checks the slide number and the player properties that result.
 */
import { afterEach, expect, it, vi } from 'vitest';
import { events } from '../base/events.ts';
import { pubSub } from '../base/pubSub.ts';
import { openCourse } from './openCourse.ts';
import { goTo, hide, show } from './records.ts';

afterEach(() => vi.restoreAllMocks());

const nextButton = { id: 'next', on: { onrelease: [goTo('b')] } };

it('goes to the next slide when the learner releases the button', () => {
  const course = openCourse({ slides: [{ id: 'a', objects: [nextButton] }, { id: 'b' }] });
  expect(course.slideNumber()).toBe(1);
  course.press('next').release();
  expect(course.slideNumber()).toBe(2);
  expect(course.presentation.prop('CurrentSlideId')).toBe('scene.b');
});

it('shows and hides by the timeline', () => {
  const cues = [
    { time: 1000, actions: [show('late')] },
    { time: 2000, actions: [hide('late')] },
  ];
  const course = openCourse({
    slides: [{ id: 'a', cues, objects: [{ id: 'late', isShown: false }] }],
  });
  const isOnStage = () => course.object('late').prop('OnStage');
  expect(isOnStage()).toBe(false);
  // This goes past the cue at 1000 and stops short of the one at 2000; the 1000 ms that follow
  // bring the timeline past that one too.
  course.frames.play(1500);
  expect(isOnStage()).toBe(true);
  course.frames.play(1000);
  expect(isOnStage()).toBe(false);
});

it('stays where it is when the next slide has no file', () => {
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  const slides = [{ id: 'a', objects: [nextButton] }, { id: 'b' }];
  const course = openCourse({ slides, missing: ['b'] });
  const loaderGone = vi.fn();
  // Subscribed only after openCourse, which drops earlier subscriptions with pubSub.off(). The
  // loader has to go although slide b did not arrive.
  pubSub.on(events.loader.HIDE, loaderGone);
  course.press('next').release();
  expect(course.slideNumber()).toBe(1);
  expect(loaderGone).toHaveBeenCalled();
  expect(course.presentation.prop('CurrentSlideId')).toBe('scene.a');
});
