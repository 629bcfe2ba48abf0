/**
 * Score and status over SCORM 2004. It keeps apart whether the learner has succeeded and
 * whether they have completed the course; for us, both make one status.
 */

/** How a status is written: success, then completion. */
var SCORM2004_STATUS_WORDS = new Map([
  [LESSON_STATUS_PASSED, ['passed', 'completed']],
  [LESSON_STATUS_FAILED, ['failed', 'completed']],
  [LESSON_STATUS_COMPLETED, ['unknown', 'completed']],
  [LESSON_STATUS_BROWSED, ['unknown', 'completed']],
  [LESSON_STATUS_INCOMPLETE, ['unknown', 'incomplete']],
  [LESSON_STATUS_NOT_ATTEMPTED, ['unknown', 'not attempted']],
]);

/**
 * Two words share one status: "unknown" and "not attempted" both mean that the learner has yet to
 * begin. SCORM2004_GreetLMS relies on this to spot a first visit.
 */
var SCORM2004_COMPLETION_WORDS = {
  completed: LESSON_STATUS_COMPLETED,
  incomplete: LESSON_STATUS_INCOMPLETE,
  'not attempted': LESSON_STATUS_NOT_ATTEMPTED,
  unknown: LESSON_STATUS_NOT_ATTEMPTED,
};
/**
 * An empty completion is refused here and reads as null with an LMS error; the objectives add the
 * empty text to the same words.
 */
var SCORM2004_ToStatus = FromWords('completion', SCORM2004_COMPLETION_WORDS);
var SCORM2004_ToObjectiveStatus = FromWords('objectiveCompletion', {
  ...SCORM2004_COMPLETION_WORDS,
  '': LESSON_STATUS_NOT_ATTEMPTED,
});

function SCORM2004_GetStatus(): number | null {
  objSCORM2004.ClearErrorInfo();
  return SCORM2004_ReadStatus('cmi.', SCORM2004_ToStatus);
}

function SCORM2004_ReadStatus(strStart: string, ToStatus: SCORMConverter<number>): number | null {
  // Both elements are read before either is judged, so the LMS sees the same two calls whatever it
  // answers.
  const strSuccess = objSCORM2004.CallGetValue(`${strStart}success_status`);
  const strCompletion = objSCORM2004.CallGetValue(`${strStart}completion_status`);
  // Success outranks completion: "passed" with "incomplete" is passed. If success says neither
  // word, the completion decides, so "unknown" with "completed" is completed.
  if (EqualsIgnoreCase(strSuccess, 'passed')) return LESSON_STATUS_PASSED;
  if (EqualsIgnoreCase(strSuccess, 'failed')) return LESSON_STATUS_FAILED;
  return ToStatus(strCompletion, objSCORM2004.Reject);
}

function SCORM2004_StatusValues(status: number | string): Record<string, string | undefined> {
  // A status outside the table gives an empty list, and so two undefined values. Number lets the
  // course give "3" as well as 3.
  const [success_status, completion_status] = SCORM2004_STATUS_WORDS.get(Number(status)) ?? [];
  return { success_status, completion_status };
}

function SCORM2004_StatusWriter(intStatus: number): () => boolean {
  // The words are looked up on each call. Passed, for example, writes success "passed" and then
  // completion "completed".
  return () => SCORM2004_WriteStatus(SCORM2004_StatusValues(intStatus));
}

function SCORM2004_WriteStatus(values: Record<string, string | undefined>): boolean {
  objSCORM2004.ClearErrorInfo();
  // A preview answers true without writing, so the course carries on as usual. The error is
  // cleared in both cases.
  return blnSCORM2004_IsPreview || objSCORM2004.CallSetValues('cmi.', values);
}

var SCORM2004_SetPassed = SCORM2004_StatusWriter(LESSON_STATUS_PASSED);
var SCORM2004_SetFailed = SCORM2004_StatusWriter(LESSON_STATUS_FAILED);
/**
 * Also writes success as "unknown", so an earlier "passed" no longer outranks the new completion.
 */
var SCORM2004_ResetStatus = SCORM2004_StatusWriter(LESSON_STATUS_INCOMPLETE);
/** Leaves alone whether the learner has succeeded. */
var SCORM2004_SetCompleted = () => SCORM2004_WriteStatus({ completion_status: 'completed' });

var SCORM2004_GetProgressMeasure = objSCORM2004.Reader('cmi.progress_measure');
var SCORM2004_SetProgressMeasure = objSCORM2004.Writer<[number]>('cmi.progress_measure');

// The score

var SCORM2004_GetPassingScore = objSCORM2004.Reader(
  'cmi.scaled_passing_score',
  ToPassingScore(100),
);
/**
 * Answers the text as the LMS holds it, such as "33.33333", and not a number.
 */
var SCORM2004_GetScore = objSCORM2004.Reader('cmi.score.raw');
var SCORM2004_GetScaledScore = objSCORM2004.Reader('cmi.score.scaled');

/** A scaled score of 0.66666 goes out as 0.6666: rounded up, it might pass where the score does not. */
function SCORM2004_SetScore(fltScore: number, fltMaxScore: number, fltMinScore: number): boolean {
  // Twelve decimals first, then the last eight are cut off. The first step removes the noise of
  // binary fractions: 0.29 / 100 becomes "0.002900000000" and then "0.0029", where a plain cut
  // could lose the 9. Number drops the zeros at the end, so "1.0000" goes out as 1.
  const strScaled = (fltScore / 100).toFixed(12).slice(0, -8);
  return SCORM2004_WriteScore(fltScore, fltMaxScore, fltMinScore, Number(strScaled));
}

function SCORM2004_SetPointBasedScore(
  fltScore: number,
  fltMaxScore: number,
  fltMinScore: number,
): boolean {
  // A maximum of 0 would divide by zero and gives 0 instead. Scores below the minimum are lifted
  // to it for the scaled value alone: 1 with a minimum of 2 and a maximum of 10 gives 0.2, while
  // the raw score still goes out as 1.
  const fltScaled = fltMaxScore === 0 ? 0 : Math.max(fltScore, fltMinScore) / fltMaxScore;
  return SCORM2004_WriteScore(fltScore, fltMaxScore, fltMinScore, RoundToPrecision(fltScaled, 7));
}

function SCORM2004_WriteScore(raw: number, max: number, min: number, scaled: number): boolean {
  objSCORM2004.ClearErrorInfo();
  // The parameter names are the names of the elements under "cmi.score.", so they cannot be
  // renamed freely. Both ways of scoring end here, which gives them one check for a preview.
  return (
    blnSCORM2004_IsPreview || objSCORM2004.CallSetValues('cmi.score.', { raw, max, min, scaled })
  );
}
