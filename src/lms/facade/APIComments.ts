/**
 * Comments travel as one text: "first | second". A bar within a comment is doubled, so that it does
 * not separate.
 */

var GetLMSComments = PassOn('GetLMSComments', '');

/** The learner's comments. */
var GetComments = SessionOperation('GetComments', null, (lms) => {
  const strComments = lms.GetComments();
  if (strComments === '') return [];
  return strComments.split(' | ').map((strComment) => strComment.replace(/\|\|/g, '|'));
});

var WriteComment = SessionOperation('WriteComment', false, (lms, strComment: string) => {
  const strEscaped = String(strComment).replace(/\|/g, '||');
  return lms.WriteComment(lms.GetComments() === '' ? strEscaped : ` | ${strEscaped}`);
});
