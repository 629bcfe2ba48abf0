/*
 * Plays quiz courses with the testing helpers and compares the XML that `writeQuizXml` gives for
 * them. That function works in two steps: the first call fixes the quiz's values and its list of
 * attempts, the second writes the text, hence the double call in these tests. The later two tests
 * are about which questions are told of after a quiz has been reset.
 */
import { expect, it, vi } from 'vitest';
import { openQuiz, questionSlide } from '../../testing/quizCourse.ts';
import { courseTime } from '../../time/courseTime.ts';
import { attemptsIn, writeQuizXml } from './resultsXml.ts';

it('tells the hosted service of every attempt, word for word', () => {
  // Every attempt takes its time from this clock, so the text can be compared as a whole.
  vi.spyOn(courseTime, 'now').mockReturnValue(5);
  // Makes the fill-in question respond with a text that contains `<`, which must come out escaped.
  const words = {
    type: 'fillin',
    responseDefinition: {
      actions: [
        ...[
          { kind: 'addchoiceresponse', interactionId: 'question', type: 'string', value: 'a < b' },
        ],
      ],
    },
  };
  const course = openQuiz({
    slides: [questionSlide('a', 2.5), questionSlide('b', 1, words as never), questionSlide('c')],
    quizzes: [{ passPercent: 50 }],
  });
  course.answer('a', 'wrong');
  // Marks the first attempt at question a before the second exists, so the text shows one
  // `sent="true"` and one `sent="false"`.
  for (const attempt of attemptsIn(course.quiz())) attempt.Sent = true;
  course.answer('a', 'right');
  course.answer('b', '');
  // The points are 2.5 of 2.5 + 1 + 1 = 4.5, about 56 percent, which passes at 50. Question c was
  // never answered, so it has no interaction element, but its point still counts in
  // `possibleScore`.
  expect(writeQuizXml(course.quiz())()).toBe(
    [
      '<quiz idRef="quiz" duration="0" status="pass" score="2.5" possibleScore="4.5"><interactions>',
      '<interaction idRef="scene.a.question" type="multiplechoice">',
      '<attempt time="5" final="false" pointsAwarded="0" result="incorrect" sent="true">',
      '<answer choiceid="wrong" /></attempt>',
      '<attempt time="5" final="true" pointsAwarded="2.5" result="correct" sent="false">',
      '<answer choiceid="right" /></attempt></interaction>',
      '<interaction idRef="scene.b.question" type="fillin">',
      '<attempt time="5" final="true" pointsAwarded="0" result="incorrect" sent="false">',
      '<answer>a &lt; b</answer></attempt></interaction>',
      '</interactions></quiz>',
    ].join(''),
  );
});

it('tells nothing of a question that was left blank in another try', () => {
  const course = openQuiz({ slides: [questionSlide('a'), { id: 'end' }] });
  course.answer('a', 'right');
  course.goTo('end');
  course.do('resetquiz');
  course.do('eval_all_unanswered');
  // The answer from before the reset is not told again, and the blank one adds nothing. The list's
  // own tags are written even around no content.
  expect(writeQuizXml(course.quiz())()).toContain('<interactions></interactions>');
});

it('tells of an opinion also when the learner has tried again what was wrong', () => {
  const opinion = questionSlide('opinion', 0, { issurvey: true, answers: [] });
  // With 'incorrectonly' the reset takes back the wrong answer to a, while the opinion keeps its
  // attempt and must still be in the text of the second try.
  const course = openQuiz({
    slides: [opinion, questionSlide('a'), { id: 'end' }],
    quizzes: [{ resettype: 'incorrectonly' }],
  });
  course.answer('opinion', 'right');
  course.answer('a', 'wrong');
  course.goTo('end');
  course.do('resetquiz');
  course.answer('a', 'right');
  course.do('eval_all_unanswered');
  expect(writeQuizXml(course.quiz())()).toContain('idRef="scene.opinion.question"');
});
