/** The SCORM 2004 set: the session, and which element holds what. */

/**
 * The learner previews the course. SCORM 2004 has no word for that, so completion, success and score
 * stay as they are.
 */
var blnSCORM2004_IsPreview = false;

/** What the LMS refuses of the first writes is in the log, and no reason to keep the learner out. */
function SCORM2004_Initialize(): false | undefined {
  // Only a session that fails to open answers false. Otherwise nothing is returned, and success is
  // reported through InitializeExecuted, which may happen in a later run of SCORM2004_Begin.
  if (!OpenSession(objSCORM2004)) return false;
  SCORM2004_Begin();
}

function SCORM2004_Begin(): void {
  // The mode is read before anything else because the rest depends on it. If BeginsLater answers
  // true, this run stops with nothing decided or written; it has been handed this same function,
  // so the next run reads the mode again.
  const intMode = SCORM2004_GetLessonMode();
  if (BeginsLater(objSCORM2004, SCORM2004_Begin)) return;
  // Read-only needs the setting to be exactly true. A review is not greeted either way, so its
  // stored status and exit stay untouched at the start.
  if (intMode === MODE_REVIEW) blnReviewModeSoReadOnly = REVIEW_MODE_IS_READ_ONLY === true;
  else if (intMode !== MODE_BROWSE) SCORM2004_GreetLMS();
  // Set before InitializeExecuted, so the flag is in place by the time the start is reported.
  // SCORM2004_Finish and the writers of status and score rely on it.
  blnSCORM2004_IsPreview = intMode === MODE_BROWSE;
  InitializeExecuted(true, '');
}

function SCORM2004_GreetLMS(): void {
  // A stored "passed" or "failed" means the learner was here before, whatever the completion says.
  // A completion word that is refused gives null, which does not count as a first time either.
  const blnIsFirstTime = SCORM2004_GetStatus() === LESSON_STATUS_NOT_ATTEMPTED;
  // Fields that are undefined are not sent, so a returning learner keeps the completion they had.
  objSCORM2004.CallSetValues('cmi.', {
    completion_status: blnIsFirstTime ? 'incomplete' : undefined,
    // In case the course never gets to say how it ends.
    exit: SCORM2004_TranslateExitTypeToSCORM(DEFAULT_EXIT_TYPE),
  });
}

function SCORM2004_Finish(strExitType: string, blnStatusWasSet: boolean): boolean {
  // Completion is filled in only for a real finish in which the course set no status itself.
  // Suspending or running out of time leaves it alone, and so does a preview.
  const blnIsCompleted =
    strExitType === EXIT_TYPE_FINISH && !blnStatusWasSet && !blnSCORM2004_IsPreview;
  const blnSuspendsAll = strExitType === EXIT_TYPE_SUSPEND && USE_2004_SUSPENDALL_NAVREQ;
  // The values go out in the order of these keys, before the session is committed and ended.
  return CloseSession(objSCORM2004, {
    'cmi.completion_status': blnIsCompleted ? SCORM2004_GetCompletionStatus() : undefined,
    'adl.nav.request': blnSuspendsAll ? 'suspendAll' : undefined,
    'cmi.exit': SCORM2004_TranslateExitTypeToSCORM(strExitType),
  });
}

/**
 * Looked up when the course finishes, not when the script loads, so another function assigned to
 * this variable takes effect.
 */
var SCORM2004_GetCompletionStatus = () => 'completed';

function SCORM2004_IsContentInBrowseMode(): boolean {
  // Asks the LMS each time and does not use blnSCORM2004_IsPreview, which is set only once the
  // session begins.
  return EqualsIgnoreCase(objSCORM2004.CallGetValue('cmi.mode'), 'browse');
}

function SCORM2004_TranslateExitTypeToSCORM(strExitType: string): string {
  // Whatever is neither a suspend nor a time-out ends as "normal", so an unknown exit type does
  // too.
  if (strExitType === EXIT_TYPE_SUSPEND) return 'suspend';
  return strExitType === EXIT_TYPE_TIMEOUT ? 'time-out' : 'normal';
}

// The learner and their place

var SCORM2004_GetStudentID = objSCORM2004.Reader('cmi.learner_id');
var SCORM2004_GetStudentName = objSCORM2004.Reader('cmi.learner_name');
var SCORM2004_GetLaunchData = objSCORM2004.Reader('cmi.launch_data');
/**
 * The second argument turns the LMS's word into one of our constants. Readers without one, such as
 * that of the bookmark, hand on the text.
 */
var SCORM2004_GetEntryMode = objSCORM2004.Reader('cmi.entry', ToEntryMode);
var SCORM2004_GetLessonMode = objSCORM2004.Reader('cmi.mode', ToLessonMode);
var SCORM2004_GetTakingForCredit = objSCORM2004.Reader('cmi.credit', ToTakingForCredit);
var SCORM2004_GetBookmark = objSCORM2004.Reader('cmi.location');
var SCORM2004_SetBookmark = objSCORM2004.Writer('cmi.location');
var SCORM2004_GetDataChunk = objSCORM2004.Reader('cmi.suspend_data');
var SCORM2004_SetDataChunk = objSCORM2004.Writer('cmi.suspend_data');

// Preferences

var SCORM2004_GetAudioPlayPreference = objSCORM2004.Reader(
  'cmi.learner_preference.audio_level',
  ToPreference('audio', PREFERENCE_OFF),
);
/**
 * Shares its element with the play preference. A level of 0 means "off" there, and here it reads
 * as the full volume, 100, as does an empty text. A level of 150 is refused.
 */
var SCORM2004_GetAudioVolumePreference = objSCORM2004.Reader(
  'cmi.learner_preference.audio_level',
  ToAudioVolume,
);
/**
 * One element holds both answers, so switching the sound off writes 0 and the volume given with it
 * is not kept. The play value may also come as text, hence Number.
 */
var SCORM2004_SetAudioPreference = objSCORM2004.Writer(
  'cmi.learner_preference.audio_level',
  (intPlay: number, intPercentOfMaxVolume: number) =>
    Number(intPlay) === PREFERENCE_OFF ? 0 : intPercentOfMaxVolume,
);
var SCORM2004_GetLanguagePreference = objSCORM2004.Reader('cmi.learner_preference.language');
var SCORM2004_SetLanguagePreference = objSCORM2004.Writer('cmi.learner_preference.language');

/** The percentage itself, although the standard means a factor: that is how LMSs hold it already. */
var SCORM2004_GetSpeedPreference = objSCORM2004.Reader(
  'cmi.learner_preference.delivery_speed',
  (strSpeed, Reject) => {
    // An empty element counts as normal speed, 100. Fractions are cut off, so "75.5" reads as 75,
    // and a negative speed is refused.
    const intSpeed = Number.parseInt(strSpeed || '100', 10);
    return intSpeed < 0 ? Reject('speed', intSpeed) : intSpeed;
  },
);
var SCORM2004_SetSpeedPreference = objSCORM2004.Writer<[number]>(
  'cmi.learner_preference.delivery_speed',
);

var SCORM2004_GetTextPreference = objSCORM2004.Reader(
  'cmi.learner_preference.audio_captioning',
  ToPreference('text', PREFERENCE_DEFAULT),
);
var SCORM2004_SetTextPreference = objSCORM2004.Writer<[number]>(
  'cmi.learner_preference.audio_captioning',
);

// Time

var SCORM2004_SaveTime = objSCORM2004.Writer(
  'cmi.session_time',
  ConvertMilliSecondsIntoSCORM2004Time,
);
/**
 * The text is checked as an ISO 8601 time span before it is converted, so a clock form such as
 * "1:00:00" is refused and not misread.
 */
var SCORM2004_GetPreviouslyAccumulatedTime = objSCORM2004.Reader(
  'cmi.total_time',
  ToMilliseconds(IsValidIso8601TimeSpan, ConvertScorm2004TimeToMS),
);
/** Twenty years are no limit. */
var SCORM2004_GetMaxTimeAllowed = objSCORM2004.Reader(
  'cmi.max_time_allowed',
  ToMilliseconds(IsValidIso8601TimeSpan, ConvertScorm2004TimeToMS, 'P20Y', 'maxTime'),
);
/**
 * One element answers two questions: whether to show a message, here, and whether to leave, in
 * SCORM2004_ExitOnTimeout.
 */
var SCORM2004_DisplayMessageOnTimeout = objSCORM2004.Reader(
  'cmi.time_limit_action',
  ToDisplayMessageOnTimeout,
);
var SCORM2004_ExitOnTimeout = objSCORM2004.Reader('cmi.time_limit_action', ToExitOnTimeout);
