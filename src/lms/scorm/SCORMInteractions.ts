/**
 * Questions over SCORM 1.2. Every answer is a new record. The LMS gets the long forms first; one that
 * refuses them, as the strict ones do, gets single characters, identifiers without blanks, and texts on
 * one line.
 */

var SCORM_RESULTS = new Map<InteractionResult, string>([
  [true, 'correct'],
  [INTERACTION_RESULT_CORRECT, 'correct'],
  [false, 'wrong'],
  ['', 'wrong'],
  ['false', 'wrong'],
  [INTERACTION_RESULT_WRONG, 'wrong'],
  [INTERACTION_RESULT_UNANTICIPATED, 'unanticipated'],
  [INTERACTION_RESULT_NEUTRAL, 'neutral'],
]);

/**
 * The write is handed over as a function, so the index of the new record is counted when it runs
 * and not before.
 */
var SCORM_RecordInteraction: InteractionWriter = (...args) =>
  objSCORM.lists.AddAnswer(() => SCORM_WriteInteraction(...args));

var SCORM_WriteInteraction: InteractionWriter = (
  strID,
  strResponse,
  result,
  strCorrectResponse,
  _strDescription,
  weighting,
  intLatency,
  strObjectiveID,
  dtmTime,
  strType,
  strShortResponse,
  strShortCorrectResponse,
) => {
  objSCORM.ClearErrorInfo();
  // Records are numbered from 0, so the count is the next free index: with two records there, this
  // one is written to cmi.interactions.2.
  const intIndex = objSCORM.lists.CountRecords('cmi.interactions');
  const strStart = `cmi.interactions.${intIndex}.`;
  // Tries the forms in order and stops at the first one the LMS accepts; false means that it
  // refused them all.
  const WriteResponse = (strField: string, ...forms: string[]) =>
    forms.some((strForm) => objSCORM.CallSetValue(strStart + strField, strForm));

  // Each entry is evaluated whatever the earlier ones gave, so one refused field does not keep the
  // others from being written. The id and the type go first. A missing correct response counts as
  // a success, and undefined fields are not sent.
  const aryResults = [
    objSCORM.CallSetValues(
      strStart,
      { id: strID, type: strType },
      { id: CreatePlainIdentifier(strID, 255) },
    ),
    WriteResponse('student_response', strResponse, strShortResponse),
    !strCorrectResponse ||
      WriteResponse('correct_responses.0.pattern', strCorrectResponse, strShortCorrectResponse),
    objSCORM.CallSetValues(
      strStart,
      {
        result: SCORM_RESULTS.get(result),
        weighting: weighting || undefined,
        latency: intLatency ? ConvertMilliSecondsToSCORMTime(intLatency) : undefined,
        'objectives.0.id': strObjectiveID || undefined,
        time: ConvertDateToCMITime(dtmTime),
      },
      { 'objectives.0.id': CreatePlainIdentifier(strObjectiveID, 255) },
    ),
  ];
  // One field refused in all its forms makes the whole answer false, though the other fields may
  // have been stored.
  return !aryResults.includes(false);
};

var SCORM_Recorder = RecorderMaker(SCORM_RecordInteraction);

var SCORM_RecordTrueFalseInteraction = SCORM_Recorder(
  'true-false',
  (response: TrueFalseResponse) => (IsTrue(response) ? 't' : 'f'),
);
var SCORM_RecordMultipleChoiceInteraction = SCORM_Recorder('choice', SCORM_WriteChoices);
var SCORM_RecordSequencingInteraction = SCORM_Recorder('sequencing', SCORM_WriteChoices);
/**
 * Pairs a to 1 and b to 2 become "a.1,b.2", with both sides in the same form.
 */
var SCORM_RecordMatchingInteraction = SCORM_Recorder(
  'matching',
  (pairs: MatchingResponse[], form) =>
    pairs.map(({ Source, Target }) => `${Source[form]}.${Target[form]}`).join(','),
);
var SCORM_RecordLikertInteraction = SCORM_Recorder(
  'likert',
  (response: ResponseIdentifier, form) => response[form],
);
var SCORM_RecordFillInInteraction = SCORM_Recorder('fill-in', SCORM_WriteText);
var SCORM_RecordPerformanceInteraction = SCORM_Recorder('performance', SCORM_WriteText);
/**
 * String ignores the form it is given, so a number reads the same in both: -2.5 is "-2.5".
 */
var SCORM_RecordNumericInteraction = SCORM_Recorder('numeric', String);

function SCORM_WriteChoices(choices: ResponseIdentifier[], form: ResponseForm): string {
  return choices.map((choice) => choice[form]).join(',');
}

function SCORM_WriteText(text: unknown, form: ResponseForm): string {
  // The cut comes first and holds for both forms: 300 characters become 255. Only the short form
  // then loses its line breaks, so "a\nb" becomes "a b".
  const strText = CutText(text, 255);
  return form === 'Long' ? strText : OnOneLine(strText);
}
