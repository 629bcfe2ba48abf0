/**
 * Form posts into a hidden frame, for a launch that allows no blocking requests: into our own frame
 * AICCFrame when its answer can be read, blind into one of the launch page when not.
 */

declare var AICCFrame: Window;

/** The frame that was posted into has loaded since. */
var blnIFrameLoaded = false;
var intReCheckAttempts = 0;
var intReCheckLoadedInterval = launchPage.AICC_RE_CHECK_LOADED_INTERVAL;
var intReCheckAttemptsBeforeTimeout = launchPage.AICC_RE_CHECK_ATTEMPTS_BEFORE_TIMEOUT;

/** Requests without an answer, the one under way first. */
var aryFormPosts: AICCRequest[] = [];

/** One at a time: a second post would cancel the first one before it has left. */
function QueueFormPost(request: AICCRequest): void {
  const isGoodbye = (post: AICCRequest) => post.strCommand === launchPage.REQUEST_TYPE_EXIT;
  // Newer data of a command takes the place of what still waits, and the goodbye stays last.
  const waiting = aryFormPosts.splice(1).filter((post) => post.strCommand !== request.strCommand);
  waiting.push(request);
  aryFormPosts.push(...waiting.filter((post) => !isGoodbye(post)), ...waiting.filter(isGoodbye));
  if (aryFormPosts.length === 1) SubmitNextForm();
}

function SubmitNextForm(): void {
  const [request] = aryFormPosts;
  if (!request) return;
  if (blnCanUseIFrame) SubmitFormUsingIFrame(request);
  else SubmitFormNormally(request);
}

function SubmitFormUsingIFrame(request: AICCRequest): void {
  PostForm(request, 'AICCFrame');
}

function SubmitFormNormally(request: AICCRequest): void {
  const target = 'varrowsoftware_aicc_results';
  launchPage.document.getElementsByName(target)[0]?.addEventListener('load', IFrameLoaded);
  PostForm(request, target);
  // There is no answer to wait for.
  if (request.strCommand === launchPage.REQUEST_TYPE_GET) StartUnread();
}

function PostForm(request: AICCRequest, strTarget: string): void {
  WriteToCommLog(`${request.strCommand} posted into ${strTarget}`);
  const form = document.forms.namedItem('frmAICC') as HTMLFormElement;
  const fill = (name: string, value: string) => {
    (form.elements.namedItem(name) as HTMLInputElement).value = value;
  };
  fill('session_id', request.strSID);
  fill('command', request.strCommand);
  fill('aicc_data', request.strData);
  form.action = request.strURL;
  form.target = strTarget;
  form.submit();

  blnIFrameLoaded = false;
  intReCheckAttempts = 0;
  CheckIFrameLoaded(request);
}

function IFrameLoaded(): void {
  blnIFrameLoaded = true;
}

function CheckIFrameLoaded(request: AICCRequest): void {
  const hasTimedOut = !blnIFrameLoaded && ++intReCheckAttempts > intReCheckAttemptsBeforeTimeout;
  if (!blnIFrameLoaded && !hasTimedOut) {
    setTimeout(() => CheckIFrameLoaded(request), intReCheckLoadedInterval);
    return;
  }
  if (!blnCanUseIFrame) NoteAccepted(request);
  else if (hasTimedOut) ProcessTimeOut(request);
  else ProcessFrameAnswer(request);
  aryFormPosts.shift();
  SubmitNextForm();
}

function ProcessTimeOut({ strCommand }: AICCRequest): void {
  WriteToCommLog(`${strCommand} timed out`);
  if (strCommand !== launchPage.REQUEST_TYPE_GET) launchPage.SetDirtyAICCData();
  const message = 'The LMS timed out while responding to an AICC request.';
  launchPage.InitializeExecuted(false, message);
}

function ProcessFrameAnswer(request: AICCRequest): void {
  let answer: string;
  try {
    answer = GetIFrameContents();
  } catch (error) {
    if (MayAskAgain(request.strCommand)) {
      aryFormPosts.push(request);
    } else if (MayForbidReading(request.strURL)) {
      GoBlind();
      ProcessAccepted(request, null);
    } else {
      ProcessError(request.strCommand, `error=${(error as Error).name}`, 'error_text=No answer');
    }
    return;
  }
  blnAnswerWasRead = true;
  // Browsers show a plain answer as one such element.
  const blnIsPage = AICCFrame.document.querySelector('body :not(pre)') !== null;
  ProcessLMSResult(request, answer, GetIFrameStatus(), blnIsPage);
}

/** Throws when the frame shows a page of another origin, or the browser's own error page. */
function GetIFrameContents(): string {
  return AICCFrame.document.body.textContent;
}

/** Older browsers don't tell. */
function GetIFrameStatus(): number {
  const [navigation] = AICCFrame.performance.getEntriesByType('navigation');
  return (navigation as PerformanceNavigationTiming | undefined)?.responseStatus || 200;
}
