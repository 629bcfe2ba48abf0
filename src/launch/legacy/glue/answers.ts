/** Records the learner's answers with the LMS. */

type ResponseIdentifier = import('../../../player/reporting/lmsLayer.ts').ResponseIdentifier;
type Recorder = import('../../../player/reporting/lmsLayer.ts').Recorder;

/** Parts the items of a response. */
var g_strLInteractionDelim = '|#|';

/** How the questions of one type are recorded. */
interface AnswerMethod {
  Recorder: Recorder;
  Read: (strResponse: string) => unknown;
  /** Where the right answer is read otherwise. */
  ReadCorrect?: (strResponse: string, bIsSurvey: boolean) => unknown;
}

var CHOICES_METHOD = ListMethod('RecordMultipleChoiceInteraction', (aryItems) =>
  aryItems.map(encodeLmsString),
);
var TEXT_METHOD: AnswerMethod = {
  Recorder: 'RecordFillInInteraction',
  Read: (strResponse) => strResponse,
};

var ANSWER_METHODS = new Map<string, AnswerMethod>([
  [
    'truefalse',
    {
      Recorder: 'RecordTrueFalseInteraction',
      Read: (strResponse) => strResponse.toLowerCase() === 'true',
    },
  ],
  ['wordbank', CHOICES_METHOD],
  ['hotspot', CHOICES_METHOD],
  ['multiplechoice', CHOICES_METHOD],
  ['multipleresponse', CHOICES_METHOD],
  ['essay', TEXT_METHOD],
  ['fillin', TEXT_METHOD],
  ['numeric', TEXT_METHOD],
  ['matching', ListMethod('RecordMatchingInteraction', ReadPairs)],
  [
    'sequence',
    ListMethod('RecordSequencingInteraction', (aryItems) => aryItems.map(IdentifyByFirst)),
  ],
  [
    'likert',
    {
      Recorder: 'RecordLikertInteraction',
      Read: IdentifyByFirst,
      ReadCorrect: (strResponse) => strResponse,
    },
  ],
]);

function RecordInteraction(aryFields: string[]): void {
  const Field = (nPlace: number) => aryFields[nPlace] ?? '';
  const method = FindMethod(Field(3), [Field(4), Field(5)]);
  if (!g_bAPIPresent || !method || Field(14) !== 'true') return;
  const { Recorder, Read, ReadCorrect = Read } = method;
  const bIsSurvey = Field(7).toLowerCase() === 'neutral';
  lmsAPI[Recorder](
    Field(1),
    Read(Field(5)),
    normalizeResult(Field(7)),
    ReadCorrect(Field(4), bIsSurvey),
    Field(12),
    Number.parseInt(Field(10), 10),
    Number.parseInt(Field(6), 10),
    Field(13).replace(/[ \t\r\n\v\f]/g, '_'),
  );
}

/** Where "yes" and "no" stand for true and false, the LMS gets them as the choices that they are. */
function FindMethod(strType: string, aryResponses: string[]): AnswerMethod | undefined {
  const bIsInOtherWords =
    strType === 'truefalse' && !aryResponses.some((text) => /^(true|false)$/i.test(text));
  return bIsInOtherWords ? CHOICES_METHOD : ANSWER_METHODS.get(strType);
}

/** For responses of several items. In a survey none is right. */
function ListMethod(Recorder: Recorder, Read: (aryItems: string[]) => unknown[]): AnswerMethod {
  // A question without an answer has no items, not an empty one.
  const ReadText = (strResponse: string) =>
    strResponse ? Read(strResponse.split(g_strLInteractionDelim)) : [];
  const ReadCorrect = (strResponse: string, bIsSurvey: boolean) =>
    bIsSurvey ? [] : ReadText(strResponse);
  return { Recorder, Read: ReadText, ReadCorrect };
}

/** Source, target, source, target. The sources are numbered from 1. */
function ReadPairs(aryItems: string[]): unknown[] {
  const nPairs = Math.floor(aryItems.length / 2);
  return Array.from({ length: nPairs }, (_, nPair) => {
    const [strSource = '', strTarget = ''] = aryItems.slice(nPair * 2);
    const strNumber = String(nPair + 1).charAt(0);
    const source = lmsAPI.CreateResponseIdentifier(strNumber, strSource);
    return new lmsAPI.MatchingResponse(source, IdentifyByFirst(strTarget));
  });
}

function IdentifyByFirst(strItem: string): ResponseIdentifier {
  return lmsAPI.CreateResponseIdentifier(strItem.charAt(0), strItem);
}

/** "a b&c" gives "a" and "a_b_c". */
function encodeLmsString(strItem: string): ResponseIdentifier {
  const strShort = strItem.replace(/\W/g, '').charAt(0);
  const strLong = strItem.replace(/[^\w!@#$%^*()\-+=.?,[\]/`~|:;]+/g, '_');
  return lmsAPI.CreateResponseIdentifier(strShort, strLong);
}

/** The first letter says it. Other words stay as they are. */
function normalizeResult(strResult: string): string {
  switch (strResult.charAt(0).toUpperCase()) {
    case 'C':
      return lmsAPI.INTERACTION_RESULT_CORRECT;
    case 'I':
    case 'W':
      return lmsAPI.INTERACTION_RESULT_WRONG;
    case 'U':
      return lmsAPI.INTERACTION_RESULT_UNANTICIPATED;
    case 'N':
      return lmsAPI.INTERACTION_RESULT_NEUTRAL;
    default:
      return strResult;
  }
}

/** "1:02:03" */
function timecodeToMilliSeconds(strTime: string): number {
  const aryParts = strTime.split(':').map((strPart) => Number.parseInt(strPart, 10) || 0);
  return aryParts.reduce((nTime, nPart) => nTime * 60 + nPart, 0) * 1000;
}
