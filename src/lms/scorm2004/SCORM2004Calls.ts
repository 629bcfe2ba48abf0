/** The connection to an LMS that speaks SCORM 2004. */

var objSCORM2004 = ConnectSCORM({
  strObject: 'API_1484_11',
  strPrefix: '',
  strFinish: 'Terminate',
  strLearnerID: 'cmi.learner_id',
});

/** Scripts of published courses use it by these names. */
var {
  GrabAPI: SCORM2004_GrabAPI,
  GetAPI: SCORM2004_GetAPI,
  ScanParentsForApi: SCORM2004_ScanParentsForApi,
  SearchForAPI: SCORM2004_SearchForAPI,
  LookInChildren: SCORM2004_LookInChildren,
  WindowHasParent: SCORM2004_WindowHasParent,
  WindowHasOpener: SCORM2004_WindowHasOpener,
  APIFound: SCORM2004_APIFound,
  CallInitialize: SCORM2004_CallInitialize,
  CallGetValue: SCORM2004_CallGetValue,
  CallSetValue: SCORM2004_CallSetValue,
  CallCommit: SCORM2004_CallCommit,
  CallFinish: SCORM2004_CallTerminate,
  ClearErrorInfo: SCORM2004_ClearErrorInfo,
  SetErrorInfo: SCORM2004_SetErrorInfo,
  SetErrorInfoManually: SCORM2004_SetErrorInfoManually,
  CommitData: SCORM2004_CommitData,
  GetLastError: SCORM2004_GetLastError,
  GetLastErrorDesc: SCORM2004_GetLastErrorDesc,
} = objSCORM2004;

// This needs the connection made above, so it has to stay below it.
ShowSCORMState('SCORM2004', objSCORM2004);
// The words differ from those of SCORM 1.2. A wrong answer is "incorrect" here, where
// SCORM_RESULTS has "wrong", and a normal end has a word of its own, where
// SCORM_TranslateExitTypeToSCORM can only give the empty text. Long texts have a separate type
// beside "fill-in".
AddSCORMConstants('SCORM2004', {
  NORMAL_EXIT: 'normal',
  UNKNOWN: 'unknown',
  RESULT_WRONG: 'incorrect',
  INTERACTION_TYPE_FILL_IN: 'fill-in',
  INTERACTION_TYPE_LONG_FILL_IN: 'long-fill-in',
});
