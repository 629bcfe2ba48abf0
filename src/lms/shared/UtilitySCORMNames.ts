/**
 * The page-level names of both SCORM sets beside their functions: the words of the standard, our own
 * error codes, and what the set knows. Scripts of published courses read them.
 */

/** By their names without the set's prefix. */
var SCORM_SHARED_CONSTANTS = {
  TRUE: 'true',
  FALSE: 'false',
  SUSPEND: 'suspend',
  TIMEOUT: 'time-out',
  PASSED: 'passed',
  FAILED: 'failed',
  COMPLETED: 'completed',
  INCOMPLETE: 'incomplete',
  NOT_ATTEMPTED: 'not attempted',
  CREDIT: 'credit',
  NO_CREDIT: 'no-credit',
  BROWSE: 'browse',
  NORMAL: 'normal',
  REVIEW: 'review',
  ENTRY_ABINITIO: 'ab-initio',
  ENTRY_RESUME: 'resume',
  ENTRY_NORMAL: '',
  TLA_EXIT_MESSAGE: 'exit,message',
  TLA_EXIT_NO_MESSAGE: 'exit,no message',
  TLA_CONTINUE_MESSAGE: 'continue,message',
  TLA_CONTINUE_NO_MESSAGE: 'continue,no message',
  RESULT_CORRECT: 'correct',
  RESULT_UNANTICIPATED: 'unanticipated',
  RESULT_NEUTRAL: 'neutral',
  INTERACTION_TYPE_TRUE_FALSE: 'true-false',
  INTERACTION_TYPE_CHOICE: 'choice',
  INTERACTION_TYPE_MATCHING: 'matching',
  INTERACTION_TYPE_PERFORMANCE: 'performance',
  INTERACTION_TYPE_SEQUENCING: 'sequencing',
  INTERACTION_TYPE_LIKERT: 'likert',
  INTERACTION_TYPE_NUMERIC: 'numeric',
  NO_ERROR: '0',
  ERROR_INVALID_PREFERENCE: '-1',
  ERROR_INVALID_STATUS: '-2',
  ERROR_INVALID_SPEED: '-3',
  ERROR_INVALID_TIMESPAN: '-4',
  ERROR_INVALID_TIME_LIMIT_ACTION: '-5',
  ERROR_INVALID_DECIMAL: '-6',
  ERROR_INVALID_CREDIT: '-7',
  ERROR_INVALID_LESSON_MODE: '-8',
  ERROR_INVALID_ENTRY: '-9',
};

/** Makes them the page's, with those that only this version of the standard has. */
function AddSCORMConstants(strPrefix: string, versionsOwn: Record<string, string>): void {
  for (const [strName, strValue] of Object.entries({ ...SCORM_SHARED_CONSTANTS, ...versionsOwn })) {
    Object.assign(window, { [`${strPrefix}_${strName}`]: strValue });
  }
}

/** Makes variables of the page that show, at any time, what the connection knows. */
function ShowSCORMState(strPrefix: string, scorm: SCORMConnection): void {
  const state = {
    [`${strPrefix}_objAPI`]: () => scorm.GetState().objAPI,
    [`int${strPrefix}Error`]: () => scorm.GetState().error.strCode,
    [`str${strPrefix}ErrorString`]: () => scorm.GetState().error.strText,
    [`str${strPrefix}ErrorDiagnostic`]: () => scorm.GetState().error.strDiagnostic,
  };
  for (const [strName, get] of Object.entries(state)) {
    Object.defineProperty(window, strName, { get, configurable: true });
  }
}
