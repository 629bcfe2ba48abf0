/** How questions reach a set. */

/** The course says how well the learner answered with true, false or an INTERACTION_RESULT word. */
type InteractionResult = boolean | string | null | undefined;

type InteractionRecorder<Response> = (
  strID: string,
  response: Response,
  result: InteractionResult,
  correctResponse: Response | null | undefined,
  strDescription: string | null | undefined,
  weighting: number | string | null | undefined,
  /** Milliseconds. */
  intLatency: number | null | undefined,
  strLearningObjectiveID: string | null | undefined,
  dtmTime: Date,
) => boolean;

/** The course may also say 1 for true, and 0 for false. */
type TrueFalseResponse = boolean | number | string;

function IsTrue(response: TrueFalseResponse): boolean {
  return Number(response) === 1;
}
