/** What AICC has no place for. */

var AICC_SetPointBasedScore = () => false;
/**
 * In place of a number, false equals 0 in a loose comparison, but not in a strict one.
 */
var AICC_GetScaledScore = () => false;
var AICC_GetProgressMeasure = () => false;
var AICC_SetProgressMeasure = () => false;

var AICC_GetObjectiveProgressMeasure = () => false;
var AICC_SetObjectiveProgressMeasure = () => false;
var AICC_GetObjectiveDescription = () => '';
/**
 * Reports success although nothing is stored; the getter above still gives an empty text.
 */
var AICC_SetObjectiveDescription = () => true;

/**
 * Null means not found, as 0 could be the index of a first interaction.
 */
var AICC_FindInteractionIndexFromID = () => null;
var AICC_GetInteractionType = () => '';
var AICC_GetInteractionTimestamp = () => '';
var AICC_GetInteractionCorrectResponses = () => [];
var AICC_GetInteractionWeighting = () => '';
var AICC_GetInteractionLearnerResponses = () => [];
var AICC_GetInteractionResult = () => '';
var AICC_GetInteractionLatency = () => '';
var AICC_GetInteractionDescription = () => '';

var AICC_DetectSSPSupport = () => false;
var AICC_CreateDataBucket = () => false;
var AICC_GetDataFromBucket = () => '';
var AICC_PutDataInBucket = () => false;
/**
 * Built per call, so `SSPBucketSize` need not exist yet when this script loads.
 */
var AICC_GetBucketInfo = () => new SSPBucketSize(0, 0);
