/** Reports how the learner has answered questions, and reads it back where the LMS allows. */

type OneOrMore<Response> = Response | Response[];

/** What a recorder takes as a response. */
interface ResponseKind<Given, Taken> {
  /** Brings it into the form that the sets take; undefined when it is of another kind. */
  Read: (response: Given | Absent) => Taken | undefined;
  /** Stands for a correct response that the course does not give. */
  absent: Taken | null;
  /** The empty text gives none either. */
  blnMayBeEmpty?: boolean;
  /**
   * Notes the error and gives false, which the recorder returns as its own result. The flag tells
   * which of the two responses was at fault, for the message.
   */
  Refuse: (response: unknown, blnIsCorrectResponse: boolean) => false;
}

var RecordTrueFalseInteraction = InteractionOperation('RecordTrueFalseInteraction', {
  // Null has to be ruled out first, since Number(null) is 0 and would pass as an answer. The
  // number serves the check alone: the set gets the response in the form in which it was given.
  Read: (response: TrueFalseResponse | Absent) =>
    response != null && [0, 1].includes(Number(response)) ? response : undefined,
  absent: null,
  Refuse: (_, blnIsCorrectResponse) =>
    Refuse(
      ERROR_INVALID_INTERACTION_RESPONSE,
      blnIsCorrectResponse
        ? 'The Correct Response parameter must be a valid boolean value or null.'
        : 'The Response parameter must be a valid boolean value.',
    ),
});

/**
 * Shared by multiple choice and sequencing: the sets take a list of choices, while a course may
 * also give a single one, as an identifier or as text.
 */
var CHOICES: ResponseKind<OneOrMore<ResponseIdentifier> | string, ResponseIdentifier[]> = {
  Read: (response) => {
    // A list goes on as it is, without a look at its entries.
    if (Array.isArray(response)) return response;
    const choice = ReadChoice(response);
    // A single choice becomes a list of one. Undefined passes through unwrapped, because a list
    // around it would no longer count as refused.
    return choice && [choice];
  },
  absent: [],
  blnMayBeEmpty: true,
  Refuse: (_, blnIsCorrectResponse) => {
    const strWhich = blnIsCorrectResponse ? 'correct response' : 'response';
    const strProblem = `The ${strWhich} is not in the correct format`;
    // Reaches the browser's console even when the debug log is switched off.
    console.log(`ERROR_INVALID_INTERACTION_RESPONSE :: ${strProblem}.`);
    return Refuse(ERROR_INVALID_INTERACTION_RESPONSE, strProblem);
  },
};
var RecordMultipleChoiceInteraction = InteractionOperation(
  'RecordMultipleChoiceInteraction',
  CHOICES,
);
var RecordSequencingInteraction = InteractionOperation('RecordSequencingInteraction', CHOICES);

var RecordMatchingInteraction = InteractionOperation('RecordMatchingInteraction', {
  Read: (response: OneOrMore<MatchingResponse> | Absent) => {
    if (Array.isArray(response)) return response;
    // A single pair needs a Source that is not empty; without one it is refused. As with choices,
    // a list passes unread.
    return response?.Source ? [response] : undefined;
  },
  absent: [],
  Refuse: RefuseFormat,
});

var RecordLikertInteraction = InteractionOperation('RecordLikertInteraction', {
  Read: ReadChoice,
  absent: null,
  Refuse: RefuseFormat,
});

var RecordNumericInteraction = InteractionOperation('RecordNumericInteraction', {
  // The value itself is returned, not its truth, so 0 is a valid answer: the recorder refuses on
  // undefined alone.
  Read: (response: number | string | Absent) =>
    response != null && IsValidDecimal(response) ? response : undefined,
  absent: null,
  Refuse: (response, blnIsCorrectResponse) => {
    // The message names the parameter that was wrong, and the refused value follows it.
    const [strWhich, strParameter] = blnIsCorrectResponse
      ? ['Correct Response', 'strCorrectResponse']
      : ['Response', 'strResponse'];
    return Refuse(
      ERROR_INVALID_NUMBER,
      `Invalid ${strWhich} passed to RecordNumericInteraction (not a valid decimal), ${strParameter}=${response}`,
    );
  },
});

/**
 * Refuses nothing, as a missing response reads as the empty text. An empty correct response is
 * handed on as such, since blnMayBeEmpty is not set; only null or undefined turns into null.
 */
var ANY_TEXT: ResponseKind<string, string> = {
  Read: (response) => response ?? '',
  absent: null,
  Refuse: RefuseFormat,
};
var RecordFillInInteraction = InteractionOperation('RecordFillInInteraction', ANY_TEXT);
var RecordPerformanceInteraction = InteractionOperation('RecordPerformanceInteraction', ANY_TEXT);

function ReadChoice(
  response: ResponseIdentifier | string | Absent,
): ResponseIdentifier | undefined {
  // A text serves as both parts of the identifier. An object counts only when it has a Long, even
  // an empty one.
  if (typeof response === 'string') return CreateResponseIdentifier(response, response);
  return response?.Long === undefined ? undefined : response;
}

function RefuseFormat(): false {
  return Refuse(ERROR_INVALID_INTERACTION_RESPONSE, 'The response is not in the correct format');
}

/**
 * Builds one recorder from a kind. Both responses are read into the form that the sets take, and
 * the set's operation of the same name is then called, with the present time added. A new kind of
 * question needs only its ResponseKind and an operation of that name in the sets.
 */
function InteractionOperation<Given, Taken>(
  strName: Extract<LMSOperation, `Record${string}`>,
  kind: ResponseKind<Given, Taken>,
) {
  const Record = SessionOperation(
    strName,
    false,
    (
      lms,
      strID: string,
      givenResponse: Given,
      result: InteractionResult,
      givenCorrectResponse?: Given | Absent,
      strDescription?: string | null,
      weighting?: number | string | null,
      intLatency?: number | null,
      strLearningObjectiveID?: string | null,
    ) => {
      const response = kind.Read(givenResponse);
      // The learner's response is judged first, so when both are wrong the error speaks of this
      // one. Undefined is the only sign of refusal; Read must not give it for a response that is
      // valid.
      if (response === undefined) return kind.Refuse(givenResponse, false);
      // Only the correct response may be left out. With '' as correct response, multiple choice
      // sends an empty list, while a fill-in sends the empty text.
      const blnIsAbsent =
        givenCorrectResponse == null || (kind.blnMayBeEmpty && givenCorrectResponse === '');
      const correctResponse = blnIsAbsent ? kind.absent : kind.Read(givenCorrectResponse);
      if (correctResponse === undefined) return kind.Refuse(givenCorrectResponse, true);
      // The compiler cannot tell from the name which form of response the operation takes, hence
      // the cast. Name and kind have to be paired correctly where the recorder is defined.
      return (lms[strName] as InteractionRecorder<Taken>)(
        strID,
        response,
        result,
        correctResponse,
        strDescription,
        weighting,
        intLatency,
        strLearningObjectiveID,
        new Date(),
      );
    },
  );
  // The setting is read at each call. When it is true, the course hears that all went well, and
  // neither the session nor the responses are checked; an invalid answer gives true as well.
  return (...args: Parameters<typeof Record>): boolean =>
    DO_NOT_REPORT_INTERACTIONS === true || Record(...args);
}

// Reading back, by the id of the question: the latest answer counts.

var GetInteractionType = PassOn('GetInteractionType', false);
var GetInteractionTimestamp = PassOn('GetInteractionTimestamp', false);
var GetInteractionCorrectResponses = PassOn('GetInteractionCorrectResponses', false);
var GetInteractionWeighting = PassOn('GetInteractionWeighting', false);
var GetInteractionLearnerResponses = PassOn('GetInteractionLearnerResponses', false);
var GetInteractionResult = PassOn('GetInteractionResult', false);
var GetInteractionLatency = PassOn('GetInteractionLatency', false);
var GetInteractionDescription = PassOn('GetInteractionDescription', false);
