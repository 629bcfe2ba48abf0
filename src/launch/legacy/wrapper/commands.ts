/** What the plug-in asks for. Each command has its arguments in one text. */

var g_strDelim = '|~|';
/** Parts the items of a list inside one argument. */
var g_strInteractionDelim = '|#|';

/**
 * The fields come from splitting the arguments at g_strDelim. An empty text still gives one field,
 * the empty string, so a handler called from onZubbEvent never gets an empty list.
 */
type Command = (aryFields: string[]) => void;

/**
 * Functions named directly here must exist when this script runs. ExecuteScript and
 * TinCanConfigError stand inside arrows, so a host page without them fails only at that command,
 * where Attempt reports it.
 */
var COMMANDS = new Map<string, Command>([
  ['ZUBB_UpdateViewStatus', UpdateViewStatus],
  ['ZUBB_UpdateStatus', UpdateStatus],
  ['ZUBB_StoreQuestionResult', StoreQuestionResult],
  ['ZUBB_UpdateQuizResults', UpdateQuizResults],
  [
    'ZUBB_PrintResults',
    (aryFields) => {
      StorePrintOptions(aryFields);
      // Gets no fields itself, so the options have to be stored before it.
      PrintResults();
    },
  ],
  [
    'ZUBB_EmailResults',
    ([strScore, strPassing, strPassFail, strReview, strAddress = '', strMain = '', strIds = '']) =>
      EmailResults(
        strScore === 'true',
        strPassing === 'true',
        strPassFail === 'true',
        strReview === 'true',
        strAddress,
        strMain,
        strIds.split(','),
      ),
  ],
  ['ZUBB_MailTo', WithTexts(1, MailTo)],
  ['ZUBB_UpdateWebObjects', (aryFields) => UpdateWebObjects(...ReadNumbers(aryFields, 2))],
  [
    'ZUBB_UpdateWebObjectPosition',
    ([strId = '', ...aryFields]) => UpdateWebObjectPosition(strId, ...ReadNumbers(aryFields, 4)),
  ],
  [
    'ZUBB_OpenWebObject',
    ([strId = '', strUrl = '', ...aryFields]) =>
      OpenWebObject(strId, strUrl, ...ReadNumbers(aryFields, 6)),
  ],
  ['ZUBB_CloseWebObject', WithTexts(1, CloseWebObject)],
  ['ZUBB_CloseAllWebObjects', WithTexts(1, CloseAllWebObjects)],
  ['ZUBB_RestoreWebObjects', RestoreWebObjects],
  ['ZUBB_SetWebObjectZIndex', WithTexts(2, SetWebObjectZIndex)],
  ['ZUBB_OpenUrl', WithTexts(12, OpenUrl)],
  ['ZUBB_OpenSwf', WithTexts(3, OpenSwfWindow)],
  ['ZUBB_OpenVideo', WithTexts(17, OpenVideo)],
  ['ZUBB_ResizeSwf', (aryFields) => ResizeSwf(...ReadNumbers(aryFields, 2))],
  ['ZUBB_ExecuteJavascript', ([strId = '']) => ExecuteScript(strId)],
  ['ZUBB_ClosePlayer', ClosePlayer],
  ['ZUBB_RestoreFocus', SetPlayerFocus],
  ['ZUBB_TincanConfigError', () => TinCanConfigError()],
]);

/** Called by the plug-in. The glues hear of every command, also of those unknown here. */
function onZubbEvent(command: unknown, args?: unknown): void {
  const strCommand = String(command);
  // Undoes escape(), whose "%u2713" form decodeURIComponent would reject. Missing or null
  // arguments become an empty text.
  const strArgs = unescape(String(args ?? ''));
  const Run = COMMANDS.get(strCommand);
  // Each receiver has its own Attempt, so a failing handler does not silence the glues. The
  // handler goes first because the LMS glue reads a status from g_oContentResults, not from these
  // arguments.
  if (Run) Attempt(strCommand, () => Run(strArgs.split(g_strDelim)));
  if (g_bLMS) Attempt(strCommand, () => lms_DoFSCommand(strCommand, strArgs));
  if (g_bZelSupport) Attempt(strCommand, () => ZEL_DoFSCommand(strCommand, strArgs));
}

/**
 * Builds a tuple type by recursion: Repeated<string, 3> is [string, string, string]. Count must be
 * a literal number, since a plain number matches at once and gives the empty tuple.
 */
type Repeated<Field, Count extends number, List extends Field[] = []> = List['length'] extends Count
  ? List
  : Repeated<Field, Count, [...List, Field]>;

/** Missing fields are empty, surplus ones are left out. */
function WithTexts<Count extends number>(
  nCount: Count,
  Run: (...aryTexts: Repeated<string, Count>) => void,
): Command {
  return (aryFields) => {
    // With a count of 3, ["a"] becomes ["a", "", ""].
    const aryTexts = Array.from({ length: nCount }, (_, nPlace) => aryFields[nPlace] ?? '');
    Run(...(aryTexts as Repeated<string, Count>));
  };
}

/** Whole numbers from the start of each field; 0 where there is none. */
function ReadNumbers<Count extends number>(
  aryFields: string[],
  nCount: Count,
): Repeated<number, Count> {
  // "12.7px" gives 12 and "-5" gives -5. An empty or wordy field gives NaN, which becomes 0.
  const Read = (_: unknown, nPlace: number) => Number.parseInt(aryFields[nPlace] ?? '', 10) || 0;
  return Array.from({ length: nCount }, Read) as Repeated<number, Count>;
}
