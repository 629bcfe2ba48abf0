// @vitest-environment happy-dom
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { command, openHostPage } from '../testing/openHostPage.ts';

// The clock is set before the page opens and stands still unless a test advances it. Months count
// from 0, so 11 is December, which the mail shows as 12/3/2026.
beforeEach(() => {
  vi.useFakeTimers({ now: new Date(2026, 11, 3, 9, 5, 7) });
  openHostPage();
});
afterEach(() => vi.restoreAllMocks());

/**
 * The order is that of the fields in StoreQuestionResult: details fill places 6 to 14, from
 * latency to the tracked flag. The number at place 11 decides whether an answer replaces an
 * earlier one.
 */
const answer = (number: number, response: string, quiz = 'quiz') => {
  const details = ['2', 'correct', '10', '9:04:59', '1', number, 'What?', 'Exam', 'true'];
  command(
    'StoreQuestionResult',
    quiz,
    `q${number}`,
    `lms${number}`,
    'essay',
    '',
    response,
    ...details,
  );
};

it('gives the report page what is known when it asks', () => {
  const report = { postMessage: vi.fn() };
  vi.mocked(open).mockReturnValue(report as never);
  // The defaults make a request that is answered. Each refused request below departs from them in
  // one respect: the data, the source or the origin.
  const ask = (data: unknown, source: unknown = report, origin = location.origin) => {
    dispatchEvent(new MessageEvent('message', { data, source: source as never, origin }));
  };
  answer(1, 'first');
  answer(2, 'second');
  command('PrintResults', 'true', 'false', 'true', 'true', 'Ana', 'quiz', 'quiz,other', 'false');
  expect(open).toHaveBeenCalledWith('http://course.test/older/content/report.html', 'Reports');
  // These commands come after the report window was opened, so the answer can hold them only if it
  // is put together at the time of the request.
  answer(1, 'changed');
  command('UpdateQuizResults', 'quiz', 'Exam', '8', '70', '9', '90');
  command('UpdateStatus', 'passed', '90', '0', '100', '70', 'quiz');

  ask('somethingElse');
  ask('getQuizData', window);
  ask('getQuizData', report, 'https://elsewhere.test');
  expect(report.postMessage).not.toHaveBeenCalled();
  ask('getQuizData');
  const [[text, origin] = []] = report.postMessage.mock.calls;
  expect(origin).toBe('http://course.test');
  const { g_oContentResults, g_oPrintOptions, g_listQuizzes } = JSON.parse(text);
  const now = new Date().toISOString();
  // The date has quotes of its own because it was already JSON when stored. The scores are text,
  // as the commands delivered them.
  expect(g_oContentResults).toEqual({
    dtmFinished: `"${now}"`,
    nPassingScore: '70',
    nScore: '90',
    strStatus: 'passed',
    strType: 'quiz',
  });
  expect(g_oPrintOptions).toMatchObject({
    bShowUserScore: true,
    bShowPassingScore: false,
    arrQuizzes: ['quiz', 'other'],
  });
  // This date is a Date object until the whole is turned into JSON, hence no extra quotes.
  // Question 1 stays first although it was answered last.
  expect(g_listQuizzes.quiz).toMatchObject({
    strQuizName: 'Exam',
    nPassingScore: '70',
    nPtScore: '90',
    dtmFinished: now,
    arrQuestions: [{ strUserResponse: 'changed', bTracked: true }, { strUserResponse: 'second' }],
  });
});

it('writes the results into a mail', () => {
  const submit = vi.spyOn(HTMLFormElement.prototype, 'submit').mockReturnValue();
  answer(1, "it's");
  command('UpdateQuizResults', 'quiz', 'Exam', '8', '80', '9', '80');
  // The quiz "none" has no results, and the expected text has rows for "quiz" alone.
  command('EmailResults', 'true', 'true', 'true', 'true', 'tutor@course.test', 'quiz', 'quiz,none');
  expect(submit).toHaveBeenCalledOnce();
  const form = document.querySelector<HTMLFormElement>('#divEmail form');
  expect(form?.getAttribute('action')).toBe('mailto:tutor@course.test?subject=Quiz Results: Exam');
  expect(form?.querySelector('input')?.value.split('\n')).toEqual([
    ' Exam',
    'Status, Score, Passing Score, Max Score, Min Score, Time',
    '',
    'Pass,80,80,100,0,9:05:07',
    '',
    'Date, Time, Score, Quiz Name, Interaction ID, Interaction Type, Student Response, Result, Weight, Latency',
    '',
    '12/3/2026,9:04:59,10,Exam,lms1,essay,it%27s,correct,1,2',
    '',
  ]);
});
