/**
 * How both SCORM sets reach the LMS: one object with eight calls, text in and text out. The versions
 * of the standard only name them differently.
 */

interface SCORMNames {
  /** The object, as a property of some window. */
  strObject: string;
  /** In front of every call. */
  strPrefix: '' | 'LMS';
  /** The call that ends the session. */
  strFinish: 'Finish' | 'Terminate';
  /** The element that says who learns. Every LMS has it. */
  strLearnerID: string;
}

type SCORMCall =
  | 'Initialize'
  | 'Finish'
  | 'Terminate'
  | 'GetValue'
  | 'SetValue'
  | 'Commit'
  | 'GetLastError'
  | 'GetErrorString'
  | 'GetDiagnostic';

var SCORM_NO_ERROR = '0';
/** A general error: the LMS could not be asked, or broke down over the call. */
var SCORM_ERROR_CALL_FAILED = '101';

/**
 * The connection of one set, with the LMS's latest error. Every operation clears the error first.
 * A refused call does not keep an operation from its other calls.
 */
function ConnectSCORM(names: SCORMNames) {
  const { strPrefix, strFinish, strLearnerID } = names;
  const search = SearchSCORM(names);
  const lists = OpenSCORMLists(CallGetValue, () => error.strCode);
  let objAPI: SCORMAPI | null = null;
  let error = { strCode: SCORM_NO_ERROR, strText: '', strDiagnostic: '' };

  function GrabAPI(): SCORMAPI | null {
    objAPI ??= search.GetAPI() ?? search.SearchForAPI(window);
    return objAPI;
  }

  /** Throws when the LMS does, or when there is none. */
  function Ask(strCall: SCORMCall, ...args: string[]): string {
    const api = GrabAPI();
    if (!api) throw new Error('There is no LMS to ask');
    const strName = `${strPrefix}${strCall}` as const;
    const strAnswer = String(api[strName](...args) ?? '');
    const [strElement, value] = args;
    if (strElement !== 'cmi.suspend_data') {
      WriteToDebug(`${strName}(${args.join(', ')}) answered "${strAnswer}"`);
    } else if (value === undefined) {
      WriteToDebug(`${strName}(${strElement}) answered ${DescribeResumeText(strAnswer)}`);
    } else {
      const strText = DescribeResumeText(value);
      WriteToDebug(`${strName}(${strElement}, ${strText}) answered "${strAnswer}"`);
    }
    return strAnswer;
  }

  function Try(Call: () => boolean): boolean {
    try {
      return Call();
    } catch (exception) {
      SetErrorInfoManually(SCORM_ERROR_CALL_FAILED, String(exception), '');
      return false;
    }
  }

  function Command(strCall: SCORMCall, ...args: string[]): boolean {
    return Try(() => {
      if (!EqualsIgnoreCase(Ask(strCall, ...args), 'false')) return true;
      SetErrorInfo();
      return false;
    });
  }

  function CallGetValue(strElement: string): string {
    let strValue = '';
    Try(() => {
      strValue = Ask('GetValue', strElement);
      error.strCode = Ask('GetLastError');
      if (error.strCode !== SCORM_NO_ERROR) SetErrorInfo();
      return true;
    });
    return strValue;
  }

  function CallSetValue(strElement: string, value: unknown): boolean {
    if (blnReviewModeSoReadOnly) {
      WriteToDebug(`The learner reviews, ${strElement} stays as it is`);
      return true;
    }
    const blnIsTaken = Command('SetValue', strElement, String(value));
    lists.NoteWrite(strElement, String(value), blnIsTaken);
    return blnIsTaken;
  }

  /**
   * Writes a list of elements whose names begin alike, but for those that are undefined. Where the LMS
   * refuses a value, it gets the plain one.
   */
  function CallSetValues(
    strStart: string,
    values: Record<string, unknown>,
    plainValues: Record<string, unknown> = {},
  ): boolean {
    const aryResults = Object.entries(values).map(([strEnd, value]) => {
      if (value === undefined || CallSetValue(strStart + strEnd, value)) return true;
      const plainValue = plainValues[strEnd] ?? value;
      return String(plainValue) !== String(value) && CallSetValue(strStart + strEnd, plainValue);
    });
    return !aryResults.includes(false);
  }

  function SetErrorInfo(): void {
    Try(() => {
      const strCode = Ask('GetLastError');
      SetErrorInfoManually(strCode, Ask('GetErrorString', strCode), Ask('GetDiagnostic', ''));
      return true;
    });
  }

  function SetErrorInfoManually(strCode: string, strText: string, strDiagnostic: string): void {
    WriteToDebug(`ERROR - ${strCode} - ${strText} - ${strDiagnostic}`);
    error = { strCode, strText, strDiagnostic };
  }

  function Reject(complaint: keyof typeof SCORM_COMPLAINTS, value: unknown): null {
    const [strCode, strText, strName] = SCORM_COMPLAINTS[complaint];
    SetErrorInfoManually(strCode, strText, `${strName}=${value}`);
    return null;
  }

  function ClearErrorInfo(): void {
    error = { strCode: SCORM_NO_ERROR, strText: '', strDiagnostic: '' };
  }

  /** Makes an operation that reads one element. */
  function Reader(strElement: string): () => string;
  function Reader<Value>(strElement: string, Convert: SCORMConverter<Value>): () => Value | null;
  function Reader(strElement: string, Convert?: SCORMConverter<unknown>): () => unknown {
    return () => {
      ClearErrorInfo();
      const strValue = CallGetValue(strElement);
      return Convert ? Convert(strValue, Reject) : strValue;
    };
  }

  /** Makes an operation that writes one element. */
  function Writer<Arguments extends unknown[] = [value: string]>(
    strElement: string,
    Convert: (...args: Arguments) => unknown = (...args) => args[0],
  ): (...args: Arguments) => boolean {
    return (...args) => {
      ClearErrorInfo();
      return CallSetValue(strElement, Convert(...args));
    };
  }

  return {
    ...search,
    lists,
    GrabAPI,
    GetState: () => ({ objAPI, error }),
    FindPage: () => (objAPI ? search.FindPage(objAPI) : null),
    CallInitialize: () => Command('Initialize', ''),
    IsSessionOpen(): boolean {
      CallGetValue(strLearnerID);
      return error.strCode === SCORM_NO_ERROR;
    },
    CallCommit: () => Command('Commit', ''),
    CallFinish: () => Command(strFinish, ''),
    CallGetValue,
    CallSetValue,
    CallSetValues,
    Reader,
    Writer,
    Reject,
    ClearErrorInfo,
    SetErrorInfo,
    SetErrorInfoManually,
    CommitData(): boolean {
      lists.WriteWaiting();
      ClearErrorInfo();
      return Command('Commit', '');
    },
    GetLastError: () => (error.strCode === SCORM_NO_ERROR ? NO_ERROR : error.strCode),
    GetLastErrorDesc: () => `${error.strText}\n${error.strDiagnostic}`,
  };
}

type SCORMConnection = ReturnType<typeof ConnectSCORM>;
