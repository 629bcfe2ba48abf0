/**
 * Operations that only SCORM 2004 serves. The other sets have them too, and answer like this without
 * asking the LMS.
 */

var UNSERVED_OPERATIONS = {
  GetScaledScore: () => false,
  SetPointBasedScore: () => false,
  GetProgressMeasure: () => false,
  SetProgressMeasure: () => false,

  GetObjectiveProgressMeasure: () => false,
  SetObjectiveProgressMeasure: () => false,
  GetObjectiveDescription: () => '',

  FindInteractionIndexFromID: () => null,
  GetInteractionType: () => '',
  GetInteractionTimestamp: () => '',
  GetInteractionCorrectResponses: () => [],
  GetInteractionWeighting: () => '',
  GetInteractionLearnerResponses: () => [],
  GetInteractionResult: () => '',
  GetInteractionLatency: () => '',
  GetInteractionDescription: () => '',

  DetectSSPSupport: () => false,
  CreateDataBucket: () => false,
  GetDataFromBucket: () => '',
  PutDataInBucket: () => false,
  GetBucketInfo: () => new SSPBucketSize(0, 0),
};

/** Adds them to a set: with the prefix "AICC", GetScaledScore becomes the page's AICC_GetScaledScore. */
function AddUnservedOperations(strPrefix: string): void {
  for (const [strOperation, Answer] of Object.entries(UNSERVED_OPERATIONS)) {
    Object.assign(window, { [`${strPrefix}_${strOperation}`]: Answer });
  }
}
