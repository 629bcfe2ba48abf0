/** How well the learner does, and how far they are. */

var GetPassingScore = PassOn('GetPassingScore', 0);
var GetScore = PassOn('GetScore', 0);
var GetScaledScore = PassOn('GetScaledScore', 0);
var SetScore = ScoreSetter('SetScore');
var SetPointBasedScore = ScoreSetter('SetPointBasedScore');

/**
 * Before Start the course counts as incomplete, so nobody is taken for finished by mistake.
 */
var GetStatus = PassOn('GetStatus', LESSON_STATUS_INCOMPLETE);
/**
 * True marks a verdict that completion must not replace; ResetStatus passes false and takes the
 * verdict back.
 */
var SetPassed = StatusSetter('SetPassed', true);
var SetFailed = StatusSetter('SetFailed', true);
var ResetStatus = StatusSetter('ResetStatus', false);

var GetProgressMeasure = PassOn('GetProgressMeasure', false);
var SetProgressMeasure = PassOn('SetProgressMeasure', false);

/**
 * The flags change before the LMS is asked and keep their new value even if it refuses.
 * SetReachedEnd reads blnStatusWasSet to decide whether to report completion, and ExecFinish hands
 * it to the set.
 */
function StatusSetter(
  strName: 'SetPassed' | 'SetFailed' | 'ResetStatus',
  blnIsFinal: boolean,
): () => boolean {
  return SessionOperation(strName, false, (lms) => {
    blnStatusWasSet = blnIsFinal;
    // Or the end of the session would complete the course after all.
    if (!blnIsFinal) blnReachedEnd = false;
    return lms[strName]();
  });
}

/** Points are held to 100 as well, and a refusal names SetScore for both. */
function ScoreSetter(strName: 'SetScore' | 'SetPointBasedScore') {
  return SessionOperation(
    strName,
    false,
    (lms, intScore: number, intMaxScore: number, intMinScore: number) => {
      const scores = ReadScores('SetScore', intScore, intMaxScore, intMinScore);
      if (!scores) return false;
      // With 80 stored, 70 is held back, while 80 is sent again. Number() is needed because a set
      // may answer with text; what is no number becomes NaN, compares as false, and lets the new
      // score through. GetScore is itself an operation, so it also clears the error info.
      if (SCORE_CAN_ONLY_IMPROVE === true && Number(GetScore()) > scores[0]) {
        WriteToDebug('The learner has a better score already');
        return true;
      }
      return lms[strName](...scores);
    },
  );
}

/** Null, with the error noted, unless all three are decimals from 0 to 100. */
function ReadScores(
  strOperation: string,
  intScore: unknown,
  intMaxScore: unknown,
  intMinScore: unknown,
): [score: number, max: number, min: number] | null {
  const aryScores = [
    ['Score', 'intScore', intScore],
    ['Max Score', 'intMaxScore', intMaxScore],
    ['Min Score', 'intMinScore', intMinScore],
  ] as const;
  const NoteError = (strWhat: string, strReason: string, strParameter: string, value: unknown) =>
    SetErrorInfo(
      ERROR_INVALID_NUMBER,
      `Invalid ${strWhat} passed to ${strOperation} (${strReason}), ${strParameter}=${value}`,
    );

  // Two passes, so that a score that is no decimal is reported before one out of range, whatever
  // their order: (1, "x", -1) names "x".
  for (const [strWhat, strParameter, score] of aryScores) {
    if (IsValidDecimal(score)) continue;
    NoteError(strWhat, 'not a valid decimal', strParameter, score);
    return null;
  }
  for (const [strWhat, strParameter, score] of aryScores) {
    if (Number(score) >= 0 && Number(score) <= 100) continue;
    NoteError(strWhat, 'must be between 0-100', strParameter, Number(score));
    return null;
  }
  // Courses may pass text: "85.5" leaves here as the number 85.5.
  return [Number(intScore), Number(intMaxScore), Number(intMinScore)];
}
