/** Objectives over SCORM 2004. */

function SCORM2004_FindObjectiveIndexFromID(strObjectiveID: string): number {
  return FindObjectiveIndex(objSCORM2004, strObjectiveID);
}

function SCORM2004_GetObjectiveScore(strObjectiveID: string): string {
  return ReadObjective(objSCORM2004, strObjectiveID, 'score.raw');
}

function SCORM2004_SetObjectiveScore(
  strObjectiveID: string,
  fltScore: number,
  fltMaxScore: number,
  fltMinScore: number,
): boolean {
  // The scaled score takes the raw one as a percentage, so 50 goes out as 0.5. It is not cut to
  // four decimals as the course's own score is.
  return WriteObjective(objSCORM2004, strObjectiveID, {
    'score.raw': fltScore,
    'score.max': fltMaxScore,
    'score.min': fltMinScore,
    'score.scaled': fltScore / 100,
  });
}

function SCORM2004_GetObjectiveStatus(strObjectiveID: string): number | null {
  // SCORM2004_ReadStatus clears no error itself, so that has to happen here, before the objective
  // is looked up.
  objSCORM2004.ClearErrorInfo();
  // The objective's converter takes an empty completion as not attempted, where that of the course
  // refuses it. An objective with nothing but a score therefore has a status.
  return SCORM2004_ReadStatus(
    ObjectiveStart(objSCORM2004, strObjectiveID),
    SCORM2004_ToObjectiveStatus,
  );
}

/** The course may give the status as text. */
function SCORM2004_SetObjectiveStatus(strObjectiveID: string, status: number | string): boolean {
  // Text such as "1" is turned into a number before the lookup. An unknown status gives two
  // undefined values, so no word is made up for it.
  return WriteObjective(objSCORM2004, strObjectiveID, SCORM2004_StatusValues(status));
}

function SCORM2004_GetObjectiveDescription(strObjectiveID: string): string {
  return ReadObjective(objSCORM2004, strObjectiveID, 'description');
}

function SCORM2004_SetObjectiveDescription(strObjectiveID: string, description: string): boolean {
  // The parameter's name is also the name of the element, so renaming it would change what is
  // written.
  return WriteObjective(objSCORM2004, strObjectiveID, { description });
}

function SCORM2004_GetObjectiveProgressMeasure(strObjectiveID: string): string {
  return ReadObjective(objSCORM2004, strObjectiveID, 'progress_measure');
}

function SCORM2004_SetObjectiveProgressMeasure(
  strObjectiveID: string,
  progress_measure: number,
): boolean {
  // Here too the parameter names the element, which is why it does not follow the usual prefixes.
  return WriteObjective(objSCORM2004, strObjectiveID, { progress_measure });
}
