/** Writes the learner's record and the journal of interactions as the LMS wants to read them. */

var AICC_LINE_END = '\r\n';

var AICC_INTERACTIONS_COLUMNS = [
  'course_id',
  'student_id',
  'lesson_id',
  'date',
  'time',
  'interaction_id',
  'objective_id',
  'type_interaction',
  'correct_response',
  'student_response',
  'result',
  'weighting',
  'latency',
];

var AICC_RESULT_CORRECT = 'C';
var AICC_RESULT_WRONG = 'W';
var AICC_RESULT_UNANTICIPATED = 'U';
var AICC_RESULT_NEUTRAL = 'N';

var AICC_RESULTS = new Map<unknown, string>([
  [true, AICC_RESULT_CORRECT],
  [1, AICC_RESULT_CORRECT],
  [INTERACTION_RESULT_CORRECT, AICC_RESULT_CORRECT],
  [false, AICC_RESULT_WRONG],
  ['false', AICC_RESULT_WRONG],
  [INTERACTION_RESULT_WRONG, AICC_RESULT_WRONG],
  [INTERACTION_RESULT_UNANTICIPATED, AICC_RESULT_UNANTICIPATED],
  [INTERACTION_RESULT_NEUTRAL, AICC_RESULT_NEUTRAL],
]);

/** The body of PUTPARAM. */
function FormAICCPostData(): string {
  AICC_Lesson_Status = AICC_TranslateLessonStatusToAICC(AICC_GetStatusToReport());
  if (!AICC_IsPreview()) AICC_Score = AICC_TranslateScoreToAICC();
  const strPostData = [
    '[Core]',
    `Lesson_Location=${AICC_Lesson_Location}`,
    `Lesson_Status=${AICC_Lesson_Status}`,
    `Score=${AICC_Score}`,
    `Time=${AICC_TranslateTimeToAICC()}`,
    '[Comments]',
    AICC_TranslateCommentsToAICC(),
    '[Objectives_Status]',
    AICC_TranslateObjectivesToAICC(),
    '[Student_Preferences]',
    `Audio=${AICC_TranslateAudioToAICC()}`,
    `Language=${AICC_Language}`,
    `Speed=${AICC_TranslateSpeedToAICC()}`,
    `Text=${AICC_TranslateTextToAICC()}`,
    '[Core_Lesson]',
    AICC_TranslateDataToAICC(),
  ].join(AICC_LINE_END);
  WriteToDebug(`In FormAICCPostData - ${HideLessonText(strPostData)}`);
  return strPostData;
}

/** Who has only looked at the course has yet to begin it. */
function AICC_GetStatusToReport(): number {
  if (AICC_IsPreview() && AICC_Status === LESSON_STATUS_NOT_ATTEMPTED) return LESSON_STATUS_BROWSED;
  const blnBeginsNow = AICC_strLessonMode === MODE_NORMAL && AICC_Status === LESSON_STATUS_BROWSED;
  return blnBeginsNow ? LESSON_STATUS_INCOMPLETE : AICC_Status;
}

function AICC_TranslateLessonStatusToAICC(intStatus: number): string {
  return (WordFor(intStatus, AICC_STATUS_LETTERS) ?? 'n').toUpperCase();
}

function AICC_TranslateScoreToAICC(): string {
  return AICC_FormatScore(AICC_fltScoreRaw, AICC_fltScoreMax, AICC_fltScoreMin);
}

/** Before version 3 a score is one whole number; from then on its limits may follow. */
function AICC_FormatScore(raw: AICCScore, max: AICCScore, min: AICCScore): string {
  if (raw === '') return '';
  if (Number(AICC_LMS_Version) < 3) return String(typeof raw === 'number' ? Math.trunc(raw) : raw);
  const hasLimits = max !== '' || min !== '';
  return hasLimits && AICC_ReportsScoreLimits() ? `${raw},${max},${min}` : String(raw);
}

/** Settings files of older packages lack this setting, and their LMSs get the limits. */
function AICC_ReportsScoreLimits(): boolean {
  return typeof AICC_REPORT_MIN_MAX_SCORE === 'undefined' || AICC_REPORT_MIN_MAX_SCORE === true;
}

function AICC_TranslateTimeToAICC(): string {
  return ConvertMilliSecondsToSCORMTime(AICC_intSessionTimeMilliseconds, false);
}

/** All comments of the session on one line, each between its markers. */
function AICC_TranslateCommentsToAICC(): string {
  return AICC_aryCommentsFromLearner.map(
    (comment, index) => `<${index + 1}>${OnOneLine(comment)}<e.${index + 1}>`,
  ).join('');
}

/** The objectives set in this session, numbered anew. */
function AICC_TranslateObjectivesToAICC(): string {
  const lines = AICC_aryObjectivesWrite.flatMap(([id, score, status], index) => [
    `J_ID.${index + 1}=${id}`,
    ...(score === '' ? [] : [`J_Score.${index + 1}=${score}`]),
    ...(status === '' ? [] : [`J_Status.${index + 1}=${AICC_TranslateLessonStatusToAICC(status)}`]),
  ]);
  return lines.map((line) => line + AICC_LINE_END).join('');
}

function AICC_TranslateAudioToAICC(): number {
  if (AICC_AudioPlayPreference === PREFERENCE_OFF) return -1;
  return AICC_AudioPlayPreference === PREFERENCE_ON ? AICC_intAudioVolume : 0;
}

function AICC_TranslateSpeedToAICC(): number {
  return AICC_intPercentOfMaxSpeed * 2 - 100;
}

function AICC_TranslateTextToAICC(): number {
  if (AICC_TextPreference === PREFERENCE_OFF) return -1;
  return AICC_TextPreference === PREFERENCE_ON ? 1 : 0;
}

/**
 * An answer that the learner has typed may hold a line that would end the group, or count as a comment.
 * It joins the line before. The text keeps its length, or the course would take it for damaged.
 */
function AICC_TranslateDataToAICC(): string {
  return AICC_Data_Chunk.replace(/\n(?=;|\s*\[\w+\])/g, ' ');
}

/**
 * The body of PUTINTERACTIONS: a table of comma-separated values with a heading. The LMS reads line by
 * line, so a line break inside a value would end it.
 */
function FormAICCInteractionsData(): string {
  return [AICC_INTERACTIONS_COLUMNS, ...AICC_aryInteractions.map(AICC_FormInteractionColumns)]
    .map((columns) => columns.map((column) => `"${OnOneLine(column).replace(/"/g, '')}"`))
    .map((columns) => columns.join(',') + AICC_LINE_END)
    .join('');
}

function AICC_FormInteractionColumns(aryInteraction: AICCInteraction): unknown[] {
  const [response, correctResponse] = blnUseLongInteractionResultValues
    ? [AICC_INTERACTIONS_RESPONSE_LONG, AICC_INTERACTIONS_CORRECT_RESPONSE_LONG]
    : [AICC_INTERACTIONS_RESPONSE, AICC_INTERACTIONS_CORRECT_RESPONSE];
  const latency = aryInteraction[AICC_INTERACTIONS_LATENCY];
  return [
    AICC_CourseID,
    AICC_Student_ID,
    AICC_LESSON_ID,
    ConvertDateToCMIDate(aryInteraction[AICC_INTERACTIONS_TIME_STAMP]),
    ConvertDateToCMITime(aryInteraction[AICC_INTERACTIONS_TIME_STAMP]),
    aryInteraction[AICC_INTERACTIONS_ID],
    '',
    aryInteraction[AICC_INTERACTIONS_TYPE],
    aryInteraction[correctResponse],
    aryInteraction[response],
    AICC_RESULTS.get(aryInteraction[AICC_INTERACTIONS_CORRECT]) ?? '',
    aryInteraction[AICC_INTERACTIONS_WEIGHTING],
    latency ? ConvertMilliSecondsToSCORMTime(latency, false) : '',
  ];
}

/** For the developer's console: shows the record as the LMS sent it. */
function DisplayAICCVariables(): void {
  const variables: AICCTextVariable[] = [
    'AICC_Student_ID',
    'AICC_Student_Name',
    'AICC_Lesson_Location',
    'AICC_Score',
    'AICC_Credit',
    'AICC_Lesson_Status',
    'AICC_Time',
    'AICC_Mastery_Score',
    'AICC_Lesson_Mode',
    'AICC_Max_Time_Allowed',
    'AICC_Time_Limit_Action',
    'AICC_Audio',
    'AICC_Speed',
    'AICC_Language',
    'AICC_Text',
    'AICC_Launch_Data',
    'AICC_Data_Chunk',
    'AICC_Comments',
    'AICC_Objectives',
  ];
  alert(variables.map((name) => `${name} = ${window[name]}\n`).join(''));
}
