/**
 * Objectives are read from one list, which begins with what the LMS sent, and reported from another,
 * which holds only those set in this session.
 */

type AICCObjectives = (AICCObjective | undefined)[];

function AICC_GetObjectiveScore(strObjectiveID: string): AICCScore {
  return AICC_FindObjective(strObjectiveID, AICC_aryObjectivesRead)?.[AICC_OBJ_ARRAY_SCORE] ?? '';
}

function AICC_GetObjectiveStatus(strObjectiveID: string): number {
  const objective = AICC_FindObjective(strObjectiveID, AICC_aryObjectivesRead);
  return objective?.[AICC_OBJ_ARRAY_STATUS] || LESSON_STATUS_NOT_ATTEMPTED;
}

function AICC_SetObjectiveScore(
  strObjectiveID: string,
  fltScore: number,
  fltMaxScore: number,
  fltMinScore: number,
): true {
  const strReported = AICC_FormatScore(fltScore, fltMaxScore, fltMinScore);
  AICC_TakeObjective(strObjectiveID, AICC_aryObjectivesRead)[AICC_OBJ_ARRAY_SCORE] = fltScore;
  AICC_TakeObjective(strObjectiveID, AICC_aryObjectivesWrite)[AICC_OBJ_ARRAY_SCORE] = strReported;
  return AICC_TakeNews();
}

/** The course may give the code as text. */
function AICC_SetObjectiveStatus(strObjectiveID: string, status: number | string): true {
  for (const aryObjectives of [AICC_aryObjectivesRead, AICC_aryObjectivesWrite]) {
    AICC_TakeObjective(strObjectiveID, aryObjectives)[AICC_OBJ_ARRAY_STATUS] = Number(status);
  }
  return AICC_TakeNews();
}

/** AICC has no place for it. */
var AICC_SetObjectiveDescription = () => true;

/** The place of the first objective with this id, or null. */
function FindObjectiveById(id: unknown, aryObjectives: AICCObjectives): number | null {
  const intIndex = aryObjectives.findIndex(
    (objective) => objective?.[AICC_OBJ_ARRAY_ID] === String(id),
  );
  return intIndex < 0 ? null : intIndex;
}

function AICC_FindObjective(id: unknown, aryObjectives: AICCObjectives): AICCObjective | undefined {
  const intIndex = FindObjectiveById(id, aryObjectives);
  return intIndex === null ? undefined : aryObjectives[intIndex];
}

/** The objective with this id, added when the list lacks it. */
function AICC_TakeObjective(id: string, aryObjectives: AICCObjectives): AICCObjective {
  const found = AICC_FindObjective(id, aryObjectives);
  if (found) return found;
  const added: AICCObjective = [String(id), '', ''];
  aryObjectives.push(added);
  return added;
}
