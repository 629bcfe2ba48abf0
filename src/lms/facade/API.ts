/**
 * The facade: what the course calls, whatever the LMS speaks. `Start` chooses the standard and opens
 * the session; the other files of this name hold the operations by subject.
 */

var blnStandAlone = false;
var blnLmsPresent = false;
var blnLoaded = false;
/** The player tells it to a learner whose browser shows no boxes. */
var blnStartHasFailed = false;

/** The set in use. */
var objLMS: LMSStandardAPI | null = null;

/** A review may leave the LMS's record as it is: writes count as done, and nothing is sent. */
var blnReviewModeSoReadOnly = false;

/**
 * The learner's record could not be read, and whatever is written replaces it unseen. So nothing is,
 * until the course has something to tell. The player asks too, before it stores a mere beginning.
 */
var blnRecordIsUnread = false;

/** How long an LMS may take to get ready around the course, in milliseconds. */
var LMS_LOADING_TIME = 10_000;

function Start(): void {
  WriteStartToDebug();
  ClearErrorInfo();
  StartWhenLoaded(performance.now() + LMS_LOADING_TIME);
}

function StartWhenLoaded(fltLatest: number): void {
  if (performance.now() < fltLatest && IsLMSStillToCome()) {
    setTimeout(() => StartWhenLoaded(fltLatest), 250);
    return;
  }
  const strStandard = ChooseStandard();
  if (strStandard === null) {
    blnStartHasFailed = true;
    DisplayError('Could not determine standard. Neither SCORM nor AICC APIs could be found');
    return;
  }
  objLMS = LMSStandardAPI(strStandard);
  if (IsAskedFor('ShowDebug') || SHOW_DEBUG_ON_LAUNCH === true) ShowDebugWindow();
  if (objLMS) objLMS.Initialize();
  else InitializeExecuted(false, `The setting strLMSStandard names no standard: "${strStandard}"`);
}

function WriteStartToDebug(): void {
  const strRule = '-'.repeat(40);
  const aryLines = [
    strRule,
    strRule,
    `In Start - Version: ${VERSION}  Last Modified=${document.lastModified}`,
    `Browser Info (${navigator.appName} ${navigator.appVersion})`,
    `URL: ${location.href}`,
    strRule,
    strRule,
  ];
  aryLines.forEach(WriteToDebug);
}

/** Null when there is no LMS and the settings don't let the course play without one. */
function ChooseStandard(): string | null {
  if (IsAskedFor('StandAlone')) {
    blnStandAlone = true;
    return 'NONE';
  }
  const strStandard = DetectStandard();
  WriteToDebug(`In Start - found ${strStandard ?? 'no LMS'}`);
  if (strStandard === null && IsLMSOfOtherCourse()) return 'NONE';
  if (!EqualsIgnoreCase(strLMSStandard, 'AUTO')) {
    blnLmsPresent = true;
    return strLMSStandard;
  }
  blnLmsPresent = strStandard !== null;
  return strStandard ?? (ALLOW_NONE_STANDARD === true ? 'NONE' : null);
}

function DetectStandard(): string | null {
  if (GetQueryStringValue('AICC_URL', location.search) !== '') return 'AICC';
  if (SCORM2004_GrabAPI()) return 'SCORM2004';
  return SCORM_GrabAPI() ? 'SCORM' : null;
}

/**
 * With "AUTO" or inside another course there may be none, and the course waits no longer than the
 * windows around it load.
 */
function IsLMSStillToCome(): boolean {
  if (IsAskedFor('StandAlone') || DetectStandard() !== null) return false;
  const blnIsInCourse = [...WindowsUpwards(window)].pop() !== window.top;
  if (blnIsInCourse || EqualsIgnoreCase(strLMSStandard, 'AUTO')) return AreWindowsLoading();
  return strLMSStandard.startsWith('SCORM') && WindowHasParent(window) && MayFindMoreWindows();
}

/** By the launch address. */
function IsAskedFor(strKey: string): boolean {
  return ConvertStringToBoolean(GetQueryStringValue(strKey, location.search));
}

/** The set reports here how the start went: within `Initialize`, or later. */
function InitializeExecuted(blnSuccess: boolean, strErrorMessage: string): void {
  WriteToDebug(`In InitializeExecuted, blnSuccess=${blnSuccess}, message=${strErrorMessage}`);
  if (!blnSuccess) {
    WriteToDebug('ERROR - LMS Initialize Failed');
    blnLmsPresent = false;
    blnStartHasFailed = true;
    DisplayError(strErrorMessage || 'An Error Has Occurred');
    return;
  }
  blnLoaded = true;
  fltStart = performance.now();
  // After all that led here has returned.
  setTimeout(() => LoadContent(), 0);
}

function IsLoaded(): boolean {
  return blnLoaded;
}

function IsLmsPresent(): boolean {
  return blnLmsPresent;
}

/** Defined by the launch page. */
declare function LoadContent(): void;
