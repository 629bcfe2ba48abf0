/*
 * Turns a scene's draws, which take their slides from a bank, into records of the published
 * course. `drawOf` finds the slide that a draw follows and numbers the draw right after it, while
 * `numberInScene` has `lengthOf` tell how many numbers each earlier draw takes.
 */
import type { SlideDrawRecord, SlideReference } from '../../src/course-data/index.ts';
import { goTo } from './actions.ts';
import type { Course, Draw, Scene } from './course.ts';
import { CourseFault } from './courseFault.ts';
import { idOf } from './ids.ts';
import type { Slide } from './slide.ts';

/** A slide's number in its scene, where each draw takes one for every slide that it will hold. */
export function numberInScene(slide: Slide, { slides, draws = [] }: Scene): number {
  const place = slides.findIndex(({ name }) => name === slide.name);
  const before = draws.filter(
    ({ after }) => slides.findIndex(({ name }) => name === after) < place,
  );
  // With slides A, B and C and a draw of 3 from a bank of 5 after A, C gets 2 + 1 + 3 = 6.
  return before.reduce((number, draw) => number + lengthOf(draw), place + 1);
}

/**
 * A count of 0 or none, or a draw without shuffling, takes the whole bank.
 */
const lengthOf = ({ shuffle, shufflecount, bank }: Draw): number =>
  shuffle && shufflecount ? shufflecount : bank.length;

export function drawOf(draw: Draw, scene: Scene): SlideDrawRecord {
  const { name, after, bank, next, ...fields } = draw;
  const before = scene.slides.find((slide) => slide.name === after);
  if (!before) throw new CourseFault(`\`${name}\` comes after \`${after}\`, which is elsewhere`);
  return {
    id: idOf(name),
    sliderefs: bank.map(({ slide, ...entry }) => ({ id: idOf(slide.name), ...entry })),
    exitaction: goTo(next),
    slideNumberInScene: numberInScene(before, scene) + 1,
    ...fields,
  };
}

/** What the slides of a course can reach beside other slides. */
export const drawReferences = (course: Course): SlideReference[] =>
  course.scenes.flatMap(({ name, draws = [] }) =>
    draws.map((draw) => ({ id: `${idOf(name)}.${idOf(draw.name)}`, type: 'slidedraw' })),
  );
