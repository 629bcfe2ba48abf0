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
  if (!scorm.CallInitialize()) {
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
  return scorm.CallSetValues(FindObjective(scorm, strID), { id: strID, ...values });
}

function ReadObjective(scorm: SCORMConnection, strID: string, strField: string): string {
  scorm.ClearErrorInfo();
  return scorm.CallGetValue(FindObjective(scorm, strID) + strField);
}

/** How the elements of an objective begin: LMSs number them, in the order of their first writing. */
function FindObjective(scorm: SCORMConnection, strID: string): string {
  const intCount = Number.parseInt(scorm.CallGetValue('cmi.objectives._count'), 10) || 0;
  let intIndex = 0;
  while (
    intIndex < intCount &&
    scorm.CallGetValue(`cmi.objectives.${intIndex}.id`) !== String(strID)
  ) {
    intIndex++;
  }
  return `cmi.objectives.${intIndex}.`;
}
