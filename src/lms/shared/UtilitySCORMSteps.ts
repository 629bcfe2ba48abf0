/** Steps that both SCORM sets take alike. */

/** The LMS's page, where it lies around the course. Only when it loads anew does the next session begin. */
var winAroundSession: LMSPage | null = null;

/** It notes that the course has had a session in it, and so has the learner's newer record. */
type LMSPage = Window & { blnCourseHadSession?: boolean };

/** It has opened the course's window, and was closed, loaded anew or left for another page since. */
var blnLMSPageHasGone = false;

/** Begins the session. When that fails, the facade is told, and the answer is false. */
function OpenSession(scorm: SCORMConnection): boolean {
  scorm.ClearErrorInfo();
  if (!scorm.GrabAPI()) {
    InitializeExecuted(
      false,
      'Error - unable to acquire LMS API, content may not play properly and results may not be recorded.  Please contact technical support.',
    );
    return false;
  }
  const winLMS = scorm.FindPage();
  if (winLMS) HeedPage(winLMS);
  if (winAroundSession && BringsOldRecord(winAroundSession)) {
    WriteToDebug('The browser shows the LMS’s page as it once was: it loads anew');
    // A frame cannot always do that at once.
    setTimeout(() => winAroundSession?.location.reload());
    return false;
  }
  // An LMS that has opened the session itself refuses to open it again.
  if (!scorm.CallInitialize() && !scorm.IsSessionOpen()) {
    InitializeExecuted(false, 'Error initializing communications with LMS');
    return false;
  }
  MarkTab(true);
  if (winAroundSession) winAroundSession.blnCourseHadSession = true;
  fltSessionOpened = performance.now();
  return true;
}

var fltSessionOpened = 0;

/**
 * Some LMSs refuse all calls for a moment after they have opened the session, and the learner's record
 * would look blank. Then the answer is true, and `Begin` is called again.
 */
function BeginsLater(scorm: SCORMConnection, Begin: () => void): boolean {
  if (scorm.GetLastError() === NO_ERROR || scorm.IsSessionOpen()) return false;
  // Others name some error at each read, and will go on so.
  if (!NO_SESSION_ERRORS.includes(String(scorm.GetLastError()))) return false;
  if (performance.now() > fltSessionOpened + 3000) return false;
  setTimeout(Begin, 250);
  return true;
}

/**
 * Many LMSs write the learner's record into their page, and browsers take that from their cache after
 * Back and Forward, or as they restore their tabs. This must be known before the session begins: many
 * LMSs end an open one as their page goes, and would save the old record over the new one.
 */
function BringsOldRecord(winLMS: LMSPage): boolean {
  if (winLMS.blnCourseHadSession) return false;
  const [entry] = winLMS.performance.getEntriesByType(
    'navigation',
  ) as PerformanceNavigationTiming[];
  // Without a mark, the page cannot load anew for ever.
  return entry?.type === 'back_forward' && !entry.transferSize && MarkTab(false);
}

/** Notes whether the course has had a session in this tab, and answers what was noted before. */
function MarkTab(blnHadSession: boolean): boolean {
  const strMark = `lms-session:${location.pathname}`;
  try {
    const strBefore = sessionStorage.getItem(strMark);
    sessionStorage.setItem(strMark, String(blnHadSession));
    return strBefore === 'true';
  } catch {
    // The browser keeps nothing, such as in some private windows.
    return false;
  }
}

/**
 * Many LMSs end the session as their page goes, and hear nothing more. A page around the course hears
 * of it first. So the course says what it has to say before that, as if its own page went.
 */
function HeedPage(winLMS: Window): void {
  const TellCourse = ({ type }: Event) => {
    window.dispatchEvent(new Event('beforeunload'));
    blnLMSPageHasGone = type === 'pagehide';
  };
  const aryEvents = ['beforeunload'];
  if (winLMS.top === window.top) winAroundSession = winLMS;
  // Phones' browsers don't ask a page whether it may go, and ours stays.
  else aryEvents.push('pagehide');
  for (const strEvent of aryEvents) {
    // Before the LMS's own listeners.
    winLMS.addEventListener(strEvent, TellCourse, true);
    window.addEventListener('pagehide', () =>
      winLMS.removeEventListener(strEvent, TellCourse, true),
    );
  }
}

/** Ends the session. Each step is taken, whatever became of those before. */
function CloseSession(scorm: SCORMConnection, lastValues: Record<string, unknown>): boolean {
  scorm.lists.WriteWaiting();
  scorm.ClearErrorInfo();
  return ![scorm.CallSetValues('', lastValues), scorm.CallCommit(), scorm.CallFinish()].includes(
    false,
  );
}

/** Writing the id first makes the record of an objective that is new. */
function WriteObjective(
  scorm: SCORMConnection,
  strID: string,
  values: Record<string, unknown>,
): boolean {
  scorm.ClearErrorInfo();
  return scorm.CallSetValues(ObjectiveStart(scorm, strID), { id: strID, ...values });
}

function ReadObjective(scorm: SCORMConnection, strID: string, strField: string): string {
  scorm.ClearErrorInfo();
  return scorm.CallGetValue(ObjectiveStart(scorm, strID) + strField);
}

/** How the names of an objective's elements begin. */
function ObjectiveStart(scorm: SCORMConnection, strID: string): string {
  return `cmi.objectives.${FindObjectiveIndex(scorm, strID)}.`;
}

function FindObjectiveIndex(scorm: SCORMConnection, strID: string): number {
  return scorm.lists.FindRecord('cmi.objectives', String(strID));
}
