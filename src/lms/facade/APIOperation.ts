/** What all operations of the facade do first. */

/**
 * Makes an operation that needs a session. Without one it answers `answerWhenNotLoaded`, and nothing
 * reaches the LMS.
 */
function SessionOperation<Arguments extends unknown[], Answer, NotLoaded>(
  strName: string,
  answerWhenNotLoaded: NotLoaded,
  Perform: (lms: LMSStandardAPI, ...args: Arguments) => Answer,
): (...args: Arguments) => Answer | NotLoaded {
  return (...args) => {
    BeginOperation(strName, ...args);
    if (!IsLoaded() || !objLMS) {
      SetErrorInfo(ERROR_NOT_LOADED, 'Cannot make calls to the LMS before calling Start');
      return answerWhenNotLoaded;
    }
    return Perform(objLMS, ...args);
  };
}

/** Makes an operation that leaves everything to the set. */
function PassOn<Name extends LMSOperation, NotLoaded>(
  strName: Name,
  answerWhenNotLoaded: NotLoaded,
): (...args: Parameters<FullestSet[Name]>) => ReturnType<FullestSet[Name]> | NotLoaded {
  type Operation = (...args: Parameters<FullestSet[Name]>) => ReturnType<FullestSet[Name]>;
  return SessionOperation(strName, answerWhenNotLoaded, (lms, ...args) =>
    (lms[strName] as Operation)(...args),
  );
}

/** The error that may be left belongs to an earlier operation. */
function BeginOperation(strName: string, ...args: unknown[]): void {
  const strArguments = strName === 'SetDataChunk' ? DescribeResumeText(args[0]) : args.join(', ');
  WriteToDebug(`In ${strName}(${strArguments})`);
  ClearErrorInfo();
}
