// @vitest-environment happy-dom
import { expect, it } from 'vitest';
import type { AnswerRule, ConditionStatement } from '../../../course-data/index.ts';
import { openQuiz, questionSlide } from '../../testing/quizCourse.ts';
import type { Variable } from '../variables/Variable.ts';

it('keeps a number that the learner entered before a new launch, and hands in after it', () => {
  localStorage.clear();
  const compare = { operator: 'eq', typea: 'property', valuea: 'question.$Value' } as const;
  const statement: ConditionStatement = { kind: 'compare', ...compare, typeb: 'num', valueb: 7 };
  const answers: AnswerRule[] = [{ status: 'correct', evaluate: { statements: [{ statement }] } }];
  const slide = questionSlide('a', 1, { type: 'numeric', answers });
  // Both launches share this sketch. With flashresume true the course keeps its text in the
  // browser's storage, so the second launch can find what the first one left.
  const sketch = {
    slides: [slide, { id: 'b' }],
    record: { resume: { id: 'course', flashresume: true } as never },
  };
  const course = openQuiz(sketch);
  course.goTo('a');
  course.slide().resolvePath<Variable>('#choice')?.changeValue('7');
  // Nothing has been handed in by now, so the record says 0 attempts and carries the entered
  // response instead of a result.
  course.goTo('b');
  const again = openQuiz(sketch);
  again.do('eval_all_unanswered');
  expect(again.question('a').isPassing()).toBe(true);
});
