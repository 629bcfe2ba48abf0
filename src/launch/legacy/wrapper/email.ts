/** Hands the results to the learner's mail program. */

var MAIN_HEADING = 'Status, Score, Passing Score, Max Score, Min Score, Time';
var QUESTION_HEADING =
  'Date, Time, Score, Quiz Name, Interaction ID, Interaction Type, Student Response, Result, Weight, Latency';

/** The four switches are the plug-in's, and change nothing here. */
function EmailResults(
  _bShowUserScore: boolean,
  _bShowPassingScore: boolean,
  _bShowPassFail: boolean,
  _bShowQuizReview: boolean,
  strAddress: string,
  strMainQuizId: string,
  arrQuizzes: string[],
): void {
  // Only the main quiz has to be known. Unknown ids in arrQuizzes merely add no lines.
  const quiz = g_listQuizzes[strMainQuizId];
  if (!quiz) {
    console.warn(`No results of quiz "${strMainQuizId}", nothing is sent`);
    return;
  }
  const strText = DescribeQuiz(quiz) + DescribeQuestions(arrQuizzes);
  const strSubject = `Quiz Results: ${quiz.strQuizName}`;
  SendForm(`mailto:${strAddress}?subject=${strSubject}`, strText);
}

function DescribeQuiz({ strQuizName, nPtScore, nPassingScore, dtmFinished }: QuizData): string {
  // Compared as numbers, because as texts "9" would count as more than "10".
  const nScore = Number(nPtScore);
  const nNeeded = Number(nPassingScore);
  // Reaching the passing score exactly is a pass: 80 of 80 gives "Pass".
  const strStatus = nScore >= nNeeded ? 'Pass' : 'Fail';
  // The order follows MAIN_HEADING, with 100 and 0 as fixed maximum and minimum. A line may read
  // "Pass,85,80,100,0,9:05:00".
  const aryLine = [strStatus, nScore, nNeeded, 100, 0, GetTime(dtmFinished)];
  return ` ${strQuizName}\n${MAIN_HEADING}\n\n${aryLine.join()}`;
}

function DescribeQuestions(arrQuizzes: string[]): string {
  // The day of sending, the same on every line; the time beside it is the question's own.
  const strDate = GetDate(new Date());
  const aryLines = arrQuizzes.flatMap((strQuizId) => {
    const { strQuizName = '', arrQuestions = [] } = g_listQuizzes[strQuizId] ?? {};
    // These values must stay in the order of QUESTION_HEADING, since only their place tells which
    // column they belong to.
    return arrQuestions.map((question) =>
      [
        strDate,
        question.strCompletedTime,
        question.nPoints,
        strQuizName,
        question.strLMSId,
        question.strType,
        ReplaceAll(question.strUserResponse, "'", '%27'),
        question.strStatus,
        question.nWeight,
        question.nLatency,
      ].join(),
    );
  });
  // Without questions, the heading still stands alone.
  return `\n\n${QUESTION_HEADING}\n\n${aryLines.map((strLine) => `${strLine}\n`).join('')}`;
}

/**
 * As text/plain, the body of the mail is the field's name, an equals sign and the text.
 */
function SendForm(strAction: string, strText: string): void {
  const form = document.createElement('form');
  form.method = 'POST';
  form.enctype = 'text/plain';
  form.action = strAction;
  const field = document.createElement('input');
  field.type = 'hidden';
  field.name = 'Quiz Results';
  field.value = strText;
  form.append(field);
  // A form is submitted only while it is in the document. Replacing the children also drops the
  // form of an earlier mail.
  document.getElementById('divEmail')?.replaceChildren(form);
  form.submit();
}

/** Some browsers open an empty window for the mail program. */
function MailTo(strAddress: string): void {
  // A blocked popup gives null, which the check below allows for. The second of delay lets the
  // mail program take the address before the window goes.
  const wndEmail = window.open(`mailto:${strAddress}`, 'emailWindow');
  setTimeout(() => {
    if (wndEmail && !wndEmail.closed) wndEmail.close();
  }, 1000);
}

/** "9:05:00" */
function GetTime(dtm: Date): string {
  const TwoDigits = (nValue: number) => String(nValue).padStart(2, '0');
  return `${dtm.getHours()}:${TwoDigits(dtm.getMinutes())}:${TwoDigits(dtm.getSeconds())}`;
}

/** "12/3/2026": the month comes first. */
function GetDate(dtm: Date): string {
  // getMonth counts from 0, so December is 11 and needs the 1 added.
  return `${dtm.getMonth() + 1}/${dtm.getDate()}/${dtm.getFullYear()}`;
}
