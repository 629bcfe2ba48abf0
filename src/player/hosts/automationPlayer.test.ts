/*
 * Drives a course as an outside program would, with a clock that moves by a fixed frame at each
 * tick. The helper builds slides whose ids tell their durations, then hands back the course beside
 * the player object, so that a test can act through one and look at the other.
 */
import { afterEach, expect, it } from 'vitest';
import { openCourse } from '../testing/openCourse.ts';
import { outsideClock } from '../testing/outsideClock.ts';
import { animationClock } from '../time/animationClock.ts';
import { automationPlayer } from './automationPlayer.ts';

afterEach(() => outsideClock.end());

const FRAME = 40;

/** Each slide plays for as long as its id says. */
function drive(...durations: number[]) {
  const ids = durations.map((duration) => `for${duration}`);
  const course = openCourse({
    slides: durations.map((duration, place) => ({
      id: ids[place] ?? '',
      slide: { showAnimationId: 'fade' },
      duration,
      record: { animations: [{ kind: 'animation', id: 'fade', duration: duration / 2 }] } as never,
    })),
    // As published courses have them: the rest comes with the slide's own file.
    scene: { slides: ids.map((id) => ({ id, html5url: id })) as never },
    record: {
      slideMap: {
        queueSize: 0,
        slideRefs: ['MsgScene.prompt', ...ids.map((id) => `scene.${id}`)].map((id) => ({
          id,
          type: 'slide',
        })),
      },
    } as never,
  });
  // Both get the same frame time, since the player puts its own back after a jump to a given time.
  animationClock.overrideClock(FRAME);
  return { course, player: automationPlayer(course.presentation, FRAME) };
}

it('moves the clock by frames, or to a time', () => {
  const { player } = drive(1000);
  const start = animationClock.currentTime;
  for (let frame = 0; frame < 10; frame += 1) player.AdvanceFrame();
  expect(animationClock.currentTime - start).toBe(400);
  // The jump makes a single frame of 300 ms, from 400 to 700. The next tick is 40 ms again, which
  // gives 740.
  player.UpdateAutomationTime(start + 700);
  player.AutoUpdateTime();
  expect(animationClock.currentTime - start).toBe(740);
});

it('says whether there is more to see', () => {
  // Two frames of 40 ms pass the end of the 60 ms slide, so the third call finds nothing left to
  // play.
  const { player } = drive(60, 5000);
  expect(player.AdvanceFrame()).toBe(true);
  player.AdvanceFrame();
  expect(player.AdvanceFrame()).toBe(false);
  player.TriggerNextSlide();
  expect(player.AdvanceFrame()).toBe(true);
});

it('goes through the slides behind the first, and then stays on the last', () => {
  const { course, player } = drive(100, 200, 300);
  expect(player.GetTargetDuration('scene.for300')).toBeUndefined();
  // The third request finds the list of slides ahead empty and asks for nothing.
  for (const place of [2, 3, 3]) {
    player.TriggerNextSlide();
    player.AdvanceFrame();
    expect(course.slideNumber()).toBe(place);
  }
  // All slides share the transition id, and the current one is asked first: half of 300 is 150.
  expect(['scene.for300', 'fade'].map(player.GetTargetDuration)).toEqual([300, 150]);
});
