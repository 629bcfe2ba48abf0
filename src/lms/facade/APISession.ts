/** The learner's time, and the end of the session. */

var blnCalledFinish = false;
/** Stays unset when the browser breaks off the finish, as it may when its tab closes. */
var blnFinishIsOver = false;
/** The learner has completed the course, so leaving it finishes it. */
var blnReachedEnd = false;
/** The course has said "passed" or "failed", which "completed" must not replace. */
var blnStatusWasSet = false;

/** Since when the clock runs, and what it has counted before. The time of day may be set back. */
var fltStart: number | null = null;
var intAccumulatedMS = 0;
/** The course keeps the time itself. */
var blnOverrodeTime = false;

function AccumulateTime(): void {
  if (fltStart === null) return;
  const intPassed = Math.round(performance.now() - fltStart);
  intAccumulatedMS += intPassed;
  fltStart += intPassed;
}

function GetSessionAccumulatedTime(): number {
  BeginOperation('GetSessionAccumulatedTime');
  AccumulateTime();
  return intAccumulatedMS;
}

function PauseTimeTracking(): true {
  BeginOperation('PauseTimeTracking');
  AccumulateTime();
  fltStart = null;
  return true;
}

function ResumeTimeTracking(): true {
  BeginOperation('ResumeTimeTracking');
  fltStart ??= performance.now();
  return true;
}

function SetSessionTime(intMilliseconds: number | string): boolean {
  BeginOperation('SetSessionTime', intMilliseconds);
  const intTime = ReadInteger(intMilliseconds);
  if (Number.isNaN(intTime)) {
    return Refuse(
      ERROR_INVALID_NUMBER,
      `Invalid intMilliseconds passed to SetSessionTime (not an integer), intMilliseconds=${intMilliseconds}`,
    );
  }
  if (intTime < 0) {
    return Refuse(
      ERROR_INVALID_NUMBER,
      `Invalid intMilliseconds passed to SetSessionTime (must be greater than 0), intMilliseconds=${intTime}`,
    );
  }
  blnOverrodeTime = true;
  return objLMS?.SaveTime(intTime) ?? false;
}

function SaveSessionTime(lms: LMSStandardAPI): void {
  if (blnOverrodeTime) return;
  AccumulateTime();
  lms.SaveTime(intAccumulatedMS);
}

var CommitData = SessionOperation('CommitData', false, (lms) => {
  SaveSessionTime(lms);
  return lms.CommitData();
});

var SetReachedEnd = SessionOperation('SetReachedEnd', false, (lms) => {
  if (!blnStatusWasSet) lms.SetCompleted();
  blnReachedEnd = true;
  return true;
});

function Suspend(): boolean {
  return ExecFinish(EXIT_TYPE_SUSPEND);
}

function Finish(): boolean {
  return ExecFinish(EXIT_TYPE_FINISH);
}

function TimeOut(): boolean {
  return ExecFinish(EXIT_TYPE_TIMEOUT);
}

function Unload(): boolean {
  return ExecFinish(DEFAULT_EXIT_TYPE);
}

/** Ends the session, once. Without a session there is nothing to end. */
function ExecFinish(strExitType: string): boolean {
  BeginOperation('ExecFinish', strExitType);
  if (!blnLoaded || !objLMS || blnCalledFinish) return true;
  blnCalledFinish = true;
  SaveSessionTime(objLMS);
  // Whatever the course still says finds the session closed.
  blnLoaded = false;
  try {
    return objLMS.Finish(blnReachedEnd ? EXIT_TYPE_FINISH : strExitType, blnStatusWasSet);
  } finally {
    blnFinishIsOver = true;
  }
}

/** A finish that was broken off begins again with the next call. */
function TakeUpFinish(): void {
  if (!blnCalledFinish || blnFinishIsOver) return;
  blnCalledFinish = false;
  blnLoaded = true;
}
