/**
 * The set for a course without an LMS. It takes most of what the course reports, keeps nothing, and
 * answers as for a learner who comes for the first time.
 */

AddUnservedOperations('NONE');

/**
 * There is no session to open, so success is reported through InitializeExecuted within the call,
 * before it returns.
 */
function NONE_Initialize(): boolean {
  InitializeExecuted(true, '');
  return true;
}

// The session

var NONE_Finish = () => true;
/**
 * As var in a classic script, each of these is a property of window, just like the functions that
 * AddUnservedOperations puts there under the same prefix. With const they would not be.
 */
var NONE_CommitData = () => true;
var NONE_SaveTime = () => true;
var NONE_GetLastError = () => NO_ERROR;
var NONE_GetLastErrorDesc = () => '';

// The learner, their place and answers

var NONE_GetStudentID = () => '';
var NONE_GetStudentName = () => '';
var NONE_GetLaunchData = () => '';
/**
 * Has to agree with the empty bookmark, the empty data chunk and the accumulated time of 0 below.
 */
var NONE_GetEntryMode = () => ENTRY_FIRST_TIME;
var NONE_GetLessonMode = () => MODE_NORMAL;
var NONE_GetTakingForCredit = () => true;
var NONE_GetBookmark = () => '';
var NONE_SetBookmark = () => true;
var NONE_GetDataChunk = () => '';
var NONE_SetDataChunk = () => true;
var NONE_GetComments = () => '';
var NONE_WriteComment = () => true;
var NONE_GetLMSComments = () => '';

// Preferences

var NONE_GetAudioPlayPreference = () => PREFERENCE_DEFAULT;
var NONE_GetAudioVolumePreference = () => 100;
var NONE_SetAudioPreference = () => true;
var NONE_GetLanguagePreference = () => '';
var NONE_SetLanguagePreference = () => true;
var NONE_GetSpeedPreference = () => 100;
var NONE_SetSpeedPreference = () => true;
var NONE_GetTextPreference = () => PREFERENCE_DEFAULT;
var NONE_SetTextPreference = () => true;

// Time

var NONE_GetPreviouslyAccumulatedTime = () => 0;
/**
 * The same value caps what ConvertMilliSecondsToSCORMTime writes, so no span written there exceeds
 * this limit. The two answers about a timeout are false to match.
 */
var NONE_GetMaxTimeAllowed = () => MAX_CMI_TIME;
var NONE_DisplayMessageOnTimeout = () => false;
var NONE_ExitOnTimeout = () => false;

// Score and status

var NONE_GetPassingScore = () => '';
/**
 * Empty text rather than a number: parseFloat makes NaN of it, so test it before reckoning with
 * it.
 */
var NONE_GetScore = () => 0;
var NONE_SetScore = () => true;
/**
 * Stays incomplete even after NONE_SetPassed or NONE_SetCompleted has answered true, so the status
 * cannot be used to check that a report arrived.
 */
var NONE_GetStatus = () => LESSON_STATUS_INCOMPLETE;
var NONE_SetPassed = () => true;
var NONE_SetFailed = () => true;
var NONE_SetCompleted = () => true;
var NONE_ResetStatus = () => true;

// Questions

var NONE_RecordTrueFalseInteraction = () => true;
/**
 * Only the recording of answers is defined here. Reading them back goes to the functions from
 * AddUnservedOperations, which give empty texts, empty lists or null.
 */
var NONE_RecordMultipleChoiceInteraction = () => true;
var NONE_RecordFillInInteraction = () => true;
var NONE_RecordMatchingInteraction = () => true;
var NONE_RecordPerformanceInteraction = () => true;
var NONE_RecordSequencingInteraction = () => true;
var NONE_RecordLikertInteraction = () => true;
var NONE_RecordNumericInteraction = () => true;

// Objectives

var NONE_GetObjectiveScore = () => '';
var NONE_SetObjectiveScore = () => true;
/**
 * The same for whatever objective is asked about, also after its status was set.
 */
var NONE_GetObjectiveStatus = () => LESSON_STATUS_NOT_ATTEMPTED;
var NONE_SetObjectiveStatus = () => true;
/**
 * Its counterpart NONE_GetObjectiveDescription comes from AddUnservedOperations and answers with
 * empty text.
 */
var NONE_SetObjectiveDescription = () => true;
