/** Comments over SCORM 2004: a record each. The facade has one text of all of them. */

function SCORM2004_GetComments(): string {
  return SCORM2004_ReadComments('cmi.comments_from_learner.', ' | ');
}

function SCORM2004_GetLMSComments(): string {
  return SCORM2004_ReadComments('cmi.comments_from_lms.', ' \r\n');
}

function SCORM2004_ReadComments(strStart: string, strSeparator: string): string {
  objSCORM2004.ClearErrorInfo();
  const intCount = Number(objSCORM2004.CallGetValue(`${strStart}_count`));
  const aryComments: string[] = [];
  for (let i = 0; i < intCount; i++) {
    aryComments.push(objSCORM2004.CallGetValue(`${strStart}${i}.comment`));
  }
  return aryComments.join(strSeparator);
}

function SCORM2004_WriteComment(strComment: string): boolean {
  objSCORM2004.ClearErrorInfo();
  const intIndex = objSCORM2004.lists.CountRecords('cmi.comments_from_learner');
  return objSCORM2004.CallSetValues(`cmi.comments_from_learner.${intIndex}.`, {
    // The facade separates it from the earlier ones; the bars in it stay doubled, as it reads them.
    comment: strComment.replace(/^ \| /, ''),
    timestamp: ConvertDateToIso8601TimeStamp(new Date()),
  });
}
