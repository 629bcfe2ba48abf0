/** The connection to an LMS that speaks SCORM 1.2. */

var objSCORM = ConnectSCORM({
  strObject: 'API',
  strPrefix: 'LMS',
  strFinish: 'Finish',
  strLearnerID: 'cmi.core.student_id',
});

/** Scripts of published courses use it by these names. */
var {
  GrabAPI: SCORM_GrabAPI,
  GetAPI: SCORM_GetAPI,
  ScanParentsForApi: SCORM_ScanParentsForApi,
  SearchForAPI: SCORM_SearchForAPI,
  LookInChildren: SCORM_LookInChildren,
  WindowHasParent: SCORM_WindowHasParent,
  WindowHasOpener: SCORM_WindowHasOpener,
  APIFound: SCORM_APIFound,
  CallInitialize: SCORM_CallLMSInitialize,
  CallGetValue: SCORM_CallLMSGetValue,
  CallSetValue: SCORM_CallLMSSetValue,
  CallCommit: SCORM_CallLMSCommit,
  CallFinish: SCORM_CallLMSFinish,
  ClearErrorInfo: SCORM_ClearErrorInfo,
  SetErrorInfo: SCORM_SetErrorInfo,
  SetErrorInfoManually: SCORM_SetErrorInfoManually,
  CommitData: SCORM_CommitData,
  GetLastError: SCORM_GetLastError,
  GetLastErrorDesc: SCORM_GetLastErrorDesc,
} = objSCORM;

// Together with the constants below, this serves page scripts that read the state of the
// connection by global names, such as SCORM_objAPI and intSCORMError.
ShowSCORMState('SCORM', objSCORM);
// The words that this standard writes for itself. They become globals with the prefix:
// RESULT_WRONG is SCORM_RESULT_WRONG, "wrong", where the SCORM 2004 set says "incorrect".
AddSCORMConstants('SCORM', {
  NORMAL_EXIT: '',
  BROWSED: 'browsed',
  RESULT_WRONG: 'wrong',
  INTERACTION_FILL_IN: 'fill-in',
});
