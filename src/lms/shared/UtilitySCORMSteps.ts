/** Steps that both SCORM sets take alike. */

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
  // An LMS that has opened the session itself refuses to open it again.
  if (!scorm.CallInitialize() && !scorm.IsSessionOpen()) {
    InitializeExecuted(false, 'Error initializing communications with LMS');
    return false;
  }
  return true;
}

/** Ends the session. Each step is taken, whatever became of those before. */
function CloseSession(scorm: SCORMConnection, lastValues: Record<string, unknown>): boolean {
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

/** LMSs number objectives in the order of their first writing. A new one gets the next number. */
function FindObjectiveIndex(scorm: SCORMConnection, strID: string): number {
  const intCount = Number.parseInt(scorm.CallGetValue('cmi.objectives._count'), 10) || 0;
  let intIndex = 0;
  while (
    intIndex < intCount &&
    scorm.CallGetValue(`cmi.objectives.${intIndex}.id`) !== String(strID)
  ) {
    intIndex++;
  }
  return intIndex;
}
