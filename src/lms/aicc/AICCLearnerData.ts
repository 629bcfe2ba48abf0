/**
 * What the course reads and changes in the learner's record. A change reaches the LMS with the next
 * commit.
 */

// The learner, and their place

var AICC_GetStudentID = () => AICC_Student_ID;
var AICC_GetStudentName = () => AICC_Student_Name;
var AICC_GetLaunchData = () => AICC_Launch_Data;
var AICC_GetEntryMode = () => AICC_Entry;
var AICC_GetLessonMode = () => AICC_strLessonMode;
var AICC_GetTakingForCredit = () => AICC_blnCredit;
var AICC_GetBookmark = () => AICC_Lesson_Location;
var AICC_GetDataChunk = () => AICC_Data_Chunk;

function AICC_SetBookmark(strBookmark: string): true {
  AICC_Lesson_Location = strBookmark;
  return SetDirtyAICCData();
}

function AICC_SetDataChunk(strData: string): true {
  AICC_Data_Chunk = strData;
  return AICC_TakeNews();
}

// Comments

var AICC_GetLMSComments = () => AICC_Comments;
/** Those of this session: the LMS does not hand back the learner's earlier ones. */
var AICC_GetComments = () => AICC_aryCommentsFromLearner.join(' | ');

/** All comments but the first come with a separator, which `GetComments` adds by itself. */
function AICC_WriteComment(strComment: string): true {
  AICC_aryCommentsFromLearner.push(strComment.replace(/^ \| /, ''));
  return SetDirtyAICCData();
}

// Preferences

var AICC_GetAudioPlayPreference = () => AICC_AudioPlayPreference;
var AICC_GetAudioVolumePreference = () => AICC_intAudioVolume;
var AICC_GetLanguagePreference = () => AICC_Language;
var AICC_GetSpeedPreference = () => AICC_intPercentOfMaxSpeed;
var AICC_GetTextPreference = () => AICC_TextPreference;

// Codes may come as text.

function AICC_SetAudioPreference(intPlayPreference: number, intPercentOfMaxVolume: number): true {
  AICC_AudioPlayPreference = Number(intPlayPreference);
  AICC_intAudioVolume = intPercentOfMaxVolume;
  return SetDirtyAICCData();
}

function AICC_SetLanguagePreference(strLanguage: string): true {
  AICC_Language = strLanguage;
  return SetDirtyAICCData();
}

function AICC_SetSpeedPreference(intPercentOfMax: number): true {
  AICC_intPercentOfMaxSpeed = intPercentOfMax;
  return SetDirtyAICCData();
}

function AICC_SetTextPreference(intPreference: number): true {
  AICC_TextPreference = Number(intPreference);
  return SetDirtyAICCData();
}

// Time

var AICC_GetPreviouslyAccumulatedTime = () => AICC_intPreviouslyAccumulatedMilliseconds;
var AICC_GetMaxTimeAllowed = () => AICC_intMaxTimeAllowedMilliseconds;
var AICC_DisplayMessageOnTimeout = () => AICC_blnShowMessageOnTimeout;
var AICC_ExitOnTimeout = () => AICC_blnExitOnTimeout;

function AICC_SaveTime(intMilliseconds: number): true {
  AICC_intSessionTimeMilliseconds = intMilliseconds;
  return SetDirtyAICCData();
}

// Score and status: a preview leaves them as they came

var AICC_IsPreview = () => AICC_strLessonMode === MODE_BROWSE;

var AICC_GetPassingScore = () => AICC_Mastery_Score;
var AICC_GetScore = () => AICC_fltScoreRaw;
var AICC_GetStatus = () => AICC_Status;
var AICC_SetPassed = () => AICC_SetStatus(LESSON_STATUS_PASSED);
var AICC_SetFailed = () => AICC_SetStatus(LESSON_STATUS_FAILED);
var AICC_SetCompleted = () => AICC_SetStatus(AICC_GetCompletionStatus());
var AICC_ResetStatus = () => AICC_SetStatus(LESSON_STATUS_INCOMPLETE);

function AICC_SetScore(fltScore: number, fltMaxScore: number, fltMinScore: number): true {
  if (AICC_IsPreview()) return true;
  AICC_fltScoreRaw = fltScore;
  AICC_fltScoreMax = fltMaxScore;
  AICC_fltScoreMin = fltMinScore;
  return AICC_TakeNews();
}

/** The record has one place for both, and "passed" says more. */
function AICC_GetCompletionStatus(): number {
  return AICC_Status === LESSON_STATUS_PASSED ? LESSON_STATUS_PASSED : LESSON_STATUS_COMPLETED;
}

function AICC_SetStatus(intStatus: number): true {
  if (AICC_IsPreview()) return true;
  AICC_Status = intStatus;
  return intStatus === LESSON_STATUS_INCOMPLETE ? SetDirtyAICCData() : AICC_TakeNews();
}
