/** Prints the results: a page in a window of its own asks for them and lays them out. */

var g_oPrintOptions = {};

function StorePrintOptions(aryFields: string[]): void {
  const IsTrue = (nPlace: number) => aryFields[nPlace] === 'true';
  g_oPrintOptions = {
    bShowUserScore: IsTrue(0),
    bShowPassingScore: IsTrue(1),
    bShowShowPassFail: IsTrue(2),
    bShowQuizReview: IsTrue(3),
    strName: aryFields[4] ?? '',
    strMainQuizId: aryFields[5] ?? '',
    arrQuizzes: (aryFields[6] ?? '').split(','),
    bSurvey: IsTrue(7),
  };
}

function PrintResults(): Window | null {
  const wndReport = window.open(`${GetBasePath()}${g_strContentFolder}/report.html`, 'Reports');
  if (wndReport) AnswerReportPage(wndReport);
  return wndReport;
}

/** With what is known at each request: the learner may load the page again later. */
function AnswerReportPage(wndReport: Window): void {
  window.addEventListener('message', ({ data, source, origin }) => {
    if (data !== 'getQuizData' || source !== wndReport || origin !== self.origin) return;
    const strPrintData = JSON.stringify({ g_oContentResults, g_oPrintOptions, g_listQuizzes });
    // A page of the file system has no origin that could be named.
    wndReport.postMessage(strPrintData, origin === 'null' ? '*' : origin);
  });
}
