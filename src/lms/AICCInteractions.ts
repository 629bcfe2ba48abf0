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

type AICCAnswer = string | number;
type AICCForm = keyof ResponseIdentifier;

type AICCRecorder<Answer> = (
  strID: string,
  response: Answer,
  result: boolean | string | null | undefined,
  correctResponse: Answer | null | undefined,
  strDescription: string,
  weighting: AICCAnswer | null | undefined,
  intLatency: number | null | undefined,
  strLearningObjectiveID: string,
  dtmTime: Date,
) => true;

var AICC_RecordTrueFalseInteraction = AICC_MakeRecorder(
  AICC_INTERACTION_TYPE_TRUE_FALSE,
  AICC_FormTrueFalse,
);
var AICC_RecordMultipleChoiceInteraction = AICC_MakeRecorder(
  AICC_INTERACTION_TYPE_CHOICE,
  AICC_FormChoices,
);
var AICC_RecordSequencingInteraction = AICC_MakeRecorder(
  AICC_INTERACTION_TYPE_SEQUENCING,
  AICC_FormChoices,
);
var AICC_RecordMatchingInteraction = AICC_MakeRecorder(
  AICC_INTERACTION_TYPE_MATCHING,
  AICC_FormPairs,
  AICC_FormCorrectPairs,
);
var AICC_RecordFillInInteraction = AICC_MakeRecorder(AICC_INTERACTION_TYPE_FILL_IN, AICC_FormText);
var AICC_RecordPerformanceInteraction = AICC_MakeRecorder(
  AICC_INTERACTION_TYPE_PERFORMANCE,
  AICC_FormText,
);
var AICC_RecordLikertInteraction = AICC_MakeRecorder(
  AICC_INTERACTION_TYPE_LIKERT,
  (identifier: ResponseIdentifier, form) => identifier[form],
);
var AICC_RecordNumericInteraction = AICC_MakeRecorder(
  AICC_INTERACTION_TYPE_NUMERIC,
  (response: AICCAnswer) => response,
);

/** All recorders add one row; they differ in how they write an answer. */
function AICC_MakeRecorder<Answer>(
  strType: string,
  writeResponse: (answer: Answer, form: AICCForm) => AICCAnswer,
  writeCorrectResponse = writeResponse,
): AICCRecorder<Answer> {
  return (id, response, result, correctResponse, _, weighting, latency, _objective, time) => {
    const writeCorrect = (form: AICCForm) =>
      correctResponse == null ? '' : writeCorrectResponse(correctResponse, form);
    AICC_aryInteractions.push([
      id,
      writeResponse(response, 'Short'),
      result ?? '',
      writeCorrect('Short'),
      time,
      strType,
      weighting ?? '',
      latency ?? '',
      writeResponse(response, 'Long'),
      writeCorrect('Long'),
    ]);
    return SetDirtyAICCData();
  };
}

/** The facade lets 1 and "1" pass for true. */
function AICC_FormTrueFalse(answer: boolean | AICCAnswer): string {
  return Number(answer) === 1 ? 't' : 'f';
}

function AICC_FormChoices(choices: ResponseIdentifier[], form: AICCForm): string {
  return choices.map((choice) => choice[form].replace(/,/g, '')).join(',');
}

function AICC_FormPairs(pairs: MatchingResponse[], form: AICCForm): string {
  return pairs.map((pair) => AICC_FormPair(pair, form)).join(',');
}

/** A pair without a source is left out, but not the comma in front of its place. */
function AICC_FormCorrectPairs(pairs: MatchingResponse[], form: AICCForm): string {
  return pairs.reduce((text, pair) => {
    const hasSource = pair.Source.Short !== '' && pair.Source.Long !== '';
    return text + (text && ',') + (hasSource ? AICC_FormPair(pair, form) : '');
  }, '');
}

function AICC_FormPair({ Source, Target }: MatchingResponse, form: AICCForm): string {
  return [Source, Target].map((side) => side[form].replace(/[,.]/g, '')).join('.');
}

function AICC_FormText(answer: unknown): string {
  return String(answer ?? '').slice(0, 255);
}
