/** Tells the LMS how far the learner is, and how well they did. */

/** As the LMS knows it: the same status is not told twice. */
var g_strStatus = '';

var STATUSES = new Map(
  ['completed', 'incomplete', 'not attempted', 'failed', 'passed'].map((strStatus) => [
    strStatus.charAt(0),
    strStatus,
  ]),
);

function ReportStatus(): void {
  if (!g_bAPIPresent) return;
  const { strType, strStatus, nScore } = g_oContentResults;
  if (strType === 'quiz') lmsAPI.SetScore(nScore as number, 100, 0);
  SetStatus(normalizeStatus(strStatus));
}

/** The first letter says it: "Passed" and "p" are "passed". Other words stay as they are. */
function normalizeStatus(strStatus: string): string {
  return STATUSES.get(strStatus.charAt(0).toLowerCase()) ?? strStatus;
}

function SetStatus(strStatus: string): void {
  if (!g_bAPIPresent || strStatus === g_strStatus) return;
  g_strStatus = strStatus;
  switch (strStatus) {
    case 'complete':
    case 'completed':
      lmsAPI.SetReachedEnd();
      break;
    case 'incomplete':
      lmsAPI.ResetStatus();
      break;
    case 'failed':
      lmsAPI.SetFailed();
      break;
    case 'passed':
      lmsAPI.SetPassed();
      break;
  }
  ForceCommit();
}
