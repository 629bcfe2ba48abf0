/** What SCORM 1.2 has no place for. None of these asks the LMS. */

var SCORM_SetPointBasedScore = () => false;
/**
 * False, not null or an empty text: a caller must tell it from a real score of 0 by strict
 * comparison.
 */
var SCORM_GetScaledScore = () => false;
var SCORM_GetProgressMeasure = () => false;
var SCORM_SetProgressMeasure = () => false;

var SCORM_GetObjectiveProgressMeasure = () => false;
var SCORM_SetObjectiveProgressMeasure = () => false;
var SCORM_GetObjectiveDescription = () => '';
/** The text "true", which published courses may compare with. */
function SCORM_SetObjectiveDescription(): string {
  // The setter can be called after a failed request, so it resets the connection's error state
  // even though it sends nothing.
  objSCORM.ClearErrorInfo();
  return 'true';
}

var SCORM_FindInteractionIndexFromID = () => null;
var SCORM_GetInteractionType = () => '';
var SCORM_GetInteractionTimestamp = () => '';
/**
 * Each call makes a new array, so a caller that changes it affects no other.
 */
var SCORM_GetInteractionCorrectResponses = () => [];
var SCORM_GetInteractionWeighting = () => '';
var SCORM_GetInteractionLearnerResponses = () => [];
var SCORM_GetInteractionResult = () => '';
var SCORM_GetInteractionLatency = () => '';
var SCORM_GetInteractionDescription = () => '';

var SCORM_DetectSSPSupport = () => false;
var SCORM_CreateDataBucket = () => false;
var SCORM_GetDataFromBucket = () => '';
var SCORM_PutDataInBucket = () => false;
/**
 * Both sizes are 0, in keeping with the bucket functions above, which refuse to create or fill
 * one.
 */
var SCORM_GetBucketInfo = () => new SSPBucketSize(0, 0);
