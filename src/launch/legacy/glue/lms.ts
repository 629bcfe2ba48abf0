/**
 * Tells the LMS what the older player reports. The LMS layer stands in the window around this page,
 * or in its own. Without it, every operation does nothing and the course plays on.
 */

type LmsLayer = import('../../../player/reporting/lmsLayer.ts').LmsLayer & {
  IsLmsPresent(): boolean;
  LESSON_STATUS_COMPLETED: number;
};

var lmsAPI = window.parent as unknown as LmsLayer;
var g_bAPIPresent = FindLmsLayer();
var g_bLMSPresent = g_bAPIPresent && lmsAPI.IsLmsPresent();

var g_strLDelim = '|~|';

if (g_bAPIPresent) {
  if (IE6) setTimeout(ForceCommit, 5000);
  else LMSCommit();
}
setInterval(ForceCommit, 600_000);

/** A window of another site lets nobody look. */
function FindLmsLayer(): boolean {
  try {
    return typeof lmsAPI.IsLmsPresent === 'function';
  } catch {
    return false;
  }
}

function lms_DoFSCommand(strCommand: string, strArgs: string): void {
  if (!g_bAPIPresent) return;
  const aryFields = strArgs.split(g_strLDelim);
  switch (strCommand) {
    case 'ZUBB_StoreQuestionResult':
      RecordInteraction(aryFields);
      break;
    case 'ZUBB_SetResumeData':
      g_strResumeData = strArgs;
      SaveStateData();
      break;
    case 'ZUBB_UpdateStatus':
      ReportStatus();
      break;
    case 'ZUBB_UpdateViewStatus':
      SetStatus(normalizeStatus(g_oContentResults.strStatus));
      break;
    case 'ZUBB_InitResume':
      // The LMS knows already that a resumed course is incomplete.
      if (aryFields[0] === 'true') g_strStatus = 'incomplete';
      else SetStatus('incomplete');
      break;
    case 'ZUBB_ClosePlayer':
      SaveWaitingText();
      ReportStatus();
      LMSCommit();
      lmsAPI.ConcedeControl();
      break;
  }
}

function LMSUnload(): void {
  if (!g_bAPIPresent) return;
  SaveWaitingText();
  ReportStatus();
  lmsAPI.Unload();
}
