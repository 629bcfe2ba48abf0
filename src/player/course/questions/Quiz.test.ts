// @vitest-environment happy-dom
import { beforeEach, describe, expect, it, vi } from 'vitest';
import type { ActionRecord, AnswerRule } from '../../../course-data/index.ts';
import { events } from '../../base/events.ts';
import { pubSub } from '../../base/pubSub.ts';
import {
  type Answer,
  openQuiz,
  type QuizCourse,
  questionRecord,
  questionSlide,
} from '../../testing/quizCourse.ts';
import { type SlideSketch, showLayer, startOver } from '../../testing/records.ts';
import type { Variable } from '../variables/Variable.ts';

/**
 * Installed once for all tests here. The calls it has recorded must be cleared between tests,
 * since one of them counts the warnings exactly.
 */
const warn = vi.spyOn(console, 'warn');
// `mockReset` drops the recorded calls, and the empty implementation keeps the console quiet.
// `void` matters: `mockImplementation` returns the mock, itself a function, and Vitest would take
// a function returned from `beforeEach` as a cleanup to call after the test.
beforeEach(() => void warn.mockReset().mockImplementation(() => {}));

/**
 * Gives points, percent, points to pass and passed, in this order, so that one `toEqual` checks
 * all four. Tests that care only about the sum cut the list with `slice(0, 2)`.
 */
const marks = (quiz: ReturnType<ReturnType<typeof openQuiz>['quiz']>) => {
  const { Score, PercentScore, PassScore, Passed } = quiz.getPlayerPropsRaw();
  return [Score, PercentScore, PassScore, Passed];
};

describe('the sum', () => {
  // Percent is cut, not rounded: 2 of 3 gives 66.66. Passing is decided by points: 66.67 percent
  // of 3 is 2.0001, the pass score is 2, and 2 points pass although 66.66 is below 66.67. In the
  // last row the text '1' counts as 1 and the object as nothing, so the most one can get is 2, and
  // half of that is 1.
  it.each([
    // points of each question, answers, pass mark: points, percent, points to pass, passed
    [[1, 1, 1], 'rrw', 60, [2, 66.66, 1.8, true]],
    [[1, 1, 1], 'rrw', 66.67, [2, 66.66, 2, true]],
    [[5, 2.5, 2.5], 'rrw', 80, [7.5, 75, 8, false]],
    [[5, 2, 3], 'rwr', 72, [8, 80, 7.2, true]],
    [[0.1, 0.2, 0.7], 'rrr', 100, [1, 100, 1, true]],
    [[10, 10, 10], 'www', 0, [0, 0, 0, true]],
    [['1', 1, {}] as never, 'rwr', 50, [1, 50, 1, true]],
  ])('of %j, answered %s, with %d percent to pass', (points, answers, passPercent, expected) => {
    const slides = points.map((each, place) => questionSlide(`s${place}`, each));
    const course = openQuiz({ slides, quizzes: [{ passPercent }] });
    points.forEach((_, place) => {
      // The letter at the same place as the slide decides: 'rrw' answers s0 and s1 right and s2
      // wrong. Each answer is submitted before the next slide is asked.
      course.answer(`s${place}`, answers[place] === 'r' ? 'right' : 'wrong');
    });
    expect(marks(course.quiz())).toEqual(expected);
  });
});

describe('submit all', () => {
  it('judges what is open, in the chosen answer’s favour, and what is blank as wrong', () => {
    // One question for each state: a is submitted, b is chosen but not submitted, c is blank, and
    // d has not been visited. Two right ones of four are just the 50 percent that it takes to
    // pass.
    const slides = ['a', 'b', 'c', 'd'].map((id) => questionSlide(id));
    const course = openQuiz({ slides, quizzes: [{ passPercent: 50 }] });
    course.answer('a', 'right');
    course.choose('b', 'right');
    course.choose('c', '');
    course.do('eval_all_unanswered');
    const states = ['a', 'b', 'c', 'd'].map((id) => course.question(id).prop('Status'));
    expect(states).toEqual(['correct', 'correct', 'incorrect', 'incorrect']);
    expect(marks(course.quiz())).toEqual([2, 50, 2, true]);

    // Handing in twice must not cost a second attempt. Even d, which was judged without an answer,
    // already counts as submitted after the first time.
    course.do('eval_all_unanswered');
    expect(course.question('d').prop('AttemptCount')).toBe(1);
  });

  it('counts what stands on a slide below the lightbox in which the learner does it', () => {
    const slides = [questionSlide('a'), { id: 'sure' }];
    const course = openQuiz({ slides, windows: ['LightboxWnd'] });
    course.choose('a', 'right');
    // The lightbox is now the place from which the learner submits, while slide a still lies below
    // it with an answer that nobody has submitted.
    course.goTo('sure', 'LightboxWnd');
    course.do('eval_all_unanswered');
    expect(course.question('a').isPassing()).toBe(true);
  });

  // Each record has a number where a list belongs, in the answers, in the choices or inside an
  // answer's condition. Code that walks these lists would throw on it.
  it.each([{ answers: 5 }, { choices: 5 }, { answers: [{ evaluate: { statements: 5 } }] }])(
    'judges the rest, and keeps nobody on the slide, when a question holds %j',
    (damage) => {
      const slides = [questionSlide('a', 1, damage as never), questionSlide('b')];
      const course = openQuiz({ slides });
      course.choose('a', 'right');
      course.choose('b', 'right');
      // The way from a to b succeeded, so the damaged question did not stop the learner from
      // leaving its slide. It also comes first in the quiz, and b must still get its turn below.
      expect(course.slide().id).toBe('b');
      course.do('eval_all_unanswered');
      expect(course.question('b').isPassing()).toBe(true);
    },
  );

  it('leaves out what was never seen where the author says so', () => {
    const slides = ['a', 'b', 'c'].map((id) => questionSlide(id));
    const course = openQuiz({
      slides,
      quizzes: [{ submitunanswered: 'viewed', scoretype: 'partial', passPercent: 50 }],
    });
    // Or the LMS would be told of 0 points before there is any answer.
    expect(course.quiz().attempted()).toBe(false);
    // The first submitted answer is what turns `attempted` to true. Opening the course and
    // standing on a slide is not enough.
    course.answer('a', 'right');
    expect(course.quiz().attempted()).toBe(true);
    course.choose('b', '');
    course.do('eval_all_unanswered');
    // The learner has never been on c, so it is neither judged nor part of the sum. With 'partial'
    // only a and b count: 1 point of 2 is 50 percent, and the pass score is 1, not 1.5.
    expect(course.question('c').prop('AttemptCount')).toBe(0);
    expect(marks(course.quiz())).toEqual([1, 50, 1, true]);
  });
});

it('knows whether all is answered and submitted, but for what may be skipped', () => {
  const slides = [
    questionSlide('a'),
    questionSlide('b'),
    questionSlide('c', 1, { skipenabled: true }),
    questionSlide('d', 1, { istracked: false }),
    { id: 'end' },
  ];
  // Several tests store under the same course id. Without clearing, this course would resume what
  // another test has left behind.
  localStorage.clear();
  // With `flashresume` on, opening the same sketch a second time stands for a relaunch: the new
  // course takes up what the first one has stored.
  const sketch = { slides, record: { resume: { id: 'course', flashresume: true } as never } };
  const course = openQuiz(sketch);
  // Reads the running course by default, or the relaunched one that is passed in, so that both are
  // held to the same two properties.
  const states = ({ quiz } = course) => {
    const { AllQuestionsAnswered, AllQuestionsSubmitted } = quiz().getPlayerPropsRaw();
    return [AllQuestionsAnswered, AllQuestionsSubmitted];
  };
  course.answer('a', 'right');
  expect(states()).toEqual([false, false]);
  course.choose('b', 'wrong');
  // Leaving b without submitting makes its answer count as answered but not as submitted, hence
  // the two different values. An answer is remembered this way without costing an attempt.
  course.goTo('end');
  expect(states()).toEqual([true, false]);
  course.answer('b', 'wrong');
  expect(states()).toEqual([true, true]);
  course.goTo('end');
  // Neither c nor d has been touched at any point, so the two values can be true only if both
  // questions are left out, and this must hold after resuming too.
  expect(states(openQuiz(sketch))).toEqual([true, true]);
});

describe('another try', () => {
  const slides = [questionSlide('a'), questionSlide('b'), { id: 'end' }];
  // Ends on a slide without questions, one right and one wrong answer behind it, with the quiz
  // just reset. The tests differ in what the reset has spared: nothing with 'all', the right
  // answer to a with 'incorrectonly'.
  const take = (resettype: 'all' | 'incorrectonly') => {
    const course = openQuiz({ slides, quizzes: [{ resettype, scoretype: 'partial' }] });
    course.answer('a', 'right');
    course.answer('b', 'wrong');
    course.goTo('end');
    course.do('resetquiz');
    return course;
  };

  it('begins at nothing', () => {
    const course = take('all');
    // Nothing has been seen in the new try, so there are 0 points of 0. No pass mark is set
    // either, so the pass score is 0, and 0 points reach it.
    expect(marks(course.quiz())).toEqual([0, 0, 0, true]);
    expect(course.quiz().getAttempts()).toBe(1);
    course.answer('b', 'right');
    // 100 percent shows that a is out of the sum. If its earlier result or its having been seen
    // still counted, b alone could not give a score of 1 with all points reached.
    expect(marks(course.quiz())).toEqual([1, 100, 0, true]);
  });

  it('is everything that starts anew with the course', () => {
    const course = take('incorrectonly');
    course.answer('b', 'right');
    // The quiz reset had spared a, which was right. Resetting the player knows no such exception:
    // each question listens for this event itself, so a falls back to 'incomplete' as well.
    pubSub.trigger(events.player.RESET);
    expect(marks(course.quiz())).toEqual([0, 0, 0, true]);
    expect(course.question('a').prop('Status')).toBe('incomplete');
  });

  it('does not count what was chosen, and not handed in, before the learner has started over', () => {
    // The answer comes from the state of an object and not from a text variable. Its type is
    // neither 'string' nor 'var', so `onAddChoiceResponse` takes whatever the path resolves to.
    const picked = { type: 'property', value: '_player.scene.a.card.$ObjectState' } as const;
    const answer = { kind: 'addchoiceresponse', interactionId: 'question', ...picked } as const;
    const asked = questionSlide('a', 1, { responseDefinition: { actions: [answer] } });
    const end: SlideSketch = { id: 'end' };
    const course = openQuiz({ slides: [{ ...asked, objects: [{ id: 'card' }] }, end] });
    // Choosing here means changing the card's state. Nothing is submitted, so the choice exists
    // only on the slide until the learner starts over.
    course.object('card').prop('ObjectState', 'choices.right');
    course.run(startOver('end'));
    course.do('eval_all_unanswered');
    expect(course.quiz().prop('Score')).toBe(0);
  });

  it('counts what is chosen on the very slide where it begins', () => {
    const kept = questionSlide('a', 1, {}, { resume: true });
    const course = openQuiz({ slides: [kept, { id: 'end' }] });
    course.answer('a', 'wrong');
    for (const id of ['end', 'a']) course.goTo(id);
    // The reset happens while a is on the page, on a slide that keeps its state. What is chosen
    // from here on belongs to the new try and must not be mistaken for the wrong answer given
    // before.
    course.do('resetquiz');
    course.choose('a', 'right');
    course.goTo('end');
    course.do('eval_all_unanswered');
    expect(course.question('a').isPassing()).toBe(true);
  });

  it('can be for the wrong answers only', () => {
    const course = take('incorrectonly');
    // b is no longer part of the sum, so a gives 1 point of 1. Once b is answered wrong again, it
    // is 1 of 2, hence 50.
    expect(marks(course.quiz()).slice(0, 2)).toEqual([1, 100]);
    expect(course.question('b').prop('Status')).toBe('incomplete');
    course.answer('b', 'wrong');
    expect(marks(course.quiz()).slice(0, 2)).toEqual([1, 50]);
  });

  // Fits whatever the other answers leave over and is neither right nor wrong. On its own it makes
  // the question an opinion; next to a correct answer the question stays one only because of
  // `issurvey`.
  const any: AnswerRule = { status: 'neutral', evaluate: { statements: [{ kind: 'other' }] } };
  const right = questionRecord('question', 'choice').answers?.[0] as AnswerRule;
  // `attempts` is what the opinion has left after the reset: 1 where its result was spared, 0
  // where it has to be answered again. In the last case no other question exists, so there is no
  // wrong answer to single out, and the opinion is asked again too.
  it.each<{
    what: string;
    chosen?: Answer;
    answers?: AnswerRule[];
    resume?: boolean;
    others?: SlideSketch[];
    attempts: number;
  }>([
    { what: 'leaves an opinion alone', attempts: 1 },
    { what: 'leaves one alone in words that no answer foresees', answers: [], attempts: 1 },
    {
      what: 'leaves one alone though there is a right answer',
      chosen: 'wrong',
      answers: [right, any],
      attempts: 1,
    },
    { what: 'leaves one alone whose slide starts afresh', resume: false, attempts: 1 },
    { what: 'asks once more for one that is missing', chosen: '', attempts: 0 },
    { what: 'asks for all where there are only opinions', others: [{ id: 'end' }], attempts: 0 },
  ])('$what when it is for the wrong answers only', (each) => {
    const { chosen = 'right', answers = [any], resume = true, others = slides, attempts } = each;
    const opinion = questionSlide('opinion', 0, { issurvey: true, answers }, { resume });
    const sketch = {
      slides: [opinion, ...others],
      quizzes: [{ resettype: 'incorrectonly' } as const],
      record: { resume: { id: 'course', flashresume: true } as never },
    };
    // Each case runs twice: once in the same session, with a look back at the opinion before the
    // reset, and once with a relaunch in between. The result must be spared or dropped alike in
    // both.
    for (const isLater of [false, true]) {
      localStorage.clear();
      let course = openQuiz(sketch);
      course.choose('opinion', chosen);
      course.goTo('end');
      course.do('eval_all_unanswered');
      if (isLater) course = openQuiz(sketch);
      else course.goTo('opinion');
      course.goTo('end');
      course.do('resetquiz');
      // Asks for the result and not for the question's own property. On a slide that starts afresh
      // the property can be back at 0 while the earlier result still stands.
      expect(course.question('opinion').getResult().AttemptCount).toBe(attempts);
    }
  });

  it('leaves an exercise alone that counts for nothing, and was right', () => {
    const exercise = questionSlide('a', 1, { istracked: false }, { resume: true });
    const course = openQuiz({
      slides: [exercise, { id: 'end' }],
      quizzes: [{ resettype: 'incorrectonly' }],
    });
    course.answer('a', 'right');
    course.goTo('end');
    course.do('resetquiz');
    course.goTo('a');
    // The learner's choice itself is still in the variable, so the reset has left the kept slide
    // alone and not just the question's status.
    expect(course.slide().resolvePath<Variable>('#choice')?.value()).toBe('choices.right');
  });

  it('takes back what was right where the learner has it before them and clears it', () => {
    const course = openQuiz({ slides, quizzes: [{ resettype: 'incorrectonly' }] });
    course.answer('a', 'right');
    course.goTo('end');
    // Puts the learner back on a, right answer in place, when the reset comes. The reset spares
    // that answer, but the blank one submitted next is newer and has to replace it: the score is
    // 0, not 1.
    course.answer('a', 'right');
    course.do('resetquiz');
    course.answer('a', '');
    expect(course.quiz().prop('Score')).toBe(0);
  });

  it.each([
    { what: 'starts afresh', resume: false, preset: '' },
    { what: 'keeps its state', resume: true, preset: '' },
    { what: 'starts afresh with an answer', resume: false, preset: 'choices.wrong' },
    { what: 'keeps its state and begins with an answer', resume: true, preset: 'choices.wrong' },
  ])('leaves right what is beside a wrong answer on a slide that $what', ({ resume, preset }) => {
    // Each question has a variable of its own, `oneChoice` and `twoChoice`, so one can be changed
    // while the other keeps what the slide has given it.
    const ids = ['one', 'two'];
    const [first, second] = ids.map((id) => questionRecord(id, `${id}Choice`));
    const [right, ...others] = second?.answers ?? [];
    // The layer makes feedback visible: it opens only when the right answer to the second question
    // runs its actions.
    const praised = { ...right, actions: [showLayer('praise')] };
    const asked = {
      id: 'a',
      slide: { resume, interactions: [first, { ...second, answers: [praised, ...others] }] },
      variables: ids.map((id) => ({
        ...{ kind: 'variable', name: `${id}Choice`, type: 'string', value: preset },
      })),
      layers: [{ id: 'praise' }],
    } as SlideSketch;
    const sketch = {
      slides: [asked, { id: 'end' }],
      quizzes: [{ resettype: 'incorrectonly' } as const],
      record: { resume: { id: 'course', flashresume: true } as never },
    };
    localStorage.clear();
    let course = openQuiz(sketch);
    // Changes one answer but submits both questions, as one button for the whole slide would. The
    // question that was not changed is therefore judged on what its variable holds, unless its
    // earlier result is taken back. Returns the score after both.
    const submit = (id: string, answer: string) => {
      course.slide().resolvePath<Variable>(`#${id}Choice`)?.changeValue(`choices.${answer}`);
      for (const interactionId of ids) course.run({ kind: 'eval_interaction', interactionId });
      return course.quiz().prop('Score');
    };
    submit('one', 'wrong');
    submit('two', 'right');
    course.goTo('end');
    course.do('resetquiz');
    course.goTo('a');
    // Lets the course store its state as when the page is closed. Only then does the course opened
    // next know of the reset and of the visit to a after it.
    dispatchEvent(new Event('pagehide'));
    course = openQuiz(sketch);
    // Only `one` was answered again. The variable of `two` may be blank or hold the wrong preset
    // by now, yet its right answer from the last try still gives its point, which makes 2.
    expect(submit('one', 'right')).toBe(2);
    // The one open layer is the praise for `two`. Its feedback is given again even though the
    // question takes back its old result and uses up no new attempt.
    expect(course.slide().slideLayers().activeLayers).toHaveLength(1);
    // Taking back a result skips the judging, so the quizzes have to be told separately that the
    // question is submitted. Without that this would stay false.
    expect(course.quiz().prop('AllQuestionsSubmitted')).toBe(true);

    // A really new answer does replace the spared one, so the point is lost and can be won again.
    // What was taken back protects a question only as long as the learner leaves it alone.
    expect(submit('two', 'other')).toBe(1);
    expect(submit('two', 'right')).toBe(2);
    // Sets both variables back to what the slide begins with. Since `two` has been answered anew
    // in this try, the blank or preset value now counts as its answer, and only the point of `one`
    // is left.
    course.slide().variables().resetValues();
    expect(submit('one', 'right')).toBe(1);
  });
});

/**
 * Quizzes of this group pass at 60 percent and name their slides by path, so 'c' becomes
 * 'scene.c'.
 */
const quiz = (id: string, ...slideIds: string[]) => ({
  id,
  passPercent: 60,
  sliderefs: slideIds.map((slideId) => ({ id: `scene.${slideId}` })),
});
/**
 * A quiz with slides of its own that also contains other quizzes. The cast lets the references
 * leave out `mustpass`.
 */
const holding = (id: string, quizrefs: object[], ...slideIds: string[]) => ({
  ...quiz(id, ...slideIds),
  quizrefs: quizrefs as never,
});

describe('quizzes inside a quiz', () => {
  const slides = ['a', 'b', 'c'].map((id) => questionSlide(id));

  it.each([
    [true, 'fail'],
    [false, 'pass'],
  ])('must be passed too when the author says %s', (mustpass, status) => {
    const course = openQuiz({
      slides,
      // The outer ones stand before and behind what they hold.
      quizzes: [
        holding('quiz', [{ id: 'middle', mustpass }], 'a'),
        quiz('inner', 'c'),
        holding('middle', [{ id: 'inner' }], 'b'),
      ],
    });
    const reported = vi.fn();
    // The quiz comes first in this event and the question second. Only the quiz is recorded, to
    // see which one an answer is reported for.
    pubSub.on(events.interaction.EVALUATED, (each) => reported(each.id, each.hasScoring()));
    for (const id of ['a', 'b']) course.answer(id, 'right');
    course.answer('c', 'wrong');
    // c belongs to the innermost quiz, and that is the one named last, although its point also
    // counts in the two around it.
    expect(reported.mock.calls.at(-1)).toEqual(['inner', true]);
    // The outer quiz has 2 points of 3, above its 1.8, so by points it passes either way. `middle`
    // has 1 of 2, which is 50 percent and too little for 60, so the outer one fails as soon as
    // `middle` must be passed.
    expect(marks(course.quiz())).toEqual([2, 66.66, 1.8, !mustpass]);

    // Completes the outer quiz alone. The course stays incomplete until the quizzes inside are
    // completed as well.
    course.do('setquizcomplete');
    const scoring = course.presentation.scoring();
    expect(scoring.prop('Status')).toBe('incomplete');
    for (const id of ['inner', 'middle', 'quiz']) course.do('setquizcomplete', id);
    // The course reports the outer quiz's percentage. Adding up all three would count b and c
    // repeatedly: 0 of 1, 1 of 2 and 2 of 3 make 3 of 6, which is 50.
    expect(scoring.getPlayerPropsRaw()).toMatchObject({
      ...{ Status: status, PercentScore: 66.66, Completed: true },
    });
  });

  it('are as optional in a new try as in the first', () => {
    const quizzes = [
      holding('quiz', [{ id: 'inner', mustpass: false }], 'a', 'b'),
      quiz('inner', 'c'),
    ];
    const course = openQuiz({ slides, quizzes });
    // Resets both before anything is answered. The inner quiz then fails with 0 of 1, and the
    // outer one can pass with 2 of 3 only if `mustpass: false` has outlived the reset.
    for (const id of ['quiz', 'inner']) course.do('resetquiz', id);
    for (const id of ['a', 'b']) course.answer(id, 'right');
    course.answer('c', 'wrong');
    expect(marks(course.quiz())).toEqual([2, 66.66, 1.8, true]);
  });

  it('leave the result open while the learner tries one of them again', () => {
    const quizzes = [holding('quiz', [{ id: 'inner' }], 'a', 'b'), quiz('inner', 'c')];
    const course = openQuiz({ slides, quizzes });
    const scoring = course.presentation.scoring();
    for (const id of ['a', 'b', 'c']) course.answer(id, 'right');
    for (const id of ['inner', 'quiz']) course.do('setquizcomplete', id);
    expect(scoring.prop('Status')).toBe('pass');
    course.do('resetquiz', 'inner');
    // The inner quiz is open again, so its new wrong answer does not decide the course yet. After
    // completion it does: the outer quiz still has 2 of 3 points, but the reference has no
    // `mustpass: false`, so the failed inner quiz fails it.
    course.answer('c', 'wrong');
    expect(scoring.prop('Status')).toBe('incomplete');
    course.do('setquizcomplete', 'inner');
    expect(scoring.prop('Status')).toBe('fail');
  });

  it('count with all their points also where the outer one counts only what was seen', () => {
    const outer = {
      ...holding('quiz', [{ id: 'inner' }], 'a', 'b'),
      scoretype: 'partial' as const,
    };
    const course = openQuiz({ slides, quizzes: [outer, quiz('inner', 'c')] });
    course.answer('a', 'right');
    // Three questions, one point each: a is seen, b is not and is left out, and c counts through
    // the inner quiz although nobody has seen it. That makes 1 of 2.
    expect(marks(course.quiz()).slice(0, 2)).toEqual([1, 50]);
  });

  it('cannot hold themselves, nor what is not there', () => {
    const course = openQuiz({
      slides,
      quizzes: [
        holding('quiz', [{ id: 'quiz' }, { id: 'other' }, { id: 'lost' }], 'a', 'gone'),
        holding('other', [{ id: 'quiz' }], 'b'),
      ],
    });
    // The broken references are reported and the course still opens. The exact number relies on
    // the spy being reset before each test.
    expect(warn).toHaveBeenCalledTimes(5);
    course.answer('a', 'right');
    course.do('setquizcomplete');
    expect(course.presentation.scoring().prop('Status')).toBe('pass');
  });
});

it('is completed once, and the course with it', () => {
  const course = openQuiz({ slides: [questionSlide('a')], quizzes: [{ passPercent: 50 }] });
  const heard: string[] = [];
  for (const name of [events.quiz.COMPLETED, events.course.COMPLETED]) {
    pubSub.on(name, () => heard.push(name));
  }
  course.answer('a', 'right');
  for (let times = 0; times < 2; times += 1) course.do('setquizcomplete');
  // The second `setquizcomplete` announces nothing more. The course follows its only quiz, and the
  // order matters to listeners: first the quiz, then the course.
  expect(heard).toEqual(['quiz:completed', 'course:completed']);
  course.do('resetquiz');
  expect(course.presentation.scoring().prop('Status')).toBe('incomplete');
});

it.each([
  ['one quiz', [quiz('quiz', 'a', 'b', 'c', 'd')]],
  [
    'all quizzes in one',
    [
      holding('quiz', [{ id: 'odd' }, { id: 'even' }]),
      quiz('odd', 'a', 'c'),
      quiz('even', 'b', 'd'),
    ],
  ],
])('leads through the wrong answers of %s, in the order in which they were seen', (_, quizzes) => {
  const slides = [...['a', 'b', 'c', 'd'].map((id) => questionSlide(id)), { id: 'end' }];
  const course = openQuiz({ slides, quizzes });
  // Visited in another order than the quiz lists them, so that the two orders can be told apart.
  // Only c and b are wrong.
  for (const id of ['c', 'a', 'b']) course.answer(id, id === 'a' ? 'right' : 'wrong');
  course.goTo('end');
  const next = () => {
    course.quiz().onNextReviewedSlide({
      kind: 'nextviewedslide',
      quizRef: { type: 'string', value: 'quiz' },
      status_filter: 'incorrect',
      completed_slide_ref: { type: 'string', value: '_player.scene.end' },
    });
    // The slide is read only after a frame has passed, so that the move to the next slide has
    // taken place.
    course.frames.next();
    return course.slide().id;
  };
  // a is right and is skipped. When no wrong answer is left, the third step leads to the slide
  // named for the end of the review.
  expect([next(), next(), next()]).toEqual(['c', 'b', 'end']);
});

describe('a look back at a slide that starts afresh', () => {
  const sketch = {
    slides: [questionSlide('a'), questionSlide('b'), { id: 'end' }],
    quizzes: [{ passPercent: 50 }],
    record: { resume: { id: 'course', flashresume: true } as never },
  };
  const result = (course: QuizCourse) => [
    course.question('a').prop('Status'),
    ...marks(course.quiz()).slice(0, 1),
  ];
  // Starts each test from the same point: a was right, and the learner has already left it, so its
  // result no longer depends on what the slide shows.
  const open = () => {
    localStorage.clear();
    const course = openQuiz(sketch);
    course.answer('a', 'right');
    course.goTo('end');
    return course;
  };

  it('leaves the result as it is, whoever hands in the rest', () => {
    const course = open();
    const judged = vi.fn();
    pubSub.on(events.interaction.EVALUATED, (_quiz, question) => judged(question.getSlide().id));
    course.goTo('a');
    // The slide has started afresh, so the question in front of the learner has no attempt,
    // although its result still stands. Handing in the rest must not take it for unanswered.
    expect(course.question('a').prop('AttemptCount')).toBe(0);
    course.do('eval_all_unanswered');
    expect(result(course)).toEqual(['correct', 1]);
    // Only b is judged now. If a were judged on its blank slide, it would show up here and lose
    // its point.
    expect(judged.mock.calls).toEqual([['b']]);
  });

  it.each([['a'], ['a', 'end']])(
    'leaves it so in the next launches, too, by way of %s, %s',
    (...way) => {
      const course = open();
      for (const id of way) course.goTo(id);
      // One relaunch would not show a result that is lost a little later, when the state of a
      // fresh slide is stored over it. So the way back is walked and stored several times.
      for (let launches = 0; launches < 3; launches += 1) {
        const again = openQuiz(sketch);
        expect(marks(again.quiz()).slice(0, 1)).toEqual([1]);
        for (const id of ['end', ...way]) again.goTo(id);
      }
      const last = openQuiz(sketch);
      last.do('eval_all_unanswered');
      expect(result(last)).toEqual(['correct', 1]);
    },
  );

  // In the second case the variable begins at 'choices.wrong'. A fresh slide then holds a full
  // answer that the learner never gave, and it must not overrule the right one.
  it.each([
    { what: 'was not handed in', isHandedIn: false },
    { what: 'stands where the slide answers by itself', isHandedIn: true, blank: 'choices.wrong' },
    { what: 'was there when they asked for the same slide', isHandedIn: false, way: ['a'] },
  ])('leaves an answer as it is that $what', ({ isHandedIn, blank = '', way }) => {
    const choice = { kind: 'variable', name: 'choice', type: 'string', value: blank } as const;
    const slide = { ...questionSlide('a'), variables: [choice] };
    const course = openQuiz({ slides: [slide, { id: 'end' }] });
    course[isHandedIn ? 'answer' : 'choose']('a', 'right');
    for (const id of way ?? ['end', 'a', 'end']) course.goTo(id);
    course.do('eval_all_unanswered');
    expect(course.question('a').isPassing()).toBe(true);
  });

  it('makes room for second thoughts of a learner who was asked whether to hand in all', () => {
    const course = open();
    course.goTo('a');
    // Stores the slide while it still shows nothing new, as before a question whether to hand in.
    // The choice made after that is newer and must be the one judged.
    course.slide().storeInteractionResults();
    course.choose('a', 'wrong');
    course.do('eval_all_unanswered');
    expect(result(course)).toEqual(['incorrect', 0]);
  });

  it('makes room for a new answer', () => {
    const course = open();
    course.choose('a', 'wrong');
    course.goTo('end');
    const again = openQuiz(sketch);
    // The wrong choice was not submitted, so the relaunched course still shows the old point.
    // Handing in everything then judges the new choice, in the old session as in the relaunched
    // one.
    expect(marks(again.quiz()).slice(0, 1)).toEqual([1]);
    for (const each of [course, again]) {
      each.do('eval_all_unanswered');
      expect(result(each)).toEqual(['incorrect', 0]);
    }
  });
});

it('counts after a relaunch what it counted before', () => {
  const sketch = {
    slides: [
      ...['a', 'b', 'c'].map((id) => questionSlide(id)),
      questionSlide('d', 1, {}, { trackViews: false }),
      questionSlide('e', 1, {}, { resume: true }),
      ...['f', 'g'].map((id) => questionSlide(id, 1, {}, { trackViews: false })),
    ],
    quizzes: [{ scoretype: 'partial', passPercent: 50 }],
    record: { resume: { id: 'course', flashresume: true } as never },
  };
  localStorage.clear();
  const course = openQuiz(sketch);
  course.answer('a', 'right');
  course.answer('d', 'right');
  course.choose('b', 'right');
  course.do('eval_all_unanswered');
  // Only a, b and d have been seen, so there are 3 points of 3. The blank c then makes it 3 of 4,
  // and f 3 of 5. f counts although its slide does not track views; e and g stay out because
  // nobody goes there.
  expect(marks(course.quiz())).toEqual([3, 100, 1.5, true]);
  course.choose('c', '');
  expect(marks(course.quiz()).slice(0, 2)).toEqual([3, 75]);
  course.choose('f', '');
  expect(marks(course.quiz()).slice(0, 2)).toEqual([3, 60]);
  const again = openQuiz(sketch);
  expect(marks(again.quiz())).toEqual([3, 60, 2.5, true]);

  // The slides' own files come only now.
  for (const id of ['a', 'b', 'c', 'd', 'f']) again.goTo(id);
  // Visiting the slides sets up their questions once more. The sum is worked out again on purpose,
  // to show that this has neither lost a result nor added a question.
  expect(marks(again.quiz().updateScore())).toEqual([3, 60, 2.5, true]);
});

it('hands in after a relaunch what was answered on a slide whose views the author does not count', () => {
  const sketch = {
    slides: [questionSlide('a', 1, {}, { trackViews: false }), { id: 'end' }],
    quizzes: [{ submitunanswered: 'viewed' }],
    record: { resume: { id: 'course', flashresume: true } as never },
  };
  localStorage.clear();
  const course = openQuiz(sketch);
  course.choose('a', 'right');
  // Leaving the slide keeps the answer. Here `submitunanswered` is 'viewed', so it is handed in
  // later only if the question itself is known to have been seen.
  course.goTo('end');
  const again = openQuiz(sketch);
  again.do('eval_all_unanswered');
  expect(again.quiz().prop('Score')).toBe(1);
});

it.each(['all', 'incorrectonly'] as const)(
  'counts after a relaunch only what was seen since the learner tries "%s" again',
  (resettype) => {
    // A second question on slide a that reads the same variable.
    const more = questionRecord('more', 'choice');
    const asked = questionSlide('a');
    const slides = [
      {
        ...asked,
        slide: { ...asked.slide, interactions: [questionRecord('question', 'choice'), more] },
      },
      questionSlide('b', 1, {}, { resume: true }),
      questionSlide('c'),
      { id: 'end' },
    ];
    const sketch = {
      slides,
      quizzes: [{ resettype, scoretype: 'partial', passPercent: 50 } as const],
      record: { resume: { id: 'course', flashresume: true } as never },
    };
    localStorage.clear();
    const course = openQuiz(sketch);
    course.answer('a', 'right');
    for (const id of ['b', 'c']) course.answer(id, 'wrong');
    course.goTo('end');
    course.do('resetquiz');
    course.answer('c', 'right');
    course.goTo('end');
    const before = marks(course.quiz());
    // Possible only if b no longer counts: it was answered wrong before the reset and not visited
    // since. The relaunch must not bring it back just because it had been seen once.
    expect(before[1]).toBe(100);
    expect(marks(openQuiz(sketch).quiz())).toEqual(before);
  },
);

it.each([
  { which: 'kept', resume: true },
  { which: 'fresh', resume: false },
])('counts what was chosen on a $which slide that hands in as it comes back', ({ resume }) => {
  const quizRef = { type: 'string', value: '_player.quiz' } as const;
  // The slide submits the quiz before it comes in. The answer therefore has to come from what was
  // kept when the learner left, not from the state with which the slide starts now.
  const on: SlideSketch['on'] = { onbeforeslidein: [{ kind: 'eval_all_unanswered', quizRef }] };
  const slides = [{ ...questionSlide('a', 1, {}, { resume }), on }, { id: 'end' }];
  const record = { resume: { id: 'course', flashresume: true } as never };
  // The second round puts a relaunch between choosing and coming back, so the kept answer must
  // also survive in storage.
  for (const isLater of [false, true]) {
    localStorage.clear();
    let course = openQuiz({ slides, record });
    course.goTo('a');
    course.do('resetquiz');
    course.choose('a', 'right');
    course.goTo('end');
    if (isLater) course = openQuiz({ slides, record });
    course.goTo('a');
    expect(course.quiz().prop('Score')).toBe(1);
  }
});

it.each([{ kind: 'resetslide' } as const, startOver('a')])(
  'counts what is chosen on a kept slide once $kind has started it anew',
  (anew) => {
    const course = openQuiz({ slides: [questionSlide('a', 1, {}, { resume: true })] });
    course.choose('a', 'wrong');
    // Both ways of starting anew throw away the wrong choice on a slide that would otherwise keep
    // it. The choice made afterwards is the only one that may count.
    course.run(anew);
    course.choose('a', 'right');
    course.do('eval_all_unanswered');
    expect(course.quiz().prop('Score')).toBe(1);
  },
);

it('counts a question that was seen also when its slide starts again', () => {
  const slides = ['a', 'b'].map((id) => questionSlide(id));
  const course = openQuiz({ slides, quizzes: [{ scoretype: 'partial', passPercent: 50 }] });
  course.answer('a', 'right');
  course.answer('b', 'wrong');
  // Brings b back blank and unsubmitted. It must still count as seen with its wrong answer: 1 of
  // 2, not 1 of 1.
  course.goTo('b');
  course.do('eval_all_unanswered');
  expect(marks(course.quiz())).toEqual([1, 50, 1, true]);
});

it('shows on a slide that keeps its state the result of the last try, not of the one before', () => {
  const kept = { resume: true };
  const quizRef = { type: 'string', value: '_player.quiz' } as const;
  const passed = { typea: 'property', valuea: '_player.quiz.$Passed' } as const;
  const tell: ActionRecord = {
    kind: 'if_action',
    condition: {
      statement: { kind: 'compare', operator: 'eq', ...passed, typeb: 'boolean', valueb: true },
    },
    thenActions: [showLayer('passed')],
    elseActions: [showLayer('failed')],
  };
  const result = {
    ...{ id: 'result', slide: kept, layers: [{ id: 'passed' }, { id: 'failed' }] },
    cues: [{ time: 0, actions: [{ kind: 'setquizcomplete', quizRef } as const, tell] }],
  };
  const slides = [questionSlide('a', 1, {}, kept), result];
  const course = openQuiz({ slides, quizzes: [{ passPercent: 80 }] });
  // The second round returns to a slide that has kept its 'failed' layer. It must now show
  // 'passed' alone, so the old layer has to be gone and not just covered.
  for (const [answer, shown] of [['wrong', 'failed'] as const, ['right', 'passed'] as const]) {
    course.answer('a', answer);
    course.goTo('result');
    const { activeLayers } = course.slide().slideLayers();
    expect(activeLayers.map(({ id }) => id)).toEqual([shown]);
    course.do('resetquiz');
  }
});

// Slide b submits a question that is no longer on the page. Its responses cannot be read off the
// slide then, so `onEvalInteraction` judges what was kept and has the results stored at once, as
// nobody will leave slide a again to do it.
it.each<ActionRecord>([
  { kind: 'eval_interaction', interactionId: '_player.scene.a.question' },
  { kind: 'eval_all_unanswered', quizRef: { type: 'string', value: '_player.quiz' } },
])('has in the next launch, too, what another slide has submitted by $kind', (submit) => {
  localStorage.clear();
  const sketch = {
    slides: [questionSlide('a'), { id: 'b', on: { onslidestart: [submit] } }, { id: 'c' }],
    record: { resume: { id: 'course', flashresume: true } as never },
  };
  const course = openQuiz(sketch);
  course.choose('a', 'right');
  for (const id of ['b', 'c']) course.goTo(id);
  expect(openQuiz(sketch).quiz().prop('Score')).toBe(1);
});
