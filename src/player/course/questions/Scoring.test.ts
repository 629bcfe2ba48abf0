/*
 * Plays small courses through and checks the status that the scoring reports. Two tests count
 * viewed slides against a threshold, and the last takes the result from a quiz. Each reads the
 * status again after a step, as the scoring updates it on what the learner does.
 */
import { expect, it, vi } from 'vitest';
import { events } from '../../base/events.ts';
import { pubSub } from '../../base/pubSub.ts';
import { openCourse } from '../../testing/openCourse.ts';
import { openQuiz, questionSlide } from '../../testing/quizCourse.ts';

it('is complete at the third new slide, and slides of one group count once', () => {
  const slide = (id: string, viewGroupId?: string) => ({
    id,
    slide: { trackViews: true, viewGroupId },
  });
  const course = openCourse({
    slides: [slide('a'), slide('b', 'pair'), slide('c', 'pair'), slide('d'), slide('e')],
    record: {
      scoring: { type: 'view', viewThreshold: 3, passStatus: 'complete', failStatus: 'incomplete' },
    },
  });
  const heard = { viewed: vi.fn(), completed: vi.fn() };
  pubSub.on(events.course.VIEWED, heard.viewed).on(events.course.COMPLETED, heard.completed);
  const status = () => course.presentation.scoring().prop('Status');
  // The group of b and c counts once, so with a there are two of the three needed.
  for (const id of ['b', 'c', 'a']) course.goTo(id);
  expect(status()).toBe('incomplete');
  course.goTo('d');
  expect(status()).toBe('complete');
  for (const id of ['a', 'e']) course.goTo(id);
  // Once for d, the third, and once for e, the fourth; a was counted before.
  expect(heard.viewed).toHaveBeenCalledTimes(2);
  expect(heard.completed).not.toHaveBeenCalled();
});

it('is incomplete until enough slides were seen, also where a quiz is named', () => {
  const course = openQuiz({
    slides: [questionSlide('a'), questionSlide('b')],
    scoring: { type: 'view', viewThreshold: 2, passStatus: 'complete', failStatus: 'fail' },
  });
  const status = () => course.presentation.scoring().prop('Status');
  course.answer('a', 'wrong');
  // One slide of two: short of the threshold the status is incomplete, not the fail status, and
  // the wrong answer has no say.
  expect(status()).toBe('incomplete');
  course.goTo('b');
  expect(status()).toBe('complete');
});

it('is a pass at exactly the mark, also with a quiz that failed, where only the percentage decides', () => {
  const course = openQuiz({
    slides: [questionSlide('a'), questionSlide('b')],
    quizzes: [
      {
        passPercent: 50,
        sliderefs: [{ id: 'scene.a' }],
        quizrefs: [{ id: 'inner', mustpass: true }],
      },
      { id: 'inner', passPercent: 50, sliderefs: [{ id: 'scene.b' }] },
    ],
    scoring: { scoreRefs: [{ ref: 'quiz', mustpass: false }] },
  });
  course.answer('a', 'right');
  course.answer('b', 'wrong');
  // The inner one goes first, since the outer one is complete only if those in it already are.
  for (const id of ['inner', 'quiz']) course.do('setquizcomplete', id);
  expect(course.presentation.scoring().prop('Status')).toBe('pass');
});
