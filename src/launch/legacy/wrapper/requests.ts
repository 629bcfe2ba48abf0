/**
 * Sends the plug-in's xAPI requests, one at a time and in order. When one fails, the learner says
 * whether to try again; once they have refused, the rest waits until the page goes.
 */

interface TinCanRequest {
  MessageType: number;
  Method: string;
  Data: string;
  Url: string;
  Headers: { name: string; value: string }[];
}

var TYPE_RESUME_SAVE = 1;
var TYPE_RESUME_RESTORE = 2;
var TYPE_TRACKING = 3;

var g_bWaitingTinCanResponse = false;
var g_arrTinCanMsgQueue: TinCanRequest[] = [];
/** The one under way, which a retry sends again. */
var g_oCurrentRequest: TinCanRequest | null = null;
/** New requests only join the queue. */
var g_bStopPosting = false;
/** The learner has given up; the host page may ask. */
var g_bFatalError = false;

/** All requests that may outlive the page share these 64 KiB. */
var g_nLastWordsBytesLeft = 65536;

var NOT_CONNECTED =
  'Unable to connect to server.  Please verify that you are connected to the internet. Retry?';

function GetTinCanData(): string {
  return DecodePercent(g_strQuery);
}

function SendTinCanStatement(
  nMessageType: number,
  strMethod: string,
  strData: string,
  strUrl: string,
  arrHeaders: TinCanRequest['Headers'] | null,
): void {
  SendRequest({
    MessageType: Number(nMessageType),
    Method: strMethod,
    Data: unescape(strData ?? ''),
    Url: strUrl,
    Headers: arrHeaders ?? [],
  });
}

/** Passes a statement to the app that embeds the course. */
function SendBrennStatement(strStatement: string): void {
  if (!g_oInterfaceObject?.isBrenn || !g_oInterfaceObject.LmsUpdate) return;
  Attempt('SendBrennStatement', () => g_oInterfaceObject?.LmsUpdate?.(JSON.parse(strStatement)));
}

function SendRequest(request: TinCanRequest): void {
  if (g_bWaitingTinCanResponse || g_bStopPosting) g_arrTinCanMsgQueue.push(request);
  else PostAsyncRequest(request);
}

function PostAsyncRequest(request: TinCanRequest): void {
  g_oCurrentRequest = request;
  g_bWaitingTinCanResponse = true;
  let answer: Promise<Response>;
  try {
    answer = Post(request);
  } catch (error) {
    console.warn(`The request to ${request.Url} cannot be sent:`, error);
    if (AskToRetry(NOT_CONNECTED)) PostAsyncRequest(request);
    else CallPlugIn('FatalTinCanError', 0);
    return;
  }
  answer
    .then(async (response) => ({ nStatus: response.status, strText: await response.text() }))
    // No answer, or half of one.
    .catch(() => ({ nStatus: 0, strText: '' }))
    .then(({ nStatus, strText }) => {
      if (nStatus > 0 && nStatus < 400) OnSendComplete(strText);
      else OnSendError(nStatus);
    });
}

/** Fails at once when the request is none: a broken address, or a header that cannot be. */
function Post({ Method, Data, Url, Headers: aryHeaders }: TinCanRequest): Promise<Response> {
  const bHasBody = !/^(get|head)$/i.test(Method);
  const nBytes = bHasBody ? new Blob([Data]).size : 0;
  const keepalive = nBytes <= g_nLastWordsBytesLeft;
  const request = new Request(Url, {
    method: Method,
    headers: aryHeaders.map(({ name, value }): [string, string] => [name, value]),
    body: bHasBody ? Data : null,
    keepalive,
  });
  if (!keepalive) return fetch(request);
  g_nLastWordsBytesLeft -= nBytes;
  return fetch(request).finally(() => {
    g_nLastWordsBytesLeft += nBytes;
  });
}

function OnSendComplete(strAnswer: string): void {
  if (g_oCurrentRequest?.MessageType === TYPE_RESUME_RESTORE)
    CallPlugIn('SetTinCanResume', strAnswer);
  SendNext();
}

/** A course that cannot be resumed starts anew; nobody is asked. */
function OnSendError(nStatus: number): void {
  const request = g_oCurrentRequest;
  if (request?.MessageType === TYPE_RESUME_RESTORE) {
    CallPlugIn('SetTinCanResume', '');
    SendNext();
    return;
  }
  // A page that goes cannot ask.
  if (!request || g_bCloseExecuted) return;
  if (AskToRetry(`${NOT_CONNECTED} `)) PostAsyncRequest(request);
  else if (nStatus !== 0) CallPlugIn('FatalTinCanError', nStatus);
}

function AskToRetry(strQuestion: string): boolean {
  if (confirm(strQuestion)) return true;
  g_bStopPosting = true;
  g_bFatalError = true;
  return false;
}

function SendNext(): void {
  g_bWaitingTinCanResponse = false;
  g_oCurrentRequest = null;
  if (g_bStopPosting) return;
  const next = g_arrTinCanMsgQueue.shift();
  if (next) SendRequest(next);
}

/** Sends what still waits, as the page goes. The request under way outlives the page by itself. */
function CheckTinCanComplete(): void {
  g_bStopPosting = true;
  for (const request of g_arrTinCanMsgQueue.splice(0)) {
    Attempt('The last request', () => void Post(request).catch(() => {}));
  }
}
