/** Tells an answer from an error, and tells the AICC set. */

function ProcessLMSResult(
  request: AICCRequest,
  strLMSResult: string,
  intStatus: number,
  blnIsPage: boolean,
): void {
  const { strCommand } = request;
  const strAnswer = EndLines(DecodeAnswer(strLMSResult));
  const strShown = launchPage.HideLessonText(strAnswer);
  WriteToCommLog(`${strCommand} answered with status ${intStatus}: ${strShown}`);

  const lines = strAnswer.replace(/\r/g, '').split('\n');
  const startOf = (line: string) => launchPage.Trim(line).toLowerCase();
  const isText = (line: string) => startOf(line).startsWith('error_text');
  const isError = (line: string) => startOf(line).startsWith('error') && !isText(line);
  const errorText = lines.filter(isText).pop() ?? '';
  const error = lines.filter(isError).pop();

  // Such as its login page, when the learner's session there is over.
  const isServersOwnPage =
    error === undefined &&
    (strCommand === launchPage.REQUEST_TYPE_GET
      ? !lines.some(launchPage.IsGroupIdentifier)
      : blnIsPage && strCommand !== launchPage.REQUEST_TYPE_EXIT);
  if (intStatus >= 400 || isServersOwnPage) {
    ProcessError(strCommand, `error=${intStatus}`, errorText);
  } else if (error !== undefined && !/error\s*=\s*0/i.test(error)) {
    ProcessError(strCommand, error, errorText, true);
  } else {
    ProcessAccepted(request, strAnswer);
  }
}

/**
 * Some LMSs encode their answers, in UTF-8 or one character at a time. In the course's own text, a
 * learner may have typed what only looks like it.
 */
function DecodeAnswer(strAnswer: string): string {
  const strSafe = launchPage.ReplaceLessonText(strAnswer, (strText) =>
    IsEncoded(strText.trim()) ? strText : strText.replace(/%/g, '%25'),
  );
  return strSafe.replace(/%u[\da-f]{4}|(%[\da-f]{2})+/gi, (escapes) => {
    try {
      return decodeURIComponent(escapes);
    } catch {
      return unescape(escapes);
    }
  });
}

/** Nothing is left that an encoder would have changed. */
function IsEncoded(strText: string): boolean {
  return /^([\w.~!*'()@+/-]|%[\da-f]{2}|%u[\da-f]{4})*$/i.test(strText);
}

/** A few LMSs end their lines with a carriage return alone. */
function EndLines(strAnswer: string): string {
  return strAnswer.includes('\n') ? strAnswer : strAnswer.replace(/\r/g, '\n');
}

function ProcessAccepted(request: AICCRequest, strAnswer: string | null): void {
  NoteAccepted(request);
  if (request.strCommand !== launchPage.REQUEST_TYPE_GET) return;
  if (strAnswer === null) {
    StartUnread();
    return;
  }
  launchPage.ParseGetParamData(strAnswer);
  launchPage.InitializeExecuted(true, '');
}

/** The course starts with an empty record, and whatever the LMS has must outlive a mere look. */
function StartUnread(): void {
  launchPage.blnRecordIsUnread = true;
  launchPage.InitializeExecuted(true, '');
}

function NoteAccepted({ strCommand, strData }: AICCRequest): void {
  if (strCommand === launchPage.REQUEST_TYPE_GET) return;
  launchPage.lastPostType[strCommand] = strData;
  if (strCommand === launchPage.REQUEST_TYPE_PUT) launchPage.blnRecordIsAccepted = true;
}

/** Only the LMS's own refusal is a reason to try shorter answers. */
function ProcessError(
  strCommand: AICCCommand,
  strErrorLine: string,
  strErrorTextLine: string,
  blnRefusedByLMS = false,
): void {
  const message = `ERROR - LMS returned an error - ${strErrorLine} - ${strErrorTextLine}`;
  WriteToCommLog(message);
  launchPage.AICC_SetErrorInfo(strErrorLine, strErrorTextLine);
  switch (strCommand) {
    case launchPage.REQUEST_TYPE_GET:
      launchPage.InitializeExecuted(false, message);
      break;
    case launchPage.REQUEST_TYPE_PUT:
      launchPage.AICC_PutParamFailed();
      break;
    case launchPage.REQUEST_TYPE_PUT_INTERACTIONS:
      if (blnRefusedByLMS) launchPage.AICC_PutInteractionsFailed();
      else launchPage.SetDirtyAICCData();
      break;
    case launchPage.REQUEST_TYPE_EXIT:
      launchPage.DisplayError(message);
  }
}
