/**
 * Some LMSs take a value for sent before they know whether it has arrived, and never send the same
 * again. So what an outage has swallowed gives way to a harmless neighbour, which is lost the same way,
 * and is told anew: the next commit sends it.
 */

/** The LMS keeps these for a moment where the line comes back just then. */
var SCORM_NEIGHBOURS: Record<string, (strValue: string, strBefore?: string) => string | undefined> =
  {
    'cmi.core.score.raw': (strScore) =>
      (Number(strScore) + (Number(strScore) > 99.99 ? -0.01 : 0.01)).toFixed(2),
    'cmi.core.lesson_status': (strStatus) => (strStatus === 'passed' ? 'completed' : 'incomplete'),
    // Nobody could read a text that is merely changed: its length stands in front.
    'cmi.suspend_data': (_, strBefore) => strBefore,
  };

/** What the LMS has saved, by element; nothing before it has done so once. Some always say no. */
var objSCORMSaved: Record<string, string> | null = null;

/** Its latest commit has taken long, and each further one would hold up the learner for as long. */
var blnSCORMIsSlow = false;

function SCORM_CommitData(blnMayRepeat = true): boolean {
  const fltStart = performance.now();
  const blnAnswer = objSCORM.CommitData();
  blnSCORMIsSlow = performance.now() > fltStart + 3000;
  // Without a network, some say yes, and hope that the browser sends it later.
  if (blnAnswer && navigator.onLine) {
    objSCORMSaved = { ...objSCORM.latest };
    return true;
  }
  if (HasLMSEndedSession()) return blnAnswer;
  return SCORM_TellAnew() && blnMayRepeat ? SCORM_CommitData(false) : blnAnswer;
}

/** The LMS has said yes, but its server was out of reach. Over other standards nothing is lost by that. */
function TellAnew(): void {
  if (!objSCORMSaved) return;
  objSCORMSaved = {};
  SCORM_TellAnew();
}

/** True when the LMS has saved the neighbours, and must get the true values at once. */
function SCORM_TellAnew(): boolean {
  // Browsers break off requests of a page that goes. A hidden one may as well come back.
  if (blnSCORMIsSlow || blnPageIsLeaving || (blnPageMayBeLeaving && !document.hidden)) return false;
  const lost: Record<string, string> = {};
  for (const [strElement, Neighbour] of Object.entries(SCORM_NEIGHBOURS)) {
    const strValue = objSCORM.latest[strElement];
    if (!objSCORMSaved || strValue === undefined || strValue === objSCORMSaved[strElement])
      continue;
    const strNeighbour = Neighbour(strValue, objSCORM.before[strElement]) ?? strValue;
    if (strNeighbour !== strValue && objSCORM.CallSetValue(strElement, strNeighbour)) {
      lost[strElement] = strValue;
    }
  }
  if (Object.keys(lost).length === 0) return false;
  const blnIsBack = objSCORM.CallCommit() && navigator.onLine;
  objSCORM.CallSetValues('', lost);
  return blnIsBack;
}
