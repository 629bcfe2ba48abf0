/**
 * The link between the facade and the four function sets. Every set has all these operations, as
 * functions with its prefix: GetScore is SCORM_GetScore, SCORM2004_GetScore, AICC_GetScore and
 * NONE_GetScore. A further standard is a further set of them.
 */

var LMS_OPERATIONS = [
  // session
  'Initialize',
  'Finish',
  'CommitData',
  'SaveTime',
  'GetLastError',
  'GetLastErrorDesc',
  // learner
  'GetStudentID',
  'GetStudentName',
  'GetLaunchData',
  'GetBookmark',
  'SetBookmark',
  'GetDataChunk',
  'SetDataChunk',
  'GetComments',
  'WriteComment',
  'GetLMSComments',
  // preferences
  'GetAudioPlayPreference',
  'GetAudioVolumePreference',
  'SetAudioPreference',
  'GetLanguagePreference',
  'SetLanguagePreference',
  'GetSpeedPreference',
  'SetSpeedPreference',
  'GetTextPreference',
  'SetTextPreference',
  // time
  'GetPreviouslyAccumulatedTime',
  'GetMaxTimeAllowed',
  'DisplayMessageOnTimeout',
  'ExitOnTimeout',
  // score and status
  'GetPassingScore',
  'GetScore',
  'GetScaledScore',
  'SetScore',
  'SetPointBasedScore',
  'GetStatus',
  'SetPassed',
  'SetFailed',
  'SetCompleted',
  'ResetStatus',
  'GetProgressMeasure',
  'SetProgressMeasure',
  'GetEntryMode',
  'GetLessonMode',
  'GetTakingForCredit',
  // questions
  'RecordTrueFalseInteraction',
  'RecordMultipleChoiceInteraction',
  'RecordFillInInteraction',
  'RecordMatchingInteraction',
  'RecordPerformanceInteraction',
  'RecordSequencingInteraction',
  'RecordLikertInteraction',
  'RecordNumericInteraction',
  'GetInteractionType',
  'GetInteractionTimestamp',
  'GetInteractionCorrectResponses',
  'GetInteractionWeighting',
  'GetInteractionLearnerResponses',
  'GetInteractionResult',
  'GetInteractionLatency',
  'GetInteractionDescription',
  // objectives
  'GetObjectiveScore',
  'SetObjectiveScore',
  'GetObjectiveStatus',
  'SetObjectiveStatus',
  'GetObjectiveDescription',
  'SetObjectiveDescription',
  'GetObjectiveProgressMeasure',
  'SetObjectiveProgressMeasure',
  // data buckets
  'DetectSSPSupport',
  'CreateDataBucket',
  'GetDataFromBucket',
  'PutDataInBucket',
  'GetBucketInfo',
] as const;

type LMSOperation = (typeof LMS_OPERATIONS)[number];

/** Its functions tell what an operation takes and answers: the other sets serve only a part. */
type FullestSet = { [Operation in LMSOperation]: (typeof globalThis)[`SCORM2004_${Operation}`] };

interface LMSStandardAPI extends FullestSet {
  Standard: string;
}

/** The set of a standard, or null when the page has no complete one of this name. */
function LMSStandardAPI(strStandard: string): LMSStandardAPI | null {
  const Standard = strStandard || 'NONE';
  const page = window as unknown as Record<string, unknown>;
  const aryFunctions = LMS_OPERATIONS.map((operation) => [
    operation,
    page[`${Standard}_${operation}`],
  ]);
  if (!aryFunctions.every(([, value]) => typeof value === 'function')) return null;
  return { Standard, ...Object.fromEntries(aryFunctions) };
}
