/** Objectives: the course names each by an id of its own. */

var GetObjectiveScore = PassOn('GetObjectiveScore', false);
/**
 * Without a session these getters answer false, which is not one of the status codes. They hand
 * the ID on unchecked; the setters below test it first.
 */
var GetObjectiveStatus = PassOn('GetObjectiveStatus', false);
var GetObjectiveDescription = PassOn('GetObjectiveDescription', false);
var GetObjectiveProgressMeasure = PassOn('GetObjectiveProgressMeasure', false);

var SetObjectiveScore = SessionOperation(
  'SetObjectiveScore',
  false,
  (lms, strObjectiveID: string, intScore: number, intMaxScore: number, intMinScore: number) => {
    // The ID is tested before the scores, so a call with both wrong reports the ID. String() lets
    // a course pass a number as ID and still gives the set text.
    if (!HasObjectiveID('SetObjectiveScore', strObjectiveID)) return false;
    // ReadScores has noted the error when it answers null. Its tuple is in the order score, max,
    // min that the set expects, so it can be spread.
    const scores = ReadScores('SetObjectiveScore', intScore, intMaxScore, intMinScore);
    return scores !== null && lms.SetObjectiveScore(String(strObjectiveID), ...scores);
  },
);

/**
 * What SetObjectiveStatus accepts. A code outside this list, such as 7, is refused before anything
 * reaches the LMS.
 */
var LESSON_STATUSES = [
  LESSON_STATUS_PASSED,
  LESSON_STATUS_COMPLETED,
  LESSON_STATUS_FAILED,
  LESSON_STATUS_INCOMPLETE,
  LESSON_STATUS_BROWSED,
  LESSON_STATUS_NOT_ATTEMPTED,
];
var SetObjectiveStatus = SessionOperation(
  'SetObjectiveStatus',
  false,
  (lms, strObjectiveID: string, Lesson_Status: number | string) => {
    if (!HasObjectiveID('SetObjectiveStatus', strObjectiveID)) return false;
    if (!IsOneOf(Lesson_Status, LESSON_STATUSES)) {
      return Refuse(
        ERROR_INVALID_STATUS,
        `Invalid status passed to SetObjectiveStatus, Lesson_Status=${Lesson_Status}`,
      );
    }
    return lms.SetObjectiveStatus(String(strObjectiveID), Lesson_Status);
  },
);

var SetObjectiveDescription = SessionOperation(
  'SetObjectiveDescription',
  false,
  (lms, strObjectiveID: string, strDescription: string) =>
    HasObjectiveID('SetObjectiveDescription', strObjectiveID) &&
    lms.SetObjectiveDescription(String(strObjectiveID), strDescription),
);

var SetObjectiveProgressMeasure = SessionOperation(
  'SetObjectiveProgressMeasure',
  false,
  (lms, strObjectiveID: string, measure: number) =>
    HasObjectiveID('SetObjectiveProgressMeasure', strObjectiveID) &&
    lms.SetObjectiveProgressMeasure(String(strObjectiveID), measure),
);

/**
 * A false answer comes with the error already noted under the name of the calling operation, so
 * callers just return it.
 */
function HasObjectiveID(strOperation: string, strObjectiveID: unknown): boolean {
  return HasID('ObjectiveID', strOperation, 'strObjectiveID', strObjectiveID);
}
