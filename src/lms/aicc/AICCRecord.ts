/**
 * The learner's record of an AICC session. AICC has no object to ask: the LMS hands the record over
 * once at the start, the course reads and changes it here, and each commit sends it back whole.
 */

/** An error of the LMS has its own code; these are the answers that make no sense to us. */
var AICC_NO_ERROR = '0';
var AICC_ERROR_INVALID_PREFERENCE = '-1';
var AICC_ERROR_INVALID_STATUS = '-2';
var AICC_ERROR_INVALID_SPEED = '-3';
var AICC_ERROR_INVALID_TIMESPAN = '-4';
var AICC_ERROR_INVALID_TIME_LIMIT_ACTION = '-5';
var AICC_ERROR_INVALID_DECIMAL = '-6';
var AICC_ERROR_INVALID_CREDIT = '-7';
var AICC_ERROR_INVALID_LESSON_MODE = '-8';
var AICC_ERROR_INVALID_ENTRY = '-9';

/** A score as a number; the empty text when there is none; any other text is what the LMS sent. */
type AICCScore = number | string;

/** The places of an objective's values. */
var AICC_OBJ_ARRAY_ID = 0 as const;
var AICC_OBJ_ARRAY_SCORE = 1 as const;
var AICC_OBJ_ARRAY_STATUS = 2 as const;

type AICCObjective = [
  /** Missing when the LMS sent only a score or a status. */
  id: string | undefined,
  score: AICCScore,
  status: number | '',
];

/** The places of a recorded interaction's values. */
var AICC_INTERACTIONS_ID = 0 as const;
var AICC_INTERACTIONS_RESPONSE = 1 as const;
var AICC_INTERACTIONS_CORRECT = 2 as const;
var AICC_INTERACTIONS_CORRECT_RESPONSE = 3 as const;
var AICC_INTERACTIONS_TIME_STAMP = 4 as const;
var AICC_INTERACTIONS_TYPE = 5 as const;
var AICC_INTERACTIONS_WEIGHTING = 6 as const;
var AICC_INTERACTIONS_LATENCY = 7 as const;
var AICC_INTERACTIONS_RESPONSE_LONG = 8 as const;
var AICC_INTERACTIONS_CORRECT_RESPONSE_LONG = 9 as const;

type AICCInteraction = [
  id: string,
  response: string,
  /** True, false, a result word, or the empty text. */
  result: boolean | string,
  correctResponse: string,
  timeStamp: Date,
  type: string,
  weighting: number | string,
  /** Milliseconds. */
  latency: number | '',
  responseLong: string,
  correctResponseLong: string,
];

// As the LMS sent them.
var AICC_LMS_Version: number | '' = '';
var AICC_Student_ID = '';
var AICC_Student_Name = '';
var AICC_Lesson_Location = '';
var AICC_Score: AICCScore = '';
var AICC_Credit = '';
var AICC_Lesson_Status = '';
var AICC_Time = '';
var AICC_Mastery_Score: AICCScore = '';
var AICC_Lesson_Mode = '';
var AICC_Max_Time_Allowed = '';
var AICC_Time_Limit_Action = '';
var AICC_Audio = '';
var AICC_Speed: number | string = '';
var AICC_Language = '';
var AICC_Text = '';
var AICC_Launch_Data = '';
var AICC_Data_Chunk = '';
var AICC_Comments = '';
var AICC_Objectives: string | null = null;
var AICC_CourseID = '';

// What they mean to the course.
var AICC_fltScoreRaw: AICCScore = '';
var AICC_fltScoreMax: AICCScore = '';
var AICC_fltScoreMin: AICCScore = '';
var AICC_blnCredit = true;
var AICC_strLessonMode = MODE_NORMAL;
var AICC_intPreviouslyAccumulatedMilliseconds = 0;
var AICC_intMaxTimeAllowedMilliseconds = MAX_CMI_TIME;
var AICC_blnExitOnTimeout = false;
var AICC_blnShowMessageOnTimeout = true;
var AICC_TextPreference = PREFERENCE_DEFAULT;
var AICC_Status = LESSON_STATUS_NOT_ATTEMPTED;
var AICC_Entry = AICC_ENTRY_FLAG_DEFAULT;
var AICC_AudioPlayPreference = PREFERENCE_DEFAULT;
var AICC_intAudioVolume = 100;
var AICC_intPercentOfMaxSpeed = 100;
var AICC_intSessionTimeMilliseconds = 0;

/** The objectives as the LMS numbers them, which may leave gaps, then those first set here. */
var AICC_aryObjectivesRead: (AICCObjective | undefined)[] = [];
/** The objectives set in this session: only these are reported. */
var AICC_aryObjectivesWrite: AICCObjective[] = [];
var AICC_aryCommentsFromLearner: string[] = [];
/** Every interaction of this session. All of them go to the LMS each time one was added. */
var AICC_aryInteractions: AICCInteraction[] = [];

/** The record holds changes that were not handed over yet, or that the LMS did not take. */
var blnDirtyAICCData = false;

var intAICCErrorNum: number | string = NO_ERROR;
var strAICCErrorDesc = '';

/** Ends every operation that changes the record. */
function SetDirtyAICCData(): true {
  blnDirtyAICCData = true;
  return true;
}

/** Ends those by which the course tells what the learner has done. */
function AICC_TakeNews(): true {
  blnRecordIsUnread = false;
  return SetDirtyAICCData();
}

function ClearDirtyAICCData(): void {
  blnDirtyAICCData = false;
}

function IsThereDirtyAICCData(): boolean {
  return blnDirtyAICCData;
}

function AICC_SetError(intErrorNum: number | string, strErrorDesc: string): void {
  WriteToDebug(`In AICC_SetError, intErrorNum=${intErrorNum}, strErrorDesc=${strErrorDesc}`);
  intAICCErrorNum = intErrorNum;
  strAICCErrorDesc = strErrorDesc;
}

var AICC_GetLastError = () => intAICCErrorNum;
var AICC_GetLastErrorDesc = () => strAICCErrorDesc;
