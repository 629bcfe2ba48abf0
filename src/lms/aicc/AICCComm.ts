/**
 * The transport page of an AICC session, in the launch page's hidden frame AICCComm. It sends the
 * requests of the AICC set and hands the answers back. One way is chosen when the page loads:
 *
 * | way              | used                        | the answer            | what a lost request leads to       |
 * | ---------------- | --------------------------- | --------------------- | ---------------------------------- |
 * | blocking request | unless the settings forbid  | read within the call  | an error answer                    |
 * | frame post       | with blocking requests off  | read from the frame   | an error answer, after 60 s too    |
 * | blind post       | when no answer can be read  | counts as accepted    | nothing: it stays unnoticed        |
 *
 * An LMS of another origin may forbid us to read its first answer. That leads to blind posts for the
 * rest of the session. An error answer marks the record, and the next commit sends it again. Once
 * the launch page is leaving, it sends its last words itself.
 */

/** The page that holds the LMS layer. */
var launchPage = window.parent as Window & typeof globalThis;

/** Serves the blocking requests, one after the other. */
var objXMLHTTP = new XMLHttpRequest();

// Not set until the page has loaded; later only ever switched off.
var blnCanUseXMLHTTP: boolean | undefined;
var blnCanUseIFrame: boolean | undefined;

/** The very first request was cut off, and has been sent once more. */
var blnAskedAgain = false;

/** An answer was read: from now on one that cannot be read is an error. */
var blnAnswerWasRead = false;

/** Runs when the page and the frame in it have loaded. */
function DetectPreferredCommMethod(): void {
  blnCanUseXMLHTTP = !launchPage.AICC_COMM_DISABLE_XMLHTTP;
  blnCanUseIFrame =
    !launchPage.AICC_COMM_DISABLE_IFRAME && blnIFrameLoaded && GetIFrameContents() !== '';
  WriteToCommLog(`blocking requests: ${blnCanUseXMLHTTP}, frame posts: ${blnCanUseIFrame}`);
  if (launchPage.blnStartIsWaiting) launchPage.AICC_Initialize();
}

function MakeGetParamRequest(): void {
  if (launchPage.GetAICCURL() === '') {
    const message = 'The launch address names no usable LMS address (AICC_URL).';
    launchPage.InitializeExecuted(false, message);
    return;
  }
  MakeRequest(launchPage.REQUEST_TYPE_GET, '');
}

function MakePutParamRequest(strData: string): true | undefined {
  if (launchPage.blnReviewModeSoReadOnly) return true;
  MakeRequest(launchPage.REQUEST_TYPE_PUT, strData);
}

function MakePutInteractionsRequest(strData: string): true | undefined {
  if (launchPage.blnReviewModeSoReadOnly) return true;
  MakeRequest(launchPage.REQUEST_TYPE_PUT_INTERACTIONS, strData);
}

function MakeExitAURequest(): void {
  MakeRequest(launchPage.REQUEST_TYPE_EXIT, '');
}

function MakeRequest(strCommand: AICCCommand, strData: string): void {
  SubmitForm(launchPage.GetAICCURL(), launchPage.GetAICCSID(), strCommand, strData);
}

function SubmitForm(
  strURL: string,
  strSID: string,
  strCommand: AICCCommand,
  strData: string,
): void {
  const { lastPostType } = launchPage;
  if (lastPostType[strCommand] === strData) {
    WriteToCommLog(`${strCommand} left out, the LMS has this data`);
    return;
  }
  // Until this one is accepted, we don't know what the LMS holds.
  delete lastPostType[strCommand];
  const request = { strURL, strSID, strCommand, strData };
  if (blnCanUseXMLHTTP) SubmitFormUsingXMLHTTP(request);
  else QueueFormPost(request);
}

function SubmitFormUsingXMLHTTP(request: AICCRequest): void {
  WriteToCommLog(`${request.strCommand} by blocking request`);
  const { strURL, strSID, strCommand, strData } = request;
  try {
    objXMLHTTP.open('POST', strURL, false);
    objXMLHTTP.setRequestHeader('Content-Type', 'application/x-www-form-urlencoded');
    objXMLHTTP.send(launchPage.FormAICCRequest(strSID, strCommand, strData));
  } catch (error) {
    if (MayAskAgain(strCommand)) {
      SubmitFormUsingXMLHTTP(request);
    } else if (MayForbidReading(strURL)) {
      GoBlind();
      QueueFormPost(request);
    } else {
      ProcessError(strCommand, `error=${(error as Error).name}`, 'error_text=No answer');
    }
    return;
  }
  blnAnswerWasRead = true;
  const { responseText, status } = objXMLHTTP;
  ProcessLMSResult(request, GetText(responseText), status, IsPage(responseText));
}

function IsPage(strAnswer: string): boolean {
  return strAnswer.trimStart().startsWith('<');
}

/** Some servers put an HTML page around the answer. */
function GetText(strAnswer: string): string {
  if (!IsPage(strAnswer)) return strAnswer;
  return new DOMParser().parseFromString(strAnswer, 'text/html').body.textContent;
}

/**
 * An answer that cannot be read looks like none at all. Only an LMS of another origin that has never
 * let us read one gets the benefit of the doubt.
 */
function MayForbidReading(strURL: string): boolean {
  return !blnAnswerWasRead && new URL(strURL).origin !== location.origin;
}

/** A network that fails for a moment must not cost the learner their record. */
function MayAskAgain(strCommand: AICCCommand): boolean {
  if (strCommand !== launchPage.REQUEST_TYPE_GET || blnAskedAgain) return false;
  WriteToCommLog('The first request was cut off, and goes once more');
  blnAskedAgain = true;
  return true;
}

function GoBlind(): void {
  WriteToCommLog('The answers cannot be read: blind posts from now on');
  blnCanUseXMLHTTP = false;
  blnCanUseIFrame = false;
}

/** Puts time between two posts. A fresh address and date keep the browser's cache out of it. */
function GetBlankHtmlPage(intSeed: number): string {
  try {
    objXMLHTTP.open('GET', `blank.html?random=${intSeed}${Math.random()}`, false);
    objXMLHTTP.setRequestHeader('If-Modified-Since', 'Sat, 1 Jan 2000 00:00:00 GMT');
    objXMLHTTP.send();
    return objXMLHTTP.responseText;
  } catch {
    return '';
  }
}

/**
 * Ends a session that nobody has ended. A window that closes itself takes this frame first: its
 * page still has its last data to hand over then, and does the rest.
 */
function ProcessUnload(): void {
  if (launchPage.blnPageIsLeaving) launchPage.Unload();
}

function WriteToCommLog(strInfo: string): void {
  launchPage.WriteToDebug(`AICCComm - ${strInfo}`);
}
