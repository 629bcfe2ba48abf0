/** Keeps the plug-in's resume text at the LMS, with as few calls as the course allows. */

var g_strResumeData = '';
/** For the host page. */
var g_bLessonCompleted = false;

var g_nSaveTimeout: number | undefined;
/** Changes since the last write. */
var g_nDelayCount = 0;

function RetrieveStateData(): void {
  if (!g_bAPIPresent) return;
  g_strResumeData = lmsAPI.GetDataChunk();
  g_bLessonCompleted = lmsAPI.GetStatus?.() === lmsAPI.LESSON_STATUS_COMPLETED;
}

/** A burst of changes is written once it is over, and at the latest with its tenth. */
function SaveStateData(): void {
  g_nDelayCount++;
  clearTimeout(g_nSaveTimeout);
  if (g_nDelayCount >= 10) SaveNow();
  else g_nSaveTimeout = setTimeout(SaveNow, 500);
}

function SaveNow(): void {
  g_nDelayCount = 0;
  if (g_bAPIPresent) lmsAPI.SetDataChunk(g_strResumeData);
}

/** Before the session ends. */
function SaveWaitingText(): void {
  clearTimeout(g_nSaveTimeout);
  if (g_nDelayCount > 0) SaveNow();
}

function ForceCommit(): void {
  if (!g_bAPIPresent) return;
  lmsAPI.SetDataChunk(g_strResumeData);
  LMSCommit();
}

function LMSCommit(): void {
  if (!g_bAPIPresent) return;
  if (!g_bWarnOnCommitFail) lmsAPI.CommitData();
  else if (!TryCommit()) WarnCommit();
}

function TryCommit(): boolean {
  return Attempt('CommitData', () => lmsAPI.CommitData()) ?? false;
}

/** Until it is saved, or the learner has had enough. */
function WarnCommit(): void {
  while (confirm('The method CommitData failed sending data to LMS. Retry?')) {
    if (TryCommit()) return;
  }
}
