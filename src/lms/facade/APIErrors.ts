/**
 * What went wrong in the latest operation: a refusal of the facade, or else what the LMS said to the
 * set.
 */

var intError = NO_ERROR;
var strErrorDesc = '';

function SetErrorInfo(intErrorNum: number, strDescription: string): void {
  WriteToDebug(`In SetErrorInfo - Num=${intErrorNum} Desc=${strDescription}`);
  intError = intErrorNum;
  strErrorDesc = strDescription;
}

function ClearErrorInfo(): void {
  intError = NO_ERROR;
  strErrorDesc = '';
}

/** Ends an operation that is not carried out. */
function Refuse(intErrorNum: number, strDescription: string): false {
  SetErrorInfo(intErrorNum, strDescription);
  return false;
}

function GetLastError(): number {
  if (intError !== NO_ERROR) return intError;
  return GetLastLMSErrorCode() === NO_ERROR ? NO_ERROR : ERROR_LMS;
}

/** The LMS's own number, or one of the set's. */
function GetLastLMSErrorCode(): number | string {
  return IsLoaded() && objLMS ? objLMS.GetLastError() : NO_ERROR;
}

/**
 * With these numbers an LMS refuses what comes before the session or after its end: in AICC, in SCORM
 * 1.2, and in 2004, where some say after the end, too, that it has yet to begin.
 */
var NO_SESSION_ERRORS = ['3', '301', '122', '123', '132', '133', '142', '143'];

/** Without its page, an LMS may fail in any way, and for good. */
function HasLMSEndedSession(): boolean {
  const error = GetLastLMSErrorCode();
  return error !== NO_ERROR && (blnLMSPageHasGone || NO_SESSION_ERRORS.includes(String(error)));
}

function GetLastErrorDesc(): string {
  if (intError !== NO_ERROR) return strErrorDesc;
  return objLMS && GetLastLMSErrorCode() !== NO_ERROR ? objLMS.GetLastErrorDesc() : '';
}

/** Notes the error of a call that names nothing. */
function HasID(strWhat: string, strOperation: string, strParameter: string, id: unknown): boolean {
  const strID = String(id ?? '');
  if (strID !== '' && strID !== ' ') return true;
  return Refuse(
    ERROR_INVALID_ID,
    `Invalid ${strWhat} passed to ${strOperation} (must have a value), ${strParameter}=${strID}`,
  );
}
