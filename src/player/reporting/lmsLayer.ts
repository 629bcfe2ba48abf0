/** A choice, a step or a point on a scale, in the forms that the standards take. */
export interface ResponseIdentifier {
  Short: string;
  Long: string;
}

/** Takes a question's answer, in the form that its type asks for. */
type RecordAnswer = (
  interactionId: string,
  response: unknown,
  result: unknown,
  correctResponse: unknown,
  description: string | undefined,
  weighting: number,
  /** Milliseconds. */
  latency: number,
  objectiveId: string | undefined,
) => boolean;

export type Recorder =
  | 'RecordTrueFalseInteraction'
  | 'RecordMultipleChoiceInteraction'
  | 'RecordFillInInteraction'
  | 'RecordMatchingInteraction'
  | 'RecordSequencingInteraction'
  | 'RecordLikertInteraction';

type ResultWord = 'CORRECT' | 'WRONG' | 'UNANTICIPATED' | 'NEUTRAL';

/** What the player uses of the page's LMS communication layer. */
export interface LmsLayer
  extends Record<Recorder, RecordAnswer>,
    Record<`INTERACTION_RESULT_${ResultWord}`, string> {
  CreateResponseIdentifier(short: string, long: string): ResponseIdentifier;
  MatchingResponse: new (source: ResponseIdentifier, target: ResponseIdentifier) => object;
  Start(): void;
  /** The set of functions in use, by its standard: "NONE" without an LMS. */
  objLMS?: { Standard: string } | null;
  IsLoaded?(): boolean;
  /** No LMS was found, or it has refused the session. */
  blnStartHasFailed?: boolean;
  GetDataChunk(): string;
  SetDataChunk(text: string): boolean;
  CommitData(): boolean;
  SetScore(score: number, max: number, min: number): boolean;
  /** Some sets answer with the LMS's own text, which is empty where it has no points. */
  GetScore?(): string | number;
  /** Nothing, or 0, where the LMS has no pass mark of its own. */
  GetPassingScore?(): number | null;
  SetReachedEnd(): boolean;
  ResetStatus(): boolean;
  GetStatus?(): number | null;
  /** This launch has said "passed" or "failed". */
  blnStatusWasSet?: boolean;
  GetLastError?(): number;
  /** Over AICC the LMS may be on another server than the course. Otherwise this is empty. */
  GetAICCURL?(): string;
  /** The latest call came too late for it. */
  HasLMSEndedSession?(): boolean;
  SetFailed(): boolean;
  SetPassed(): boolean;
  ConcedeControl(): boolean;
  Unload(): boolean;
  /** The end of the session was broken off. The next call of `Unload` begins it again. */
  TakeUpFinish?(): void;
  /** Milliseconds between two savings, as text: the settings are edited by hand. */
  FORCED_COMMIT_TIME?: string;
  /** A page around this one, which must load anew before the next session can begin. */
  winAroundSession?: Window | null;
  /** What is written now may replace a record that nobody could read. */
  blnRecordIsUnread?: boolean;
}
