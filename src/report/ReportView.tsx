/*
 * Turns the record of a finished quiz into a page to print. The main quiz gives the title and the
 * marks, and the options decide which marks appear and whether the answers follow. From there the
 * data goes down from quiz to question to answer, and nothing is kept in a state.
 */
import type { PrintedQuestion, PrintedQuiz, PrintRecord } from '../player/hosts/printRecord.ts';

/** The results of a quiz on paper: who took it, how it went, and every answer. */
export function ReportView({ record }: { record: PrintRecord }) {
  const { g_oPrintOptions: options, g_listQuizzes: quizzes, g_oContentResults: results } = record;
  const main = quizzes[options.strMainQuizId];
  if (!main) return null;
  // The review follows the order of this list, and the main quiz is reviewed only if its id is in
  // it.
  const reviewed = options.bShowQuizReview ? options.arrQuizzes : [];
  return (
    <main>
      <button type="button" onClick={() => print()}>
        Print
      </button>
      <header>
        <h1>{main.strQuizName || 'Results'}</h1>
        <dl class="learner">
          <dt>Name</dt>
          <dd class="name">{options.strName}</dd>
          <dt>Date</dt>
          <dd>{dateOf(JSON.parse(results.dtmFinished))}</dd>
        </dl>
      </header>
      {!options.bSurvey && <Marks quiz={main} options={options} />}
      {reviewed.map((id) => {
        // An id without a quiz is skipped. The main quiz is no part, as its name and marks already
        // stand at the top of the page.
        const quiz = quizzes[id];
        return quiz && <Review key={id} quiz={quiz} options={options} isPart={quiz !== main} />;
      })}
    </main>
  );
}

type Options = PrintRecord['g_oPrintOptions'];

function Marks({ quiz, options }: { quiz: PrintedQuiz; options: Options }) {
  // A recorded verdict wins, even `false`; the scores decide only when there is none. Reaching the
  // passing score is enough: 80 of 80 passes, 79 does not.
  const isPassed = quiz.bPassed ?? quiz.nPtScore >= quiz.nPassingScore;
  return (
    <dl class="marks">
      {options.bShowUserScore && <Mark name="Your score" value={`${quiz.nPtScore}%`} />}
      {options.bShowPassingScore && <Mark name="To pass" value={`${quiz.nPassingScore}%`} />}
      {options.bShowShowPassFail && (
        <Mark name="Result" value={isPassed ? 'Passed' : 'Not passed'} />
      )}
    </dl>
  );
}

const Mark = ({ name, value }: { name: string; value: string }) => (
  <div>
    <dt>{name}</dt>
    <dd>{value}</dd>
  </div>
);

interface ReviewProps {
  quiz: PrintedQuiz;
  options: Options;
  /** One of several that make the result together. */
  isPart: boolean;
}

function Review({ quiz, options, isPart }: ReviewProps) {
  return (
    <section>
      {isPart && <h2>{quiz.strQuizName}</h2>}
      {isPart && !options.bSurvey && <Marks quiz={quiz} options={options} />}
      <ol>
        {quiz.arrQuestions.map((question) => (
          <Question key={question.nQuestionNumber} question={question} />
        ))}
      </ol>
    </section>
  );
}

/**
 * A status that is not listed here leaves the verdict empty.
 */
const VERDICTS: Record<string, string> = {
  correct: 'Right',
  incorrect: 'Wrong',
  incomplete: 'Not answered',
};

function Question({ question }: { question: PrintedQuestion }) {
  const { strDescription, strStatus, strUserResponse, strCorrectResponse } = question;
  // Unanswered questions count as wrong here, so they show the right answer too, if there is one.
  const isWrong = strStatus !== 'correct';
  return (
    <li class={strStatus}>
      <h3>
        <bdi>{strDescription}</bdi>
      </h3>
      <span class="verdict">{VERDICTS[strStatus]}</span>
      {strUserResponse && <Answer name="Your answer" value={strUserResponse} />}
      {isWrong && strCorrectResponse && <Answer name="Right answer" value={strCorrectResponse} />}
    </li>
  );
}

/** The course may be written from right to left. */
const Answer = ({ name, value }: { name: string; value: string }) => (
  <p>
    {name}: <bdi>{value}</bdi>
  </p>
);

/**
 * Without a named locale the date follows the reader's browser, in its language and time zone.
 */
const dateOf = (time: string): string =>
  new Date(time).toLocaleString(undefined, { dateStyle: 'long', timeStyle: 'short' });
