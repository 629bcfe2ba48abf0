/**
 * The AICC set: a session over HTTP. `Initialize` asks the LMS for the learner's record, each commit
 * sends it back with the journal of answers, `Finish` says goodbye.
 */

AddUnservedOperations('AICC');

/** The page in the hidden frame of this name, which sends the requests. */
declare var AICCComm: Window & typeof globalThis;

/** `Initialize` was called before the transport page had loaded, which then calls it again. */
var blnStartIsWaiting = false;

/** The latest commit had something to send. */
var blnCommitSavedData = false;

/** The LMS has accepted the latest record that it has answered. */
var blnRecordIsAccepted = false;

var blnFinishWasCalled = false;

/** Milliseconds between two requests, so that the later one does not overtake the earlier. */
var AICC_KILL_TIME = 200;

function AICC_Initialize(): void {
  // Sent before the transport page has chosen its way, this would start a blank record.
  blnStartIsWaiting = window.AICCComm?.blnCanUseXMLHTTP === undefined;
  if (blnStartIsWaiting) LoadAICCFrames();
  else AICCComm.MakeGetParamRequest();
}

/** The launch page keeps them in a template: no other standard needs their pages. */
function LoadAICCFrames(): void {
  const objFrames = document.querySelector<HTMLTemplateElement>('#aicc-frames');
  objFrames?.replaceWith(objFrames.content);
}

/**
 * As the page goes, the finish follows at once and sends everything: browsers leave little time and
 * room then, so the record must not travel twice.
 */
function AICC_CommitData(): boolean {
  if (!blnPageIsLeaving) AICC_SendRecord();
  return blnRecordIsAccepted || blnReviewModeSoReadOnly;
}

function AICC_SendRecord(): void {
  if (blnReviewModeSoReadOnly || blnRecordIsUnread) return;
  blnCommitSavedData = IsThereDirtyAICCData();
  if (!blnCommitSavedData) return;

  // Before the record goes out: a refusal, which may come within the call, marks it again.
  ClearDirtyAICCData();
  AICC_Transport().MakePutParamRequest(FormAICCPostData());
  if (AICC_aryInteractions.length > 0) {
    // Browsers end a page that takes 500 ms to go. Its goodbye needs that time, and these two don't
    // mind which comes first.
    if (!blnPageIsLeaving && !blnPageMayBeLeaving) KillTime();
    AICC_SendInteractions();
  }
  // Nobody waits for an answer now, so all goes again with the next commit.
  if (blnPageMayBeLeaving) SetDirtyAICCData();
}

function AICC_SendInteractions(): true | undefined {
  if (blnReviewModeSoReadOnly) return true;
  AICC_Transport().MakePutInteractionsRequest(FormAICCInteractionsData());
}

/** Where the course has said nothing, the learner keeps what they came with. */
function AICC_Finish(strExitType: string, blnStatusWasSet: boolean): true {
  if (!blnStatusWasSet && !AICC_IsPreview()) {
    if (strExitType === EXIT_TYPE_FINISH) AICC_Status = AICC_GetCompletionStatus();
    else if (AICC_Status === LESSON_STATUS_NOT_ATTEMPTED) AICC_Status = LESSON_STATUS_INCOMPLETE;
    SetDirtyAICCData();
  }
  // The browser may have broken off an earlier goodbye; what has been sent is left out.
  if (blnPageIsLeaving) SetDirtyAICCData();
  blnFinishWasCalled = true;
  AICC_SayGoodbye();
  return true;
}

function AICC_SayGoodbye(): void {
  AICC_SendRecord();
  if (blnCommitSavedData) KillTime();
  AICC_Transport().MakeExitAURequest();
}

function AICC_Transport(): typeof objLastWords {
  return blnPageIsLeaving || blnPageMayBeLeaving ? objLastWords : AICCComm;
}

/** Holds the thread between two requests: a timer would not run any more when the page goes. */
function KillTime(): void {
  if (USE_AICC_KILL_TIME === false) return;
  if (blnPageIsLeaving) {
    while (performance.now() < fltLastWordSentAt + AICC_KILL_TIME);
  } else if (AICCComm.blnCanUseXMLHTTP === false) {
    [0, 1, 2].forEach(AICCComm.GetBlankHtmlPage);
  }
}

function AICC_PutParamFailed(): void {
  blnRecordIsAccepted = false;
  SetDirtyAICCData();
}

/** An LMS that refuses the journal may take it with short answers. It gets them at once. */
function AICC_PutInteractionsFailed(): void {
  SetDirtyAICCData();
  if (!blnUseLongInteractionResultValues) return;
  blnUseLongInteractionResultValues = false;
  AICC_CommitData();
}

/** Takes the lines "error=…" and "error_text=…" of a refusal. */
function AICC_SetErrorInfo(strErrorLine: string, strErrorDesc: string): void {
  if (/error\s*=\s*0/i.test(strErrorLine)) AICC_SetError(NO_ERROR, '');
  else AICC_SetError(GetValueFromAICCLine(strErrorLine), GetValueFromAICCLine(strErrorDesc));
}
