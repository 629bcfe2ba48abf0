/**
 * Reads the LMS's answer to GETPARAM into the learner's record. A value that makes no sense is
 * noted as an error and never stops the start: what it should have set keeps its old value.
 */

/** Names already met, headings included: only the first line of a name counts. */
var aryAICCFoundItems: string[] = [];

/**
 * An item without a third part is stored as text and nothing more. `translate` runs after that and
 * may overwrite the same variable, as it does for the version and the mastery score.
 */
type AICCItem = [
  name: string,
  /** Keeps the value as it was sent. */
  variable: AICCTextVariable,
  /** Takes its meaning. */
  translate?: (strValue: string) => void,
];

/**
 * `AICC_TakeItem` writes these as properties of `window`, so each must be a global declared with
 * `var`. One declared with `let` or `const` would not be reached that way.
 */
type AICCTextVariable =
  | 'AICC_LMS_Version'
  | 'AICC_Student_ID'
  | 'AICC_Student_Name'
  | 'AICC_Lesson_Location'
  | 'AICC_Score'
  | 'AICC_Credit'
  | 'AICC_Lesson_Status'
  | 'AICC_Time'
  | 'AICC_Mastery_Score'
  | 'AICC_Lesson_Mode'
  | 'AICC_Max_Time_Allowed'
  | 'AICC_Time_Limit_Action'
  | 'AICC_Audio'
  | 'AICC_Speed'
  | 'AICC_Language'
  | 'AICC_Text'
  | 'AICC_CourseID'
  | 'AICC_Launch_Data'
  | 'AICC_Data_Chunk'
  | 'AICC_Comments'
  | 'AICC_Objectives';

/** Values of one line, recognised in whatever group they stand. */
var AICC_GETPARAM_LINES: AICCItem[] = [
  ['version', 'AICC_LMS_Version', AICC_TranslateVersion],
  ['student_id', 'AICC_Student_ID'],
  ['student_name', 'AICC_Student_Name'],
  ['lesson_location', 'AICC_Lesson_Location'],
  ['score', 'AICC_Score', AICC_SeperateScoreValues],
  ['credit', 'AICC_Credit', AICC_TranslateCredit],
  ['lesson_status', 'AICC_Lesson_Status', AICC_TranslateLessonStatus],
  ['time', 'AICC_Time', AICC_TranslateTimeToMilliseconds],
  ['mastery_score', 'AICC_Mastery_Score', AICC_ValidateMasteryScore],
  ['lesson_mode', 'AICC_Lesson_Mode', AICC_TranslateLessonMode],
  ['max_time_allowed', 'AICC_Max_Time_Allowed', AICC_TranslateMaxTimeToMilliseconds],
  ['time_limit_action', 'AICC_Time_Limit_Action', AICC_TranslateTimeLimitAction],
  ['audio', 'AICC_Audio', AICC_TranslateAudio],
  ['speed', 'AICC_Speed', AICC_TranslateSpeed],
  ['language', 'AICC_Language'],
  ['text', 'AICC_Text', AICC_TranslateTextPreference],
  ['course_id', 'AICC_CourseID'],
];

/** Values that run over all lines up to the next group heading. */
var AICC_GETPARAM_BLOCKS: AICCItem[] = [
  ['core_vendor', 'AICC_Launch_Data'],
  ['core_lesson', 'AICC_Data_Chunk'],
  ['comments', 'AICC_Comments'],
  ['objectives_status', 'AICC_Objectives', AICC_FormatObjectives],
];

/**
 * Each line is tried as a single value and then as the heading of a block. Other headings, such as
 * [Core], match neither, and the lines below them are read one by one. The list of names met
 * outlives the call, so a second answer can only add names that the first did not settle.
 */
function ParseGetParamData(strLMSResult: string): true {
  WriteToDebug('In ParseGetParamData');
  const lines = strLMSResult.split('\n');
  for (let index = 0; index < lines.length; index++) {
    // Splitting at the line feed leaves the carriage return on one side or the other, depending on
    // the order in which the LMS sends the two.
    const line = (lines[index] ?? '').replace(/^\r/, '').replace(/\r$/, '');
    if (line === '' || line.startsWith(';')) continue;

    // Lower case here is what lets the tables and the list of names met be compared directly.
    const name = GetNameFromAICCLine(line).toLowerCase();
    if (aryAICCFoundItems.includes(name)) continue;

    const item = AICC_GETPARAM_LINES.find(([itemName]) => itemName === name);
    if (item) AICC_TakeItem(item, GetValueFromAICCLine(line));

    const block = AICC_GETPARAM_BLOCKS.find(([blockName]) => blockName === name);
    if (block) {
      // The raw lines are kept apart from the filtered ones because their number is needed below.
      const blockLines = AICC_ReadBlock(lines.slice(index + 1));
      const content = blockLines.filter((blockLine) => !blockLine.startsWith(';'));
      // The lines still end in their own carriage returns, so joining with a line feed restores
      // the breaks as sent. Only the end is trimmed: spaces and empty lines at the start may
      // belong to the course's text.
      const strContent = content.join('\n').trimEnd();
      AICC_TakeItem(block, strContent);
      // Skips the remarks too, as they were part of the block. Without this jump, a line like
      // "score=5" inside the course's text would be read as the learner's score. The loop's own
      // step then lands on the next heading.
      index += blockLines.length;
      // Some LMSs send a group twice, the first time without its content.
      if (strContent === '') continue;
    }
    aryAICCFoundItems.push(name);
  }
  return true;
}

/** For the log: a record without the course's own text. */
function HideLessonText(strRecord: string): string {
  // The text handed over begins with the line break after the heading. Trimming takes that away,
  // so one is put back.
  return ReplaceLessonText(strRecord, (strText) => `\n${DescribeResumeText(strText.trim())}`);
}

/** The course's own text: all that stands between its heading and the next. */
function ReplaceLessonText(strRecord: string, replace: (strText: string) => string): string {
  // From "[Core_Lesson]", "place" and "[Core]" on three lines, `replace` gets the first line break
  // and "place"; the break before "[Core]" stays outside. The look-ahead recognises a heading just
  // as `IsGroupIdentifier` does, and the two must agree, or the log would show text that the
  // parser takes for the course's own. Since the replacement is a function, a dollar sign in its
  // result has no special meaning.
  return strRecord.replace(
    /^(\s*\[core_lesson\][^\r\n]*)((?:[\r\n]+(?!\s*\[\w+\])[^\r\n]*)*)/gim,
    (_, strHeading: string, strText: string) => strHeading + replace(strText),
  );
}

/** The lines up to the next group heading. */
function AICC_ReadBlock(aryLines: string[]): string[] {
  // The last group has no heading after it and runs to the end of the answer.
  const end = aryLines.findIndex(IsGroupIdentifier);
  return end < 0 ? aryLines : aryLines.slice(0, end);
}

function AICC_TakeItem([name, variable, translate]: AICCItem, strValue: string): void {
  // The course's own text goes into the log only as a description.
  const strShown = variable === 'AICC_Data_Chunk' ? DescribeResumeText(strValue) : strValue;
  WriteToDebug(`In ParseGetParamData - ${name}=${strShown}`);
  // The text must be stored before it is translated: in the other order it would overwrite the
  // number that a translator puts into the same variable.
  (window as Record<AICCTextVariable, unknown>)[variable] = strValue;
  translate?.(strValue);
}

/** A value's name, or a heading's; the empty text for any other line. */
function GetNameFromAICCLine(strLine: string): string {
  // The equals sign is looked for before the bracket, so "aicc_data=[Core]" yields "aicc_data" and
  // a bracket inside a value does no harm.
  const equals = strLine.indexOf('=');
  if (equals >= 0) return strLine.slice(0, equals).trim();
  return strLine.includes('[') ? strLine.replace(/[[\]|]/g, '').trim() : '';
}

function GetValueFromAICCLine(strLine: string): string {
  // Cuts at the first equals sign: "Lesson_Location=slide=5" gives "slide=5". `AICC_SetErrorInfo`
  // reads the lines of a refusal with it too.
  const equals = strLine.indexOf('=');
  return equals < 0 ? '' : strLine.slice(equals + 1).trim();
}

/** The "1" of "J_ID.1". */
function GetIndexFromAICCName(strLineName: string): string {
  // A name without a period gives the empty text, which `AICC_FormatObjectives` turns into NaN and
  // passes over.
  const period = strLineName.indexOf('.');
  return period < 0 ? '' : strLineName.slice(period + 1).trim();
}

/**
 * Only word characters may stand between the brackets, so a line of text like "[see page 2]" does
 * not end a block. What follows the closing bracket doesn't matter, a carriage return included.
 */
function IsGroupIdentifier(strLine: string): boolean {
  return /^\s*\[\w+\]/.test(strLine);
}

function AICC_TranslateVersion(strVersion: string): void {
  // A version that is no number becomes 0, without an error.
  AICC_LMS_Version = Number.parseFloat(strVersion) || 0;
}

/**
 * "85.5,100,0" sets all three. A maximum or minimum that is left out keeps its old value, but an
 * empty raw score is stored as the empty text and noted as an error.
 */
function AICC_SeperateScoreValues(strScore: string): void {
  const [raw = '', max, min] = strScore.split(',');
  AICC_fltScoreRaw = AICC_ReadDecimal(raw, 'score');
  if (max !== undefined) AICC_fltScoreMax = AICC_ReadDecimal(max, 'max score');
  if (min !== undefined) AICC_fltScoreMin = AICC_ReadDecimal(min, 'min score');
}

/**
 * Replaces the text that `AICC_TakeItem` has just put into the same variable.
 */
function AICC_ValidateMasteryScore(strScore: string): void {
  AICC_Mastery_Score = AICC_ReadDecimal(strScore, 'mastery score');
}

/** The number, or the text itself when it is none. */
function AICC_ReadDecimal(strValue: string, strWhat: string): AICCScore {
  if (IsValidDecimal(strValue)) return Number.parseFloat(strValue);
  AICC_SetError(AICC_ERROR_INVALID_DECIMAL, `${strWhat} is not a valid decimal`);
  return strValue;
}

function AICC_TranslateCredit(strCredit: string): void {
  // One letter decides, so "credit", "C" and "no" all work. Any other leaves `AICC_blnCredit` as
  // it was.
  const letter = strCredit.charAt(0).toLowerCase();
  if (letter === 'c') AICC_blnCredit = true;
  else if (letter === 'n') AICC_blnCredit = false;
  else AICC_SetError(AICC_ERROR_INVALID_CREDIT, 'credit value from LMS is not a valid');
}

/** The status, and after a comma how the learner enters the lesson: "incomplete,resume". */
function AICC_TranslateLessonStatus(strStatus: string): void {
  // An empty status has no first letter. It is noted as an error and counts as not attempted.
  AICC_Status = AICC_ConvertAICCStatusIntoLocalStatus(strStatus.charAt(0).toLowerCase());

  // Below 1 means no comma, or one with no status before it; in both cases the entry stays as it
  // is.
  const comma = strStatus.indexOf(',');
  if (comma < 1) return;
  // Takes the very next character without trimming, so a space after the comma is an invalid
  // entry.
  const entry = strStatus.charAt(comma + 1).toLowerCase();
  if (entry === 'a') AICC_Entry = ENTRY_FIRST_TIME;
  else if (entry === 'r') AICC_Entry = ENTRY_RESUME;
  else AICC_SetError(AICC_ERROR_INVALID_ENTRY, 'Invalid lesson status received from LMS');
}

/** Statuses travel as words, of which the first letter counts, or as that letter alone. */
var AICC_STATUS_LETTERS: Record<string, number> = {
  p: LESSON_STATUS_PASSED,
  c: LESSON_STATUS_COMPLETED,
  f: LESSON_STATUS_FAILED,
  i: LESSON_STATUS_INCOMPLETE,
  b: LESSON_STATUS_BROWSED,
  n: LESSON_STATUS_NOT_ATTEMPTED,
};

/**
 * Also serves the objectives. It returns a status even for an unknown letter, so callers needn't
 * check, but they can't tell that case from a real "n" by the result.
 */
function AICC_ConvertAICCStatusIntoLocalStatus(strLetter: string): number {
  const intStatus = AICC_STATUS_LETTERS[strLetter];
  if (intStatus !== undefined) return intStatus;
  AICC_SetError(AICC_ERROR_INVALID_STATUS, 'Invalid status');
  return LESSON_STATUS_NOT_ATTEMPTED;
}

function AICC_TranslateLessonMode(strMode: string): void {
  const letter = strMode.charAt(0).toLowerCase();
  if (letter === 'b') AICC_strLessonMode = MODE_BROWSE;
  else if (letter === 'n') AICC_strLessonMode = MODE_NORMAL;
  else if (letter === 'r') {
    AICC_strLessonMode = MODE_REVIEW;
    // The mode is set in any case, the lock only where the course's setting asks for it. Once set,
    // the flag keeps `AICC_SendRecord` from sending anything, and nothing here takes it back.
    if (REVIEW_MODE_IS_READ_ONLY === true) blnReviewModeSoReadOnly = true;
  } else {
    AICC_SetError(AICC_ERROR_INVALID_LESSON_MODE, 'lesson_mode value from LMS is not a valid');
  }
}

function AICC_TranslateTimeToMilliseconds(strTime: string): void {
  // The present value goes in as the fallback, so an unreadable time changes nothing.
  AICC_intPreviouslyAccumulatedMilliseconds = AICC_ReadTimeSpan(
    strTime,
    'previously accumulated time',
    AICC_intPreviouslyAccumulatedMilliseconds,
  );
}

function AICC_TranslateMaxTimeToMilliseconds(strTime: string): void {
  AICC_intMaxTimeAllowedMilliseconds = AICC_ReadTimeSpan(
    strTime,
    'max time allowed',
    AICC_intMaxTimeAllowedMilliseconds,
  );
}

function AICC_ReadTimeSpan(strTime: string, strWhat: string, intOtherwise: number): number {
  if (IsValidCMITimeSpan(strTime)) return ConvertCMITimeSpanToMS(strTime);
  const description = `Invalid timespan (${strWhat}) received from LMS`;
  AICC_SetError(AICC_ERROR_INVALID_TIMESPAN, description);
  return intOtherwise;
}

/** Two of exit, continue, message and no message. Even a wrong pair sets what it can. */
function AICC_TranslateTimeLimitAction(strAction: string): void {
  // "exit,message" becomes e and m, in whichever order they come. "No message" counts by its n.
  const letters = strAction.split(',').map((part) => part.charAt(0).toLowerCase());
  const isPair = letters.length === 2;
  // Catches a wrong number of parts, the same letter twice and unknown letters. It only reports;
  // the lines below still apply what a pair contains.
  if (!isPair || letters[0] === letters[1] || letters.some((letter) => !/[ecmn]/.test(letter))) {
    const description = 'Invalid time limit action received from LMS';
    AICC_SetError(AICC_ERROR_INVALID_TIME_LIMIT_ACTION, description);
  }
  if (!isPair) return;
  if (letters.includes('e')) AICC_blnExitOnTimeout = true;
  // The order of these four tests settles contradictions, which are not reported: "exit,continue"
  // ends as continue, and "message,no message" as message.
  if (letters.includes('c')) AICC_blnExitOnTimeout = false;
  if (letters.includes('n')) AICC_blnShowMessageOnTimeout = false;
  if (letters.includes('m')) AICC_blnShowMessageOnTimeout = true;
}

function AICC_TranslateAudio(strAudio: string): void {
  // An empty value gives NaN and is reported like one above 100.
  const volume = Number.parseInt(strAudio, 10);
  if (Number.isNaN(volume) || volume > 100) {
    const description = 'Invalid audio preference received from LMS';
    AICC_SetError(AICC_ERROR_INVALID_PREFERENCE, description);
  } else if (volume > 0) {
    AICC_AudioPlayPreference = PREFERENCE_ON;
    AICC_intAudioVolume = volume;
  } else {
    // Any negative number means off. The volume keeps its value here, ready for when sound is
    // switched on.
    AICC_AudioPlayPreference = volume === 0 ? PREFERENCE_DEFAULT : PREFERENCE_OFF;
  }
}

/** From -100, the slowest, to 100, the fastest. */
function AICC_TranslateSpeed(strSpeed: string): void {
  // Text that is no integer becomes NaN, which fails both comparisons below and so shares the
  // error path with numbers out of range.
  const speed = ValidInteger(strSpeed) ? Number.parseInt(strSpeed, 10) : Number.NaN;
  if (speed >= -100 && speed <= 100) {
    AICC_Speed = speed;
    // Maps the range onto 0 to 100: -100 gives 0, 0 gives 50, and 1 gives 50.5, which is cut to
    // 50.
    AICC_intPercentOfMaxSpeed = Math.trunc((speed + 100) / 2);
    return;
  }
  const reason = Number.isNaN(speed) ? 'not an integer' : 'out of range';
  const description = `Invalid speed preference received from LMS - ${reason}`;
  AICC_SetError(AICC_ERROR_INVALID_SPEED, description);
}

function AICC_TranslateTextPreference(strPreference: string): void {
  // `Number` turns the empty text into 0, so an empty preference means the default. Text with
  // anything after the digits gives NaN and is reported.
  const preference = Number(strPreference);
  if (preference === -1) AICC_TextPreference = PREFERENCE_OFF;
  else if (preference === 0) AICC_TextPreference = PREFERENCE_DEFAULT;
  else if (preference === 1) AICC_TextPreference = PREFERENCE_ON;
  else {
    const description = 'Invalid Text Preference received from LMS';
    AICC_SetError(AICC_ERROR_INVALID_PREFERENCE, description);
  }
}

/** Lines such as "J_ID.1=intro", "J_Score.1=80" and "J_Status.1=P", in any order. */
function AICC_FormatObjectives(strObjectives: string): void {
  // All but the last line still end in a carriage return, which the helpers trim off.
  for (const line of strObjectives.split('\n')) {
    const name = GetNameFromAICCLine(line);
    const index = Number.parseInt(GetIndexFromAICCName(name), 10);
    // Written this way round because NaN fails every comparison: `index < 0` would let it through.
    if (!(index >= 0)) continue;

    // Lines with the same number fill one entry, whichever comes first. Numbers that the LMS
    // leaves out remain holes in the array, and an entry whose ID never came keeps undefined
    // there.
    const objective: AICCObjective = AICC_aryObjectivesRead[index] ?? [undefined, '', ''];
    AICC_aryObjectivesRead[index] = objective;
    const value = GetValueFromAICCLine(line);
    // Four letters are enough to tell "J_Score" from "J_Status". A line of another name sets
    // nothing, though its entry exists by now.
    switch (name.slice(0, 4).toLowerCase()) {
      case 'j_id':
        objective[AICC_OBJ_ARRAY_ID] = value;
        break;
      case 'j_sc':
        objective[AICC_OBJ_ARRAY_SCORE] = AICC_ExtractSingleScoreFromObjective(value);
        break;
      case 'j_st':
        objective[AICC_OBJ_ARRAY_STATUS] = AICC_ConvertAICCStatusIntoLocalStatus(
          value.charAt(0).toLowerCase(),
        );
    }
  }
}

/** The first raw score of "80,100,0;70". */
function AICC_ExtractSingleScoreFromObjective(strScore: string): string {
  // Cuts at the first comma or semicolon, so "80;70" gives "80" as well. The score stays text and
  // is not checked for being a number.
  return strScore.replace(/[;,].*/, '');
}
