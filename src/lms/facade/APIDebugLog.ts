/**
 * The log of all that passes between course and LMS. Support asks the learner to open it in the
 * debug window.
 */

var aryDebug: string[] = [];
var winDebug: Window | null = null;

/**
 * They give access to the learner's record. An encoded "&" ends one only within an address that is
 * encoded itself: elsewhere it is a part of the secret.
 */
var SECRETS_IN_LOG = /(AICC_SID|auth)(?:(=).*?(?=&|#|$)|(%3D).*?(?=&|#|%26|$))/gim;

/** Authors' scripts write here, too, and not only texts. */
function WriteToDebug(strInfo: unknown): void {
  if (!blnDebug) return;
  const strSafe = String(strInfo).replace(SECRETS_IN_LOG, '$1$2$3***');
  const strLine = `${aryDebug.length}:${new Date()} - ${strSafe}`;
  aryDebug.push(strLine);
  GetDebugPage()?.append(`${strLine}\n`);
}

/** The learner's place and answers are long, and nobody else's business. */
function DescribeResumeText(value: unknown): string {
  return `(${String(value).length} characters)`;
}

function ShowDebugWindow(): void {
  winDebug?.close();
  const strFeatures = 'width=600,height=300,resizable,scrollbars';
  winDebug = window.open('lms/blank.html', 'Debug', strFeatures);
  if (!winDebug) {
    alert('Debug window could not be opened, popup blocker in place?');
    return;
  }
  RenderDebugLog();
  // The page that loads now takes the place of the one just written.
  winDebug.addEventListener('load', RenderDebugLog);
  winDebug.focus();
}

function RenderDebugLog(): void {
  const page = GetDebugPage();
  if (!page) return;
  page.style.whiteSpace = 'pre-wrap';
  page.textContent = aryDebug.map((strLine) => `${strLine}\n`).join('');
}

function GetDebugPage(): HTMLElement | null {
  if (!winDebug || winDebug.closed) return null;
  try {
    return winDebug.document.body;
  } catch {
    // The learner went on to another site in it.
    return null;
  }
}

function DisplayError(strMessage: string): void {
  WriteToDebug(`In DisplayError, strMessage=${strMessage}`);
  const blnShowDebug = confirm(
    `An error has occured:\n\n${strMessage}\n\n` +
      "Press 'OK' to view debug information to send to technical support.",
  );
  if (blnShowDebug) ShowDebugWindow();
}
