/** Questions over SCORM 2004. Every answer is a new record; the latest one can be read back. */

var SCORM2004_RESULTS = new Map([
  ['true', 'correct'],
  ['1', 'correct'],
  [INTERACTION_RESULT_CORRECT, 'correct'],
  ['false', 'incorrect'],
  [INTERACTION_RESULT_WRONG, 'incorrect'],
  [INTERACTION_RESULT_UNANTICIPATED, 'unanticipated'],
  [INTERACTION_RESULT_NEUTRAL, 'neutral'],
]);

/**
 * The writing is handed over as a function, so the index of the new record is counted when
 * AddAnswer runs it and not before.
 */
var SCORM2004_RecordInteraction: InteractionWriter = (...args) =>
  objSCORM2004.lists.AddAnswer(() => SCORM2004_WriteInteraction(...args));

var SCORM2004_WriteInteraction: InteractionWriter = (
  strID,
  strResponse,
  result,
  strCorrectResponse,
  strDescription,
  weighting,
  intLatency,
  strObjectiveID,
  dtmTime,
  strType,
) => {
  // Clears the error of an earlier call, so that what is left afterwards belongs to this answer.
  objSCORM2004.ClearErrorInfo();
  // Records count from 0, so the number of records is the index of the next: with 0 and 1 in
  // place, this one becomes 2.
  const intIndex = objSCORM2004.lists.CountRecords('cmi.interactions');
  const strStart = `cmi.interactions.${intIndex}.`;
  const strPattern = 'correct_responses.0.pattern';
  const strObjective = 'objectives.0.id';
  // The first set holds the values as the course gave them, the second the plain forms to fall
  // back on when the LMS refuses one. Keep the order: SCORM 2004 wants the id before the other
  // fields, and the type before the responses. Empty texts and a weighting or latency of 0 become
  // undefined and are not sent; nor is a result that SCORM2004_RESULTS does not know.
  return objSCORM2004.CallSetValues(
    strStart,
    {
      id: CreateValidIdentifier(strID),
      type: strType,
      learner_response: strResponse,
      result: SCORM2004_RESULTS.get(String(result)),
      [strPattern]: strCorrectResponse || undefined,
      description: strDescription || undefined,
      weighting: weighting || undefined,
      latency: intLatency ? ConvertMilliSecondsIntoSCORM2004Time(intLatency) : undefined,
      [strObjective]: strObjectiveID || undefined,
      timestamp: ConvertDateToIso8601TimeStamp(dtmTime),
    },
    {
      id: CreatePlainIdentifier(strID, 4000),
      learner_response: SCORM2004_PlainResponse(strType, strResponse),
      [strPattern]: SCORM2004_PlainPattern(strType, strCorrectResponse),
      description: SCORM2004_PlainText(strDescription, 250),
      weighting: RoundToPrecision(weighting ?? 0, 7),
      [strObjective]: CreatePlainIdentifier(strObjectiveID, 4000),
    },
  );
};

/**
 * An LMS must take so much and no more: identifiers of 250 letters and digits, though the standard
 * allows other signs too, and texts of one line.
 */
function SCORM2004_PlainResponse(strType: string, strResponse: string): string {
  if (strType === 'fill-in') return SCORM2004_PlainText(strResponse, 250);
  if (strType === 'long-fill-in') return SCORM2004_PlainText(strResponse, 4000);
  // True-false, numeric and performance responses hold no identifiers and come back unchanged, so
  // their second attempt equals the first.
  if (!SCORM2004_TYPES_WITH_IDENTIFIERS.includes(strType)) return strResponse;
  // Items are split at "[,]" and the two halves of a pair at "[.]", so the marks themselves
  // survive while each identifier is made plain. An item goes if any part of it is empty:
  // "a[,][,]b" becomes "a[,]b", and a pair without a target is dropped whole.
  const aryItems = strResponse
    .split('[,]')
    .map((strItem) => strItem.split('[.]').map(SCORM2004_FitIdentifier))
    // A gap that the learner has left empty.
    .filter((aryParts) => !aryParts.includes(''))
    .map((aryParts) => aryParts.join('[.]'));
  // A choice is a set, so "a[,]b[,]a" shrinks to "a[,]b". In a sequence or a matching, repeats can
  // be part of the answer and stay.
  return (strType === 'choice' ? [...new Set(aryItems)] : aryItems).join('[,]');
}

/** Around a right answer, strict LMSs take no blanks; within it, some take a comma for its end. */
function SCORM2004_PlainPattern(strType: string, strPattern: string): string {
  // The comma of a "[,]" is followed by a bracket and so is kept; others turn into semicolons, as
  // in "x,y" to "x;y".
  return Trim(SCORM2004_PlainResponse(strType, strPattern)).replace(/,(?!])/g, ';');
}

var SCORM2004_TYPES_WITH_IDENTIFIERS = ['choice', 'sequencing', 'matching', 'likert'];

/** That of a scale holds statements and choices, with three signs in between. Each keeps its start. */
function SCORM2004_FitIdentifier(strIdentifier: string): string {
  // Up to 250 characters nothing needs shortening, and only signs that are not plain are replaced.
  if (strIdentifier.length <= 250) return CreatePlainIdentifier(strIdentifier, 250);
  const aryParts = strIdentifier.split('___');
  // Each part is charged for a separator, and the last one needs none, hence 253 and not 250. With
  // four parts, 60 characters each and three separators make 249. At least one character is kept,
  // however many parts there are.
  const intLength = Math.max(1, Math.floor(253 / aryParts.length) - 3);
  return CreatePlainIdentifier(
    aryParts.map((strPart) => strPart.slice(0, intLength)).join('___'),
    250,
  );
}

/** A brace in front would begin the name of a language. */
function SCORM2004_PlainText(text: unknown, intLength: number): string {
  // The blank goes in before the cut, so it counts towards the limit. "{a}", a line break and "b"
  // become " {a} b".
  return CutText(OnOneLine(text).replace(/^{/, ' {'), intLength);
}

/**
 * Binds the writer once; each recorder below adds a type and the way its responses are written.
 * The short forms are passed along as well, but SCORM2004_WriteInteraction does not take them, so
 * the long ones are stored.
 */
var SCORM2004_Recorder = RecorderMaker(SCORM2004_RecordInteraction);

/**
 * An absent correct answer does not reach this function: the recorder writes it as an empty text,
 * so it is not mistaken for "false".
 */
var SCORM2004_RecordTrueFalseInteraction = SCORM2004_Recorder(
  'true-false',
  (response: TrueFalseResponse) => String(IsTrue(response)),
);
/**
 * Written just like a sequence. The type makes the difference later, when SCORM2004_PlainResponse
 * removes repeats from a choice alone.
 */
var SCORM2004_RecordMultipleChoiceInteraction = SCORM2004_Recorder(
  'choice',
  SCORM2004_WriteChoices,
);
var SCORM2004_RecordSequencingInteraction = SCORM2004_Recorder(
  'sequencing',
  SCORM2004_WriteChoices,
);
/**
 * Two pairs, a with 1 and b with 2, are written as "a[.]1[,]b[.]2". SCORM2004_ProcessResponseArray
 * undoes this when the answer is read back.
 */
var SCORM2004_RecordMatchingInteraction = SCORM2004_Recorder(
  'matching',
  (pairs: MatchingResponse[]) =>
    pairs.map(({ Source, Target }) => `${Source.Long}[.]${Target.Long}`).join('[,]'),
);
var SCORM2004_RecordLikertInteraction = SCORM2004_Recorder(
  'likert',
  (response: ResponseIdentifier) => response.Long,
);
/** The correct one is a range: from the value to the value. */
var SCORM2004_RecordNumericInteraction = SCORM2004_Recorder(
  'numeric',
  String,
  (correctNumber) => String(correctNumber ?? '') && `${correctNumber}[:]${correctNumber}`,
);
/** A step has a name in front of "[.]", which ours lack. */
var SCORM2004_RecordPerformanceInteraction = SCORM2004_Recorder(
  'performance',
  SCORM2004_WriteStep,
  SCORM2004_WriteStep,
);

/** A longer text has a type of its own. */
function SCORM2004_RecordFillInInteraction(
  ...args: Parameters<InteractionRecorder<string>>
): boolean {
  const [, response, , correctResponse] = args;
  // Either text can decide: a short answer to a question with a correct text of 251 characters is
  // recorded as long too, since one type covers both.
  const blnIsLong = [response, correctResponse].some((text) => String(text ?? '').length > 250);
  // Made anew for each answer because the type depends on the texts. The correct text is cut to
  // 4000 at once, while the learner's goes out whole first and is cut only if the LMS refuses it.
  const Record = SCORM2004_Recorder(blnIsLong ? 'long-fill-in' : 'fill-in', String, (correctText) =>
    CutText(correctText ?? '', 4000),
  );
  return Record(...args);
}

function SCORM2004_WriteChoices(choices: ResponseIdentifier[]): string {
  return choices.map((choice) => choice.Long).join('[,]');
}

function SCORM2004_WriteStep(text: unknown): string {
  // The cut comes before the mark is added, so a step keeps its full 250 characters.
  return `[.]${CutText(text ?? '', 250)}`;
}

// Reading back

var SCORM2004_INTERACTION_TYPES = [
  INTERACTION_TYPE_TRUE_FALSE,
  INTERACTION_TYPE_CHOICE,
  INTERACTION_TYPE_FILL_IN,
  INTERACTION_TYPE_LONG_FILL_IN,
  INTERACTION_TYPE_MATCHING,
  INTERACTION_TYPE_PERFORMANCE,
  INTERACTION_TYPE_SEQUENCING,
  INTERACTION_TYPE_LIKERT,
  INTERACTION_TYPE_NUMERIC,
];

var SCORM2004_GetInteractionType = SCORM2004_InteractionReader((Get) => {
  const strType = Get('type');
  // A type outside the list comes back as an empty text, so callers get one of our constants or
  // nothing.
  return SCORM2004_INTERACTION_TYPES.includes(strType) ? strType : '';
});
var SCORM2004_GetInteractionTimestamp = SCORM2004_InteractionReader((Get) =>
  ConvertIso8601TimeStampToDate(Get('timestamp')),
);
var SCORM2004_GetInteractionCorrectResponses = SCORM2004_InteractionReader((Get) => {
  const strType = Get('type');
  // Asking for a pattern that does not exist would be an error in the LMS, so the count is read
  // first. An empty count becomes 0 and gives an empty list.
  const blnHasPattern = Number(Get('correct_responses._count')) > 0;
  return blnHasPattern
    ? SCORM2004_ProcessResponseArray(strType, Get('correct_responses.0.pattern').split('[,]'))
    : [];
});
var SCORM2004_GetInteractionWeighting = SCORM2004_InteractionReader((Get) => Get('weighting'));
/**
 * The type is read first because it decides whether the parts stay texts or become pairs.
 */
var SCORM2004_GetInteractionLearnerResponses = SCORM2004_InteractionReader((Get) =>
  SCORM2004_ProcessResponseArray(Get('type'), Get('learner_response').split('[,]')),
);
var SCORM2004_GetInteractionResult = SCORM2004_InteractionReader((Get) => Get('result'));
/**
 * Stored as an ISO 8601 time span and turned back, so 1500 ms come back as 1500.
 */
var SCORM2004_GetInteractionLatency = SCORM2004_InteractionReader((Get) =>
  ConvertScorm2004TimeToMS(Get('latency')),
);
var SCORM2004_GetInteractionDescription = SCORM2004_InteractionReader((Get) => Get('description'));

/** Makes an operation that reads fields of the latest record with an id, or answers null. */
function SCORM2004_InteractionReader<Answer>(
  Read: (Get: (strField: string) => string) => Answer,
): (strInteractionID: string) => Answer | null {
  return (strInteractionID) => {
    const intIndex = SCORM2004_FindInteractionIndexFromID(strInteractionID);
    // Clears the error after the search and before the reading, so trouble met while looking
    // through the records is not reported as that of the field.
    objSCORM2004.ClearErrorInfo();
    if (intIndex === null) return null;
    return Read((strField) =>
      objSCORM2004.CallGetValue(`cmi.interactions.${intIndex}.${strField}`),
    );
  };
}

function SCORM2004_FindInteractionIndexFromID(strInteractionID: string): number | null {
  const intCount = Number(objSCORM2004.CallGetValue('cmi.interactions._count'));
  let intLatest: number | null = null;
  // Starts before any plausible answer, so the first record with a real time replaces it. If no
  // record with the id has a later time, the index stays null.
  let dtmLatest = new Date(1900, 0, 1);
  for (let i = 0; i < intCount; i++) {
    const strStart = `cmi.interactions.${i}.`;
    // The id may be given as a number, hence String. The timestamp is read for matching records
    // only, which spares a call for each of the others.
    if (objSCORM2004.CallGetValue(`${strStart}id`) !== String(strInteractionID)) continue;
    const dtm = ConvertIso8601TimeStampToDate(objSCORM2004.CallGetValue(`${strStart}timestamp`));
    // Goes by time and not by position. Of two records with the same time, the earlier one stays.
    if (dtm > dtmLatest) {
      intLatest = i;
      dtmLatest = dtm;
    }
  }
  return intLatest;
}

function SCORM2004_ProcessResponseArray(
  strType: string,
  aryResponses: string[],
): (string | MatchingResponse)[] {
  // Types other than matching keep their texts. With flatMap, what CreateMatchingResponse gives
  // for each text ends up in one flat list.
  if (strType !== INTERACTION_TYPE_MATCHING) return aryResponses;
  return aryResponses.flatMap(CreateMatchingResponse);
}
