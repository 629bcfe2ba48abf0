/*
 * Turns a quiz description and the course's scoring into their records, resolving names against
 * the course on the way. Both exported functions send the quizzes they refer to through one check,
 * and a name that matches nothing stops the build with a `CourseFault` that says where it was
 * listed.
 */
import type { QuizRecord, ScoringRecord } from '../../src/course-data/index.ts';
import type { Course, Quiz } from './course.ts';
import { CourseFault } from './courseFault.ts';
import { idOf } from './ids.ts';

export function quizOf({ slides, ...fields }: Quiz, course: Course): QuizRecord {
  const where = `the quiz \`${fields.id}\``;
  for (const { id } of fields.quizrefs ?? []) checkQuiz(id, course, where);
  return {
    ...fields,
    sliderefs: slides.map((name) => {
      // Plain slides are searched before draws, so a name that is both becomes a `slide`. The
      // first scene that has it wins.
      const { scenes } = course;
      const scene = scenes.find((each) => each.slides.some((slide) => slide.name === name));
      if (scene) return { id: `${idOf(scene.name)}.${idOf(name)}`, type: 'slide' };
      const withDraw = scenes.find(({ draws }) => draws?.some((draw) => draw.name === name));
      if (withDraw) return { id: `${idOf(withDraw.name)}.${idOf(name)}`, type: 'slidedraw' };
      throw new CourseFault(`${where} lists \`${name}\`, which is not there`);
    }),
  };
}

/** What completes the course. Where that is a quiz which isn't there, nobody ever could. */
export function scoringOf(course: Course): ScoringRecord {
  const { title, description, scoring } = course;
  for (const { ref } of scoring.scoreRefs ?? []) checkQuiz(ref, course, 'the course’s `scoring`');
  return { lmstext: title, description, ...scoring };
}

function checkQuiz(path: string, { quizzes = [] }: Course, where: string): void {
  const name = path.replace(/^@?(_player\.)?/, '');
  if (quizzes.some(({ id }) => id === name)) return;
  throw new CourseFault(`${where} names the quiz \`${name}\`, which is not there`);
}
