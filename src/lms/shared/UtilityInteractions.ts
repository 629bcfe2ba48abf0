/** How questions reach a set. */

type Absent = null | undefined;

/** The course says how well the learner answered with true, false or an INTERACTION_RESULT word. */
type InteractionResult = boolean | string | Absent;

/** What belongs to an answer besides the responses and the result. */
type InteractionDetails = [
  strDescription: string | Absent,
  weighting: number | string | Absent,
  /** Milliseconds. */
  intLatency: number | Absent,
  strLearningObjectiveID: string | Absent,
  dtmTime: Date,
];

type InteractionRecorder<Response> = (
  strID: string,
  response: Response,
  result: InteractionResult,
  correctResponse: Response | Absent,
  ...details: InteractionDetails
) => boolean;

/** Takes an answer once its responses are written out. Some LMSs want the short forms. */
type InteractionWriter = (
  strID: string,
  strResponse: string,
  result: InteractionResult,
  strCorrectResponse: string,
  ...rest: [
    ...InteractionDetails,
    strType: string,
    strShortResponse: string,
    strShortCorrectResponse: string,
  ]
) => boolean;

type ResponseForm = keyof ResponseIdentifier;

/**
 * Gives a set its maker of recorders, one for each type of question. The types differ in how their
 * responses are written, and so do the standards.
 */
function RecorderMaker(Record: InteractionWriter) {
  return <Response>(
    strType: string,
    Write: (response: Response, form: ResponseForm) => string,
    WriteCorrect = (response: Response | Absent, form: ResponseForm) =>
      response == null ? '' : Write(response, form),
  ): InteractionRecorder<Response> =>
    (strID, response, result, correctResponse, ...details) =>
      Record(
        strID,
        Write(response, 'Long'),
        result,
        WriteCorrect(correctResponse, 'Long'),
        ...details,
        strType,
        Write(response, 'Short'),
        WriteCorrect(correctResponse, 'Short'),
      );
}

/** The course may also say 1 for true, and 0 for false. */
type TrueFalseResponse = boolean | number | string;

function IsTrue(response: TrueFalseResponse): boolean {
  return Number(response) === 1;
}
