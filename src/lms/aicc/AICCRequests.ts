/**
 * The requests of an AICC session: what one holds, what the LMS has accepted, and how the last ones
 * leave as the page goes. While the page is open, the page in the hidden frame AICCComm sends them.
 */

var REQUEST_TYPE_GET = 'GETPARAM' as const;
var REQUEST_TYPE_PUT = 'PUTPARAM' as const;
var REQUEST_TYPE_PUT_INTERACTIONS = 'PUTINTERACTIONS' as const;
var REQUEST_TYPE_EXIT = 'EXITAU' as const;

type AICCCommand =
  | typeof REQUEST_TYPE_GET
  | typeof REQUEST_TYPE_PUT
  | typeof REQUEST_TYPE_PUT_INTERACTIONS
  | typeof REQUEST_TYPE_EXIT;

interface AICCRequest {
  strURL: string;
  strSID: string;
  strCommand: AICCCommand;
  strData: string;
}

/** By command, what the LMS has accepted last: the same data is not sent again. */
var lastPostType: Partial<Record<AICCCommand, string>> = {};

/** Browsers let a page that goes have 64 KiB under way in all; a part is kept for EXITAU. */
var intLastWordsBytesLeft = 63 * 1024;
var fltLastWordSentAt = Number.NEGATIVE_INFINITY;

// The player's own handler, which ends the session, comes later: it opens the session after this
// script has run.
window.addEventListener('pagehide', NoteLeaving);

function NoteLeaving(): void {
  // A request under way may be lost with its frame. So everything goes again, and SendLastWord
  // leaves out what the LMS has accepted.
  SetDirtyAICCData();
  if (blnFinishWasCalled) AICC_SayGoodbye();
}

/** Takes the place of the transport page when the page is leaving, or may be. */
var objLastWords = {
  MakePutParamRequest: (strData: string) => SendLastWord(REQUEST_TYPE_PUT, strData),
  MakePutInteractionsRequest: (strData: string) =>
    SendLastWord(REQUEST_TYPE_PUT_INTERACTIONS, strData),
  MakeExitAURequest: () => SendLastWord(REQUEST_TYPE_EXIT, ''),
};

/**
 * Browsers refuse blocking requests here, and nobody waits for an answer. What a page says that is
 * going counts as accepted; one that may still stay says it again.
 */
function SendLastWord(strCommand: AICCCommand, strData: string): void {
  if (lastPostType[strCommand] === strData) return;
  WriteToDebug(`In SendLastWord - ${strCommand}`);
  const body = FormAICCRequest(GetAICCSID(), strCommand, strData);
  // What is too long to outlive the page still leaves while KillTime holds it.
  const keepalive = strCommand === REQUEST_TYPE_EXIT || body.length <= intLastWordsBytesLeft;
  if (keepalive) intLastWordsBytesLeft -= body.length;
  fetch(GetAICCURL(), {
    method: 'POST',
    mode: 'no-cors',
    credentials: 'include',
    headers: { 'Content-Type': 'application/x-www-form-urlencoded' },
    body,
    keepalive,
  })
    .catch(() => {})
    .then(() => {
      if (keepalive) intLastWordsBytesLeft += body.length;
    });
  if (blnPageIsLeaving) lastPostType[strCommand] = strData;
  fltLastWordSentAt = performance.now();
}

function GetAICCSID(): string {
  return GetQueryStringValue('AICC_SID', location.search);
}

/** The LMS's address as the launch names it; the empty text when no request can go there. */
function GetAICCURL(): string {
  const strURL = GetQueryStringValue('AICC_URL', location.search);
  if (strURL === '') return '';
  const lacksScheme = !strURL.includes('http://') && !strURL.includes('https://');
  const scheme = location.protocol === 'https:' ? 'https://' : 'http://';
  try {
    const url = new URL(
      lacksScheme && AICC_MayAddScheme() ? scheme + strURL : strURL,
      location.href,
    );
    return url.protocol === 'http:' || url.protocol === 'https:' ? url.href : '';
  } catch {
    return '';
  }
}

function AICC_MayAddScheme(): boolean {
  return (
    typeof AICC_COMM_PREPEND_HTTP_IF_MISSING === 'undefined' ||
    AICC_COMM_PREPEND_HTTP_IF_MISSING === true
  );
}

function FormAICCRequest(strSID: string, strCommand: AICCCommand, strData: string): string {
  return [
    `session_id=${URLEncode(strSID)}`,
    'version=3.5',
    `command=${URLEncode(strCommand)}`,
    `aicc_data=${URLEncode(strData)}`,
  ].join('&');
}

/** As forms encode a value, but for "@" and "/", which stay. */
function URLEncode(strValue: string): string {
  const encoded = new URLSearchParams([['', strValue]]).toString().slice(1);
  return encoded.replace(/%40/g, '@').replace(/%2F/g, '/');
}
