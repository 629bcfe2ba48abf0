/** The SCORM 1.2 set: the session, and which element holds what. */

AddUnservedOperations('SCORM');

/**
 * The keys are the words the LMS uses, the values are the course's own constants. SCORM_GetStatus
 * and the objectives read through this table, the objectives also write through it, and its keys
 * are the only words that SCORM_StatusWord and SCORM_StatusWriter accept.
 */
var SCORM_STATUS_WORDS = {
  passed: LESSON_STATUS_PASSED,
  completed: LESSON_STATUS_COMPLETED,
  failed: LESSON_STATUS_FAILED,
  incomplete: LESSON_STATUS_INCOMPLETE,
  browsed: LESSON_STATUS_BROWSED,
  'not attempted': LESSON_STATUS_NOT_ATTEMPTED,
};

/**
 * The learner previews the course, which must not look like an attempt: every status is "browsed", and
 * the score stays as it is.
 */
var blnSCORM_IsPreview = false;

/** What the LMS refuses of the first writes is in the log, and no reason to keep the learner out. */
function SCORM_Initialize(): false | undefined {
  // Only a failure to open is told by the return value. Success is told by InitializeExecuted at
  // the end of SCORM_Begin, so the plain undefined returned here does not mean that the course may
  // start already.
  if (!OpenSession(objSCORM)) return false;
  SCORM_Begin();
}

function SCORM_Begin(): void {
  const isReview = SCORM_GetLessonMode() === MODE_REVIEW;
  // BeginsLater gets this very function, so a later start runs it again from the top and reads the
  // lesson mode anew. When it answers true, no flag has been set yet and nothing has been written
  // here.
  if (BeginsLater(objSCORM, SCORM_Begin)) return;
  // This must be set before SCORM_GreetLMS, which reads it both directly and through
  // SCORM_StatusWord. Review wins over preview, so the two are never on together.
  blnSCORM_IsPreview = !isReview && SCORM_IsContentInBrowseMode();
  // A review skips the greeting altogether: neither a status nor an exit is written, whatever the
  // setting says about read-only.
  if (isReview) blnReviewModeSoReadOnly = REVIEW_MODE_IS_READ_ONLY === true;
  else SCORM_GreetLMS(SCORM_GetStatus());
  InitializeExecuted(true, '');
}

function SCORM_GreetLMS(intStatus: number | null): void {
  // A status that could not be read is null and counts as begun, so an unknown record is not
  // overwritten with "incomplete".
  const blnHasNotBegun =
    intStatus === LESSON_STATUS_NOT_ATTEMPTED || intStatus === LESSON_STATUS_BROWSED;
  if (blnSCORM_IsPreview && !blnHasNotBegun) {
    WriteToDebug('The learner previews a course that they have begun: its record stays as it is');
    blnReviewModeSoReadOnly = true;
    return;
  }
  // An undefined value is left out of what is sent. A course that is "not attempted" gets
  // "incomplete", or "browsed" in a preview; one that is already "failed" gets no status here,
  // only the exit.
  objSCORM.CallSetValues('cmi.core.', {
    lesson_status: blnHasNotBegun ? SCORM_StatusWord('incomplete') : undefined,
    // In case the course never gets to say how it ends.
    exit: SCORM_TranslateExitTypeToSCORM(DEFAULT_EXIT_TYPE),
  });
}

function SCORM_Finish(strExitType: string, blnStatusWasSet: boolean): boolean {
  // A course that finishes without having set a status counts as completed. If it has set one, or
  // leaves in another way, the status stays as the LMS has it.
  const blnIsCompleted = strExitType === EXIT_TYPE_FINISH && !blnStatusWasSet;
  return CloseSession(objSCORM, {
    'cmi.core.lesson_status': blnIsCompleted ? SCORM_GetCompletionStatus() : undefined,
    'cmi.core.exit': SCORM_TranslateExitTypeToSCORM(strExitType),
  });
}

/** SCORM 1.2 has one place for both, and "passed" says more. */
function SCORM_GetCompletionStatus(): string {
  // The status is read from the LMS first, so that completing a course after passing it does not
  // turn "passed" into "completed". In a preview SCORM_StatusWord still makes it "browsed".
  return SCORM_StatusWord(SCORM_GetStatus() === LESSON_STATUS_PASSED ? 'passed' : 'completed');
}

function SCORM_StatusWord(strStatus: keyof typeof SCORM_STATUS_WORDS): string {
  // The rule for previews lives here alone. SCORM_WriteStatus does not apply it, so a word must
  // come through this function before it is written.
  return blnSCORM_IsPreview ? 'browsed' : strStatus;
}

function SCORM_IsContentInBrowseMode(): boolean {
  return EqualsIgnoreCase(objSCORM.CallGetValue('cmi.core.lesson_mode'), 'browse');
}

/** SCORM 1.2 has no word for a normal end. */
function SCORM_TranslateExitTypeToSCORM(strExitType: string): string {
  // Every other type, a normal finish included, ends up as the empty text.
  if (strExitType === EXIT_TYPE_SUSPEND) return 'suspend';
  return strExitType === EXIT_TYPE_TIMEOUT ? 'time-out' : '';
}

// The learner

var SCORM_GetStudentID = objSCORM.Reader('cmi.core.student_id');
/**
 * The accessors from here on are made while the script loads, so objSCORM must exist by then.
 */
var SCORM_GetStudentName = objSCORM.Reader('cmi.core.student_name');
var SCORM_GetLaunchData = objSCORM.Reader('cmi.launch_data');
var SCORM_GetEntryMode = objSCORM.Reader('cmi.core.entry', ToEntryMode);
var SCORM_GetLessonMode = objSCORM.Reader('cmi.core.lesson_mode', ToLessonMode);
var SCORM_GetTakingForCredit = objSCORM.Reader('cmi.core.credit', ToTakingForCredit);

// Their place and answers

var SCORM_GetBookmark = objSCORM.Reader('cmi.core.lesson_location');
var SCORM_SetBookmark = objSCORM.Writer('cmi.core.lesson_location');
var SCORM_GetDataChunk = objSCORM.Reader('cmi.suspend_data');
var SCORM_SetDataChunk = objSCORM.Writer('cmi.suspend_data');
var SCORM_GetComments = objSCORM.Reader('cmi.comments');
/** The LMS adds it to the earlier ones. */
var SCORM_WriteComment = objSCORM.Writer('cmi.comments');
var SCORM_GetLMSComments = objSCORM.Reader('cmi.comments_from_lms');

// Preferences

var SCORM_GetAudioPlayPreference = objSCORM.Reader(
  'cmi.student_preference.audio',
  ToPreference('audio', PREFERENCE_DEFAULT),
);
var SCORM_GetAudioVolumePreference = objSCORM.Reader('cmi.student_preference.audio', ToAudioVolume);
/**
 * One element holds both the switch and the volume. Off is written as -1 and the volume is
 * dropped; on with a volume of 70 is written as 70. Number() lets the switch arrive as text.
 */
var SCORM_SetAudioPreference = objSCORM.Writer(
  'cmi.student_preference.audio',
  (intPlay: number, intPercentOfMaxVolume: number) =>
    Number(intPlay) === PREFERENCE_OFF ? -1 : intPercentOfMaxVolume,
);
var SCORM_GetLanguagePreference = objSCORM.Reader('cmi.student_preference.language');
var SCORM_SetLanguagePreference = objSCORM.Writer('cmi.student_preference.language');

/** SCORM 1.2 has speeds from -100 to 100, the course from 0 to 100. */
var SCORM_GetSpeedPreference = objSCORM.Reader(
  'cmi.student_preference.speed',
  (strSpeed, Reject) => {
    if (!ValidInteger(strSpeed)) return Reject('speedText', strSpeed);
    // An empty text that gets this far counts as 100, which the last step turns into 100 for the
    // course.
    const intSpeed = Number.parseInt(strSpeed || '100', 10);
    // Written as a negation so that NaN, for which no comparison holds, is rejected too.
    if (!(Math.abs(intSpeed) <= 100)) return Reject('speed', intSpeed);
    // -100 becomes 0, 0 becomes 50, and 25 becomes 62, as the half is cut off.
    return Math.trunc((intSpeed + 100) / 2);
  },
);
/**
 * The reverse of the reader: 50 is written as 0 and 62 as 24. An odd speed from the LMS, such as
 * 25, therefore comes back one lower.
 */
var SCORM_SetSpeedPreference = objSCORM.Writer(
  'cmi.student_preference.speed',
  (intPercentOfMax: number) => intPercentOfMax * 2 - 100,
);

var SCORM_GetTextPreference = objSCORM.Reader(
  'cmi.student_preference.text',
  ToPreference('text', PREFERENCE_DEFAULT),
);
var SCORM_SetTextPreference = objSCORM.Writer<[number]>('cmi.student_preference.text');

// Time

var SCORM_SaveTime = objSCORM.Writer('cmi.core.session_time', (intMilliseconds: number) =>
  ConvertMilliSecondsToSCORMTime(intMilliseconds),
);
var SCORM_GetPreviouslyAccumulatedTime = objSCORM.Reader(
  'cmi.core.total_time',
  ToMilliseconds(IsValidCMITimeSpan, ConvertCMITimeSpanToMS),
);
var SCORM_GetMaxTimeAllowed = objSCORM.Reader(
  'cmi.student_data.max_time_allowed',
  ToMilliseconds(IsValidCMITimeSpan, ConvertCMITimeSpanToMS, '9999:99:99.99'),
);
var SCORM_DisplayMessageOnTimeout = objSCORM.Reader(
  'cmi.student_data.time_limit_action',
  ToDisplayMessageOnTimeout,
);
/**
 * The same element as for SCORM_DisplayMessageOnTimeout: one word answers both questions, each
 * through its own converter.
 */
var SCORM_ExitOnTimeout = objSCORM.Reader('cmi.student_data.time_limit_action', ToExitOnTimeout);

// Score and status

var SCORM_GetPassingScore = objSCORM.Reader('cmi.student_data.mastery_score', ToPassingScore(1));
var SCORM_GetScore = objSCORM.Reader('cmi.core.score.raw');

function SCORM_SetScore(fltScore: number, fltMaxScore: number, fltMinScore: number): boolean {
  objSCORM.ClearErrorInfo();
  // The course is told that the score was written although nothing is sent, so a preview runs on
  // as usual.
  if (blnSCORM_IsPreview) return true;
  const scores = { raw: fltScore, max: fltMaxScore, min: fltMinScore };
  return objSCORM.CallSetValues('cmi.core.score.', scores);
}

var SCORM_GetStatus = objSCORM.Reader(
  'cmi.core.lesson_status',
  FromWords('status', SCORM_STATUS_WORDS),
);
var SCORM_WriteStatus = objSCORM.Writer('cmi.core.lesson_status');
var SCORM_SetPassed = SCORM_StatusWriter('passed');
var SCORM_SetFailed = SCORM_StatusWriter('failed');
/**
 * Not made by SCORM_StatusWriter, because the word depends on the status that the LMS holds at the
 * time of the call.
 */
var SCORM_SetCompleted = () => SCORM_WriteStatus(SCORM_GetCompletionStatus());
var SCORM_ResetStatus = SCORM_StatusWriter('incomplete');

/**
 * The word is chosen inside the returned function. The writers are made at load, before
 * SCORM_Begin has found out about a preview, so choosing it earlier would fix the flag at false.
 */
function SCORM_StatusWriter(strStatus: keyof typeof SCORM_STATUS_WORDS): () => boolean {
  return () => SCORM_WriteStatus(SCORM_StatusWord(strStatus));
}
