/**
 * The scripts of the LMS layer that the launch page loads, by their names in the package, and the
 * files that each is joined from. All stand in the order in which they run: a later file may replace
 * an operation of an earlier one, and set its variables from what is there.
 */
export const LAUNCH_PAGE_SCRIPTS = {
  APIConstants: ['APIConstants.ts'],
  Configuration: ['Configuration.ts'],
  UtilityFunctions: [
    'UtilityInteractions.ts',
    'UtilityRecords.ts',
    'UtilitySCORMCalls.ts',
    'UtilitySCORMSearch.ts',
    'UtilitySCORMSteps.ts',
    'UtilitySCORMValues.ts',
    'UtilityTimes.ts',
    'UtilityUnserved.ts',
    'UtilityValues.ts',
    'UtilityWindows.ts',
  ],
  SCORM2004Functions: [
    'SCORM2004Calls.ts',
    'SCORM2004Comments.ts',
    'SCORM2004DataBuckets.ts',
    'SCORM2004Functions.ts',
    'SCORM2004Interactions.ts',
    'SCORM2004Objectives.ts',
    'SCORM2004ScoreAndStatus.ts',
  ],
  SCORMFunctions: [
    'SCORMCalls.ts',
    'SCORMFunctions.ts',
    'SCORMInteractions.ts',
    'SCORMObjectives.ts',
  ],
  AICCFunctions: [
    'AICCFunctions.ts',
    'AICCGetParam.ts',
    'AICCInteractions.ts',
    'AICCLearnerData.ts',
    'AICCObjectives.ts',
    'AICCPutParam.ts',
    'AICCRecord.ts',
    'AICCRequests.ts',
  ],
  NONEFunctions: ['NONEFunctions.ts'],
  LMSAPI: ['LMSAPI.ts'],
  API: [
    'API.ts',
    'APIComments.ts',
    'APIDataBuckets.ts',
    'APIDebugLog.ts',
    'APIErrors.ts',
    'APIExit.ts',
    'APIInteractions.ts',
    'APILearnerData.ts',
    'APIObjectives.ts',
    'APIOperation.ts',
    'APIPreferences.ts',
    'APIScoreAndStatus.ts',
    'APISession.ts',
  ],
};

/** Those that the pages of its hidden frames load. */
export const FRAME_SCRIPTS = {
  AICCComm: ['AICCComm.ts', 'AICCCommAnswers.ts', 'AICCCommFrames.ts'],
  DebugKeys: ['DebugKeys.ts'],
};
