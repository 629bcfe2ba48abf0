/*
 * These tests print quizzes of small courses and check the record that the report page would get.
 * Most go through `printed`, which lets the window fail to open and reads the record that
 * `printQuizResults` returns anyway. One test opens a stubbed page instead and follows the
 * messages by which it asks for the results. Others look at how the text of an answer is put
 * together, and at what remains of earlier attempts.
 */
import { afterEach, expect, it, vi } from 'vitest';
import type { ActionOf, InteractionRecord } from '../../course-data/index.ts';
import type { Interaction } from '../course/questions/Interaction.ts';
import { openQuiz, questionSlide } from '../testing/quizCourse.ts';
import { printer } from './printer.ts';

afterEach(() => void vi.unstubAllGlobals());

/**
 * The flags for scores and review are left out, which the record takes as false.
 */
const action = (quizid: string): ActionOf<'printresults'> => ({
  kind: 'printresults',
  quizidtype: 'string',
  quizid: `_player.${quizid}`,
});

function printed(course: ReturnType<typeof openQuiz>, quizId = 'quiz') {
  // The printer keeps one course for the whole module, so each test has to hand over its own
  // before it prints.
  printer.initialize(course.presentation);
  // With no window there is no page to answer, so no message listener is added.
  vi.stubGlobal('open', () => null);
  const record = printer.printQuizResults(action(quizId), { context: course.slide() });
  if (!record) throw new Error('Nothing was printed');
  return record;
}

/**
 * The combined quiz has no slides of its own; its questions belong to the two parts.
 */
const openTwoParts = () =>
  openQuiz({
    slides: [questionSlide('knots'), questionSlide('lights')],
    quizzes: [
      { id: 'deck', sliderefs: [{ id: 'scene.knots' }] },
      { id: 'bridge', sliderefs: [{ id: 'scene.lights' }] },
      { id: 'quiz', sliderefs: [], quizrefs: [{ id: '_player.deck' }, { id: '_player.bridge' }] },
    ],
  });

it('prints the questions of a combined result by its parts', () => {
  const course = openTwoParts();
  course.answer('knots', 'right');
  const { g_oPrintOptions: options, g_listQuizzes: quizzes } = printed(course);
  // The parts are listed for printing instead of the whole. A quiz without parts would list
  // itself.
  expect(options).toMatchObject({ strMainQuizId: 'quiz', arrQuizzes: ['deck', 'bridge'] });
  // The whole comes first, then its parts in the order of their references.
  expect(Object.keys(quizzes)).toEqual(['quiz', 'deck', 'bridge']);
  expect(quizzes.deck?.arrQuestions).toMatchObject([
    { nQuestionNumber: 1, strUserResponse: 'right', strStatus: 'correct', nPoints: 1 },
  ]);
  // The right answer is printed even though the learner gave none; without an attempt, the
  // learner's own answer is empty.
  expect(quizzes.bridge?.arrQuestions).toMatchObject([
    { strCorrectResponse: 'right', strUserResponse: '', strStatus: 'incomplete' },
  ]);
});

it('prints how an answer was judged when its slide has started afresh since', () => {
  const course = openTwoParts();
  course.answer('knots', 'right');
  course.goTo('lights');
  // Coming back may clear what the slide shows, but the record is to follow the attempt that was
  // handed in.
  course.goTo('knots');
  expect(printed(course, 'deck').g_listQuizzes.deck?.arrQuestions).toMatchObject([
    { strUserResponse: 'right', strStatus: 'correct', nPoints: 1 },
  ]);
});

it('says that a learner has failed where the percentages alone would not', () => {
  const course = openQuiz({
    slides: [questionSlide('knots'), questionSlide('lights')],
    quizzes: [
      { id: 'deck', passPercent: 100, sliderefs: [{ id: 'scene.knots' }] },
      { id: 'bridge', passPercent: 100, sliderefs: [{ id: 'scene.lights' }] },
      {
        id: 'quiz',
        passPercent: 50,
        sliderefs: [],
        quizrefs: ['deck', 'bridge'].map((id) => ({ id: `_player.${id}`, mustpass: true })),
      },
    ],
  });
  const verdict = () => printed(course).g_listQuizzes.quiz;
  course.answer('knots', 'right');
  // One of two parts is right, so 50 percent meets the 50 that are needed, and the percentages
  // alone would say passed. The other part had to be passed and wasn't, so the record carries the
  // verdict itself.
  expect(verdict()).toMatchObject({ nPtScore: 50, nPassingScore: 50, bPassed: false });
  course.answer('lights', 'right');
  // Now the percentages and the quiz agree, so the field is left out altogether.
  expect(verdict()).not.toHaveProperty('bPassed');
});

it('knows when a quiz was finished, and takes the present time for another', () => {
  const course = openQuiz({ slides: [questionSlide('knots')] });
  const open = printed(course);
  expect(open.g_listQuizzes.quiz?.dtmFinished).toBeUndefined();
  // The time is JSON within the record, so its quotes have to be parsed away before it can be read
  // as a date.
  expect(new Date(JSON.parse(open.g_oContentResults.dtmFinished)).getTime()).not.toBeNaN();

  course.do('setquizcomplete');
  const over = printed(course);
  // Both come from the same completion time: one as a bare ISO text, the other with quotes around
  // it.
  expect(JSON.parse(over.g_oContentResults.dtmFinished)).toBe(over.g_listQuizzes.quiz?.dtmFinished);
});

it('forgets the answers of a try that the learner has given up', () => {
  const course = openQuiz({ slides: [questionSlide('knots')] });
  const answer = () => printed(course).g_listQuizzes.quiz?.arrQuestions[0]?.strUserResponse;
  course.answer('knots', 'wrong');
  expect(answer()).toBe('wrong');
  course.do('resetquiz');
  expect(answer()).toBe('');
  course.choose('knots', '');
  // Handed in blank, it has an attempt but no answer.
  course.do('eval_all_unanswered');
  expect(answer()).toBe('');
});

it('prints nothing for a question that was handed in blank after an answer', () => {
  const course = openQuiz({ slides: [questionSlide('knots')] });
  course.answer('knots', 'wrong');
  const question = course.question('knots');
  // The blank attempt is newer than the wrong one. As the last attempt alone counts, 'wrong' must
  // not show up again.
  question.resetResponses();
  question.evaluateUnanswered();
  expect(printed(course).g_listQuizzes.quiz?.arrQuestions[0]?.strUserResponse).toBe('');
});

it('tells the results only to the page that it has opened, and of this origin', () => {
  const course = openQuiz({ slides: [questionSlide('knots')] });
  // Collected rather than replaced, since every print with an open page adds a listener of its
  // own.
  const listeners: ((event: object) => void)[] = [];
  vi.stubGlobal('addEventListener', (_: string, listener: (event: object) => void) =>
    listeners.push(listener),
  );
  vi.stubGlobal('self', { origin: 'https://lms.example' });
  const page = { postMessage: vi.fn() };
  vi.stubGlobal('open', () => page);
  printer.initialize(course.presentation);
  printer.printQuizResults(action('quiz'), { context: course.slide() });

  // This message meets all three conditions. Each change below breaks just one of them, so each
  // check is tested by itself.
  const asked = { data: 'getQuizData', source: page, origin: 'https://lms.example' };
  for (const change of [{ origin: 'https://other.example' }, { source: {} }, { data: 'else' }]) {
    for (const listener of listeners) listener({ ...asked, ...change });
  }
  expect(page.postMessage).not.toHaveBeenCalled();
  for (const listener of listeners) listener(asked);
  // Addressed to the origin that asked, so that the browser would withhold the text if the window
  // had moved to another site.
  expect(page.postMessage).toHaveBeenCalledWith(
    expect.stringContaining('g_listQuizzes'),
    asked.origin,
  );
});

const options = {
  choices: [{ id: 'x', lmstext: 'Rope' }],
  statements: [{ id: 'y', lmstext: 'Anchor' }],
};

// A reference that leads nowhere becomes an empty text but keeps its separator. That is why
// 'Anchor, ' and 'Rope, ' end in a comma and a space. What was typed into a blank is printed as it
// stands.
it.each<[Partial<InteractionRecord>, Interaction['responses'], string]>([
  [
    { type: 'matching', ...options },
    [{ statementResponse: 'statements.y', choiceResponse: 'choices.x' }],
    'Anchor, Rope',
  ],
  [
    { type: 'likert', ...options },
    [{ statementResponse: 'statements.y', choiceResponse: 'gone' }],
    'Anchor, ',
  ],
  [{ type: 'multipleresponse', ...options }, ['choices.x', 'choices.gone'], 'Rope, '],
  [{ type: 'fillin', ...options }, ['a bow line'], 'a bow line'],
])('writes the answer to %j', (record, responses, text) => {
  const course = openQuiz({
    slides: [
      questionSlide('knots', 1, {
        ...record,
        answers: [{ status: 'correct', evaluate: { statements: [{ kind: 'other' }] } }],
      }),
    ],
  });
  const question = course.question('knots');
  for (const item of responses) question.addResponse(item);
  // Responses are printed only from an attempt, so without this step the text would be empty.
  question.evaluate();
  expect(printed(course).g_listQuizzes.quiz?.arrQuestions[0]?.strUserResponse).toBe(text);
});
