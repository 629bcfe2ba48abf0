/**
 * The journal of the learner's answers. Each row holds an answer in a short form too, for an LMS
 * that refuses the long one.
 */

var AICC_INTERACTION_TYPE_TRUE_FALSE = 'T';
var AICC_INTERACTION_TYPE_CHOICE = 'C';
var AICC_INTERACTION_TYPE_FILL_IN = 'F';
var AICC_INTERACTION_TYPE_MATCHING = 'M';
var AICC_INTERACTION_TYPE_PERFORMANCE = 'P';
var AICC_INTERACTION_TYPE_SEQUENCING = 'S';
var AICC_INTERACTION_TYPE_LIKERT = 'L';
var AICC_INTERACTION_TYPE_NUMERIC = 'N';

/** False for the rest of the session once the LMS has refused a journal with the long forms. */
var blnUseLongInteractionResultValues = true;

/** Adds a row to the journal. */
var AICC_RecordInteraction: InteractionWriter = (
  strID,
  strResponse,
  result,
  strCorrectResponse,
  _strDescription,
  weighting,
  intLatency,
  _strObjectiveID,
  dtmTime,
  strType,
  strShortResponse,
  strShortCorrectResponse,
) => {
  AICC_aryInteractions.push([
    strID,
    strShortResponse,
    result ?? '',
    strShortCorrectResponse,
    dtmTime,
    strType,
    weighting ?? '',
    intLatency ?? '',
    strResponse,
    strCorrectResponse,
  ]);
  return AICC_TakeNews();
};

var AICC_Recorder = RecorderMaker(AICC_RecordInteraction);

var AICC_RecordTrueFalseInteraction = AICC_Recorder(
  AICC_INTERACTION_TYPE_TRUE_FALSE,
  (response: TrueFalseResponse) => (IsTrue(response) ? 't' : 'f'),
);
var AICC_RecordMultipleChoiceInteraction = AICC_Recorder(
  AICC_INTERACTION_TYPE_CHOICE,
  AICC_FormChoices,
);
var AICC_RecordSequencingInteraction = AICC_Recorder(
  AICC_INTERACTION_TYPE_SEQUENCING,
  AICC_FormChoices,
);
var AICC_RecordMatchingInteraction = AICC_Recorder(
  AICC_INTERACTION_TYPE_MATCHING,
  AICC_FormPairs,
  AICC_FormCorrectPairs,
);
var AICC_RecordFillInInteraction = AICC_Recorder(AICC_INTERACTION_TYPE_FILL_IN, AICC_FormText);
var AICC_RecordPerformanceInteraction = AICC_Recorder(
  AICC_INTERACTION_TYPE_PERFORMANCE,
  AICC_FormText,
);
var AICC_RecordLikertInteraction = AICC_Recorder(
  AICC_INTERACTION_TYPE_LIKERT,
  (response: ResponseIdentifier, form) => response[form],
);
var AICC_RecordNumericInteraction = AICC_Recorder(AICC_INTERACTION_TYPE_NUMERIC, String);

function AICC_FormChoices(choices: ResponseIdentifier[], form: ResponseForm): string {
  return choices.map((choice) => choice[form].replace(/,/g, '')).join(',');
}

function AICC_FormPairs(pairs: MatchingResponse[], form: ResponseForm): string {
  return pairs.map((pair) => AICC_FormPair(pair, form)).join(',');
}

/** A pair without a source is left out, but not the comma in front of its place. */
function AICC_FormCorrectPairs(pairs: MatchingResponse[] | Absent, form: ResponseForm): string {
  return (pairs ?? []).reduce((text, pair) => {
    const hasSource = pair.Source.Short !== '' && pair.Source.Long !== '';
    return text + (text && ',') + (hasSource ? AICC_FormPair(pair, form) : '');
  }, '');
}

function AICC_FormPair({ Source, Target }: MatchingResponse, form: ResponseForm): string {
  return [Source, Target].map((side) => side[form].replace(/[,.]/g, '')).join('.');
}

function AICC_FormText(answer: unknown): string {
  return CutText(answer ?? '', 255);
}
