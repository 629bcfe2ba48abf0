/**
 * The scripts of the LMS layer that the launch page loads, by their names in the package, and the
 * files that each is joined from. All stand in the order in which they run: a later file may replace
 * an operation of an earlier one, and set its variables from what is there.
 */
export const LAUNCH_PAGE_SCRIPTS = {
  APIConstants: ['facade/APIConstants.ts'],
  Configuration: ['facade/Configuration.ts'],
  UtilityFunctions: [
    'shared/UtilityInteractions.ts',
    'shared/UtilityRecords.ts',
    'shared/UtilitySCORMCalls.ts',
    'shared/UtilitySCORMLists.ts',
    'shared/UtilitySCORMNames.ts',
    'shared/UtilitySCORMSearch.ts',
    'shared/UtilitySCORMSteps.ts',
    'shared/UtilitySCORMValues.ts',
    'shared/UtilityTimes.ts',
    'shared/UtilityUnserved.ts',
    'shared/UtilityValues.ts',
    'shared/UtilityWindows.ts',
  ],
  SCORM2004Functions: [
    'scorm2004/SCORM2004Calls.ts',
    'scorm2004/SCORM2004Comments.ts',
    'scorm2004/SCORM2004DataBuckets.ts',
    'scorm2004/SCORM2004Functions.ts',
    'scorm2004/SCORM2004Interactions.ts',
    'scorm2004/SCORM2004Objectives.ts',
    'scorm2004/SCORM2004ScoreAndStatus.ts',
  ],
  SCORMFunctions: [
    'scorm/SCORMCalls.ts',
    'scorm/SCORMFunctions.ts',
    'scorm/SCORMInteractions.ts',
    'scorm/SCORMObjectives.ts',
  ],
  AICCFunctions: [
    'aicc/AICCFunctions.ts',
    'aicc/AICCGetParam.ts',
    'aicc/AICCInteractions.ts',
    'aicc/AICCLearnerData.ts',
    'aicc/AICCObjectives.ts',
    'aicc/AICCPutParam.ts',
    'aicc/AICCRecord.ts',
    'aicc/AICCRequests.ts',
  ],
  NONEFunctions: ['standalone/NONEFunctions.ts'],
  LMSAPI: ['facade/LMSAPI.ts'],
  API: [
    'facade/API.ts',
    'facade/APIComments.ts',
    'facade/APIDataBuckets.ts',
    'facade/APIDebugLog.ts',
    'facade/APIErrors.ts',
    'facade/APIExit.ts',
    'facade/APIInteractions.ts',
    'facade/APILearnerData.ts',
    'facade/APIObjectives.ts',
    'facade/APIOperation.ts',
    'facade/APIPreferences.ts',
    'facade/APIScoreAndStatus.ts',
    'facade/APISession.ts',
  ],
};

/** Those that the pages of its hidden frames load. */
export const FRAME_SCRIPTS = {
  AICCComm: ['aicc/AICCComm.ts', 'aicc/AICCCommAnswers.ts', 'aicc/AICCCommFrames.ts'],
  DebugKeys: ['facade/DebugKeys.ts'],
};
