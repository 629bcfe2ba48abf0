/** Objectives over SCORM 1.2: a score and a status each. */

var SCORM_ToObjectiveStatus = FromWords('objectiveStatus', {
  ...SCORM_STATUS_WORDS,
  '': LESSON_STATUS_NOT_ATTEMPTED,
});

function SCORM_FindObjectiveIndexFromID(strObjectiveID: string): number {
  return FindObjectiveIndex(objSCORM, strObjectiveID);
}

function SCORM_GetObjectiveScore(strObjectiveID: string): string {
  return ReadObjective(objSCORM, strObjectiveID, 'score.raw');
}

function SCORM_SetObjectiveScore(
  strObjectiveID: string,
  fltScore: number,
  fltMaxScore: number,
  fltMinScore: number,
): boolean {
  return WriteObjective(objSCORM, strObjectiveID, {
    'score.raw': fltScore,
    'score.max': fltMaxScore,
    'score.min': fltMinScore,
  });
}

function SCORM_GetObjectiveStatus(strObjectiveID: string): number | null {
  const strStatus = ReadObjective(objSCORM, strObjectiveID, 'status');
  return SCORM_ToObjectiveStatus(strStatus, objSCORM.Reject);
}

/** The course may give the status as text. */
function SCORM_SetObjectiveStatus(strObjectiveID: string, status: number | string): boolean {
  return WriteObjective(objSCORM, strObjectiveID, {
    status: WordFor(Number(status), SCORM_STATUS_WORDS) ?? '',
  });
}

/** SCORM 1.2 has no place for it. Published courses may compare the answer with the text "true". */
function SCORM_SetObjectiveDescription(): string {
  objSCORM.ClearErrorInfo();
  return 'true';
}
